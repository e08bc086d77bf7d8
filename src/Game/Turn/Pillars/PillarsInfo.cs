namespace Kestrane.Ombrix;

/// <summary>Which pillars each level has, from the first on.</summary>
[Asset("EnvironmentData/PillarsInfo")]
internal sealed class PillarsInfo
{
    public IReadOnlyList<string> pillarResourceNames { get; } = [.. IslandsInfo.AssetNames];

    /// <summary>After the last kind of pillar, the first one follows again.</summary>
    public string GetName(int level) => pillarResourceNames[(level - 1) % pillarResourceNames.Count];
}
