namespace Kestrane.Ombrix;

/// <param name="PathPattern">The prizes by their places in the repeating pattern, for a bet of 1.</param>
/// <param name="Milestones">The milestones by their locations, including the grand prize.</param>
/// <param name="TileAddresses">The assets of the landscape's tiles, which take turns.</param>
public sealed record TrailViewModel(
    int Length, int PatternLength, int CurrentLocation, IReadOnlyDictionary<int, TrailPrize> PathPattern,
    IReadOnlyDictionary<int, TrailPrize> Milestones, IReadOnlyList<string> TileAddresses, string GrandPrizeTileAddressable)
{
    /// <summary>Null for an empty stone.</summary>
    public TrailPrize? Find(int location) => Milestones.TryGetValue(location, out TrailPrize? milestone)
        ? milestone
        : PathPattern.GetValueOrDefault(PatternLength == 0 ? location : location % PatternLength);
}
