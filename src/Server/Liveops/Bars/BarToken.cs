namespace Kestrane.Server;

/// <summary>A currency that an event's players get from the mission bar while the event runs.</summary>
/// <param name="PerHundred">So many for a hundred points.</param>
internal sealed record BarToken(string Currency, double PerHundred);
