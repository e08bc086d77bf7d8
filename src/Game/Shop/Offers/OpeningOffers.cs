using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Fills the popups of offers that open by themselves.</summary>
public sealed class OpeningOffers(
    ShopManager shop, OffersManager offers, MultiOffersManager multiOffers, OfferBadges badges, OfferTasks tasks) : IFeature
{
    public async Task<PopUp?> Render(ShopItem item)
    {
        // The personal timer starts when the offer is first shown. From then on the offer has a badge, and its tasks count.
        if (item is { HasBadge: true, TimeLimited: true, IsActive: false })
        {
            shop.GetShop.GetOffer(item).ForEach(each => each.ActivatateTimer());
            badges.Render();
            tasks.SetUp();
        }

        Ombrix.Timer? timer = badges.Find(item)?.timer;
        return item is MultiOfferItem section ? await multiOffers.Render(section, timer) : await offers.Render(item, timer);
    }
}
