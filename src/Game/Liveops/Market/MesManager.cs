using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>
/// A market that opens for a weekend. Its tokens lie on pillars and among prizes, and can be spent only here. It is over when everything is
/// bought.
/// </summary>
public abstract partial class MesManager : TimedEvent<Mes>, IVirtualCurrencyHandler, IBucketItemHandler, ICollectableRewardGranter
{
    /// <summary>The type of items that are sold only in markets.</summary>
    public const string GOODS_TYPE = "mes";

    private const string POPUP_ID = "market";

    private readonly ShopManager shopManager;
    private readonly string currencyID, collectableID;

    private MesPopup? popup;

    /// <summary>The run that was reported as sold out. It isn't reported again, even when the server disagrees.</summary>
    private string soldOut = "";

    /// <param name="liveopsId">"MesA" to "MesF": they take turns, and each has tokens of its own.</param>
    protected MesManager(EventFrame frame, ShopManager shopManager, string liveopsId) : base(frame, liveopsId)
    {
        this.shopManager = shopManager;
        (currencyID, collectableID) = ($"M{liveopsId[^1]}", $"mes_{char.ToLowerInvariant(liveopsId[^1])}_collectable");
        frame.MarketTokens.Add(this);
    }

    public override string CurrencyItemId => currencyID;
    public override string[] BucketItemIds => [collectableID];

    protected override bool IsBusy => !shopManager.IsIdle;
    protected override string ConfigurationName => "Mes";

    /// <summary>
    /// All items that cost the market's tokens, those that are sold together with them, and other goods of markets: the server has them for sale
    /// only during their own market. If several markets are open, goods that cost no tokens are in all of them.
    /// </summary>
    private List<ShopItem> Goods =>
    [
        .. shopManager.GetShop.ByCurrency(currencyID)
            .Union(shopManager.GetShop.ByType(GOODS_TYPE).Where(item => EventCurrencies.Find(item.VirtualCurrency) == null)),
    ];

    public override bool IsAvailable() => base.IsAvailable() && !Event!.IsCompleted;

    /// <summary>Lets the tokens fly to the market's badge. The board has credited them already.</summary>
    public async Task GrantCollectableReward(string collectableId, Task<ProcessTurnResult>? processTurnTask)
    {
        if (collectableId != collectableID || !IsAvailable())
            return;

        await ShowTreasure(Frame.Turns.Bet);
        RenderBadge();
    }

    public override void Dispose()
    {
        base.Dispose();
        shopManager.OnStoreItemsUpdated -= RenderBadge;
        shopManager.OnPurchaseEnded -= FollowPurchase;
        shopManager.Reports.OnOfferOpened -= ReportOffer;
        shopManager.OnMesTaskInOfferMissionCompleted -= ReportTask;
        Player.OnBankRead -= RenderBadge;
    }

    protected override void Bind(Router router)
    {
        Sticker badge = router.Put(Place.Left3, LiveopsID + "Badge", new StickerLayout(currencyID, "stickerGreen"));
        router.prizeGranter.Add(currencyID, LiveopsID + "Tokens", currencyID, badge.Counter!);
        Badge = badge;
        shopManager.OnStoreItemsUpdated += RenderBadge;
        shopManager.OnPurchaseEnded += FollowPurchase;
        shopManager.Reports.OnOfferOpened += ReportOffer;
        shopManager.OnMesTaskInOfferMissionCompleted += ReportTask;
        Player.OnBankRead += RenderBadge;
    }

    protected override void Open(bool isFirstTime)
    {
        isNew = isFirstTime;
        LookForGoods().Forget($"Loading the items of {LiveopsID}");
    }

    protected override void End()
    {
        if (popup is { SceneObject.IsActiveInScene: true })
            popup.Close();
        popup = null;

        // A market that was sold out has already announced its end.
        if (Event is not { IsCompleted: false } market || market.GetSecondsRemaining(Player.ServerTime) > 0)
            return;

        Player.virtualCurrency[currencyID] = 0;
        LetTokensLapse().Forget($"Letting the tokens of {LiveopsID} lapse");
        Tell(new Moment(EventType.CompleteMES));
    }

    protected override void RenderBadge()
    {
        if (Event is { IsCompleted: true })
            HideBadge();
        else
            base.RenderBadge();

        if (Badge is Sticker badge && Event != null)
        {
            int payable = IsAvailable() ? Goods.Count(item => (IsTask(item) || item.VirtualCurrency == currencyID) && CanBePaid(item)) : 0;
            badge.ToggleBadge(payable > 0, payable);
        }
    }

    protected override async Task<PopUp?> RenderPopup()
    {
        // The store may not have answered when the market opened.
        if (Goods.Count == 0)
            await Frame.Router.popUps.TryWithLoader(LookForGoods);
        if (Goods.Count == 0 || await Frame.Router.popUps.FindAsync(POPUP_ID) is not MesPopup found)
            return null;

        popup = found;
        await Frame.Router.popUps.TryWithLoader(() => Show(found));
        found.WhileOpen(found.OnItemClicked, id => Buy(found, id).Forget($"Buying {id}"));
        ReportVisit();
        Send(ANALYTICS_POPUP_OPENED);
        return found;
    }

    private Task Show(MesPopup market) => market.Render(
        Event!.Title, currencyID, Player.GetCurrency(currencyID), [.. Goods.Zip(shopManager.UpdatePrizes(Goods, withGift: true), Mark)],
        Event.GetSecondsRemaining(Player.ServerTime), Event.DynamicImages,
        Goods.Exists(item => item.VirtualCurrency == currencyID && !item.IsUsedUp && !shopManager.GetShop.IsSoldOut(item)));

    private Dictionary<string, object?> Mark(ShopItem item, Dictionary<string, object?> offer) =>
        new(offer) { [MesGood.CAN_BE_HAD] = CanBePaid(item), [MesGood.IS_SOLD] = item.IsUsedUp };

    private bool CanBePaid(ShopItem item) =>
        shopManager.GetShop.IsOpen(item) && (IsTask(item) || item.IsAd
            || item.VirtualCurrencyPrices.All(price => price.Key == Currencies.REAL_MONEY || Player.GetCurrency(price.Key) >= price.Value));

    private bool Belongs(ShopItem item) => Event != null && Goods.Exists(good => good.ID == item.ID);

    /// <summary>
    /// Reloads the store, which was read before the market opened, and reports a market that is sold out without the server knowing it.
    /// </summary>
    private async Task LookForGoods()
    {
        await shopManager.UpdateStoreItems(updateBadge: false);
        ReportVisit();
        await CompleteWhenSoldOut();
    }

    private async Task Buy(MesPopup market, string id)
    {
        Popups popups = Frame.Router.popUps;
        using IDisposable hold = popups.Hold();
        market.SetItemsInteractable(false);

        // Gifts, cards and games have popups of their own.
        bool hasMadeRoom = await popups.MakeRoomDuring(market, () => shopManager.Buy(id));
        try
        {
            await shopManager.GetShop.AwaitPendingShopWork();
        }
        finally
        {
            if (Event != null && popup == market && !hasMadeRoom)
                await Show(market);
        }

        if (hasMadeRoom && IsAvailable() && await RenderPopup() is { } again)
            await popups.Open(again);
    }

    /// <summary>Handles purchases of the market's items, wherever they were made.</summary>
    private void FollowPurchase(ShopItem item, PurchaseEnd end)
    {
        if (end != PurchaseEnd.Bought || !Belongs(item))
            return;

        ReportPurchase(item);
        GoOn().Forget($"Checking whether {LiveopsID} is sold out");

        async Task GoOn()
        {
            // Items whose purchase was refused are missing until the store is reloaded. Without them the market could seem to be sold out.
            await shopManager.GetShop.AwaitPendingShopWork();
            await CompleteWhenSoldOut();
        }
    }

    /// <summary>Lets the server remove the remaining tokens, which it does when it is asked for the next market.</summary>
    private async Task LetTokensLapse()
    {
        await Frame.Clock.NextFrame(Frame.Router.UntilDestroyed);
        await Frame.Liveops.WaitForPull();
        await Frame.Liveops.PullMissing();
    }

    private async Task CompleteWhenSoldOut()
    {
        if (!IsAvailable() || soldOut == Event!.UninqueId || Goods is not { Count: > 0 } goods || !goods.TrueForAll(shopManager.GetShop.IsSoldOut))
            return;

        soldOut = Event.UninqueId;
        await Event.CompleteMes();
        await Renew();

        // The server may still have something to sell, and then keeps the tokens.
        if (Event is { IsCompleted: false })
            return;

        Player.virtualCurrency[currencyID] = 0;
        Tell(new Moment(EventType.CompleteMES));
    }
}
