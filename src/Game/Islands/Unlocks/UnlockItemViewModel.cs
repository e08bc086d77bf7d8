namespace Kestrane.Ombrix;

/// <summary>What a level brings, as the list of all tells it.</summary>
public sealed record UnlockItemViewModel(IReadOnlyList<Dictionary<string, object?>> DynamicImages, int LevelNumber, string FeatureText);
