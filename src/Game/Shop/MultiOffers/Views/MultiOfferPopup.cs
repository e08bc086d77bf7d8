using Kestrane.Rules;

namespace Kestrane.Ombrix;

/// <summary>
/// An offer that is bought section by section, with some sections visible at a time. The popup raises an event for each press, and
/// <see cref="AfterPurchase"/> shows the result.
/// </summary>
public sealed partial class MultiOfferPopup : CommercialPopup
{
    /// <summary>The views of sections: one more than are visible at a time, for the section that slides in.</summary>
    [SceneData] internal List<StoreMultiOfferItem> storeMultiOfferItems = [];
    [SceneData] internal int offersPresentedAmount = 3;
    [SceneData] internal MultiOfferGrandPrizePanel? grandPrizePanel;
    [SceneData] internal StoreMultiOfferItem? buyAllButton;

    /// <summary>The bar for the points that sections bring.</summary>
    [SceneData] internal GaeBar? gaeBar;

    [SceneData] internal Component uiBlocker = null!;

    private List<Dictionary<string, object?>> multiOfferItems = [];

    /// <summary>The sections that are bought one by one, without the grand prize and 'buy all'.</summary>
    private List<Dictionary<string, object?>> regularItems = [];
    private Dictionary<string, object?>? grandPrizeItem;
    private HashSet<int> activeItems = [], permanentlyBlockedSectionIds = [];
    private int totalPurchases, offerUsages;

    public readonly SceneEvent<string> OnClickItem = new();

    /// <summary>Raised with whether the offer has a grand prize.</summary>
    public readonly SceneEvent<bool> OnGrandPrize = new();

    /// <summary>Raised with the reason when the player presses a section that isn't open.</summary>
    public readonly SceneEvent<LockReason> OnLockedPress = new();

    public enum LockReason
    {
        /// <summary>The section before it has to be taken first.</summary>
        Order,

        /// <summary>One of the sections that open others has to be taken first.</summary>
        Key,

        /// <summary>The player has bought as much as the offer allows.</summary>
        Limit,
    }

    /// <summary>The sections that the player has to take for the grand prize. Those that their choice has ruled out don't count.</summary>
    private List<Dictionary<string, object?>> SectionsToTake =>
        regularItems.FindAll(item => !permanentlyBlockedSectionIds.Contains(NumberOf(item, "section_id")));

    public override void Created()
    {
        base.Created();
        foreach (StoreMultiOfferItem item in storeMultiOfferItems.Append(buyAllButton!).Where(item => item.Exists()))
        {
            item.OnClick += StoreItemClicked;
            item.OnClickAd += OnAdItemClicked;
            item.OnInsufficientFunds.Add(OnInsufficientFunds.Raise);
            item.OnInsufficientFunds.Add(code => balances?.ShowMissing(code));
            item.OnLockedClick.Add(() => TellWhyLocked(item));
        }
    }

    /// <summary>Shows the offer. The popup takes no presses until all is drawn.</summary>
    /// <param name="multiOfferItems">In the order of the offer.</param>
    /// <param name="firstActiveIndex">The index of the current section; -1 when all are taken.</param>
    /// <param name="activeItems">The ids of open sections; empty if all are open.</param>
    /// <param name="permanentlyBlockedSectionIds">The ids of sections that the player's choice has ruled out.</param>
    public async Task Render(
        List<Dictionary<string, object?>> multiOfferItems, Timer? timer, int firstActiveIndex, int totalPurchases, int offerUsages,
        bool showTos, HashSet<int>? activeItems, HashSet<int>? permanentlyBlockedSectionIds)
    {
        using IDisposable blocked = BlockWhileBusy();
        Take(multiOfferItems, totalPurchases, offerUsages, activeItems, permanentlyBlockedSectionIds);
        Dictionary<string, object?> first = multiOfferItems[0];
        iapItemId = TextOf(first["multi_offer_id"]);
        ReopenAfterClose = true;
        if (title.Exists())
            title.Text = first.GetValueOrDefault("display_name") is string { Length: > 0 } name ? name : defaultTitle;
        await this.ShowPictures(PicturePlaces.ImagesOf(first), first.GetValueOrDefault("variants") as IReadOnlyDictionary<string, long>);

        SetTimer(Is(first, "show_timer") ? first : null, Is(first, "show_timer") ? timer : null);
        RenderBalances(multiOfferItems[^1]);
        UpdateAvailabilityText();
        tosText?.SceneObject.SetActive(showTos);
        await RenderBuyAll();
        await RenderGrandPrize();
        await SetDisplayedOfferItems(firstActiveIndex);
        if (buyAllPurchased)
            await SetAllOffersPurchased();
    }

    public void ToggleProgressBar(bool active) => gaeBar?.SceneObject.SetActive(active);

    /// <summary>Returns the place from which the section's prizes fly. Null if the section isn't visible.</summary>
    public Transform? GetBuyButtonTransform(string iapItemId) =>
        grandPrizePanel.Exists() && grandPrizeItem != null && TextOf(grandPrizeItem["id"]) == iapItemId
            ? grandPrizePanel.prizePanel.Transform : FindView(iapItemId)?.GetPrizeTransform();

    public override void SetItemInteractable(Dictionary<string, object?> iapitem)
    {
        if (FindView(TextOf(iapitem["id"])) is { IsLocked: false } view)
            view.SetInteractable(true);
    }

    public void InsufficientFunds(string itemId, string vc) => FindView(itemId)?.OnInsufficientFunds.Raise(vc);

    private void TellWhyLocked(StoreMultiOfferItem view)
    {
        if (Find(view) is { } item && IsLockedByAffordable(item) && IsOpen(item) && !IsPurchaseLimitReached())
            view.OnInsufficientFunds.Raise(((IReadOnlyDictionary<string, long>)item["virtual_currency"]!).First().Key);
        else
            OnLockedPress.Raise(FindReason(view));
    }

    private LockReason FindReason(StoreMultiOfferItem view)
    {
        if (IsPurchaseLimitReached())
            return LockReason.Limit;

        int section = Find(view) is { } item ? NumberOf(item, "section_id") : 0;
        return multiOfferItems.Exists(other => Is(other, "is_blocker")
                && other.GetValueOrDefault("unblock_items") is List<int> opened && opened.Contains(section))
            ? LockReason.Key : LockReason.Order;
    }

    private static bool IsGrandPrize(Dictionary<string, object?> item) => Is(item, "is_grand_prize");
    private static bool IsBuyAll(Dictionary<string, object?> item) => OfferSections.BuysAll(TextOf(item["id"]));
    private static bool IsRegular(Dictionary<string, object?> item) => !IsGrandPrize(item) && !IsBuyAll(item);

    private static bool IsSoldOut(Dictionary<string, object?> item) =>
        NumberOf(item, "availability") is > 0 and int limit && NumberOf(item, "usages") >= limit;

    private void Take(
        List<Dictionary<string, object?>> items, int totalPurchases, int offerUsages, HashSet<int>? activeItems, HashSet<int>? blocked)
    {
        (Offered, multiOfferItems, this.totalPurchases, this.offerUsages) = (items, items, totalPurchases, offerUsages);
        (this.activeItems, permanentlyBlockedSectionIds) = (activeItems ?? [], blocked ?? []);
        regularItems = items.FindAll(IsRegular);
        grandPrizeItem = items.Find(IsGrandPrize);
    }

    /// <summary>'Buy all' is shown only while no section has been bought.</summary>
    private async Task RenderBuyAll()
    {
        Dictionary<string, object?>? all = multiOfferItems.Find(IsBuyAll);
        buyAllPurchased = all != null && IsSoldOut(all);
        if (!buyAllButton.Exists())
            return;

        buyAllButton.SceneObject.SetActive(all != null && !multiOfferItems.Exists(item => NumberOf(item, "usages") > 0));
        if (buyAllButton.SceneObject.IsActive)
            await buyAllButton.Render(all!);
    }

    private async Task RenderGrandPrize()
    {
        if (!grandPrizePanel.Exists())
            return;

        if (grandPrizeItem != null)
            await grandPrizePanel.Render(grandPrizeItem, totalPurchases, SectionsToTake.Count);
        else
            grandPrizePanel.TogglePanel(false);
        OnGrandPrize.Raise(grandPrizeItem != null);
    }

    /// <summary>Shows how many purchases are left, where the offer limits them.</summary>
    private void UpdateAvailabilityText()
    {
        if (!availability.Exists())
            return;

        (int limit, int used) = Is(multiOfferItems[0], "is_limited_purchase_amount")
            ? (NumberOf(multiOfferItems[0], "purchase_limit"), totalPurchases)
            : Is(multiOfferItems[^1], "is_sequential") ? (NumberOf(multiOfferItems[^1], "availability"), offerUsages) : (0, 0);
        availability.Text = $"{Math.Max(0, limit - used)}/{limit} left";
        availability.SceneObject.SetActive(limit > 1);
    }

    private async Task SetDisplayedOfferItems(int firstActiveIndex)
    {
        List<Dictionary<string, object?>> row = FindRow(multiOfferItems.ElementAtOrDefault(firstActiveIndex));
        List<Task> drawing = [];
        for (int i = 0; i < storeMultiOfferItems.Count; i++)
        {
            StoreMultiOfferItem view = storeMultiOfferItems[i];
            view.Hide();
            view.UpdateLocation(i);
            if (i < row.Count)
                drawing.Add(Show(view, row[i], isNew: false, IsLocked(row[i])));
        }

        await Task.WhenAll(drawing);
    }

    /// <summary>
    /// The visible sections: what is left, starting with the current one. If too few are left to fill the row, the last taken ones fill it.
    /// </summary>
    private List<Dictionary<string, object?>> FindRow(Dictionary<string, object?>? active)
    {
        List<Dictionary<string, object?>> left = regularItems.FindAll(item => !IsGone(item));
        IEnumerable<Dictionary<string, object?>> gone = regularItems.Except(left).TakeLast(offersPresentedAmount - left.Count);
        List<Dictionary<string, object?>> all = [.. left.Concat(gone).OrderBy(regularItems.IndexOf)];
        int start = active == null ? 0 : Math.Clamp(all.IndexOf(active), 0, Math.Max(0, all.Count - offersPresentedAmount));
        return [.. all.Skip(start).Take(offersPresentedAmount)];
    }

    /// <summary>The section can't be bought again in this round of the offer.</summary>
    private bool IsGone(Dictionary<string, object?> item) =>
        IsSoldOut(item) || permanentlyBlockedSectionIds.Contains(NumberOf(item, "section_id"))
        || (!Is(item, "is_unlimited_offer") && NumberOf(item, "usages") > offerUsages);

    private Task Show(StoreMultiOfferItem view, Dictionary<string, object?> item, bool isNew, bool isLocked) => view.Render(
        item, offerUsages, isNew, isLocked, Is(item, "is_unlimited_offer"), permanentlyBlockedSectionIds.Contains(NumberOf(item, "section_id")));

    private bool IsLocked(Dictionary<string, object?> item) =>
        !IsSoldOut(item) && (!IsOpen(item) || IsPurchaseLimitReached() || IsLockedByAffordable(item));

    private bool IsOpen(Dictionary<string, object?> item) => activeItems.Count == 0 || activeItems.Contains(NumberOf(item, "section_id"));

    private bool IsPurchaseLimitReached() =>
        Is(multiOfferItems[0], "is_limited_purchase_amount") && totalPurchases >= NumberOf(multiOfferItems[0], "purchase_limit");

    private bool IsLockedByAffordable(Dictionary<string, object?> item) =>
        ItemLockingFlow != ItemLockingFlow.None && item.GetValueOrDefault("isAffordable") is false;

    private StoreMultiOfferItem? FindView(string itemId) =>
        storeMultiOfferItems.Find(view => view.SceneObject.IsActive && view.StoreItemId == itemId);

    private Dictionary<string, object?>? FindSection(int sectionId) =>
        multiOfferItems.Find(item => NumberOf(item, "section_id") == sectionId);

    private StoreMultiOfferItem? FindSectionView(int sectionId) =>
        FindSection(sectionId) is { } item ? FindView(TextOf(item["id"])) : null;
}
