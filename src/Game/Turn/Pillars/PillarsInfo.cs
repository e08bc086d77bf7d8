namespace Kestrane.Ombrix;

/// <summary>The kind of pillars for each level.</summary>
[Asset("EnvironmentData/PillarsInfo")]
internal sealed class PillarsInfo
{
    public IReadOnlyList<string> pillarResourceNames { get; } = [.. IslandsInfo.AssetNames];

    /// <summary>After the last kind of pillar, the first one follows again.</summary>
    public string GetName(int level) => pillarResourceNames[(level - 1) % pillarResourceNames.Count];
}
