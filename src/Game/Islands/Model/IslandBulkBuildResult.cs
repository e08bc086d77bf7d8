namespace Kestrane.Tolvik;

/// <summary>The result of buying several buildings at once.</summary>
public sealed class IslandBulkBuildResult
{
    public List<IslandItem> BuiltItems { get; } = [];
    public List<IslandItem> RepairedItems { get; } = [];

    /// <summary>After a failure in the game itself, the lists may lack buildings that the server has sold.</summary>
    public IslandBulkBuildResultStatus Status { get; set; } = IslandBulkBuildResultStatus.Ok;
    public string RejectionCode { get; set; } = "";

    public bool Has(IslandItem item) => BuiltItems.Contains(item) || RepairedItems.Contains(item);
}
