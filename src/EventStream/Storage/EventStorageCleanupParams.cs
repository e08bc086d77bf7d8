namespace Jorn.Events.Storage;

/// <summary>Selects the stored batches that are deleted at the start.</summary>
public sealed class EventStorageCleanupParams
{
    /// <summary>Removes files whose names can't be parsed.</summary>
    public bool RemoveBadFilesOnInit = true;
    public bool RemoveZeroSizeBatchesOnInit = true;

    /// <summary>Removes batches older than <see cref="BatchLifetime"/>.</summary>
    public bool RemoveOldBatchesOnInit = true;
    public TimeSpan BatchLifetime = TimeSpan.FromDays(90);
}
