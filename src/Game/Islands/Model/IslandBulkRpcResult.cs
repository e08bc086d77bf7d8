namespace Kestrane.Tolvik;

/// <summary>The server's word on a purchase of several buildings.</summary>
public sealed class IslandBulkRpcResult
{
    public IslandBulkBuildResultStatus ResultStatus { get; set; } = IslandBulkBuildResultStatus.Unknown;
    public string RejectionCode { get; set; } = "";
}
