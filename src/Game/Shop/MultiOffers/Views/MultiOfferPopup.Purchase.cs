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

    /// <summary>The last piece has brought the grand prize into reach, and that is being seen.</summary>
    private Task? grandPrizeUnlocking;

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
            bool isNewRound = offerUsages > this.offerUsages;
            Take(multiOfferItemsData, totalPurchases, offerUsages, activeItems, permanentlyBlockedSectionIds);
            UpdateTaskOffers();
            await UpdatePopup(iapItemId, newlyUnlockedSectionIds, isNewRound, fillBar);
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

    private async Task UpdatePopup(string itemId, IReadOnlyList<int> newlyUnlockedSectionIds, bool isNewRound, Func<Task> fillBar)
    {
        RenderBalances(multiOfferItems[^1]);
        UpdateAvailabilityText();
        Dictionary<string, object?>? bought = multiOfferItems.Find(item => TextOf(item["id"]) == itemId);
        if (buyAllPurchased)
        {
            await SetAllOffersPurchased();
            await fillBar();
            return;
        }

        if (bought == null)
        {
            await SetDisplayedOfferItems(firstActiveIndex: -1);
            return;
        }

        if (IsGrandPrize(bought))
        {
            await ShowGrandPrize();
            return;
        }

        grandPrizePanel?.UpdateProgress(totalPurchases, regularItems.Count);
        StoreMultiOfferItem? view = FindView(itemId);
        view?.Purchase(isPurchaseLast: FindNext() == null);
        await fillBar();
        if (isNewRound && !IsPurchaseLimitReached() && regularItems.TrueForAll(item => !IsGone(item)))
            await SetDisplayedOfferItems(firstActiveIndex: 0);
        else
        {
            // What can be had again doesn't stay ticked off.
            if (view != null && !IsGone(bought))
                await Show(view, bought, isNew: false, IsLocked(bought));
            await LoadNewOffer(newlyUnlockedSectionIds);
        }

        UpdateItemsIsAffordable();
        if (grandPrizePanel.Exists() && grandPrizeItem != null && !IsSoldOut(grandPrizeItem) && regularItems.TrueForAll(item => NumberOf(item, "usages") > 0))
            await (grandPrizeUnlocking = grandPrizePanel.ShowUnlocking());
    }

    private async Task ShowGrandPrize()
    {
        if (!grandPrizePanel.Exists())
            return;

        await (grandPrizeUnlocking ?? grandPrizePanel.ShowUnlocking());
        grandPrizeUnlocking = null;
        await grandPrizePanel.FinishGranting();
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
