namespace Kestrane.Tarnhold;

/// <summary>What the adverts that are loaded are worth.</summary>
/// <param name="TotalBids">All units, also those that have brought nothing yet.</param>
public sealed record PreloadAdStatus(double MaxBid, double AvgBid, int TotalBids, int LoadedBids);
