namespace Kestrane.Ombrix;

/// <summary>Which pillars each level has, from the first on.</summary>
[Asset("EnvironmentData/PillarsInfo")]
internal sealed class PillarsInfo
{
    public IReadOnlyList<string> pillarResourceNames { get; } = [.. IslandsInfo.AssetNames];

    /// <summary>After the last one they begin again.</summary>
    public string GetName(int level) => pillarResourceNames[(level - 1) % pillarResourceNames.Count];
}
