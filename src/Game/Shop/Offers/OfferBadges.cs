using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Shows badges beside the board for offers that last a while. A badge opens its offer.</summary>
public sealed class OfferBadges(
    ShopManager shop, OffersManager offers, MultiOffersManager multiOffers, IAutoPlayManager autoPlay, UiEventManager uiEvents, Player player)
    : IFeature, IDisposable
{
    private const string BOARD = "game";
    private const float SECONDS_TO_NEXT = 1.5f;
    private static readonly PromotionType[] kinds = [PromotionType.General, PromotionType.Pack, PromotionType.Sale, PromotionType.MultiOffer];

    /// <summary>No popups are passed as open, so that the badge of an ended offer disappears even while its popup closes.</summary>
    private static readonly Dictionary<string, PopUp> none = [];

    /// <summary>On the characters' page, beside the selected character.</summary>
    private static readonly Place characterOffers = new(MenuTabConstants.CHARACTERS_TAB_NAME, Spot.TopRight, 8f, 520f);

    private Router router = null!;
    private StickerContainer left = null!, right = null!, characters = null!;
    private CollectionPage album = null!;

    /// <summary>A multi-offer is represented by its first section.</summary>
    private List<ShopItem> offered = [];

    public void OnSceneLoaded(Router router)
    {
        this.router = router;
        left = Put(Place.Left3, "leftShopPacks");
        right = Put(Place.Right3, "rightShopPacks");
        characters = Put(characterOffers, "characterOffers");
        album = router.SceneObject.GetAllBelow<CollectionPage>().Single();
        album.OnStickerClicked += Press;
        Follow(album.stickerContainer);
        Follow(album.bannerStickerContainer);
        shop.OnStoreItemsUpdated += Render;
        uiEvents.OnSetInteractable += SetInteractable;
        player.OnVcUpdated += BalanceChanged;
        player.OnBankRead += ShowMarks;
        Render();
    }

    public void Dispose()
    {
        shop.OnStoreItemsUpdated -= Render;
        uiEvents.OnSetInteractable -= SetInteractable;
        player.OnVcUpdated -= BalanceChanged;
        player.OnBankRead -= ShowMarks;
    }

    public Sticker? Find(ShopItem item) => left.FindStickerItem(IdOf(item)) ?? right.FindStickerItem(IdOf(item))
        ?? album.FindStickerItem(IdOf(item)) ?? characters.FindStickerItem(IdOf(item));

    /// <summary>All sections of an offer share one badge.</summary>
    private static string IdOf(ShopItem item) => item is MultiOfferItem section ? section.MultiOfferId : item.ID;

    private StickerContainer Put(Place place, string name)
    {
        StickerContainer container = router.Put(place, name, new OfferBadgesLayout());
        container.OnStickerClick += Press;
        Follow(container);
        container.Show();
        return container;
    }

    /// <summary>Lets the badges of limited offers read the remaining stock, and looks for other offers when one ends.</summary>
    private void Follow(StickerContainer container)
    {
        container.GetLimitedOfferRemainingPurchase = id => FindLimited(id)?.GetRemainingPurchaseCount() ?? 0;
        container.GetLimitedOfferSecondsUntilAvailabilityUpdate = id => FindLimited(id)?.GetSecondsBeforeNextReduction() ?? 0;
        container.OnNewSticker += sticker => sticker.OnEnded += _ => LookForNext().Forget("Looking for the next offer");
    }

    public void Render()
    {
        if (player.IsInTutorial)
            return;

        shop.GetShop.UpdateTimers();
        offered = shop.GetShop.GetPurchasableStoreItems(kinds).FindAll(item =>
            (item.HasBadge || item.StoreType == PromotionTypeDescription.SALE) && !item.InCooldown && shop.CanBeOffered(item));
        foreach (ShopItem item in offered)
            shop.GetShop.UpdateVCBalance(shop.GetShop.GetOffer(item));

        left.Render(Describe(BOARD, isOnRight: false), none);
        right.Render(Describe(BOARD, isOnRight: true), none);
        album.RenderStickers(Describe(MenuTabConstants.COLLECTION_TAB_NAME), none);
        characters.Render(Describe(MenuTabConstants.CHARACTERS_TAB_NAME), none);
        ShowMarks();
    }

    /// <summary>Marks the badges of offers in which something can be claimed, or bought with event currencies.</summary>
    public void ShowMarks()
    {
        foreach (ShopItem item in offered)
        {
            if (Find(item) is not { } sticker)
                continue;

            List<ShopItem> offer = shop.GetShop.GetOffer(item);
            shop.GetShop.UpdateVCBalance(offer);
            sticker.ToggleBadge(
                Tolvik.Shop.HasClaimableItem([.. offer.OfType<MultiOfferItem>()]) || Tolvik.Shop.HasDoneTask(offer)
                    || Tolvik.Shop.HasPayableItem(offer), 1);
            if (item is { ShowCounter: true, VCBalance.Count: 1 })
                sticker.UpdateCounter(item.VCBalance.Values.Single());
        }
    }

    private void BalanceChanged(string currency, long change)
    {
        if (EventCurrencies.AreCounted(currency))
            ShowMarks();
    }

    private List<Dictionary<string, object?>> Describe(string tab, bool? isOnRight = null) =>
    [
        .. from item in offered
           where item.BadgeTab == tab && item.BadgeOnRight == (isOnRight ?? item.BadgeOnRight)
           select new Dictionary<string, object?>(item.ToDictionary()) { ["id"] = IdOf(item), ["seconds_remaining"] = item.SecondsToBeHad },
    ];

    private LimitedOfferItem? FindLimited(string id) => shop.GetShop.FindShopItem(id) as LimitedOfferItem;

    private void Press(string id, Sticker sticker, bool isLocked) => Press(id, sticker).Forget($"Opening the offer {id}");

    private async Task Press(string id, Sticker sticker)
    {
        if (router.buildButton.IsAutoPlayOn)
        {
            autoPlay.StopAutoPlay();
            return;
        }

        if (uiEvents.IsBlocked)
            return;

        // Loading the pictures may take a while, and no turn should start meanwhile.
        uiEvents.AddBlocker(this);
        try
        {
            const ShopManager.PopupOpenSource SOURCE = ShopManager.PopupOpenSource.badge_clicked;
            PopUp? popup = shop.GetShop.GetMultiOfferItems(id) is [{ } first, ..] ? await multiOffers.Render(first, sticker.timer, SOURCE)
                : shop.GetShop.FindShopItem(id) is { IsActive: true } item ? await offers.Render(item, sticker.timer, SOURCE)
                : null;
            if (popup != null)
                await router.popUps.Open(popup);
        }
        finally
        {
            uiEvents.RemoveBlocker(this);
        }
    }

    /// <summary>Updates the items when an offer ends, as the next one often begins then.</summary>
    private async Task LookForNext()
    {
        await router.Clock.Delay(SECONDS_TO_NEXT, router.UntilDestroyed);
        await shop.UpdateStoreItems(updateBadge: false);
    }

    private void SetInteractable(bool isInteractable)
    {
        // During auto-play, a press on a badge stops it.
        left.TriggerInteractable(isInteractable || router.buildButton.IsAutoPlayOn);
        right.TriggerInteractable(isInteractable || router.buildButton.IsAutoPlayOn);
        album.TriggerInteractable(isInteractable);
        characters.TriggerInteractable(isInteractable);
    }
}
