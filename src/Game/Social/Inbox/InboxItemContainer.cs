namespace Kestrane.Ombrix;

public sealed class InboxItemContainer : TabItemContainer
{
    /// <summary>The player wants to answer it.</summary>
    public event Action<Dictionary<string, object?>>? EntryTapped;

    protected override void OnEntryButtonTapped(string buttonId, Dictionary<string, object?> data) => EntryTapped.Raise(data);
}
