namespace Jorn.Events.Storage;

/// <summary>The batches of one user, the oldest first.</summary>
internal sealed class BatchFileInfoCache
{
    private const int SHOWN_ENTRIES = 4;

    private readonly LinkedList<BatchFileInfo> list = [];

    /// <summary>The size of all batches together, in bytes.</summary>
    public long Size { get; private set; }
    public bool IsEmpty => list.Count == 0;

    public void Add(BatchFileInfo info)
    {
        ArgumentNullException.ThrowIfNull(info);
        ArgumentOutOfRangeException.ThrowIfZero(info.Size, nameof(info.Size));
        Size += info.Size;

        LinkedListNode<BatchFileInfo>? before = list.Last;
        while (before?.Value.CreationTimeUtc > info.CreationTimeUtc)
            before = before.Previous;
        if (before is null)
            list.AddFirst(info);
        else
            list.AddAfter(before, info);
    }

    public BatchFileInfo? GetOldest() => list.First?.Value;

    public BatchFileInfo? Remove(Guid guid)
    {
        BatchFileInfo? info = list.FirstOrDefault(info => info.Guid == guid);
        if (info is not null)
        {
            list.Remove(info);
            Size -= info.Size;
        }
        return info;
    }

    public override string ToString() => $"Size: {Size}, IsEmpty: {IsEmpty}, Count: {list.Count}, " +
        (IsEmpty ? "empty" : string.Join('\n', list.Take(SHOWN_ENTRIES)));
}
