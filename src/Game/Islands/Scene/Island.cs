namespace Kestrane.Ombrix;

/// <summary>The player's own island, on which they build.</summary>
public sealed class Island : Component
{
    [SceneData] internal IslandItemsHolder islandItemsHolder = null!;

    /// <summary>The first is raised when everything is built and the player has seen it.</summary>
    public readonly SceneEvent OnIslandCompleted = new(), onDeactivated = new();

    /// <summary>Raised with whether a rush gives a prize for finishing the island.</summary>
    public readonly SceneEvent<bool> OnIslandRush = new();

    private bool isSelecting;

    /// <summary>Raised when a building that can be bought, finished or repaired was pressed, or was selected automatically.</summary>
    public event Action<IslandItem>? NotifyItemSelected;
    public event Action<IslandItem>? OnTimerFinished, OnItemReady;

    /// <summary>Whether several buildings are being built at once. Buildings aren't selected automatically meanwhile.</summary>
    public bool IsBulkBuildInProgress { get; set; }

    public IReadOnlyList<IslandItem> Items => islandItemsHolder.islandItems;
    public bool AllItemsReady => Items.All(item => item.IsIntact);

    public override void Created()
    {
        base.Created();
        foreach (IslandItem item in Items)
        {
            item.OnSelection.Add(() => Select(item));
            item.OnTimerFinished.Add(finished => OnTimerFinished.Raise(finished));
            item.OnReady.Add(BeReady);
        }
    }

    public void Render(IReadOnlyList<IPlayerIslandItem> list) => islandItemsHolder.Render(list);

    public IslandItem? FindIslandItem(string id) => islandItemsHolder.islandItems.Find(item => item.Id == id);

    /// <summary>Selects the cheapest building; broken ones come before missing ones.</summary>
    public void SelectItemWithLowestPrice()
    {
        if (IsBulkBuildInProgress || AllItemsReady)
            return;

        IslandItem? next = Items.Where(item => item.IsReady && item.isBroken).MinBy(item => item.Number)
            ?? Items.Where(item => !item.IsReady && !item.isBuilding).MinBy(item => item.Number);
        next?.SelectItem();
    }

    /// <summary>Marks buildings like selected ones, without selecting them.</summary>
    public void HighlightItems(IReadOnlyCollection<string> ids)
    {
        isSelecting = true;
        foreach (IslandItem item in Items.Where(item => ids.Contains(item.Id)))
            item.SelectItem();
        isSelecting = false;
    }

    public void UnhighlightItems()
    {
        foreach (IslandItem item in Items)
            item.ResetSelected();
    }

    public void SetAllItemsClickable(bool clickable)
    {
        foreach (IslandItem item in Items)
            item.Clickable = clickable;
    }

    /// <summary>Lets the player press only this building, until all are enabled again.</summary>
    public void LeadTo(string id)
    {
        foreach (IslandItem item in Items)
            item.Clickable = item.Id == id;
    }

    /// <summary>Removes the island for good.</summary>
    public void Deactivate()
    {
        onDeactivated.Raise();
        SceneObject.Destroy();
    }

    private void Select(IslandItem item)
    {
        if (!isSelecting)
            NotifyItemSelected.Raise(item);
    }

    private void BeReady(IslandItem item) => OnItemReady.Raise(item);
}
