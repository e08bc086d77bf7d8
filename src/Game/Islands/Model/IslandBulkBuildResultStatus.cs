namespace Kestrane.Tolvik;

public enum IslandBulkBuildResultStatus
{
    Ok = 0,
    Rejected = 1,

    /// <summary>No answer arrived: only the server knows.</summary>
    Unknown = 2
}
