/*
 * Connects one shop item to a badge beside the board. OnSceneLoaded puts up the container and
 * subscribes to the shop, the player and the adverts. Changes to the shop's items or to whether an
 * advert is loaded go to Render, which rebuilds the badge's data; changes to steps, bank,
 * purchases or lite mode go to UpdateBadge, which only switches it on or off. A click buys the
 * item through the shop.
 */
using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Offers a postcard beside the board when the player is almost out of steps. Watching it brings a few more.</summary>
public sealed class MainScreenAds(ShopManager shop, UiEventManager uiEvents, Player player) : IFeature, ILiteModeHandler, IDisposable
{
    private const int STEPS_PREIDCATE_AMOUNT = 5;
    private const string AD_ID = "shop_out_of_energy_badge_ad", IS_ACTIVE = "forced_activation";

    private StickerContainer container = null!;
    /// <summary>
    /// False during lite mode, which keeps the badge off whatever the player's steps are.
    /// </summary>
    private bool isAvailable = true;

    /// <summary>
    /// Looked up on every use, so the result follows the shop's current items. Null means that the
    /// shop doesn't have it.
    /// </summary>
    private ShopItem? AdItem => shop.GetShop.FindShopItem(AD_ID);

    /// <summary>
    /// The limit is exclusive: the badge can appear at 4 steps but not at 5. A missing item makes
    /// this false.
    /// </summary>
    private bool IsActive => isAvailable && !player.IsInTutorial && player.GetSteps() < STEPS_PREIDCATE_AMOUNT
        && AdItem is { IsActive: true, InCooldown: false, Availability: >= 0 } item && player.GetLevel() >= item.Level;

    public void OnSceneLoaded(Router router)
    {
        container = router.Put(Place.Help, "gameAds", new MainScreenAdsLayout());
        container.OnStickerClick += (id, _, _) => shop.Buy(id, PrizeSource.MainScreenAd).Forget("Giving steps for a postcard");
        container.Show();
        player.OnStepsChanged.Add(StepsChanged);
        player.OnBankRead += UpdateBadge;
        shop.OnStoreItemsUpdated += Render;
        shop.OnPurchaseEnded += PurchaseEnded;
        shop.AdsManager?.OnHasAdChanged += Render;
        uiEvents.OnSetInteractable += container.TriggerInteractable;
        Render();
    }

    public void Dispose()
    {
        player.OnStepsChanged.Remove(StepsChanged);
        player.OnBankRead -= UpdateBadge;
        shop.OnStoreItemsUpdated -= Render;
        shop.OnPurchaseEnded -= PurchaseEnded;
        shop.AdsManager?.OnHasAdChanged -= Render;
        // The container exists only after OnSceneLoaded, and Dispose may run without it.
        if (container != null)
            uiEvents.OnSetInteractable -= container.TriggerInteractable;
    }

    public Task EnterLiteMode() => SetAvailability(isAvailable: false);

    public Task ExitLiteMode() => SetAvailability(isAvailable: true);

    private Task SetAvailability(bool isAvailable)
    {
        this.isAvailable = isAvailable;
        UpdateBadge();
        return Task.CompletedTask;
    }

    private void StepsChanged(int amount) => UpdateBadge();
    private void PurchaseEnded(ShopItem item, PurchaseEnd end) => UpdateBadge();

    private void Render()
    {
        if (AdItem is not { } item)
        {
            container.Hide();
            return;
        }

        (string prize, long amount) =
            ShopManager.GetBundlePrize(shop.GetActiveBundle(item), item.VCMultipliersID, player.GetLevel()).FirstOrDefault();
        // The sticker shows the prize when WORDS is null and the waiting text otherwise, so this
        // also has to run when the last advert is used up or the first arrives.
        container.Render(
            [
                new(item.ToDictionary())
                {
                    [IS_ACTIVE] = IsActive,
                    [PostcardSticker.PRIZE] = prize,
                    [PostcardSticker.AMOUNT] = amount,
                    [PostcardSticker.WORDS] = shop.AdsManager is { HasAd: true } ? null : IAdsManager.NOTHING_YET,
                },
            ],
            new Dictionary<string, PopUp>());
    }

    private void UpdateBadge()
    {
        if (AdItem is { } item)
            container.SetActive(item.ToDictionary(), IsActive);
    }
}
