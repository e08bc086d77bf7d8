namespace Jorn.Events.Storage;

/// <summary>Which stored batches a start throws away.</summary>
public sealed class EventStorageCleanupParams
{
    /// <summary>Those whose names say nothing.</summary>
    public bool RemoveBadFilesOnInit = true;
    public bool RemoveZeroSizeBatchesOnInit = true;

    /// <summary>Those older than <see cref="BatchLifetime"/>.</summary>
    public bool RemoveOldBatchesOnInit = true;
    public TimeSpan BatchLifetime = TimeSpan.FromDays(90);
}
