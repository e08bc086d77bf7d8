using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>A trail from its beginning to the grand prize. Several phases can share a path and a wheel, and have milestones of their own.</summary>
internal sealed class TrailPhase
{
    /// <param name="template">The configuration that says how long it is.</param>
    /// <param name="trail">The prizes on the path, and the results of the wheel.</param>
    /// <exception cref="InvalidDataException">Something in it can't be played.</exception>
    public TrailPhase(JsonObject template, JsonNode trail, JsonNode milestones)
    {
        Milestones = milestones;
        int length = template["trail_length"]!.GetValue<int>();
        TrailGameConfig path = trail.Deserialize<TrailGameConfig>(Json.OPTIONS)!;
        path.trail_milestones = milestones.Deserialize<Dictionary<int, TrailPrize>>(Json.OPTIONS)!;
        Slices = path.wheel_slice_results;
        Trail = new TrailProgress(length, template["pattern_length"]!.GetValue<int>(), path.path_pattern, path.trail_milestones);

        // A move past the end would have nowhere to stop.
        if (path.trail_milestones.GetValueOrDefault(length - 1)?.type != TrailPrize.GRAND_PRIZE || path.trail_milestones.Keys.Max() >= length)
            throw new InvalidDataException($"The grand prize of a trail has to lie at {length - 1}, its end");
        if (Slices.Count == 0 || Slices.Any(steps => steps <= 0))
            throw new InvalidDataException("Every slice of a trail's wheel has to lead on");
        if (path.path_pattern.Values.Any(prize => !string.IsNullOrEmpty(prize.prize_bundle.bundle_id)))
            throw new InvalidDataException("What lies on a trail's path grows with the bet, so it can only be currencies");
    }

    /// <summary>The milestones as the configuration has them.</summary>
    public JsonNode Milestones { get; }
    public TrailProgress Trail { get; }
    public IReadOnlyList<int> Slices { get; }
}
