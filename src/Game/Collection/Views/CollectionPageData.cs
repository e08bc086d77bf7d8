namespace Kestrane.Ombrix;

/// <summary>All that the album's page shows.</summary>
public sealed class CollectionPageData
{
    /// <summary>See <see cref="CardsCollection.ConvertToDictionary"/>.</summary>
    public Dictionary<string, object?> CollectionData { get; init; } = [];
    public Dictionary<string, object?> AlbumCompletePrizes { get; init; } = [];
    public List<Dictionary<string, object?>> AlbumDynamicImages { get; init; } = [];

    /// <summary>Nothing while no chase runs.</summary>
    public CollectionPageMidChaseData? MidChaseData { get; init; }
}
