namespace Kestrane.Ombrix;

/// <summary>A list of any length that reuses a few views. The entries lead upwards or, in a horizontal list, to the right.</summary>
public abstract class Map<TItem> : MenuTabs where TItem : Component
{
    [SceneData] internal RecyclingList infiniteScroll = null!;
    [SceneData] internal ILayout<TItem> itemLayout = null!;

    [SceneData] internal float scrollTime = 1.6f;

    private int dataSize;

    /// <summary>Fills a view that has come into sight.</summary>
    protected abstract void CreateNewItem(TItem item, int newItemIndex);

    /// <summary>Shows the given number of entries, with one of them in the middle.</summary>
    protected void FillItems(int index, int dataSize)
    {
        this.dataSize = dataSize;
        infiniteScroll.ShowRows(itemLayout, dataSize, (item, row) => CreateNewItem(item, Turn(row)));
        infiniteScroll.ScrollTo(Turn(index));
    }

    /// <summary>Scrolls an entry to the middle, or as close as possible. Stops when the player drags the list.</summary>
    protected Tween ScrollTo(int index) => infiniteScroll.ScrollTo(Turn(index), scrollTime, Curve.OutQuad);

    /// <summary>The view of an entry; null while it is out of sight.</summary>
    protected TItem? FindItem(int index) => infiniteScroll.FindRow(Turn(index)) as TItem;

    /// <summary>Converts between the index of an entry and its row in the list.</summary>
    private int Turn(int index) => infiniteScroll.ScrollView.IsHorizontal ? index : dataSize - 1 - index;
}
