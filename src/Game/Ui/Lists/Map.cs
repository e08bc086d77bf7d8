namespace Kestrane.Ombrix;

/// <summary>
/// Any number of entries, shown by the few views that fit in. They lead upwards or, in a horizontal list, to the right: the
/// last entry is at the top or at the right end.
/// </summary>
public abstract class Map<TItem> : MenuTabs where TItem : Component
{
    [SceneData] internal RecyclingList infiniteScroll = null!;
    [SceneData] internal ILayout<TItem> itemLayout = null!;

    /// <summary>How long the way to an entry may take.</summary>
    [SceneData] internal float scrollTime = 1.6f;

    private int dataSize;

    /// <summary>Shows an entry in a view that has come into sight.</summary>
    protected abstract void CreateNewItem(TItem item, int newItemIndex);

    /// <summary>Shows so many entries, with one of them in the middle.</summary>
    protected void FillItems(int index, int dataSize)
    {
        this.dataSize = dataSize;
        infiniteScroll.ShowRows(itemLayout, dataSize, (item, row) => CreateNewItem(item, Turn(row)));
        infiniteScroll.ScrollTo(Turn(index));
    }

    /// <summary>Brings an entry to the middle, as far as the ends allow, unless the player takes hold of the list.</summary>
    protected Tween ScrollTo(int index) => infiniteScroll.ScrollTo(Turn(index), scrollTime, Curve.OutQuad);

    /// <summary>The view that shows an entry, if it is in sight.</summary>
    protected TItem? FindItem(int index) => infiniteScroll.FindRow(Turn(index)) as TItem;

    /// <summary>From the entry to its place in the list, and back.</summary>
    private int Turn(int index) => infiniteScroll.ScrollView.IsHorizontal ? index : dataSize - 1 - index;
}
