namespace Kestrane.Tolvik;

/// <summary>How often, or for how many seconds, an item can be used.</summary>
public sealed class CatalogRecordUsage
{
    public uint? UsageCount { get; init; }
    public uint? UsagePeriod { get; init; }
}
