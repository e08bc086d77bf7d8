namespace Kestrane.Tolvik;

/// <summary>A present of the calendar.</summary>
/// <param name="Id">Its day.</param>
/// <param name="Prizes">For the views: plain amounts by currency code, and whatever else is in it.</param>
/// <param name="CatalogItem">What is given.</param>
public sealed record DailyRewardItem(
    int Id, string BucketId, IReadOnlyDictionary<string, object?> Prizes, CatalogItem CatalogItem);
