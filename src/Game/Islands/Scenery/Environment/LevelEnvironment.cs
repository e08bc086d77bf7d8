namespace Kestrane.Ombrix;

/// <summary>The scenery that is used from a level on.</summary>
public sealed record LevelEnvironment(int Level, IReadOnlyList<AssetInfo> EnvironmentAssets);
