namespace Kestrane.Ombrix;

/// <summary>What lies along a trail, and where the player stands.</summary>
/// <param name="PathPattern">By their places in the pattern, for a bet of 1.</param>
/// <param name="Milestones">By their places on the trail, the grand prize among them.</param>
/// <param name="TileAddresses">Assets of the landscape, which take turns.</param>
public sealed record TrailViewModel(
    int Length, int PatternLength, int CurrentLocation, IReadOnlyDictionary<int, TrailPrize> PathPattern,
    IReadOnlyDictionary<int, TrailPrize> Milestones, IReadOnlyList<string> TileAddresses, string GrandPrizeTileAddressable)
{
    /// <summary>Nothing where nothing lies.</summary>
    public TrailPrize? Find(int location) => Milestones.TryGetValue(location, out TrailPrize? milestone)
        ? milestone
        : PathPattern.GetValueOrDefault(PatternLength == 0 ? location : location % PatternLength);
}
