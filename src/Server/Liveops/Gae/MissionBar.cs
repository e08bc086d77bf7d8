using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>The mission bar of the main board. Treasures and raids bring points, and points bring prizes.</summary>
/// <param name="treasure">The common beginning of the treasures' ids.</param>
internal abstract class MissionBar(
    EventFrame frame, PointBars bars, Boosters boosters, Content files, string id, string content, string treasure)
    : TimedEvent(frame, id, content), IActionListener, IOutcomeSource, IRaidCounter
{
    /// <summary>The content file of the extra prize.</summary>
    public const string EXTRA = "gae/extra";

    /// <summary>The document in which developers force or prevent an extra prize.</summary>
    public const string FORCED_EXTRA = "forced_extra";

    /// <summary>The number of pillars in forty that hold a single treasure.</summary>
    private const double SINGLES = 2;

    /// <summary>How long an extra prize can still be won after its end, because the game finishes the turn before it removes the prize.</summary>
    private static readonly TimeSpan lengthOfTurn = TimeSpan.FromSeconds(10);

    /// <summary>How late a call can arrive for points that the game has counted before the end.</summary>
    private static readonly TimeSpan late = TimeSpan.FromMinutes(5);

    private readonly ExtraFile extra = ReadExtra(files);

    private (string Run, GaeBaseServerData Bar)? latest;

    string IRaidCounter.Slot => "gae";

    /// <summary>
    /// The treasures that are worth points. Besides the usual sizes, content can have a single one. A bar that is left out may lack them.
    /// </summary>
    private Dictionary<string, double> Treasures =>
        field ??= Frame.Content.IsLeftOut(File) ? [] : FindTreasures(EventContent.ReadBar(Template["GaeBase"]!));

    public IReadOnlyDictionary<string, double> OnPillars(PlayerSession player) =>
        Open(player) != null ? Treasures : [];

    public void OnAction(PlayerSession player, PlayerAction action)
    {
        if (action is not TurnPlayed { Found: { } found } turn || !Treasures.ContainsKey(found))
            return;

        BarGain? gain = Add(player, found, turn.Bet);
        PointBars.Tell(turn, Id, gain);
        if (gain != null && OfferExtra(player, gain.Bar) is { } offered)
            turn.Reply["gae_extra_reward"] = offered;
    }

    /// <summary>The player's points in the present run.</summary>
    public int PointsOf(PlayerSession player) => Told(player) is { } run ? Read<Progress>(player, run)?.Points ?? 0 : 0;

    /// <summary>Adds the points of a treasure or another source. Returns null if the player doesn't take part.</summary>
    public BarGain? Add(PlayerSession player, string source, int bet)
    {
        if ((Open(player) ?? FindLate(player)) is not { } run)
            return null;

        GaeBaseServerData bar = ReadBar(run);
        Progress progress = Read<Progress>(player, run) ?? new Progress();
        long points = (long)bar.WorthOf(source) * boosters.Multiplier(player, Boosters.BAR) * bet;
        BarGain gain = bars.Add(player, bar, progress.Points, points, IsWaiting(progress.Extra) ? progress.Extra : null);
        Write(player, run, progress with
        {
            Points = gain.Total,
            // The last mission may repeat, but its extra prize is given only once.
            Extra = progress.Extra?.mission_index < gain.Bar.Mission ? null : progress.Extra,
        });
        return gain;
    }

    RaidReward? IRaidCounter.Count(PlayerSession player, string source, int bet) =>
        Add(player, source, bet) is { } gain ? PointBars.Describe(gain) : null;

    /// <summary>Returns the run that has just ended, for points that the game reports late.</summary>
    protected virtual EventRun? FindLate(PlayerSession player) => Open(player, Frame.Now - late);

    protected override bool Describe(Pull pull, EventRun run, EventEntry entry)
    {
        Progress progress = Read<Progress>(pull.Player, run) ?? new Progress();
        entry.Configuration["GaeBase"] = WriteBar(run);
        entry.GaeScore = progress.Points;
        entry.CustomData = IsWaiting(progress.Extra) ? progress.Extra : null;
        return true;
    }

    protected virtual JsonNode WriteBar(EventRun run) => Template["GaeBase"]!.DeepClone();

    private GaeBaseServerData ReadBar(EventRun run)
    {
        if (latest?.Run != run.ConfigId)
            latest = (run.ConfigId, EventContent.ReadBar(WriteBar(run)));
        return latest.Value.Bar;
    }

    private bool IsWaiting(GaeExtraReward? reward) =>
        reward != null && new MissionExtraReward(reward).EndDate > (Frame.Now - lengthOfTurn).UtcDateTime;

    private Dictionary<string, double> FindTreasures(GaeBaseServerData bar) =>
        PointBars.TreasuresOf(treasure).Append(new($"{treasure}_single", SINGLES)).Where(found => bar.WorthOf(found.Key) > 0).ToDictionary();

    private static ExtraFile ReadExtra(Content files)
    {
        ExtraFile extra = files.Get<ExtraFile>(EXTRA);
        if (extra.Every < 1 || extra.Minutes < 1)
            throw new InvalidDataException("\"every\" and \"minutes\" are at least 1");

        BarRules.Check("the extra prize", extra.Prize, extra.Backup);
        return extra;
    }

    /// <summary>
    /// Adds an extra prize to the goal of the mission that the player has half completed. A mission never gets two. The game shows one item
    /// at each goal, so a prize with an item goes to a mission without one.
    /// </summary>
    private GaeExtraReward? OfferExtra(PlayerSession player, MissionHandler bar)
    {
        if (Open(player) is not { } run)
            return null;

        Progress progress = Read<Progress>(player, run)!;
        string? forced = player.Read<string>(FORCED_EXTRA);
        int mission = bar.Mission;
        bool isDue = mission > (forced == "Reset" ? -1 : progress.LastExtra) && mission == bar.CurrentMissionIndex
            && (string.IsNullOrEmpty(extra.Prize.bundle_id) || string.IsNullOrEmpty(bar.CurrentMission.prize_bundle.bundle_id))
            && (forced == "On" || ((mission + 1) % extra.Every == 0 && bar.Score * 2 >= bar.CurrentMission.goal));
        if (!isDue)
            return null;

        var offered = new GaeExtraReward
        {
            prize_bundle = extra.Prize,
            backup_prize_bundle = extra.Backup,
            mission_index = mission,
            end_time = ServerTime.Text(Frame.Now.AddMinutes(extra.Minutes)),
        };
        Write(player, run, progress with { Extra = offered, LastExtra = mission });
        if (forced == "Reset")
            player.Write<string>(FORCED_EXTRA, null);
        return offered;
    }

    /// <param name="Points">All points of the run.</param>
    /// <param name="Extra">The extra prize that can be won now.</param>
    /// <param name="LastExtra">The latest mission with an extra prize.</param>
    internal sealed record Progress(int Points = 0, GaeExtraReward? Extra = null, int LastExtra = -1);

    /// <summary>The extra prizes that some missions have.</summary>
    /// <param name="Every">The number of missions for each extra prize.</param>
    /// <param name="Minutes">How long the extra prize can be won.</param>
    internal sealed record ExtraFile(
        int Every, int Minutes,
        [property: JsonPropertyName("prize_bundle")] PrizeBundle Prize,
        [property: JsonPropertyName("backup_prize_bundle")] PrizeBundle Backup);
}
