using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Grants what a purchase brings, and starts the offers that follow a purchase.</summary>
public sealed partial class ShopManager
{
    private const string PURCHASED_ID = "preemptivePromotionId";

    /// <summary>While one of these events runs, the offers that follow a purchase wait.</summary>
    private readonly List<EventType> waitEvents = [EventType.SetComplete];
    private bool isAfterPurchaseEvent;

    /// <summary>Completes when the offers that followed the last purchase are closed.</summary>
    internal Task WhatFollows { get; private set; } = Task.CompletedTask;

    /// <summary>Raised before and after the prizes of a purchase are granted. The first carries the currencies among them.</summary>
    public event Action<IReadOnlyDictionary<string, long>>? OnPrizeGrantedStarted;
    public event Action? OnPrizeGrantedEnded;

    /// <summary>Raised with the id of the bought item, before the offers that follow it are looked for.</summary>
    public event Action<string>? OnAfterPurchase;

    /// <summary>Grants sections of a multi-offer, whose popup shows that in its own way. The handler may call <see cref="GrantPack"/>.</summary>
    public Func<MultiOfferItem, Task>? MultiOfferItemPurchase { get; set; }

    /// <summary>Shows the loyalty points of a purchase, flying from where it was made. Null without a loyalty program.</summary>
    public Func<LoyaltyReward, Transform?, Task>? GrantLoyalty { get; set; }

    /// <summary>Whether <see cref="GrantLoyalty"/> will open a popup.</summary>
    public Func<LoyaltyReward, bool>? WillShowLoyalty { get; set; }

    /// <summary>The item's prize bundle, or its backup bundle when the player can't get the first.</summary>
    public CatalogItem? GetActiveBundle(ShopItem shopItem) => shopItem.GetActiveBundle(catalog);

    /// <summary>Whether the player can get what the offer brings. An offer that is only a link has no prize.</summary>
    public bool CanBeOffered(ShopItem item) => item.IsOnlyLink || GetActiveBundle(item) != null;

    public static Dictionary<string, long> GetBundlePrize(CatalogItem? catalogItem, string? vcmultiplierId, int playerLevel) =>
        catalogItem?.GetVcsPrizes(vcmultiplierId, playerLevel, 1) ?? [];

    public static string GetItemPriceType(ShopItem item) =>
        item.IsAd ? "rv" : item.IsTask ? "task" : item.IsFree() ? "free" : item.IsRealMoney() ? Currencies.REAL_MONEY : item.VirtualCurrency;

    /// <summary>The text on the buy button. Null when the price is an amount of game currency.</summary>
    public string? FindPriceInWords(ShopItem item) =>
        item.IsRealMoney() ? GetShop.IsPaid(item) ? "Paid" : item.LocalizedRealMoneyPriceString
            : item.IsAd ? AdsManager is { HasAd: true } ? "Postcard" : IAdsManager.NOTHING_YET
            : !item.IsFree() ? null
            : string.IsNullOrEmpty(item.FreeText) ? "Free" : item.FreeText;

    /// <summary>Grants the prizes of an item. If the item asks for it, the player collects them in a popup first.</summary>
    /// <param name="place">Where loyalty points fly from. By default, the place where the item is shown.</param>
    /// <param name="origin">Where the other prizes fly from. By default, each kind has its own place.</param>
    public async Task GrantPack(ShopItem item, Transform? place = null, Transform? origin = null)
    {
        place ??= origin ?? FindPlace(item);
        CatalogItem bundle = GetActiveBundle(item) ?? throw new InvalidOperationException($"{item.ID} has no prize that the player can get");
        Dictionary<string, long> currencies = GetBundlePrize(bundle, item.VCMultipliersID, playerLevel: 0);
        OnPrizeGrantedStarted?.Invoke(currencies);
        item.UpdateActiveState();
        if (item.TapToCollect || !WillBeSeen(currencies.Keys))
            await ShowPrizesPopup(item, bundle);

        string? offer = (item as MultiOfferItem)?.MultiOfferId;
        await prizeManager.GrantPrizes(
            bundle, item.VCMultipliersID, offer == null ? RewardGainSource.PackPromotion : RewardGainSource.MultiOffer, source: offer ?? item.ID,
            sourceId: item.Bundle.IsEmpty() ? item.BundleID : item.Bundle.LegacyID(), origin: origin, itemPrice: item.VirtualCurrencyPrices,
            grantLoyalty: item.LoyaltyReward is { } points && GrantLoyalty is { } grant ? () => grant(points, place) : null);
        OnPrizeGrantedEnded.Raise();
    }

    /// <summary>Offers follow a purchase only on the board, and only once for several purchases in a row.</summary>
    private bool MayBeFollowed => !isAfterPurchaseEvent && !IsLiteMode && router.SceneObject.Scene == host.Scenes.Active;

    /// <summary>In an event's scene, only the event's own currency has a counter to fly to. Anything else needs a popup.</summary>
    private bool WillBeSeen(IEnumerable<string> currencies) => router.SceneObject.Scene == host.Scenes.Active
        || currencies.All(code => router.prizeGranter.FindGrantablePrize(code)?.LandsIn(host.Scenes.Active) == true);

    /// <summary>The properties by which offers that follow this purchase are found. Null when they can't be shown at once.</summary>
    internal Dictionary<string, object?>? DescribePurchase(string boughtId) =>
        MayBeFollowed && !waitEvents.Exists(router.popUps.HasEventInStack) ? new() { [PURCHASED_ID] = boughtId } : null;

    public void TriggerAfterPurchase(string boughtId)
    {
        if (!MayBeFollowed)
            return;

        isAfterPurchaseEvent = true;
        EventType running = waitEvents.Find(router.popUps.HasEventInStack);
        if (running == EventType.None)
            AfterPurchase(boughtId);
        else
            router.popUps.ContinueWithAfterEvent(running, () => AfterPurchase(boughtId));
    }

    private void AfterPurchase(string boughtId)
    {
        var ended = new TaskCompletionSource();
        WhatFollows = ended.Task;
        OnAfterPurchase?.Invoke(boughtId);
        OnMoment?.Invoke(new Moment(EventType.AfterPurchasePromotionIds, new() { [PURCHASED_ID] = boughtId }, Afterwards: () =>
        {
            isAfterPurchaseEvent = false;
            ended.SetResult();
        }));
    }

    /// <summary>The server has confirmed the purchase: takes the price from the counters and grants the prizes.</summary>
    private async Task ItemPurchased(SoldItem sold)
    {
        (ShopItem item, string? transactionId, string paymentMethod) = sold;
        Transform? place = FindPlace(item);
        if (!item.IsTask)
            TakePrice(item.VirtualCurrencyPrices.First(), paymentMethod);

        // The item's timer may be out of date, as the purchase can take a while.
        item.UpdateTimer(player.ServerTime);
        storePage?.ItemPurchased(item.ToDictionary());
        Reports.SendPurchase("in_app_purchase_client", item, transactionId, paymentMethod);
        if (item is MultiOfferItem section && MultiOfferItemPurchase is { } give)
            await give(section);
        else
            await GrantPack(item, place);

        if (item is MultiOfferItem)
            Reports.SendPurchase("multi_offer_purchase", item, transactionId, paymentMethod);
        TriggerAfterPurchase(item.ID);
    }

    private Transform? FindPlace(ShopItem item) =>
        router.popUps.OpenPopups.LastOrDefault(popup => popup.SceneObject.IsActiveInScene)?.Transform ?? storePage?.FindPlace(item.ID);

    private void TakePrice(KeyValuePair<string, long> price, string paymentMethod)
    {
        (string code, long amount) = price;
        if (code == Currencies.REAL_MONEY)
            playerActionObserver.DispatchAction(new PlayerActionData(PlayerActionType.PURCHASE, 1));
        if (amount == 0)
            return;

        if (code == Currencies.GEMS)
            router.topPanel.gems.DecreaseValue(amount, 1);
        else if (code == Currencies.COINS)
            router.topPanel.coins.DecreaseValue(amount, 1);
        player.OnPurchaseShop(price, paymentMethod);
    }

    /// <summary>Completes when the popup closes. The prizes are granted however it was closed.</summary>
    private async Task ShowPrizesPopup(ShopItem shopItem, CatalogItem bundle)
    {
        Dictionary<string, object?> prizes = PrizeManager.CreatePrizesDictionary(
            [bundle], player.GetLevel(), shopItem.VCMultipliersID, setValue: true, includeGiftPrizes: false);
        if (shopItem.TapToCollectPopupName is { Length: > 0 } name && await router.popUps.FindAsync(name) is RewardClaimPopup)
            await router.popUps.Show<RewardClaimPopup>(name, popup => popup.Render(prizes));
        else
            await claims.Show(prizes);
    }
}
