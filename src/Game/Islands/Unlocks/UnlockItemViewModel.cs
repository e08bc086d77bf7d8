namespace Kestrane.Ombrix;

/// <summary>An entry in the list of all unlocks.</summary>
public sealed record UnlockItemViewModel(IReadOnlyList<Dictionary<string, object?>> DynamicImages, int LevelNumber, string FeatureText);
