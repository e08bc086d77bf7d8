namespace Kestrane.Ombrix;

/// <summary>Updates the other sections after a purchase: some open, some are blocked for good, and the next one slides in.</summary>
public sealed partial class MultiOfferPopup
{
    /// <summary>Seconds to look at all sections when they were bought at once.</summary>
    private const float ALL_SECONDS = 1f;

    /// <summary>Replaces taken sections by waiting ones, and opens those that the purchase has unlocked.</summary>
    private async Task LoadNewOffer(IReadOnlyList<int> newlyUnlockedSectionIds)
    {
        await ApplyPermanentBlocks(permanentlyBlockedSectionIds);
        List<int> opened = [.. newlyUnlockedSectionIds];
        foreach (StoreMultiOfferItem view in storeMultiOfferItems.FindAll(view => Find(view) is { } item && IsGone(item)))
        {
            if (FindNext() is not { } next)
                break;

            await BringIn(view, next);
            opened.Add(NumberOf(next, "section_id"));
        }

        if (IsPurchaseLimitReached())
            CompletedLimitedMultiOffer();
        else
            await UnlockItemsBySectionIds(opened);
    }

    /// <summary>The first section that isn't visible, with a preference for sections that can be bought.</summary>
    private Dictionary<string, object?>? FindNext()
    {
        List<Dictionary<string, object?>> left = regularItems.FindAll(item => !IsGone(item));
        List<Dictionary<string, object?>> waiting = left.FindAll(item => FindView(TextOf(item["id"])) == null);
        bool canGoOn = left.Except(waiting).Any(item => !IsLocked(item));
        return (canGoOn ? null : waiting.Find(item => !IsLocked(item))) ?? waiting.FirstOrDefault();
    }

    /// <summary>The taken section slides out, the row moves up, and the next section becomes its last.</summary>
    private async Task BringIn(StoreMultiOfferItem gone, Dictionary<string, object?> next)
    {
        if (storeMultiOfferItems.Find(view => !view.SceneObject.IsActive) is not { } free)
            return;

        // The new section starts behind the last visible place.
        free.UpdateLocation(offersPresentedAmount);
        await Show(free, next, isNew: true, isLocked: true);
        Task leaving = gone.Close();

        // Only sections behind the leaving one move.
        int place = storeMultiOfferItems.IndexOf(gone);
        storeMultiOfferItems.RemoveAt(place);
        storeMultiOfferItems.Remove(free);
        storeMultiOfferItems.Insert(offersPresentedAmount - 1, free);
        storeMultiOfferItems.Add(gone);
        for (int i = place; i < offersPresentedAmount; i++)
            storeMultiOfferItems[i].UpdateLocation(i);
        await leaving;
    }

    private Dictionary<string, object?>? Find(StoreMultiOfferItem view) =>
        view.SceneObject.IsActive ? regularItems.Find(item => TextOf(item["id"]) == view.StoreItemId) : null;

    private async Task UnlockItemsBySectionIds(IReadOnlyList<int> sectionIds)
    {
        await Task.WhenAll(
            from section in sectionIds.Distinct()
            let item = FindSection(section)
            where item != null && !IsSoldOut(item) && !IsLocked(item)
            let view = FindView(TextOf(item["id"]))
            where view is { IsLocked: true }
            select view.ShowUnlocking());
    }

    /// <summary>Updates which sections the player can afford, except those that are locked for another reason.</summary>
    private void UpdateItemsIsAffordable()
    {
        foreach (Dictionary<string, object?> item in regularItems)
        {
            if (FindView(TextOf(item["id"])) is not { IsPermanentlyBlocked: false } view || IsSoldOut(item))
                continue;

            if (IsLockedByAffordable(item) && ItemLockingFlow.HasFlag(ItemLockingFlow.LockWhenNotAffordable))
                view.Lock(true);
            else if (!IsLocked(item) && ItemLockingFlow.HasFlag(ItemLockingFlow.UnlockWhenAffordable))
                view.Lock(false);
        }
    }

    /// <summary>Shows all sections as bought after 'buy all'.</summary>
    private async Task SetAllOffersPurchased()
    {
        StoreMultiOfferItem[] views = [.. storeMultiOfferItems.Where(view => Find(view) is { } item && !IsSoldOut(item))];
        await Task.WhenAll(views.Where(view => view.IsLocked).Select(view => view.ShowUnlocking()));
        foreach (StoreMultiOfferItem view in views)
        {
            view.Purchase(isPurchaseLast: true);
            view.SetInteractable(false);
        }

        await Clock.GameDelay(ALL_SECONDS, UntilDestroyed);
    }

    /// <summary>The purchase limit is reached: no section can be bought any more.</summary>
    private void CompletedLimitedMultiOffer()
    {
        foreach (StoreMultiOfferItem view in storeMultiOfferItems.Where(view => view.SceneObject.IsActive))
        {
            view.SetInteractable(false);
            if (view.itemUsages == 0)
                view.Lock(true);
        }
    }
}
