namespace Kestrane.Ombrix;

/// <summary>One track of the calendar, as its views see it.</summary>
/// <param name="myDay">The day that is open.</param>
/// <param name="prizes">The prizes of each day that has any, in the order of the days.</param>
/// <param name="days">The days to which the prizes belong.</param>
public readonly record struct DailyGiftData(int myDay, IReadOnlyList<IReadOnlyDictionary<string, object?>> prizes, IReadOnlyList<int> days);
