namespace Kestrane.Server;

/// <summary>A currency that an event's players get from the mission bar while the event runs.</summary>
/// <param name="PerHundred">So many for a hundred points.</param>
/// <param name="PerDailyMission">And so many with each mission of the days on which it runs.</param>
internal sealed record BarToken(string Currency, double PerHundred, uint PerDailyMission = 0);
