using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;
using Timer = Kestrane.Ombrix.Timer;

namespace Kestrane.Tarnhold;

/// <summary>Opens offers with a single price. Popups queued behind an offer go on however it ends.</summary>
public sealed class OffersManager(
    ShopManager shop, LiteModeManager liteMode, UiEventManager uiEvents, Player player, TitleData titleData, ILinks links,
    GameHost host) : IFeature, IDisposable
{
    private const string COMMERCIAL = "commercial", LIMITED_OFFER = "limitedOffer", BALLOON_OFFER = "balloonOffer";

    private Router router = null!;

    /// <summary>The popups of offers that are open or about to open, by item id.</summary>
    private readonly Dictionary<string, CommercialPopup> shown = [];

    public void OnSceneLoaded(Router router)
    {
        this.router = router;
        CanvasGroup sky = router.Put(new Place(MenuTabConstants.GAME_TAB_NAME, Spot.Bottom, 0f, 0f), "floatingOffers", new SkyLayout());
        sky.Show();
        router.popUps.backgroundPopupsParent = sky.Rect;
        uiEvents.OnSetInteractable += router.popUps.SetInteractable;
        shop.OnPurchaseEnded += GoOn;
        shop.OnStoreItemsUpdated += CloseIfGone;
        shop.GetShop.OnStoreOriginationSuccess += ClosePaid;
        shop.AdsManager?.OnHasAdChanged += ShowPost;
    }

    public void Dispose()
    {
        shop.OnPurchaseEnded -= GoOn;
        shop.OnStoreItemsUpdated -= CloseIfGone;
        shop.GetShop?.OnStoreOriginationSuccess -= ClosePaid;
        shop.AdsManager?.OnHasAdChanged -= ShowPost;
        if (router != null)
            uiEvents.OnSetInteractable -= router.popUps.SetInteractable;
    }

    /// <summary>
    /// Fills the offer's popup, which the caller opens. The popup queue is held until the offer and all that follows from it are closed.
    /// </summary>
    /// <param name="timer">The timer of the offer's badge.</param>
    public async Task<PopUp?> Render(
        ShopItem item, Timer? timer = null, ShopManager.PopupOpenSource source = ShopManager.PopupOpenSource.auto_trigger)
    {
        if (item is FloatingOfferItem)
        {
            if ((await router.popUps.FindBackgroundPopUp(item.PopupName ?? "", item.ID)
                ?? await router.popUps.FindBackgroundPopUp(BALLOON_OFFER, item.ID)) is not FloatingOffer floating)
                return null;

            floating.SetInteractable(!uiEvents.IsBlocked);
            return await Render(floating, item, timer, useEnergyTime: false, source: source);
        }

        if (shown.TryGetValue(item.ID, out CommercialPopup? open) && router.popUps.OpenPopups.Contains(open))
            return open;

        string name = string.IsNullOrEmpty(item.PopupName) ? item is LimitedOfferItem ? LIMITED_OFFER : COMMERCIAL : item.PopupName;

        // An unknown popup name falls back to the standard popup.
        if ((open ?? await FindUnused(name) ?? await FindUnused(COMMERCIAL)) is not { } popup)
            return null;

        if (popup is LimitedOfferPopup limited)
        {
            limited.GetRemainingPurchase = id => Find(id)?.GetRemainingPurchaseCount() ?? 0;
            limited.GetSecondsUntilAvailabilityUpdate = id => Find(id)?.GetSecondsBeforeNextReduction() ?? 0;
        }

        return await Render(popup, item, timer, useEnergyTime: false, source: source);

        LimitedOfferItem? Find(string id) => shop.GetShop.FindShopItem(id) as LimitedOfferItem;
    }

    /// <summary>Several offers can be open or waiting at the same time, each in a popup of its own.</summary>
    private Task<CommercialPopup?> FindUnused(string name) =>
        router.popUps.FindUnused<CommercialPopup>(name, popup => popup is not MultiOfferPopup);

    /// <summary>Fills a popup that the caller provides.</summary>
    /// <param name="useEnergyTime">The timer shows when energy refills, not when the offer ends.</param>
    /// <param name="prizes">Shown instead of the item's own prizes.</param>
    public async Task<PopUp> Render(
        CommercialPopup popup, ShopItem item, Timer? timer, bool useEnergyTime, IReadOnlyDictionary<string, object?>? prizes = null,
        ShopManager.PopupOpenSource source = ShopManager.PopupOpenSource.auto_trigger)
    {
        // Offers that float in the background don't hold the popup queue.
        IDisposable? hold = popup.isBackgroundPopup ? null : router.popUps.Hold();
        Task followed = shop.WhatFollows;
        popup.IsInUse = true;
        popup.OnceClosed(() => popup.IsInUse = false);
        try
        {
            if (item.IsViewLimited)
                shop.GetShop.UpdateItemViews(item);

            shop.GetShop.UpdateVCBalance([item]);
            Dictionary<string, object?> offer = shop.UpdatePrizes([item], withGift: true)[0];
            if (prizes != null)
                offer["prizes"] = prizes;
            await popup.Render(offer, timer, showTos: item.IsRealMoney(), useEnergyTime, selectedTab: router.menuTabs.GetCurrentTab());
            popup.WhileOpen(popup.OnBuyClick, Buy);
            popup.WhileOpen(popup.OnAdClick, Buy);
            popup.WhileOpen(popup.OnSaleClick, _ => GoToStore(popup, item));
            popup.WhileOpen(popup.OnGeneralClick, link => Follow(popup, link));
            if ((popup as KeepPlayingOffer)?.playOnButton is { } playOn)
            {
                playOn.SceneObject.SetActive(liteMode.CanJoinLiteMode());
                popup.WhileOpen(playOn.OnClick, () => liteMode.EnterLiteMode().Forget("Playing on without energy"));
            }

            shown[item.ID] = popup;
            ShowPost();
            SeeOff(item, ShopReports.WaitForClose(popup), hold, followed).Forget($"Ending the offer {item.ID}");
            shop.Reports.SendOpened(item, source, isLiteModeOffer: (popup as KeepPlayingOffer)?.playOnButton.Exists());
            return popup;
        }
        catch
        {
            hold?.Dispose();
            throw;
        }
    }

    /// <summary>Holds the queue until the purchase and the offers that follow it are over, which can be later than the popup's close.</summary>
    /// <param name="followed">
    /// What followed the last purchase when this offer opened. The offer may be part of that, and then doesn't wait for it.
    /// </param>
    private async Task SeeOff(ShopItem item, Task<ShopManager.PopupCloseSource> closed, IDisposable? hold, Task followed)
    {
        using (hold)
        {
            await closed.WaitAsync(router.UntilDestroyed);
            shown.Remove(item.ID);
            await shop.WaitForPurchase(item.ID);
            await shop.Visit.WaitAsync(router.UntilDestroyed);
            if (shop.WhatFollows != followed)
                await shop.WhatFollows;
        }

        // After a restart of the game, the offer's data is gone.
        router.UntilDestroyed.ThrowIfCancellationRequested();
        shop.Reports.SendClosed(item, await closed);
        if (item.IsSeenEnough)
            await shop.UpdateStoreItems(updateBadge: false);
    }

    /// <summary>Updates the buttons of open offers when adverts become available or run out.</summary>
    private void ShowPost()
    {
        foreach ((string id, CommercialPopup popup) in shown)
        {
            if (shop.GetShop.FindShopItem(id) is { IsAd: true } item)
                popup.RenderButtonText(shop.FindButtonText(item));
        }
    }

    private void Buy(string id) =>
        shop.Buy(id, PrizeSource.Promotion, isConfirmed: false).Forget($"Buying the offer {id}");

    /// <summary>Closes a paid offer, so that its prizes can be seen.</summary>
    private void ClosePaid(ShopItem item, string method)
    {
        if (shown.TryGetValue(item.ID, out CommercialPopup? popup))
            popup.Close();
    }

    /// <summary>Closes offers that have sold out or ended on the server.</summary>
    private void CloseIfGone()
    {
        foreach ((string id, CommercialPopup popup) in shown.ToArray())
        {
            if (shop.GetShop.FindShopItem(id) == null)
                popup.Close();
        }
    }

    /// <summary>Opens the offer again after the popup about the missing currency.</summary>
    private void GoOn(ShopItem item, PurchaseEnd end)
    {
        if (!shown.TryGetValue(item.ID, out CommercialPopup? popup))
            return;

        // Some offers hide their close button, but a player who doesn't buy them must be able to leave.
        if (end != PurchaseEnd.Bought)
            popup.HideCloseButton(hideCloseButton: false);

        // The payment went through, and only the goods are still to come.
        if (end == PurchaseEnd.Refused && shop.GetShop.IsPaid(item))
            popup.RenderButtonText(shop.FindPriceInWords(item));
        else if (end == PurchaseEnd.Refused && !shop.IsOnItsWay(item))
            popup.OnPurchaseFailed.Raise();
        if (end != PurchaseEnd.TooPoor || popup.isBackgroundPopup)
            return;

        if (!shop.GoOnAfterShortage(item.VirtualCurrency, () => OpenAgain(item).Forget($"Opening {item.ID} again")))
            popup.InsufficientFunds();
    }

    private async Task OpenAgain(ShopItem item)
    {
        if (shop.GetShop.FindShopItem(item.ID) is not { } offer || item.StoreType == PromotionTypeDescription.OUT_OF_ENERGY)
            return;

        if (await Render(offer, source: ShopReports.FindSource(item)) is not CommercialPopup popup)
            return;

        popup.HideCloseButton(hideCloseButton: false);
        await router.popUps.Open(popup);
        if (player.GetCurrency(offer.VirtualCurrency) < offer.VirtualCurrencyPrices.First().Value)
            popup.InsufficientFunds();
    }

    private void GoToStore(CommercialPopup popup, ShopItem item)
    {
        popup.Close();
        shop.LetIn();
        string? section = shop.GetShop.FindShopItem(item.ItemIDBeforeDiscount ?? "")?.TagType;
        shop.RedirectToStore(section ?? ShopManager.STEPS_SECTION_ID, gotoStorePage: true, isWithAnimation: true);
        shop.Reports.SendStoreOpened(ShopManager.StoreOpenSource.offer_redirect, item, section ?? ShopManager.STEPS_SECTION_ID);
    }

    /// <summary>Links come from the server, so only https pages are opened.</summary>
    private void Follow(CommercialPopup popup, string link)
    {
        if (link == DotsEcoHelper.PlaceholderUrl)
            link = DotsEcoHelper.GenerateUrl(shop.LastTransactionId, player, titleData, host.Preferences);
        if (link.StartsWith("https://", StringComparison.Ordinal))
            links.OpenURL(link);
        popup.Close();
    }
}
