namespace Kestrane.Tolvik;

/// <summary>What a purchase of several buildings has changed.</summary>
public sealed class IslandBulkBuildResult
{
    public List<IslandItem> BuiltItems { get; } = [];
    public List<IslandItem> RepairedItems { get; } = [];
    public IslandBulkBuildResultStatus Status { get; set; } = IslandBulkBuildResultStatus.Ok;
    public string RejectionCode { get; set; } = "";
}
