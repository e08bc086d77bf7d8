namespace Kestrane.Tolvik;

/// <summary>The result of buying several buildings at once.</summary>
public sealed class IslandBulkBuildResult
{
    public List<IslandItem> BuiltItems { get; } = [];
    public List<IslandItem> RepairedItems { get; } = [];
    public IslandBulkBuildResultStatus Status { get; set; } = IslandBulkBuildResultStatus.Ok;
    public string RejectionCode { get; set; } = "";
}
