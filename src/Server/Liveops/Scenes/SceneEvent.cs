using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>
/// An event with its own scene. Treasures on pillars fill a bar that brings the event's currency, which players spend in the scene. The scene
/// is played in <see cref="SceneMatches{T}"/>.
/// </summary>
internal abstract class SceneEvent<T> : TimedEvent, IActionListener, IOutcomeSource where T : SceneProgress, new()
{
    /// <summary>How late a call can arrive for points that the game has counted before the end.</summary>
    protected static readonly TimeSpan Late = TimeSpan.FromMinutes(5);

    private readonly PointBars bars;
    private readonly int gift;
    private readonly Dictionary<string, double> treasures;

    /// <param name="treasure">The common beginning of the treasures' ids.</param>
    /// <param name="gift">The amount of the event's currency that each player begins with.</param>
    /// <param name="bar">The bar's name in the configuration.</param>
    protected SceneEvent(EventFrame frame, PointBars bars, string id, string content, string treasure, int gift, string bar = "GaeBase")
        : base(frame, id, content)
    {
        (this.bars, this.gift) = (bars, gift);
        Bar = EventContent.ReadBar(Template[bar]!);
        treasures = PointBars.TreasuresOf(treasure).Where(found => Bar.WorthOf(found.Key) > 0).ToDictionary();
    }

    public abstract override string Currency { get; }

    protected GaeBaseServerData Bar { get; }

    public IReadOnlyDictionary<string, double> OnPillars(PlayerSession player) => GivesCurrency(player) ? treasures : [];

    /// <summary>
    /// Whether treasures and prizes bring the event's currency. False once the event is complete, because the currency would have no use.
    /// </summary>
    public override bool GivesCurrency(PlayerSession player) =>
        Open(player) is { } run && !(Read<T>(player, run) is { } progress && IsComplete(progress));

    public void OnAction(PlayerSession player, PlayerAction action)
    {
        if (action is TurnPlayed { Found: { } found } turn && treasures.ContainsKey(found))
            PointBars.Tell(turn, Id, Collect(player, found, turn.Bet));
    }

    /// <summary>Returns the player's run and progress, also for some time after the event's end; null if they take part in none.</summary>
    public (EventRun Run, T Progress)? Find(PlayerSession player) => Find(player, AfterEnd.Match);

    public void Save(PlayerSession player, EventRun run, T progress) => Write(player, run, progress);

    /// <summary>Whether the player has reached everything in this run.</summary>
    public virtual bool IsComplete(T progress) => false;

    protected sealed override bool Describe(Pull pull, EventRun run, EventEntry entry)
    {
        T progress = ReadOrBegin(pull.Player, run, new T(), gift);
        Describe(pull.Player, run, progress, entry);
        entry.GaeScore = progress.Points;
        entry.VirtualCurrency = pull.Player.Balances[Currency];
        return true;
    }

    /// <summary>Adds the scene's own fields to the entry.</summary>
    protected abstract void Describe(PlayerSession player, EventRun run, T progress, EventEntry entry);

    private (EventRun Run, T Progress)? Find(PlayerSession player, TimeSpan late) =>
        OpenLately(player, late) is { } run && Read<T>(player, run) is { } progress ? (run, progress) : null;

    private BarGain? Collect(PlayerSession player, string treasure, int bet)
    {
        if (Find(player, Late) is not (var run, var progress) || IsComplete(progress))
            return null;

        BarGain gain = bars.Add(player, Bar, progress.Points, (long)Bar.WorthOf(treasure) * bet);
        Write(player, run, progress with { Points = gain.Total });
        return gain;
    }
}
