namespace Kestrane.Ombrix;

/// <summary>One track of the calendar, as its views see it.</summary>
/// <param name="myDay">The day that is open.</param>
/// <param name="prizes">Of each day, in their order.</param>
public readonly record struct DailyGiftData(int myDay, IReadOnlyList<IReadOnlyDictionary<string, object?>> prizes);
