namespace Kestrane.Ombrix;

/// <summary>The prize for a score. The id is the milestone's index.</summary>
public sealed record MilestoneViewModel(int id, IReadOnlyDictionary<string, object?>? prize, int target_score);
