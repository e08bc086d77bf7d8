namespace Kestrane.Ombrix;

/// <summary>A list of players or messages. Derived classes handle the buttons.</summary>
public abstract class TabItemContainer : Map<TabItemBase>
{
    /// <summary>The number of entries from which the list counts as full.</summary>
    [SceneData] internal int maxItemSize = 50;

    public readonly SceneEvent OnLoadingStart = new(), OnLoadingEnd = new();
    public readonly SceneEvent OnListEmpty = new(), OnListFull = new(), OnListNotFull = new();

    private readonly HashSet<TabItemBase> wired = [];

    public event Action<Dictionary<string, object?>>? OnAvatarTapped;

    public int TabItemCount => maxItemSize;

    protected List<Dictionary<string, object?>> itemDataList { get; private set; } = [];

    /// <summary>Fills the list. The last entry is at the top, and visible first.</summary>
    public virtual void Render(List<Dictionary<string, object?>> data)
    {
        itemDataList = data;
        (data.Count == 0 ? OnListEmpty : data.Count == maxItemSize ? OnListFull : OnListNotFull).Raise();
        FillItems(data.Count - 1, data.Count);
        OnLoadingEnd.Raise();
    }

    /// <summary>Replaces the entry with the same id. Its view is updated when it next comes into sight.</summary>
    public virtual void UpdateScrollerEntry(Dictionary<string, object?> data)
    {
        int index = itemDataList.FindIndex(entry => Equals(entry["id"], data["id"]));
        if (index >= 0)
            itemDataList[index] = data;
    }

    /// <summary>Shows an error in the entry whose button was pressed.</summary>
    public void EntryErrorOccured(string id) => wired.FirstOrDefault(item => item.Id == id)?.OnErrorOccured.Raise();

    protected abstract void OnEntryButtonTapped(string buttonId, Dictionary<string, object?> data);

    protected override void CreateNewItem(TabItemBase item, int newItemIndex)
    {
        if (wired.Add(item))
        {
            item.OnButtonTapped += OnEntryButtonTapped;
            item.OnAvatarTapped += data => OnAvatarTapped.Raise(data);
        }
        item.Render(itemDataList[newItemIndex]);
        item.OnTabItemReused.Raise();
    }
}
