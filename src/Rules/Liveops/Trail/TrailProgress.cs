namespace Kestrane.Tolvik;

/// <summary>
/// Calculates where moves on a trail lead. Game and server both use it, so that they credit the same prizes.
/// </summary>
/// <param name="length">The number of places.</param>
/// <param name="patternLength">The length of the pattern that repeats between the milestones; 0 if it doesn't repeat.</param>
public sealed class TrailProgress(
    int length, int patternLength, IReadOnlyDictionary<int, TrailPrize> pathPattern, IReadOnlyDictionary<int, TrailPrize> milestones)
{
    public bool IsCompleted(int location) => location >= length - 1;

    /// <summary>
    /// Returns all places of a move that have a prize or a doubling, in their order, and the place where it ends. The list is empty at the
    /// end of the trail.
    /// </summary>
    /// <param name="ignorePathPrizes">Whether only milestones count.</param>
    public List<TrailPrize> GetTrailStops(int currentLocation, int stepsToProgress, bool ignorePathPrizes)
    {
        if (IsCompleted(currentLocation))
            return [];

        List<TrailPrize> stops = [];
        int end = currentLocation + stepsToProgress;
        if (ignorePathPrizes)
        {
            stops.AddRange(PassedMilestones(currentLocation, end));
            if (!IsCompleted(end) && stops.TrueForAll(stop => stop.location != end))
                stops.Add(new TrailPrize { location = end });
        }
        else
        {
            TrailPrize? landed = GetPathPrize(end);
            if (landed != null)
                stops.Add(landed);
            if (landed?.type == TrailPrize.DOUBLE_PRIZE)
            {
                end += stepsToProgress;
                if (GetPathPrize(end) is { } again)
                    stops.Add(again.type == TrailPrize.DOUBLE_PRIZE ? new TrailPrize { location = end } : again);
            }

            stops.AddRange(PassedMilestones(currentLocation, end));
        }

        return [.. stops.OrderBy(stop => stop.location)];
    }

    /// <summary>Returns the place between milestones; null for a milestone and for the end of the trail.</summary>
    public TrailPrize? GetPathPrize(int location)
    {
        if (milestones.ContainsKey(location) || IsCompleted(location))
            return null;

        int place = patternLength == 0 ? location : location % patternLength;
        return pathPattern.GetValueOrDefault(place)?.At(location) ?? new TrailPrize { location = location };
    }

    /// <summary>Returns the milestones after the start, up to and including the end.</summary>
    public IEnumerable<TrailPrize> PassedMilestones(int startLocation, int endLocation) =>
        milestones.Where(milestone => startLocation < milestone.Key && milestone.Key <= endLocation)
            .Select(milestone => milestone.Value.At(milestone.Key));
}
