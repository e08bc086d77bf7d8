namespace Kestrane.Ombrix;

/// <summary>A track of the calendar, in the form that its views use.</summary>
/// <param name="myDay">The day that is open.</param>
/// <param name="prizes">The prizes of each day that has any, in the order of the days.</param>
/// <param name="days">The days to which the prizes belong.</param>
public readonly record struct DailyGiftData(int myDay, IReadOnlyList<IReadOnlyDictionary<string, object?>> prizes, IReadOnlyList<int> days);
