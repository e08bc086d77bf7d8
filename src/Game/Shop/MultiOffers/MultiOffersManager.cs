using Kestrane.Ombrix;
using Kestrane.Rules;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;
using Timer = Kestrane.Ombrix.Timer;

namespace Kestrane.Tarnhold;

/// <summary>
/// Opens multi-offers, whose sections are bought one by one: grants each section, shows what has changed, and grants the grand prize when
/// all are taken.
/// </summary>
public sealed class MultiOffersManager(
    ShopManager shop, TriggeredOffers triggered, OfferBars bars, OwedOffers owed, Player player, PrizeManager prizes, GameHost host)
    : IFeature, ITellsMoments, IDisposable
{
    private const string MULTI_OFFER_ID = "multiOfferId", GRAND_PRIZE_CEREMONY_POPUP_ID = "grand_prize_collect_popup", CRATES = "cratesPopup";

    /// <summary>Popups that take currency the player has saved for long, and therefore ask for confirmation.</summary>
    private static readonly string[] asking = ["seasonalOfferPopup", "animal_challenge_offer_popup"];

    private Router router = null!;

    /// <summary>Offers that are open or about to open again. There can be several, as one offer can follow a purchase in another.</summary>
    private readonly List<Showing> showings = [];

    public event Action<Moment>? OnMoment;

    /// <summary>Raised at each step of an exchange that asks for confirmation.</summary>
    public event Action<MultiOfferItem, AlbumOfferEvent>? OnAlbumOffer;

    /// <summary>A purchase has closed an offer's popup, which will open again.</summary>
    internal bool IsAnyComingBack => showings.Exists(showing => showing is { ComesBack: true, Popup.SceneObject.IsActive: false });

    public void OnSceneLoaded(Router router)
    {
        this.router = router;
        shop.MultiOfferItemPurchase = Give;
        shop.OnPurchaseEnded += GoOn;
        shop.AdsManager?.OnHasAdChanged += ShowPost;
    }

    public void Dispose()
    {
        shop.MultiOfferItemPurchase = null;
        shop.OnPurchaseEnded -= GoOn;
        shop.AdsManager?.OnHasAdChanged -= ShowPost;
    }

    /// <summary>Fills the offer's popup, which the caller opens. The popup queue is held until the player has left the offer.</summary>
    /// <param name="timer">The timer of the offer's badge.</param>
    public async Task<PopUp?> Render(
        MultiOfferItem offer, Timer? timer = null, ShopManager.PopupOpenSource source = ShopManager.PopupOpenSource.auto_trigger)
    {
        Popups popUps = router.popUps;
        owed.ConsumeOwed(offer.MultiOfferId);
        Showing? showing = FindShown(offer);
        if (showing != null && popUps.OpenPopups.Contains(showing.Popup))
            return showing.Popup;

        if (showing == null)
        {
            // An unknown popup name falls back to the standard popup.
            MultiOfferPopup popup = await popUps.FindUnused<MultiOfferPopup>(offer.PopupName ?? "")
                ?? await popUps.FindUnused<MultiOfferPopup>(CRATES)
                ?? throw new InvalidOperationException($"There is no popup {CRATES}");
            showings.Add(showing = new Showing(popup, offer.MultiOfferId));
        }

        IDisposable hold = popUps.Hold();
        (showing.Hold, showing.Followed, showing.IsAway) = (hold, shop.WhatFollows, router.IsAway);
        try
        {
            await Draw(showing, timer);
            Run(showing, source, hold).Forget($"Ending the offer {offer.MultiOfferId}");
            TakeOwedPrize(showing).Forget($"Giving the grand prize of {offer.MultiOfferId}");
            return showing.Popup;
        }
        catch
        {
            hold.Dispose();
            Leave(showing);
            throw;
        }
    }

    /// <summary>Other offers may use the popup again.</summary>
    private void Leave(Showing showing)
    {
        showings.Remove(showing);
        showing.Popup.IsInUse = false;
    }

    /// <summary>Some sections are paid by watching an advert, and adverts come and go.</summary>
    private void ShowPost()
    {
        foreach (Showing showing in showings.Where(showing => showing is { Taking.IsCompleted: true, Popup.SceneObject.IsActive: true }))
        {
            if (Find(showing.OfferId).Exists(piece => piece.IsAd))
                Draw(showing, showing.Popup.CurrentTimer).Forget($"Showing what {showing.OfferId} costs now");
        }
    }

    private async Task Draw(Showing showing, Timer? timer)
    {
        MultiOfferPopup popup = showing.Popup;
        List<MultiOfferItem> pieces = Find(showing.OfferId);
        await popup.Render(
            Describe(popup, pieces), timer, OfferSections.CurrentProgressIndex(pieces), shop.GetShop.TotalPurchases(pieces[0]),
            shop.GetShop.OfferUsages(pieces[0]), showTos: pieces.Exists(piece => piece.IsRealMoney()), OfferSections.GetActiveItemsSectionIds(pieces),
            OfferSections.GetPermanentlyBlockedSectionIds(pieces));
        showing.Bar ??= await bars.Show(popup, pieces);
    }

    /// <summary>The popup may close and open several times, as some sections have popups of their own.</summary>
    private async Task Run(Showing showing, ShopManager.PopupOpenSource source, IDisposable hold)
    {
        MultiOfferPopup popup = showing.Popup;
        using (hold)
        {
            do
            {
                Task<ShopManager.PopupCloseSource> closing = ShopReports.WaitForClose(popup);
                popup.WhileOpen(popup.OnClickItem, id => Take(showing, id));
                popup.WhileOpen(popup.OnAdClick, id => Take(showing, id));
                Report(showing, piece => shop.Reports.SendOpened(piece, source));
                ShopManager.PopupCloseSource end = await closing.WaitAsync(router.UntilDestroyed);
                router.UntilDestroyed.ThrowIfCancellationRequested();
                Report(showing, piece => shop.Reports.SendClosed(piece, end));
                source = ShopManager.PopupOpenSource.after_purchase;
                await showing.Taking;
            }
            while (showing.Hold == hold && router.popUps.OpenPopups.Contains(popup));

            // The player left while they were given a section, and has opened the offer again meanwhile.
            if (showing.Hold != hold)
                return;

            Leave(showing);

            // If this offer itself followed a purchase, it must not wait for that purchase's other offers.
            if (shop.WhatFollows != showing.Followed)
                await shop.WhatFollows;
        }

        if (shop.GetShop.IsMultiOfferCompleted(showing.OfferId))
            OnMoment?.Invoke(new Moment(EventType.OnMultiOfferComplete, new() { [MULTI_OFFER_ID] = showing.OfferId }));
    }

    /// <summary>Reports the current section. If the offer has ended meanwhile, that is the last one known.</summary>
    private void Report(Showing showing, Action<MultiOfferItem> send)
    {
        List<MultiOfferItem> pieces = Find(showing.OfferId);
        if ((pieces.Count > 0 ? pieces[OfferSections.CurrentProgressIndex(pieces)] : showing.Current) is { } current)
            send(showing.Current = current);
    }

    private void Take(Showing showing, string id)
    {
        if (showing.Taking.IsCompleted)
            showing.Taking = TakeAll(showing, id);
    }

    /// <summary>The grand prize is still owed if the server was out of reach when the last section was taken.</summary>
    private async Task TakeOwedPrize(Showing showing)
    {
        if (Find(showing.OfferId) is not [{ } first, ..] || FindGrandPrize(first) is not { } prize)
            return;

        await host.Clock.WaitWhile(() => !showing.Popup.SceneObject.IsActiveInScene, router.UntilDestroyed);
        Take(showing, prize.ID);
    }

    /// <summary>Buys one section, and then the grand prize if that was the last.</summary>
    private async Task TakeAll(Showing showing, string id)
    {
        MultiOfferPopup popup = showing.Popup;
        using IDisposable blocked = popup.BlockWhileBusy();
        try
        {
            for (MultiOfferItem? piece = Find(id, showing.OfferId); piece != null; piece = FindGrandPrize(piece))
            {
                bool isAsked = Array.Exists(asking, kind => popup.id.StartsWith(kind, StringComparison.Ordinal));
                if (isAsked && !await IsMeant(piece))
                    return;

                // With the purchase, the server also pays what its points bring.
                Dictionary<string, long> bankWhenPaid = player.virtualCurrency;
                PurchaseEnd end = await shop.Buy(piece.ID, isConfirmed: isAsked);
                if (isAsked && end == PurchaseEnd.Bought)
                    OnAlbumOffer?.Invoke(piece, AlbumOfferEvent.Purchased);
                if (end != PurchaseEnd.Bought)
                {
                    if (end == PurchaseEnd.Refused)
                        await ShowAnew(showing);
                    if (end == PurchaseEnd.Refused && !shop.IsOnItsWay(piece) && popup.SceneObject.IsActive)
                        popup.OnPurchaseFailed.Raise();
                    return;
                }

                await ShowChange(showing, piece);
                await prizes.CheckBank(bankWhenPaid);
            }

            if (shop.GetShop.IsMultiOfferCompleted(showing.OfferId) && popup.SceneObject.IsActive)
                popup.Close();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Report($"Taking {id}", failure);
        }
    }

    /// <summary>Asks for confirmation if the player can afford the section. If not, the purchase itself tells what is missing.</summary>
    private async Task<bool> IsMeant(MultiOfferItem piece)
    {
        OnAlbumOffer?.Invoke(piece, AlbumOfferEvent.PurchaseClicked);
        if (!CanAfford(piece))
            return true;

        OnAlbumOffer?.Invoke(piece, AlbumOfferEvent.ConfirmPopupOpened);
        bool isMeant = await shop.ConfirmGift(piece);
        if (!isMeant)
            OnAlbumOffer?.Invoke(piece, AlbumOfferEvent.PurchaseCanceled);
        return isMeant;
    }

    /// <summary>After a refusal, shows what the server still offers.</summary>
    private async Task ShowAnew(Showing showing)
    {
        await shop.UpdateStoreItems(updateBadge: false);
        showing.Bar = null;
        if (Find(showing.OfferId).Count > 0)
            await Draw(showing, showing.Popup.CurrentTimer);
        else if (showing.Popup.SceneObject.IsActive)
            showing.Popup.Close();
    }

    /// <summary>Opens the offer again after the popup about the missing currency.</summary>
    private void GoOn(ShopItem item, PurchaseEnd end)
    {
        if (end != PurchaseEnd.TooPoor || item is not MultiOfferItem piece || FindShown(piece)?.Popup is not { } popup)
            return;

        if (!shop.GoOnAfterShortage(piece.VirtualCurrency, () => OpenAgain(piece).Forget($"Opening {piece.MultiOfferId} again")))
            popup.InsufficientFunds(piece.ID, piece.VirtualCurrency);
    }

    private async Task OpenAgain(MultiOfferItem piece)
    {
        if (Find(piece.MultiOfferId) is not [{ } first, ..]
            || await Render(first, source: ShopReports.FindSource(piece)) is not MultiOfferPopup popup)
            return;

        await router.popUps.Open(popup);
        if (!CanAfford(piece))
            popup.InsufficientFunds(piece.ID, piece.VirtualCurrency);
    }

    private bool CanAfford(ShopItem item) =>
        item.VirtualCurrency.Length > 0 && player.GetCurrency(item.VirtualCurrency) >= item.VirtualCurrencyPrices.First().Value;

    private Showing? FindShown(MultiOfferItem piece) => showings.Find(showing => showing.OfferId == piece.MultiOfferId);

    /// <summary>Whether other popups follow this purchase. The offer has to close for them, as they would open behind it.</summary>
    private bool HasUpcomingPopups(MultiOfferItem piece) =>
        (shop.DescribePurchase(piece.ID) is { } purchase && triggered.Find(EventType.AfterPurchasePromotionIds, purchase).Count > 0)
        || (piece.LoyaltyReward is { } points && shop.WillShowLoyalty?.Invoke(points) == true);

    /// <summary>Grants a paid section, and closes the popup where other popups follow.</summary>
    private async Task Give(MultiOfferItem piece)
    {
        if (FindShown(piece) is not { } showing)
        {
            await shop.GrantPack(piece);
            await bars.AddUnseen(piece, Find(piece.MultiOfferId));
            return;
        }

        MultiOfferPopup popup = showing.Popup;
        popup.SuccessfulPurchase(piece.SectionId, HasUpcomingPopups(piece));
        showing.ComesBack = popup.IsReopenPending;
        await popup.Clock.GameDelay(popup.PurchaseDelay, popup.UntilDestroyed);
        if (piece is { IsGrandPrize: true, ShowGrandPrizePopup: true })
            await ShowGrandPrize(popup, piece);
        if (piece.ChoiceGroup.Length > 0)
            await popup.ApplyPermanentBlocks(OfferSections.GetPermanentlyBlockedSectionIds(Find(piece.MultiOfferId)));
        await shop.GrantPack(
            piece, origin: popup is { IsReopenPending: false, SceneObject.IsActive: true } ? popup.GetBuyButtonTransform(piece.ID) : null);
        await popup.Clock.GameDelay(popup.PrizesDelay, popup.UntilDestroyed);
    }

    /// <summary>Shows the grand prize in its own popup. The prize is granted however that popup was closed.</summary>
    private async Task ShowGrandPrize(MultiOfferPopup popup, MultiOfferItem piece)
    {
        await popup.Clock.GameDelay(popup.GrandPrizePopupDelay, popup.UntilDestroyed);
        if (shop.GetActiveBundle(piece) is not { } bundle)
            return;

        popup.Close();
        await router.popUps.Show<RewardClaimPopup>(GRAND_PRIZE_CEREMONY_POPUP_ID, claim => claim.Render(PrizeManager.CreatePrizesDictionary(
            [bundle], player.GetLevel(), piece.VCMultipliersID, setValue: true, includeGiftPrizes: false)));
    }

    /// <summary>Shows the offer after a purchase, unless the player has left or the offer has ended.</summary>
    private async Task ShowChange(Showing showing, MultiOfferItem piece)
    {
        MultiOfferPopup popup = showing.Popup;
        if (showing.ComesBack && !shop.WhatFollows.IsCompleted && shop.WhatFollows != showing.Followed)
            await shop.WhatFollows;

        List<MultiOfferItem> pieces = Find(piece.MultiOfferId);
        if (showing.ComesBack)
            await ComeBack(showing);
        showing.ComesBack = false;
        if (pieces.Count == 0 || !popup.SceneObject.IsActive)
        {
            // The section's points count even if the popup isn't shown any more.
            await FillBar(showing, piece);
            return;
        }

        await popup.AfterPurchase(
            Describe(popup, pieces), piece.ID, shop.GetShop.OfferUsages(piece), shop.GetShop.TotalPurchases(piece),
            OfferSections.GetActiveItemsSectionIds(pieces), OfferSections.GetNewlyUnlockedItemsSectionIds(piece, pieces),
            OfferSections.GetPermanentlyBlockedSectionIds(pieces), () => FillBar(showing, piece));
    }

    private async Task FillBar(Showing showing, MultiOfferItem piece)
    {
        if (showing.Bar is { } bar && await bars.Add(bar, showing.Popup, piece))
            await ComeBack(showing);
    }

    /// <summary>
    /// Opens a popup that has closed for prizes, unless the offer has ended, nothing is left in it, or the player has gone to another place.
    /// </summary>
    private async Task ComeBack(Showing showing)
    {
        if (Find(showing.OfferId) is { Count: > 0 } pieces && !OfferSections.IsCompleted(pieces) && !showing.Popup.HasRunOut
            && router.IsAway == showing.IsAway)
            await router.popUps.Open(showing.Popup);
    }

    /// <summary>The grand prize, if every other section has been taken.</summary>
    private MultiOfferItem? FindGrandPrize(MultiOfferItem taken)
    {
        List<MultiOfferItem> pieces = Find(taken.MultiOfferId);
        return OfferSections.IsGrandPrizeDue(pieces) ? pieces.Find(piece => piece is { IsGrandPrize: true, Usages: 0 }) : null;
    }

    private MultiOfferItem? Find(string id, string offerId) => Find(offerId).Find(piece => piece.ID == id);

    private List<MultiOfferItem> Find(string offerId) => shop.GetShop.GetMultiOfferItems(offerId);

    private List<Dictionary<string, object?>> Describe(MultiOfferPopup popup, List<MultiOfferItem> pieces)
    {
        shop.GetShop.UpdateVCBalance(pieces);
        List<Dictionary<string, object?>> described = shop.UpdatePrizes(pieces, withGift: true);
        for (int i = 0; i < pieces.Count; i++)
        {
            described[i]["is_containing_closing_item"] = shop.GetActiveBundle(pieces[i])?.IsContainingClosingItem() == true;
            if (popup.ItemLockingFlow != ItemLockingFlow.None)
                described[i]["isAffordable"] = CanAfford(pieces[i]);
        }

        return described;
    }

    private sealed record Showing(MultiOfferPopup Popup, string OfferId)
    {
        /// <summary>Holds the popup queue until the player has left the offer. Each time that the player opens it has its own.</summary>
        public IDisposable? Hold { get; set; }

        /// <summary>
        /// What followed the last purchase when this offer opened. The offer may be part of that, and then doesn't wait for it.
        /// </summary>
        public Task? Followed { get; set; }

        /// <summary>Whether the offer has opened in an event's scene.</summary>
        public bool IsAway { get; set; }

        /// <summary>Completes when the running purchase is over and the popup shows its result.</summary>
        public Task Taking { get; set; } = Task.CompletedTask;

        /// <summary>The bar that the sections' points fill, if the offer has one that isn't full.</summary>
        public GaeBarHandler? Bar { get; set; }

        /// <summary>The section that was reported last.</summary>
        public MultiOfferItem? Current { get; set; }

        /// <summary>A purchase has closed the popup, and it will open again.</summary>
        public bool ComesBack { get; set; }
    }
}
