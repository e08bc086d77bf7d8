namespace Kestrane.Ombrix;

/// <summary>A prize on the way along a bar, and the score that it takes.</summary>
public sealed record MilestoneBarData(int goal, IReadOnlyDictionary<string, object?>? prizes = null);
