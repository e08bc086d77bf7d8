using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>A trail from its beginning to the grand prize.</summary>
internal sealed class TrailPhase
{
    /// <param name="template">The event's configuration. It holds the trail's length, unless the trail has its own.</param>
    /// <param name="trail">The prizes along the trail, and the results of the wheel.</param>
    /// <exception cref="InvalidDataException">The trail can't be played.</exception>
    public TrailPhase(JsonObject template, JsonNode trail)
    {
        Configuration = trail;
        (int length, int pattern) = (Measure("trail_length"), Measure("pattern_length"));
        TrailGameConfig path = trail.Deserialize<TrailGameConfig>(Json.Options)!;
        Slices = path.wheel_slice_results;
        Trail = new TrailProgress(length, pattern, path.path_pattern, path.trail_milestones);

        // Moves end at the grand prize, so it must be at the end of the trail.
        if (path.trail_milestones.GetValueOrDefault(length - 1)?.type != TrailPrize.GRAND_PRIZE || path.trail_milestones.Keys.Max() >= length)
            throw new InvalidDataException($"The grand prize of a trail has to lie at {length - 1}, its end");
        if (Slices.Count == 0 || Slices.Any(steps => steps <= 0))
            throw new InvalidDataException("Every slice of a trail's wheel has to be above 0");
        foreach (TrailPrize place in path.path_pattern.Values.Concat(path.trail_milestones.Values))
            Check(place);

        int Measure(string name) => (trail[name] ?? template[name])!.GetValue<int>();
    }

    /// <summary>The trail as the game reads it.</summary>
    public JsonNode Configuration { get; }
    public TrailProgress Trail { get; }
    public IReadOnlyList<int> Slices { get; }

    /// <summary>Checks a place. The game shows prizes only on places of certain types, and can't open a trail with an unknown type.</summary>
    private static void Check(TrailPrize place)
    {
        bool hasPrize = place.type is TrailPrize.BUNDLE_PRIZE or TrailPrize.MILESTONE_PRIZE or TrailPrize.GRAND_PRIZE;
        if (!hasPrize && place.type is not (TrailPrize.EMPTY_PRIZE or TrailPrize.DOUBLE_PRIZE))
            throw new InvalidDataException($"A trail has no places of the type \"{place.type}\"");
        if (!hasPrize && !place.prize_bundle.IsEmpty())
            throw new InvalidDataException($"A place of the type \"{place.type}\" can't hold a prize");
    }
}
