namespace Kestrane.Ombrix;

/// <summary>One track of the calendar, as its views see it.</summary>
/// <param name="myDay">The day that is open.</param>
/// <param name="prizes">Of each day that has some, in their order.</param>
/// <param name="days">Which ones these are.</param>
public readonly record struct DailyGiftData(int myDay, IReadOnlyList<IReadOnlyDictionary<string, object?>> prizes, IReadOnlyList<int> days);
