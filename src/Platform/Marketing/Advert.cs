namespace Kestrane.Platform;

/// <summary>An advert that is ready to be shown.</summary>
/// <param name="Network">The advertising network that supplies it.</param>
/// <param name="Revenue">The revenue for showing it, in dollars.</param>
/// <param name="Precision">The precision of the revenue, as the network names it.</param>
public sealed record Advert(string UnitId, AdvertFormat Format, string Network, double Revenue, string Precision);
