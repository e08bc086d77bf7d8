namespace Kestrane.Server;

/// <summary>A currency that an event's players get from the mission bar while the event runs.</summary>
/// <param name="PerHundred">How many tokens a hundred points bring.</param>
/// <param name="PerDailyMission">How many tokens each daily mission brings while the event runs.</param>
internal sealed record BarToken(string Currency, double PerHundred, uint PerDailyMission = 0);
