namespace Kestrane.Tarnhold;

/// <summary>The revenue of the loaded adverts.</summary>
/// <param name="TotalBids">The number of all units, including those without a loaded advert.</param>
public sealed record PreloadAdStatus(double MaxBid, double AvgBid, int TotalBids, int LoadedBids);
