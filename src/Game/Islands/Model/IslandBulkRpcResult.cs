namespace Kestrane.Tolvik;

/// <summary>The server's answer to a purchase of several buildings.</summary>
public sealed class IslandBulkRpcResult
{
    public IslandBulkBuildResultStatus ResultStatus { get; set; } = IslandBulkBuildResultStatus.Unknown;
    public string RejectionCode { get; set; } = "";
}
