namespace Kestrane.Platform;

/// <summary>An advert that is ready to be shown.</summary>
/// <param name="Network">Who has sent it.</param>
/// <param name="Revenue">What showing it earns, in dollars.</param>
/// <param name="Precision">How sure that is.</param>
public sealed record Advert(string UnitId, AdvertFormat Format, string Network, double Revenue, string Precision);
