using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;
using Timer = Kestrane.Ombrix.Timer;

namespace Kestrane.Tarnhold;

/// <summary>Opens offers that have one price. However one of them ends, the popups that wait behind it go on.</summary>
public sealed class OffersManager(
    ShopManager shop, UiEventManager uiEvents, Player player, TitleData titleData, ILinks links, GameHost host) : IFeature, IDisposable
{
    private const string COMMERCIAL = "commercial", LIMITED_OFFER = "limitedOffer";

    private Router router = null!;

    /// <summary>Seen now, or about to be, by their ids.</summary>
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

    /// <summary>Fills the offer's popup; whoever asked opens it. A chain that opens it waits until all that follows from it is over.</summary>
    /// <param name="timer">Of the offer's badge.</param>
    public async Task<PopUp?> Render(
        ShopItem item, Timer? timer = null, ShopManager.PopupOpenSource source = ShopManager.PopupOpenSource.auto_trigger)
    {
        if (item is FloatingOfferItem)
        {
            if (await router.popUps.FindBackgroundPopUp(item.PopupName ?? "", item.ID) is not FloatingOffer floating)
                return null;

            floating.SetInteractable(!uiEvents.IsBlocked);
            return await Render(floating, item, timer, useEnergyTime: false, source: source);
        }

        string name = string.IsNullOrEmpty(item.PopupName) ? item is LimitedOfferItem ? LIMITED_OFFER : COMMERCIAL : item.PopupName;
        PopUp? named = await router.popUps.FindAsync(name);

        // Any other name stands for the usual one.
        if ((named is CommercialPopup and not MultiOfferPopup ? named : await router.popUps.FindAsync(COMMERCIAL)) is not CommercialPopup popup)
            return null;

        if (popup is LimitedOfferPopup limited)
        {
            limited.GetRemainingPurchase = id => Find(id)?.GetRemainingPurchaseCount() ?? 0;
            limited.GetSecondsUntilAvailabilityUpdate = id => Find(id)?.GetSecondsBeforeNextReduction() ?? 0;
        }

        return await Render(popup, item, timer, useEnergyTime: false, source: source);

        LimitedOfferItem? Find(string id) => shop.GetShop.FindShopItem(id) as LimitedOfferItem;
    }

    /// <summary>The same in a popup of one's own.</summary>
    /// <param name="useEnergyTime">The timer is that of the energy, not the offer's.</param>
    /// <param name="prizes">Are shown instead of what is in it.</param>
    public async Task<PopUp> Render(
        CommercialPopup popup, ShopItem item, Timer? timer, bool useEnergyTime, IReadOnlyDictionary<string, object?>? prizes = null,
        ShopManager.PopupOpenSource source = ShopManager.PopupOpenSource.auto_trigger)
    {
        // What floats in the background holds up nobody.
        IDisposable? hold = popup.isBackgroundPopup ? null : router.popUps.Hold();
        Task followed = shop.WhatFollows;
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

            shown[item.ID] = popup;
            ShowPost();
            SeeOff(item, ShopManager.WaitForClose(popup), hold, followed).Forget($"Ending the offer {item.ID}");
            shop.ReportOpened(item, source, isLiteModeOffer: (popup as KeepPlayingOffer)?.playOnButton.Exists());
            return popup;
        }
        catch
        {
            hold?.Dispose();
            throw;
        }
    }

    /// <summary>It may close before the player has what she has paid for, and other offers may follow that.</summary>
    /// <param name="followed">What it may itself have followed: that goes on only after it.</param>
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

        // The game has begun anew meanwhile, and what was known of the offer is gone.
        router.UntilDestroyed.ThrowIfCancellationRequested();
        shop.ReportClosed(item, await closed);
        if (item.IsSeenEnough)
            await shop.UpdateStoreItems(updateBadge: false);
    }

    /// <summary>An offer that costs a look at something stays open while that comes and goes.</summary>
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

    /// <summary>What it brings is seen better without it.</summary>
    private void ClosePaid(ShopItem item, string method)
    {
        if (shown.TryGetValue(item.ID, out CommercialPopup? popup))
            popup.Close();
    }

    /// <summary>It was sold out, or its time has ended, before its popup knew.</summary>
    private void CloseIfGone()
    {
        foreach ((string id, CommercialPopup popup) in shown.ToArray())
        {
            if (shop.GetShop.FindShopItem(id) == null)
                popup.Close();
        }
    }

    /// <summary>The player has heard what is missing, and how to get it: now she can go on where she was.</summary>
    private void GoOn(ShopItem item, PurchaseEnd end)
    {
        if (end != PurchaseEnd.TooPoor || !shown.TryGetValue(item.ID, out CommercialPopup? popup) || popup.isBackgroundPopup)
            return;

        if (!shop.GoOnAfterShortage(item.VirtualCurrency, () => OpenAgain(item).Forget($"Opening {item.ID} again")))
            popup.InsufficientFunds();
    }

    private async Task OpenAgain(ShopItem item)
    {
        if (shop.GetShop.FindShopItem(item.ID) is not { } offer || item.StoreType == PromotionTypeDescription.OUT_OF_ENERGY)
            return;

        if (await Render(offer, source: ShopManager.FindSource(item)) is not CommercialPopup popup)
            return;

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
        shop.ReportStoreOpened(ShopManager.StoreOpenSource.offer_redirect, item, section ?? ShopManager.STEPS_SECTION_ID);
    }

    /// <summary>Links come from the server: only pages of the web are opened.</summary>
    private void Follow(CommercialPopup popup, string link)
    {
        if (link == DotsEcoHelper.PlaceholderUrl)
            link = DotsEcoHelper.GenerateUrl(shop.LastTransactionId, player, titleData, host.Preferences);
        if (link.StartsWith("https://", StringComparison.Ordinal))
            links.OpenURL(link);
        popup.Close();
    }
}
