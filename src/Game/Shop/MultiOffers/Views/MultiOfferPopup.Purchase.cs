namespace Kestrane.Ombrix;

/// <summary>The popup's part in a purchase, from the press on a section until the next one can be pressed.</summary>
public sealed partial class MultiOfferPopup
{
    /// <summary>
    /// Closes the popup for every purchase, and opens it again after the prizes. Sections with a popup of their own close it in any case.
    /// </summary>
    [SceneData] internal bool closePopupAfterPurchase = true;

    /// <summary>Seconds before and after the prizes of a section.</summary>
    [SceneData] internal float purchaseDelay, prizesDelay, grandPrizePopupDelay;

    /// <summary>Seconds before the offer's bar fills, and before its prize is shown.</summary>
    [SceneData] internal float beforeProgressBarFillDelay, beforeProgressBarGrantingDelay;

    /// <summary>Updates run one at a time, however quickly sections are bought.</summary>
    private readonly Turnstile updating = new();

    /// <summary>The number of running tasks that block the popup.</summary>
    private int tasks;
    private bool buyAllPurchased;

    /// <summary>Completes when the grand prize's unlock animation is over.</summary>
    private Task? grandPrizeUnlocking;

    public float PurchaseDelay => purchaseDelay;
    public float PrizesDelay => prizesDelay;
    public float GrandPrizePopupDelay => grandPrizePopupDelay;

    /// <summary>True once the popup has been rendered.</summary>
    public bool ReopenAfterClose { get; private set; }

    /// <summary>A purchase has closed the popup, and it will open again.</summary>
    public bool IsReopenPending { get; private set; }

    public override void Enabled()
    {
        base.Enabled();
        IsReopenPending = false;
    }

    /// <summary>Blocks all presses in the popup until the result is disposed.</summary>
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

    /// <summary>The section is paid: closes the popup if other popups follow.</summary>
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

    /// <summary>Closes the sections that the player's choice has ruled out.</summary>
    public async Task ApplyPermanentBlocks(HashSet<int>? blockedSectionIds)
    {
        permanentlyBlockedSectionIds = blockedSectionIds ?? [];
        await Task.WhenAll(
            from section in permanentlyBlockedSectionIds
            let view = FindSectionView(section)
            where view is { IsPermanentlyBlocked: false }
            select view.ShowBlocking());
    }

    /// <summary>Shows the offer after a purchase. Completes when all animations are over.</summary>
    /// <param name="newlyUnlockedSectionIds">The sections that this purchase has opened.</param>
    /// <param name="fillBar">Adds the section's points to the bar. Completes when the player has their prizes.</param>
    public async Task AfterPurchase(
        List<Dictionary<string, object?>> multiOfferItemsData, string iapItemId, int offerUsages, int totalPurchases,
        HashSet<int> activeItems, IReadOnlyList<int> newlyUnlockedSectionIds, HashSet<int> permanentlyBlockedSectionIds, Func<Task> fillBar)
    {
        using IDisposable blocked = BlockWhileBusy();
        await updating.Enter(UntilDestroyed);
        try
        {
            bool isNewRound = offerUsages > this.offerUsages;
            Take(multiOfferItemsData, totalPurchases, offerUsages, activeItems, permanentlyBlockedSectionIds);
            UpdateTaskOffers();
            await UpdatePopup(iapItemId, newlyUnlockedSectionIds, isNewRound, fillBar);
        }
        finally
        {
            updating.Leave();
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

    /// <summary>Prizes and prices also count towards some tasks.</summary>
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
            await SetAllOffersPurchased();
        else if (bought == null)
            await SetDisplayedOfferItems(firstActiveIndex: -1);
        else if (IsGrandPrize(bought))
            await ShowGrandPrize();
        else
        {
            await ShowTaken(bought, newlyUnlockedSectionIds, isNewRound, fillBar);
            return;
        }

        await fillBar();
    }

    private async Task ShowTaken(Dictionary<string, object?> bought, IReadOnlyList<int> newlyUnlockedSectionIds, bool isNewRound, Func<Task> fillBar)
    {
        grandPrizePanel?.UpdateProgress(totalPurchases, SectionsToTake.Count);
        StoreMultiOfferItem? view = FindView(TextOf(bought["id"]));
        view?.Purchase(isPurchaseLast: FindNext() == null);
        await fillBar();
        if (isNewRound && !IsPurchaseLimitReached() && regularItems.TrueForAll(item => !IsGone(item)))
            await SetDisplayedOfferItems(firstActiveIndex: 0);
        else
        {
            // A section that can be bought again is drawn as available.
            if (view != null && !IsGone(bought))
                await Show(view, bought, isNew: false, IsLocked(bought));
            await LoadNewOffer(newlyUnlockedSectionIds);
        }

        UpdateItemsIsAffordable();
        if (grandPrizePanel.Exists() && grandPrizeItem != null && !IsSoldOut(grandPrizeItem)
            && SectionsToTake.TrueForAll(item => NumberOf(item, "usages") > 0))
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
