namespace Kestrane.Platform;

/// <summary>An advert that is ready to be shown.</summary>
/// <param name="Network">The network that has sent it.</param>
/// <param name="Revenue">The revenue for showing it, in dollars.</param>
/// <param name="Precision">How precise the revenue is.</param>
public sealed record Advert(string UnitId, AdvertFormat Format, string Network, double Revenue, string Precision);
