namespace Kestrane.Ombrix;

/// <summary>From the press on a piece to the moment when the next one can be taken.</summary>
public sealed partial class MultiOfferPopup
{
    /// <summary>Every purchase closes it, and it comes back after the prizes. Those that open a screen of their own do so anyway.</summary>
    [SceneData] internal bool closePopupAfterPurchase = true;

    /// <summary>Before the prizes of a piece, and after them.</summary>
    [SceneData] internal float purchaseDelay, prizesDelay, grandPrizePopupDelay;

    /// <summary>Before the offer's bar fills, and before its prize is seen.</summary>
    [SceneData] internal float beforeProgressBarFillDelay, beforeProgressBarGrantingDelay;

    /// <summary>One after the other, however quickly pieces are taken.</summary>
    private readonly SemaphoreSlim updating = new(1, 1);

    /// <summary>What has to be done before it takes presses again.</summary>
    private int tasks;
    private bool buyAllPurchased;

    public float PurchaseDelay => purchaseDelay;
    public float PrizesDelay => prizesDelay;
    public float GrandPrizePopupDelay => grandPrizePopupDelay;

    /// <summary>Something is left to be taken, or to be shown.</summary>
    public bool ReopenAfterClose { get; private set; }

    /// <summary>A purchase has closed it, and it will be back.</summary>
    public bool IsReopenPending { get; private set; }

    public override void Enabled()
    {
        base.Enabled();
        IsReopenPending = false;
    }

    /// <summary>Until the block is lifted, nothing here can be pressed.</summary>
    public IDisposable BlockWhileBusy()
    {
        BlockPopup();
        return new Busy(this);
    }

    public void BlockPopup()
    {
        tasks++;
        ShowBlocker();
    }

    public void UnblockPopup()
    {
        tasks = Math.Max(0, tasks - 1);
        ShowBlocker();
    }

    public bool ShouldClosePopupAfterPurchase(bool isContainingClosingItem, bool hasUpcomingPopups) =>
        closePopupAfterPurchase || isContainingClosingItem || hasUpcomingPopups;

    /// <summary>That section is paid.</summary>
    public void SuccessfulPurchase(int sectionPurchased, bool hasUpcomingPopups)
    {
        if (multiOfferItems.Count == 0)
        {
            Host.Report($"[MultiOfferPopup] SuccessfulPurchase called before Render (section {sectionPurchased}). Skipping.");
            return;
        }

        Dictionary<string, object?>? item = FindSection(sectionPurchased);
        buyAllPurchased |= item != null && IsBuyAll(item);
        buyAllButton?.Hide();
        ReopenAfterClose = true;
        IsReopenPending = ShouldClosePopupAfterPurchase(item == null || Is(item, "is_containing_closing_item"), hasUpcomingPopups);
        if (IsReopenPending && SceneObject.IsActive)
            Close();
    }

    /// <summary>Others than those that were chosen close for good.</summary>
    public async Task ApplyPermanentBlocks(HashSet<int>? blockedSectionIds)
    {
        permanentlyBlockedSectionIds = blockedSectionIds ?? [];
        await Task.WhenAll(
            from section in permanentlyBlockedSectionIds
            let view = FindSectionView(section)
            where view is { IsPermanentlyBlocked: false }
            select view.ShowBlocking());
    }

    /// <summary>The offer after a purchase. Ends when the player has seen what that changed.</summary>
    /// <param name="newlyUnlockedSectionIds">What can be taken from now on.</param>
    /// <param name="fillBar">Gives the points of the piece, and ends when the player has what they bring.</param>
    public async Task AfterPurchase(
        List<Dictionary<string, object?>> multiOfferItemsData, string iapItemId, int offerUsages, int totalPurchases,
        HashSet<int> activeItems, IReadOnlyList<int> newlyUnlockedSectionIds, HashSet<int> permanentlyBlockedSectionIds, Func<Task> fillBar)
    {
        using IDisposable blocked = BlockWhileBusy();
        await updating.WaitAsync(UntilDestroyed);
        try
        {
            Take(multiOfferItemsData, totalPurchases, offerUsages, activeItems, permanentlyBlockedSectionIds);
            UpdateTaskOffers();
            await UpdatePopup(iapItemId, newlyUnlockedSectionIds, fillBar);
        }
        finally
        {
            updating.Release();
        }
    }

    private void ShowBlocker() => uiBlocker.SceneObject.SetActive(tasks > 0);

    private void StoreItemClicked(string id)
    {
        if (tasks == 0)
            OnClickItem.Raise(id);
    }

    private void OnAdItemClicked(string id)
    {
        if (tasks == 0)
            OnAdClick.Raise(id);
    }

    /// <summary>Prizes and prices count for some of them.</summary>
    private void UpdateTaskOffers()
    {
        foreach (Dictionary<string, object?> item in multiOfferItems)
        {
            if (FindView(TextOf(item["id"])) is StoreTaskInOfferItem task)
                task.UpdateTaskProgress(item);
        }
    }

    private async Task UpdatePopup(string itemId, IReadOnlyList<int> newlyUnlockedSectionIds, Func<Task> fillBar)
    {
        RenderCounter(Is(multiOfferItems[^1], "show_counter"), Conversion.GetCounterAmount(multiOfferItems[^1]) ?? 0L);
        int index = multiOfferItems.FindIndex(item => TextOf(item["id"]) == itemId);
        if (index < 0 || buyAllPurchased)
        {
            await SetDisplayedOfferItems(firstActiveIndex: -1);
            return;
        }

        if (IsGrandPrize(multiOfferItems[index]))
        {
            if (grandPrizePanel.Exists())
            {
                await grandPrizePanel.ShowUnlocking();
                await grandPrizePanel.FinishGranting();
            }

            return;
        }

        grandPrizePanel?.UpdateProgress(totalPurchases, regularItemsCount);
        StoreMultiOfferItem? view = FindView(itemId);
        view?.Purchase(isPurchaseLast: offersPresentedAmount >= regularItemsCount - index);
        await fillBar();
        if (view != null)
            await LoadNewOffer(view, index, newlyUnlockedSectionIds);

        UpdateItemsIsAffordable();
    }

    private sealed class Busy(MultiOfferPopup popup) : IDisposable
    {
        private bool isOver;

        public void Dispose()
        {
            if (isOver)
                return;

            isOver = true;
            popup.UnblockPopup();
        }
    }
}
