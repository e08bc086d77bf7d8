namespace Kestrane.Ombrix;

/// <summary>The scenery of each level, and the pieces for special events.</summary>
[Asset("EnvironmentData")]
public sealed class EnvironmentData
{
    private static readonly LevelEnvironment[] levels = [.. IslandsInfo.AssetNames.Select((theme, i) => Describe(i + 1, theme))];

    /// <summary>The scenery of each island, and one more for the level after the last island.</summary>
    public IReadOnlyList<LevelEnvironment> LevelEnvironmentAssets { get; } = [.. levels, levels[0] with { Level = levels.Length + 1 }];

    public IReadOnlyList<AssetInfo> SpecialEnvironmentAssets { get; } =
    [
        new("sky", "Skies/Snowy", AssetTypes.Material), new("air", "Air/Snow", AssetTypes.SceneObject)
    ];

    public EnvChangersTypes allowedTypes { get; } = EnvChangersTypes.Social | EnvChangersTypes.CompletedLevel;

    /// <summary>Returns the scenery of the level. If it has none, returns that of the last lower level in the list, or else the first one.</summary>
    public LevelEnvironment FindLevelEnvironment(int playerLevel) =>
        LevelEnvironmentAssets.FirstOrDefault(known => known.Level == playerLevel)
        ?? LevelEnvironmentAssets.LastOrDefault(known => known.Level < playerLevel)
        ?? LevelEnvironmentAssets[0];

    public bool IsEnvironmentChangeAllowed(EnvChangersTypes type) => (type & ~allowedTypes) == EnvChangersTypes.None;

    private static LevelEnvironment Describe(int level, string theme) => new(level,
    [
        new("sky", $"Skies/{theme}", AssetTypes.Material),
        new("surroundings", $"Surroundings/{theme}", AssetTypes.SceneObject),
        new("air", $"Air/{theme}", AssetTypes.SceneObject),
        new("emblem", $"MenuIslands/{theme}", AssetTypes.Sprite)
    ]);
}
