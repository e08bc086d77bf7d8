using System.Text.Json.Nodes;

namespace Kestrane.Server;

/// <summary>
/// A trail along a river, in several phases. Treasures on pillars fill a bar that brings spins of the wheel. The moves are made in
/// <see cref="TrailMatches"/>.
/// </summary>
internal sealed class LotusTrail : SceneEvent<LotusTrail.Progress>
{
    /// <summary>The number of spins at the beginning of each phase.</summary>
    private const int FIRST_SPINS = 3;

    private readonly TrailPhase[] phases;

    public LotusTrail(EventFrame frame, PointBars bars)
        : base(frame, bars, "Trail", "trail/event", treasure: "trail_collectable", FIRST_SPINS) =>
        phases = [.. Enumerable.Range(0, Template["phases"]!.AsArray().Count).Select(phase => new TrailPhase(Template, ReadRiver(phase)))];

    public override string Currency => Currencies.TRAIL_SPINS;

    /// <summary>The id of the multipliers that scale coins with the player's level.</summary>
    public string? Multipliers => (string?)Template["vcmultipliers_id"];

    public TrailPhase PhaseOf(Progress progress) => phases[CountPhase(progress) - 1];

    public override bool IsComplete(Progress progress) => progress.Phase >= phases.Length && IsAtEnd(progress);

    protected override void Describe(PlayerSession player, EventRun run, Progress progress, EventEntry entry)
    {
        if (IsAtEnd(progress) && progress.Phase < phases.Length)
        {
            Save(player, run, progress = progress with { Phase = progress.Phase + 1, Location = 0 });
            player.Balances[Currency] += FIRST_SPINS;
        }

        JsonNode river = entry.Configuration["config"]!["game_config"] = PhaseOf(progress).Configuration.DeepClone();
        foreach (string length in (string[])["trail_length", "pattern_length"])
            entry.Configuration[length] = (river[length] ?? entry.Configuration[length])!.DeepClone();
        entry.Configuration.Remove("phases");
        entry.Configuration.Remove("rivers");
        entry.Score = progress.Location;
        (entry.IsConsecutive, entry.ChainIndex, entry.ChainTotal) = (true, CountPhase(progress), phases.Length);
    }

    /// <summary>Returns the configuration of a phase: the common one, the phase's milestones, and its own fields from "rivers", if any.</summary>
    private JsonObject ReadRiver(int phase)
    {
        JsonObject river = Template["config"]!["game_config"]!.DeepClone().AsObject();
        river["trail_milestones"] = Template["phases"]![phase]!.DeepClone();
        foreach ((string field, JsonNode? value) in Template["rivers"]?.AsArray().ElementAtOrDefault(phase)?.AsObject() ?? [])
            river[field] = value?.DeepClone();
        return river;
    }

    /// <summary>Returns the last phase if the content had more of them when the player got there.</summary>
    private int CountPhase(Progress progress) => Math.Min(progress.Phase, phases.Length);

    private bool IsAtEnd(Progress progress) => PhaseOf(progress).Trail.IsCompleted(progress.Location);

    /// <param name="Phase">Counted from 1.</param>
    internal sealed record Progress(int Points, int Phase, int Location, string? Match) : SceneProgress(Points, Match)
    {
        public Progress() : this(Points: 0, Phase: 1, Location: 0, Match: null)
        {
        }
    }
}
