using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Offers that stay for a while have a badge beside the board, which opens them.</summary>
public sealed class OfferBadges(
    ShopManager shop, OffersManager offers, MultiOffersManager multiOffers, IAutoPlayManager autoPlay, UiEventManager uiEvents, Player player)
    : IFeature, IDisposable
{
    private const string BOARD = "game";
    private const float SECONDS_TO_NEXT = 1.5f;
    private static readonly PromotionType[] kinds = [PromotionType.General, PromotionType.Pack, PromotionType.MultiOffer];

    private Router router = null!;
    private StickerContainer left = null!, right = null!;

    public void OnSceneLoaded(Router router)
    {
        this.router = router;
        left = Put(Place.Left3, "leftShopPacks");
        right = Put(Place.Right3, "rightShopPacks");
        shop.OnStoreItemsUpdated += Render;
        uiEvents.OnSetInteractable += SetInteractable;
        Render();
    }

    public void Dispose()
    {
        shop.OnStoreItemsUpdated -= Render;
        uiEvents.OnSetInteractable -= SetInteractable;
    }

    public Sticker? Find(ShopItem item) => right.FindStickerItem(IdOf(item)) ?? left.FindStickerItem(IdOf(item));

    /// <summary>A section stands for its offer.</summary>
    private static string IdOf(ShopItem item) => item is MultiOfferItem section ? section.MultiOfferId : item.ID;

    private StickerContainer Put(Place place, string name)
    {
        StickerContainer container = router.Put(place, name, new OfferBadgesLayout());
        container.OnStickerClick += (id, sticker, _) => Press(id, sticker).Forget($"Opening the offer {id}");
        container.OnNewSticker += sticker => sticker.OnEnded += _ => LookForNext().Forget("Looking for the next offer");
        container.Show();
        return container;
    }

    private void Render()
    {
        if (player.IsInTutorial)
            return;

        List<ShopItem> items = shop.GetShop.GetPurchasableStoreItems(kinds)
            .FindAll(item => item.HasBadge && item.BadgeTab == BOARD && shop.GetActiveBundle(item) != null);
        left.Render(Describe(items, isOnRight: false), new Dictionary<string, PopUp>());
        right.Render(Describe(items, isOnRight: true), new Dictionary<string, PopUp>());
    }

    private static List<Dictionary<string, object?>> Describe(List<ShopItem> items, bool isOnRight) =>
        [.. items.Where(item => item.BadgeOnRight == isOnRight).Select(item => new Dictionary<string, object?>(item.ToDictionary()) { ["id"] = IdOf(item) })];

    private async Task Press(string id, Sticker sticker)
    {
        if (router.buildButton.IsAutoPlayOn)
        {
            autoPlay.StopAutoPlay();
            return;
        }

        if (uiEvents.IsBlocked)
            return;

        PopUp? popup = shop.GetShop.GetMultiOfferItems(id) is [{ } first, ..] ? await multiOffers.Render(first, sticker.timer)
            : shop.GetShop.FindShopItem(id) is { IsActive: true } item ? await offers.Render(item, sticker.timer)
            : null;
        if (popup != null)
            await router.popUps.Open(popup);
    }

    /// <summary>The next one often begins where this one ends.</summary>
    private async Task LookForNext()
    {
        await router.Clock.Delay(SECONDS_TO_NEXT, router.UntilDestroyed);
        await shop.UpdateStoreItems(updateBadge: false);
    }

    private void SetInteractable(bool isInteractable)
    {
        // A press then stops the auto-play.
        left.TriggerInteractable(isInteractable || router.buildButton.IsAutoPlayOn);
        right.TriggerInteractable(isInteractable || router.buildButton.IsAutoPlayOn);
    }
}
