using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>What the player gets for her money, and what follows a purchase.</summary>
public sealed partial class ShopManager
{
    private const string PURCHASED_ID = "preemptivePromotionId";

    /// <summary>While one of these is told, what follows a purchase waits.</summary>
    private readonly List<EventType> waitEvents = [EventType.SetComplete];
    private bool isAfterPurchaseEvent;

    /// <summary>Ends when all that has followed the last purchase is over.</summary>
    internal Task WhatFollows { get; private set; } = Task.CompletedTask;

    /// <summary>Around the prizes of a purchase; the first with the currencies among them.</summary>
    public event Action<IReadOnlyDictionary<string, long>>? OnPrizeGrantedStarted;
    public event Action? OnPrizeGrantedEnded;

    /// <summary>Something was bought, and other offers may follow it.</summary>
    public event Action<string>? OnAfterPurchase;

    /// <summary>Gives sections of an offer where its popup has a way of its own to do so; it may call <see cref="GrantPack"/>.</summary>
    public Func<MultiOfferItem, Task>? MultiOfferItemPurchase { get; set; }

    /// <summary>Shows points of the loyalty program, where there is one. They come from where the purchase was made.</summary>
    public Func<LoyaltyReward, Transform?, Task>? GrantLoyalty { get; set; }

    /// <summary>Whether it does so in a popup.</summary>
    public Func<LoyaltyReward, bool>? WillShowLoyalty { get; set; }

    /// <summary>What it brings now: the prize, or else its backup.</summary>
    public CatalogItem? GetActiveBundle(ShopItem shopItem) => shopItem.GetActiveBundle(catalog);

    public static Dictionary<string, long> GetBundlePrize(CatalogItem? catalogItem, string? vcmultiplierId, int playerLevel) =>
        catalogItem?.GetVcsPrizes(vcmultiplierId, playerLevel, 1) ?? [];

    public static string GetItemPriceType(ShopItem item) =>
        item.IsAd ? "rv" : item.IsTask ? "task" : item.IsFree() ? "free" : item.IsRealMoney() ? Currencies.REAL_MONEY : item.VirtualCurrency;

    /// <summary>What stands on its button where that is no sum of game currency.</summary>
    public string? FindPriceInWords(ShopItem item) =>
        item.IsRealMoney() ? item.LocalizedRealMoneyPriceString
            : item.IsAd ? AdsManager is { HasAd: true } ? "Postcard" : IAdsManager.NOTHING_YET
            : !item.IsFree() ? null
            : string.IsNullOrEmpty(item.FreeText) ? "Free" : item.FreeText;

    /// <summary>Gives what is in it, after the player has collected it where it asks for that.</summary>
    /// <param name="place">Where it was bought; unless set, it still lies there.</param>
    public async Task GrantPack(ShopItem item, Transform? place = null)
    {
        place ??= FindPlace(item);
        CatalogItem bundle = GetActiveBundle(item) ?? throw new InvalidOperationException($"{item.ID} brings nothing that can be given");
        OnPrizeGrantedStarted?.Invoke(GetBundlePrize(bundle, item.VCMultipliersID, playerLevel: 0));
        item.UpdateActiveState();
        if (item.TapToCollect)
            await ShowPrizesPopup(item, bundle);

        string? offer = (item as MultiOfferItem)?.MultiOfferId;
        await prizeManager.GrantPrizes(
            bundle, item.VCMultipliersID, offer == null ? RewardGainSource.PackPromotion : RewardGainSource.MultiOffer, source: offer ?? item.ID,
            sourceId: item.Bundle.IsEmpty() ? item.BundleID : item.Bundle.LegacyID(), itemPrice: item.VirtualCurrencyPrices,
            grantLoyalty: item.LoyaltyReward is { } points && GrantLoyalty is { } grant ? () => grant(points, place) : null);
        OnPrizeGrantedEnded.Raise();
    }

    /// <summary>On the board other offers may follow; several purchases in a row are followed once.</summary>
    private bool MayBeFollowed => !isAfterPurchaseEvent && !isLiteMode && router.SceneObject.Scene == host.Scenes.Active;

    /// <summary>With these, other offers are found that follow a purchase at once. Missing where they would have to wait.</summary>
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

    /// <summary>The server has sold it: the price goes, and the prizes come.</summary>
    private async Task ItemPurchased(SoldItem sold)
    {
        (ShopItem item, string? transactionId, string paymentMethod) = sold;
        Transform? place = FindPlace(item);
        if (!item.IsTask)
            TakePrice(item.VirtualCurrencyPrices.First(), paymentMethod);

        // It may have been looked at for a while.
        item.UpdateTimer(host.Clock.Provider.GetUtcNow().UtcDateTime);
        storePage?.ItemPurchased(item.ToDictionary());
        ReportPurchase("in_app_purchase_client", item, transactionId, paymentMethod);
        if (item is MultiOfferItem section && MultiOfferItemPurchase is { } give)
            await give(section);
        else
            await GrantPack(item, place);

        if (item is MultiOfferItem)
            ReportPurchase("multi_offer_purchase", item, transactionId, paymentMethod);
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

    /// <summary>Ends when the player has taken them; whatever closes it, they are hers.</summary>
    private Task ShowPrizesPopup(ShopItem shopItem, CatalogItem bundle)
    {
        Dictionary<string, object?> prizes = PrizeManager.CreatePrizesDictionary(
            [bundle], player.GetLevel(), shopItem.VCMultipliersID, setValue: true, includeGiftPrizes: false);
        return string.IsNullOrEmpty(shopItem.TapToCollectPopupName)
            ? claims.Show(prizes)
            : router.popUps.Show<RewardClaimPopup>(shopItem.TapToCollectPopupName, popup => popup.Render(prizes));
    }
}
