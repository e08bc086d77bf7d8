namespace Kestrane.Ombrix;

/// <summary>The scenery from a level on.</summary>
public sealed record LevelEnvironment(int Level, IReadOnlyList<AssetInfo> EnvironmentAssets);
