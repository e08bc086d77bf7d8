using System.Text.Json;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>
/// The player hits objects until they open, one after the other, each with a prize. The game counts the hits and reports them when an object
/// has opened or the player leaves. The server counts only as many as the player's currency pays for.
/// </summary>
internal abstract class HitEvent : TimedEvent, IMinigameHost, IOutcomeSource
{
    private const long LAST_OPENED = 3, QUIT = 5, OPENED = 6;

    /// <summary>The scenes that the game has for such events, one for each. An event can be played in any of them.</summary>
    private static readonly string[] scenes =
        [.. typeof(HitEvent).Assembly.GetTypes().Where(type => type.BaseType == typeof(HitEvent)).Select(type => "Minigame-" + type.Name)];

    private readonly EventPrizes prizes;
    private readonly Actions actions;
    private readonly string ticket, currency, treasure;
    private readonly int pillars;

    /// <summary>The objects of each phase. A new phase begins when all objects of the previous one are open.</summary>
    private readonly List<List<Mission>> phases;

    /// <param name="ticket">The ticket that opens the match.</param>
    /// <param name="treasure">The treasure that brings the currency on pillars.</param>
    /// <param name="pillars">How many of forty pillars hold it.</param>
    protected HitEvent(
        EventFrame frame, EventPrizes prizes, Actions actions, string id, string content, string ticket, string currency, string treasure,
        int pillars = 5)
        : base(frame, id, content)
    {
        (this.prizes, this.actions, this.ticket, this.currency) = (prizes, actions, ticket, currency);
        (this.treasure, this.pillars) = (treasure, pillars);
        phases = ReadPhases();
        if (!scenes.Contains((string?)Template["config"]!["scene_id"]))
            throw new InvalidDataException($"There is no scene \"{Template["config"]!["scene_id"]}\" for {id}");
    }

    public override string Currency => currency;

    public IReadOnlyDictionary<string, double> OnPillars(PlayerSession player) =>
        GivesCurrency(player) ? new Dictionary<string, double> { [treasure] = pillars } : [];

    public override bool GivesCurrency(PlayerSession player) => Open(player) is { } run && !IsComplete(player, run);

    /// <summary>Whether all objects are open.</summary>
    public bool IsComplete(PlayerSession player) => Open(player) is { } run && IsComplete(player, run);

    public string? Open(PlayerSession player, string asked) =>
        asked == ticket && FindBegun(player) is { } run && !IsComplete(player, run) ? MatchOf(player, run) : null;

    /// <summary>Returns the same match: it outlasts the server's restarts.</summary>
    public string? Reopen(PlayerSession player, string match, string type) => type == Id && FindBegun(player, match) != null ? match : null;

    public object? Join(PlayerSession player, string match) =>
        FindBegun(player, match) is { } run && !IsComplete(player, run) ? new { totalScore = Locate(Read<Progress>(player, run)!).Hits } : null;

    public MatchReply? Handle(PlayerSession player, string match, MatchRequest request)
    {
        if (FindBegun(player, match) is not { } run)
            return null;
        if (request.Operation is not (LAST_OPENED or QUIT or OPENED) || !request.TryRead("hits", out int hits))
            throw Refusal.Invalid("The event has no such operation");

        Count(player, run, hits);
        return new MatchReply(request.Operation, new { });
    }

    /// <summary>Called when the last object is open.</summary>
    protected virtual void Complete(PlayerSession player)
    {
    }

    protected override bool Describe(Pull pull, EventRun run, EventEntry entry)
    {
        Progress progress = ReadOrBegin(pull.Player, run, new Progress(Hits: 0), Template["start"]!.GetValue<int>());
        (int phase, entry.Score) = Locate(progress);
        entry.VirtualCurrency = pull.Player.Balances[currency];
        if (phases.Count > 1)
            (entry.IsConsecutive, entry.ChainIndex, entry.ChainTotal) = (true, phase + 1, phases.Count);
        entry.Configuration.Remove(EventContent.MORE_PHASES);
        if (phase > 0)
            entry.Configuration["config"]!["missions"] = Template[EventContent.MORE_PHASES]![phase - 1]!.DeepClone();
        return true;
    }

    private List<List<Mission>> ReadPhases()
    {
        List<List<Mission>> read =
        [
            Template["config"]!["missions"].Deserialize<List<Mission>>(Json.Options)!,
            .. Template[EventContent.MORE_PHASES].Deserialize<List<List<Mission>>>(Json.Options) ?? [],
        ];
        return read.TrueForAll(missions => missions.Count > 0 && missions.TrueForAll(mission => mission.goal > 0))
            ? read
            : throw new InvalidDataException($"{Id} has nothing to be hit, or something that is open already");
    }

    /// <summary>Returns the player's phase, from 0, and the hits in it. When all phases are complete, the last one is returned.</summary>
    private (int Phase, int Hits) Locate(Progress progress)
    {
        int phase = 0, hits = progress.Hits;
        while (phase < phases.Count - 1 && hits >= GoalOf(phases[phase]))
            hits -= GoalOf(phases[phase++]);
        return (phase, hits);
    }

    /// <summary>The number of hits for all objects of a phase.</summary>
    private static int GoalOf(List<Mission> missions) => missions.Sum(mission => mission.goal);

    private bool IsComplete(PlayerSession player, EventRun run) => Read<Progress>(player, run)?.Hits >= phases.Sum(GoalOf);

    private void Count(PlayerSession player, EventRun run, int told)
    {
        Progress before = Read<Progress>(player, run)!;
        (int phase, int done) = Locate(before);
        List<Mission> missions = phases[phase];
        int hits = (int)Math.Clamp(told, 0, Math.Min(player.Balances[currency], Math.Max(0, GoalOf(missions) - done)));
        if (hits == 0)
            return;

        actions.Take(player, currency, hits);
        Write(player, run, new Progress(before.Hits + hits));
        (int first, int next) = (HitCount.Locate(missions, done).Mission, HitCount.Locate(missions, done + hits).Mission);
        foreach (Mission opened in missions[first..next])
            prizes.Pay(player, opened, (string?)Template["config"]!["vcmultipliers_id"]);
        if (next == missions.Count)
            Complete(player);
    }

    internal sealed record Progress(int Hits);
}
