namespace Kestrane.Ombrix;

/// <summary>What the album's page shows.</summary>
/// <param name="CollectionData">With "sets" and "dynamicImages", both by the id of the set.</param>
/// <param name="AlbumCompletePrizes">For all sets.</param>
/// <param name="MidChaseData">Missing while no chase is on.</param>
public sealed record CollectionPageData(
    IReadOnlyDictionary<string, object?> CollectionData, IReadOnlyDictionary<string, object?> AlbumCompletePrizes,
    IReadOnlyList<Dictionary<string, object?>>? AlbumDynamicImages = null, CollectionPageMidChaseData? MidChaseData = null);
