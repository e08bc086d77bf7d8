namespace Kestrane.Tarnhold;

public enum VrellUpdateStatus
{
    None,
    UpToDate,
    ReadyToDownloadUpdate,
    ReadyToInstallUpdate
}
