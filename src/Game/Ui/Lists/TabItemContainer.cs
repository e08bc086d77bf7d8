namespace Kestrane.Ombrix;

/// <summary>A list of people or messages on a page or a popup. What its buttons do is for the derived one.</summary>
public abstract class TabItemContainer : Map<TabItemBase>
{
    /// <summary>With so many entries it counts as full.</summary>
    [SceneData] internal int maxItemSize = 50;

    public readonly SceneEvent OnLoadingStart = new(), OnLoadingEnd = new();
    public readonly SceneEvent OnListEmpty = new(), OnListFull = new(), OnListNotFull = new();

    private readonly HashSet<TabItemBase> wired = [];

    public event Action<Dictionary<string, object?>>? OnAvatarTapped;

    public int TabItemCount => maxItemSize;

    protected List<Dictionary<string, object?>> itemDataList { get; private set; } = [];

    /// <summary>The last entry stands at the top, and is seen first.</summary>
    public virtual void Render(List<Dictionary<string, object?>> data)
    {
        itemDataList = data;
        (data.Count == 0 ? OnListEmpty : data.Count == maxItemSize ? OnListFull : OnListNotFull).Raise();
        FillItems(data.Count - 1, data.Count);
        OnLoadingEnd.Raise();
    }

    /// <summary>Replaces the entry of the same id. That is seen when it comes into sight next.</summary>
    public virtual void UpdateScrollerEntry(Dictionary<string, object?> data)
    {
        int index = itemDataList.FindIndex(entry => Equals(entry["id"], data["id"]));
        if (index >= 0)
            itemDataList[index] = data;
    }

    /// <summary>Something that was asked for with the entry's button went wrong.</summary>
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
