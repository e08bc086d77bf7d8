using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Once a day a neighbour's postcard pays the repair of a building.</summary>
public sealed class PostcardRepairs(ShopManager shop, IslandsManager islands, Player player) : IFeature, IDisposable
{
    private const string REPAIR_ID = "island_repair_promotion";

    private ItemPopUp panel = null!;

    private bool IsOffered => !player.IsInTutorial && shop.GetShop.FindShopItem(REPAIR_ID) is { IsActive: true, InCooldown: false } item
        && player.GetLevel() >= item.Level;

    public void OnSceneLoaded(Router router)
    {
        panel = router.islandPage.itemPopUp;
        panel.OnPostcardButton.Add(item => islands.RepairWithPromotion(item, ReadPostcard).Forget("Repairing a building for a postcard"));
        shop.OnStoreItemsUpdated += Show;
        shop.OnPurchaseEnded += PurchaseEnded;
        shop.AdsManager?.OnHasAdChanged += Show;
        Show();
    }

    public void Dispose()
    {
        shop.OnStoreItemsUpdated -= Show;
        shop.OnPurchaseEnded -= PurchaseEnded;
        shop.AdsManager?.OnHasAdChanged -= Show;
    }

    private async Task<bool> ReadPostcard() => await shop.Buy(REPAIR_ID, PrizeSource.ItemRepairPromotion) == PurchaseEnd.Bought;

    private void PurchaseEnded(ShopItem item, PurchaseEnd end) => Show();

    private void Show()
    {
        panel.HasPostcard = IsOffered;
        panel.postcardText.Text = shop.AdsManager is { HasAd: true } ? "Free" : IAdsManager.NOTHING_YET;
    }
}
