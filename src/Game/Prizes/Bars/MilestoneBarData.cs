namespace Kestrane.Ombrix;

/// <summary>What is to be won on the way to a bar's end, and at which score.</summary>
public sealed record MilestoneBarData(int goal, IReadOnlyDictionary<string, object?>? prizes = null);
