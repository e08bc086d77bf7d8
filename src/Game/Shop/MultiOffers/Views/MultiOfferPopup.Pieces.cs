namespace Kestrane.Ombrix;

/// <summary>What a purchase does to the other pieces: some open, some close for good, and one comes from behind.</summary>
public sealed partial class MultiOfferPopup
{
    /// <summary>The next one waiting comes into the free place, and what the purchase has opened opens.</summary>
    private async Task LoadNewOffer(StoreMultiOfferItem bought, int index, IReadOnlyList<int> newlyUnlockedSectionIds)
    {
        await ApplyPermanentBlocks(permanentlyBlockedSectionIds);
        int next = index + offersPresentedAmount;
        if (next < regularItemsCount)
            await BringIn(bought, next);

        if (IsPurchaseLimitReached())
            CompletedLimitedMultiOffer();
        else
            await UnlockItemsBySectionIds(newlyUnlockedSectionIds);
    }

    /// <summary>The piece that was taken leaves, the row moves up, and the next one is its last.</summary>
    private async Task BringIn(StoreMultiOfferItem bought, int next)
    {
        if (storeMultiOfferItems.Find(view => !view.SceneObject.IsActive) is not { } free)
            return;

        // From behind the last place that is seen.
        free.UpdateLocation(offersPresentedAmount);
        await Show(free, multiOfferItems[next], isNew: true, isLocked: true);
        Task leaving = bought.Close();

        // Those behind the one that leaves move up; whatever stands before it stays.
        int place = storeMultiOfferItems.IndexOf(bought);
        storeMultiOfferItems.RemoveAt(place);
        storeMultiOfferItems.Remove(free);
        storeMultiOfferItems.Insert(offersPresentedAmount - 1, free);
        storeMultiOfferItems.Add(bought);
        for (int i = place; i < offersPresentedAmount; i++)
            storeMultiOfferItems[i].UpdateLocation(i);
        await leaving;
    }

    private async Task UnlockItemsBySectionIds(IReadOnlyList<int> sectionIds)
    {
        await Task.WhenAll(
            from section in sectionIds
            let item = FindSection(section)
            where item != null && !IsSoldOut(item) && !IsLockedByAffordable(item)
            let view = FindView(TextOf(item["id"]))
            where view is { IsLocked: true }
            select view.ShowUnlocking());
    }

    /// <summary>Of those that nothing else keeps closed.</summary>
    private void UpdateItemsIsAffordable()
    {
        foreach (Dictionary<string, object?> item in multiOfferItems.Where(IsRegular))
        {
            if (FindView(TextOf(item["id"])) is not { IsPermanentlyBlocked: false } view || IsSoldOut(item))
                continue;

            bool isTooDear = IsLockedByAffordable(item);
            if (isTooDear && ItemLockingFlow.HasFlag(ItemLockingFlow.LockWhenNotAffordable))
                view.Lock(true);
            else if (!isTooDear && ItemLockingFlow.HasFlag(ItemLockingFlow.UnlockWhenAffordable)
                && (activeItems.Count == 0 || activeItems.Contains(NumberOf(item, "section_id"))))
                view.Lock(false);
        }
    }

    /// <summary>As many were taken as may be.</summary>
    private void CompletedLimitedMultiOffer()
    {
        foreach (StoreMultiOfferItem view in storeMultiOfferItems.Where(view => view.SceneObject.IsActive))
        {
            view.SetInteractable(false);
            if (view.itemUsages == 0)
                view.OnLock.Raise();
        }
    }
}
