namespace Kestrane.Tolvik;

public enum IslandBulkBuildResultStatus
{
    Ok = 0,
    Rejected = 1,

    /// <summary>No answer arrived, so only the server knows the result.</summary>
    Unknown = 2
}
