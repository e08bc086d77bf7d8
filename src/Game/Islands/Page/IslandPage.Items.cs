namespace Kestrane.Ombrix;

/// <summary>The state of single buildings, and the panel of the selected one.</summary>
public sealed partial class IslandPage
{
    /// <summary>Selects the cheapest building that can be repaired or built. In the tutorial, the player selects it.</summary>
    public void SelectCheapestItem()
    {
        if (IsInteractable && !isLastLevel && !itemPopUp.IsInTutorial)
            currentIsland?.SelectItemWithLowestPrice();
    }

    public IslandItem? FindIslandItem(string id) => currentIsland?.FindIslandItem(id);

    /// <summary>Lets the player press only this building, until all are enabled again.</summary>
    public void LeadTo(string id) => currentIsland?.LeadTo(id);

    /// <summary>Returns the place of a building, from which its prizes fly.</summary>
    public Transform GetItemTransform(IslandItem item)
    {
        itemPlace.Position = itemPlace.FromWindow(item.Transform.WindowPoint);
        return itemPlace;
    }

    /// <summary>Restore a building after the server has refused its purchase or repair.</summary>
    public void CancelBuild(string id) => FindIslandItem(id)?.CancelBuild();
    public void CancelRepair(string id) => FindIslandItem(id)?.CancelRepair();

    /// <param name="isAvailable">Whether the player's coins pay for the building.</param>
    /// <param name="isAvailableForFix">Whether the player's coins pay for the repair.</param>
    public void UpdateCoinsPos(string id, bool isAvailable, bool isAvailableForFix)
    {
        if (FindIslandItem(id) is not { } item)
            return;

        item.isAvailable = isAvailable;
        item.isAvailableForFix = isAvailableForFix;
        if (itemPopUp.currentSelectedItem == item)
            itemPopUp.UpdateCoins();
    }

    /// <summary>Sets which buildings can be repaired for a neighbour's postcard. All others can't.</summary>
    public void SetPromotionFixableItem(IReadOnlyCollection<string> ids)
    {
        foreach (IslandItem item in currentIsland?.Items ?? [])
            item.isPromotionFixable = ids.Contains(item.Id);
        itemPopUp.ShowPostcard();
    }

    /// <summary>Show how several buildings grow, or are repaired, at the same time.</summary>
    public Task BuildItems(IReadOnlyCollection<string> ids) => Together(ids, item => item.BuildBComplete());
    public Task RepairItems(IReadOnlyCollection<string> ids) => Together(ids, item => item.Repair());

    public void HighlightItems(IReadOnlyCollection<string> ids)
    {
        Deselect();
        currentIsland?.HighlightItems(ids);
    }

    public void UnhighlightItems() => currentIsland?.UnhighlightItems();

    /// <summary>If false, nothing on the island can be pressed, and no building is selected automatically.</summary>
    public void SetItemsClickable(bool clickable)
    {
        IsInteractable = clickable;
        buildAllButton.SetInteractable(clickable);
        currentIsland?.SetAllItemsClickable(clickable);
        currentIsland?.IsBulkBuildInProgress = !clickable;
    }

    public void Deselect()
    {
        if (itemPopUp.currentSelectedItem == null)
            return;

        // The selection is cleared first, so that a second tap on the same button buys nothing.
        itemPopUp.ClearSelection();
        buildAllButton.SetRootPanelVisible(false);
        OnItemDeselect.Raise();
    }

    private Task Together(IReadOnlyCollection<string> ids, Func<IslandItem, Task> show)
    {
        Deselect();
        return Task.WhenAll(ids.Select(FindIslandItem).OfType<IslandItem>().Select(show));
    }

    private void OpenPanel(IslandItem item)
    {
        if (isRendering || isLastLevel || playerIslandItemList.FirstOrDefault(known => known.Id == item.Id) is not { } model)
            return;

        itemPopUp.Render(model, item);
        buildAllButton.SetRootPanelVisible(true);
        NotifyItemSelected.Raise(item);
    }

    private void Buy(IslandItem item)
    {
        Deselect();
        NotifyItemBuy.Raise(item);
        item.Refresh();
    }

    private void Repair(IslandItem item)
    {
        Deselect();
        NotifyItemRepair.Raise(item);
        if (item.IsRepaired)
            item.Repair().Forget("Showing a repair");
    }

    /// <summary>Shows a repair that a postcard has paid for.</summary>
    public void RepairAfterPromotion(IslandItem item)
    {
        if (itemPopUp.currentSelectedItem == item)
            Deselect();
        item.Repair().Forget("Showing a repair");
    }

    private void ClosePanel(IslandItem item)
    {
        Deselect();
        OnItemClosed.Raise(item);
    }
}
