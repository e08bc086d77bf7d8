/*
 * Connects the shop's repair offer and its ads with the building popup of the island page.
 * OnSceneLoaded wires the buttons to the islands manager, which is handed a function that obtains
 * the postcard. Changes in the shop, the ads or the page's buildings lead to Show, which works out
 * anew which buildings the offer covers and what the buttons say. OnSceneLoaded must run first,
 * because it sets the page that the other methods use.
 */
using System.Globalization;
using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Offers neighbours' postcards on the island. Once a day a postcard pays for a repair, and every postcard can speed up a building.
/// </summary>
public sealed class IslandPostcards(ShopManager shop, IslandsManager islands, Player player) : IFeature, IDisposable
{
    private const string REPAIR_ID = "island_repair_promotion";

    private IslandPage page = null!;
    private bool isWatching;

    public void OnSceneLoaded(Router router)
    {
        // Set before the subscriptions, because each handler that leads to Show reads it.
        page = router.islandPage;
        page.itemPopUp.OnPostcardButton.Add(item => islands.RepairWithPromotion(item, ReadForRepair).Forget("Repairing a building for a postcard"));
        page.itemPopUp.OnBoostButton.Add(item => Boost(item).Forget("Building faster for a postcard"));
        page.OnItemsRefreshed.Add(Show);
        page.OnIslandItemReady.Add(_ => Show());
        islands.OnPromotionPassedOver += CountView;
        shop.OnStoreItemsUpdated += Show;
        shop.OnPurchaseEnded += PurchaseEnded;
        shop.AdsManager?.OnHasAdChanged += Show;
        Show();
    }

    public void Dispose()
    {
        islands.OnPromotionPassedOver -= CountView;
        shop.OnStoreItemsUpdated -= Show;
        shop.OnPurchaseEnded -= PurchaseEnded;
        shop.AdsManager?.OnHasAdChanged -= Show;
    }

    private async Task<bool> ReadForRepair()
    {
        // The view is counted however the purchase ends, but only a completed one lets the repair
        // go ahead.
        PurchaseEnd end = await shop.Buy(REPAIR_ID, PrizeSource.ItemRepairPromotion);
        CountView();
        return end == PurchaseEnd.Bought;
    }

    /// <summary>Each attempt at a repair counts as a view of the offer, whether coins or a postcard were to pay for it.</summary>
    private void CountView()
    {
        if (shop.GetShop.FindShopItem(REPAIR_ID) is not { IsViewLimited: true } offer)
            return;

        // The views must be updated before Show, which derives the number of repairable buildings
        // from them.
        shop.GetShop.UpdateItemViews(offer);
        Show();
    }

    private async Task Boost(Ombrix.IslandItem item)
    {
        // A second press during a running boost is ignored. The flag is cleared even if the boost
        // fails, or the button would stay dead.
        if (isWatching)
            return;

        isWatching = true;
        try
        {
            // Without an ads manager the result is false, as if no postcard had been watched.
            await islands.Boost(item, () => shop.AdsManager?.WatchAd(PrizeSource.Island, "", "") ?? Task.FromResult(false));
        }
        finally
        {
            isWatching = false;
        }
    }

    private void PurchaseEnded(ShopItem item, PurchaseEnd end) => Show();

    private void Show()
    {
        bool hasPost = shop.AdsManager is { HasAd: true };
        page.SetPromotionFixableItem(FindRepairable());
        ShowRepairPrice(hasPost);
        page.itemPopUp.boostText.Text = hasPost ? "Faster" : IAdsManager.NOTHING_YET;
    }

    /// <summary>The content may set another price for the repair than a postcard.</summary>
    private void ShowRepairPrice(bool hasPost)
    {
        string words = "Free", picture = "invite";
        // The order decides: an ad offer with nothing to watch comes first, then a real money
        // price, then a price in game currency, where 1500 reads "1,500". A missing offer, a free
        // one, or an ad that is ready and has no money price keeps "Free".
        switch (shop.GetShop.FindShopItem(REPAIR_ID))
        {
            case { IsAd: true } when !hasPost:
                words = IAdsManager.NOTHING_YET;
                break;
            case { LocalizedRealMoneyPriceString: { } money }:
                words = money;
                break;
            case { IsAd: false, VirtualCurrencyPrices: { Count: > 0 } prices } offer when !offer.IsFree():
                words = prices[offer.VirtualCurrency].ToString("N0", CultureInfo.InvariantCulture);
                picture = offer.VirtualCurrency;
                break;
        }

        page.itemPopUp.postcardText.Text = words;
        page.itemPopUp.postcardPicture.Picture = page.Host.Assets.GetPicture(picture);
    }

    /// <summary>Returns the cheapest broken buildings, as many as the offer still allows.</summary>
    private string[] FindRepairable()
    {
        if (player.IsInTutorial || player.island is not { } island
            || shop.GetShop.FindShopItem(REPAIR_ID) is not { IsActive: true, InCooldown: false } offer || player.GetLevel() < offer.Level)
            return [];

        // The stricter limit wins: with 1 of 3 views used and 1 of 1 uses left, min(2, 1) offers
        // one building. An availability of 0 sets no limit on uses, and a used-up limit gives an
        // empty list, since Take returns nothing for 0 or less.
        int views = offer.IsViewLimited ? offer.ViewsLimit - offer.Views : int.MaxValue;
        int uses = offer.Availability > 0 ? offer.Availability - offer.Usages : int.MaxValue;
        return
        [
            .. island.IslandItems.Where(item => island.FindPlayerItem(item.Id) is { Broken: true })
                .OrderBy(item => item.RepairPrice).Take(Math.Min(views, uses)).Select(item => item.Id)
        ];
    }
}
