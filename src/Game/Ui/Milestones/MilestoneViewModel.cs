namespace Kestrane.Ombrix;

/// <summary>What is to be won at a score. The id is its place among all, counted from 0.</summary>
public sealed record MilestoneViewModel(int id, Dictionary<string, object?>? prize, int target_score);
