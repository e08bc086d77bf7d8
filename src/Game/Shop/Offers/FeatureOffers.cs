using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Finds and opens offers for other features. They name an offer by a prize in it, as ids and prices change with the content.</summary>
public sealed class FeatureOffers(ShopManager shop, OffersManager offers) : IFeature
{
    private const string PASS = "SeasonPassPremiumTicket", LAST_CHANCE = "last_chance";

    private Popups popUps = null!;

    public void OnSceneLoaded(Router router) => popUps = router.popUps;

    /// <summary>Opens before any queued popup.</summary>
    public async Task OpenSeasonPassPremiumOffer()
    {
        if (await Find(PASS) is { } offer && await offers.Render(offer) is { } popup)
            popUps.ForceOpen(popup);
    }

    /// <summary>Fills the season pass's last-chance offer. The caller opens it.</summary>
    /// <param name="prizes">The prizes that the player would lose.</param>
    public async Task<PopUp?> SetupSeasonPassLastChanceOffer(IReadOnlyDictionary<string, object?> prizes)
    {
        if (await Find(ShopReports.LAST_CHANCE_OF_PASS) is not { } offer || await popUps.FindAsync(LAST_CHANCE) is not CommercialPopup popup)
            return null;

        shop.Reports.SeasonPassLastChancePrizes = prizes;
        return await offers.Render(popup, offer, timer: null, useEnergyTime: false, prizes: prizes);
    }

    /// <summary>Returns the gems that the last-chance offer costs; 0 if it costs something else, or there is none.</summary>
    public async Task<long> FindLastChancePrice() =>
        (await Find(ShopReports.LAST_CHANCE_OF_PASS))?.VirtualCurrencyPrices.GetValueOrDefault(Currencies.GEMS) ?? 0;

    private async Task<ShopItem?> Find(string type)
    {
        await popUps.WithLoader(shop.UpdateStoreItems(updateBadge: false));
        return shop.FindOfferByBundleItemType(type);
    }
}
