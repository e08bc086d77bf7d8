namespace Kestrane.Ombrix;

/// <param name="CollectionData">"sets" and "dynamicImages", both by set id.</param>
/// <param name="AlbumCompletePrizes">The prize for the full album.</param>
/// <param name="MidChaseData">Null while no chase is running.</param>
public sealed record CollectionPageData(
    IReadOnlyDictionary<string, object?> CollectionData, IReadOnlyDictionary<string, object?> AlbumCompletePrizes,
    IReadOnlyList<Dictionary<string, object?>>? AlbumDynamicImages = null, CollectionPageMidChaseData? MidChaseData = null);
