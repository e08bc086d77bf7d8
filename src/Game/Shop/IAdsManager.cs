namespace Kestrane.Tarnhold;

/// <summary>Shows the adverts or postcards that pay for some offers. Without an ads manager, those offers aren't shown.</summary>
public interface IAdsManager
{
    /// <summary>The text on a button that is paid by watching, while no advert is loaded.</summary>
    const string NOTHING_YET = "No post yet";

    bool HasAd => true;

    event Action? OnHasAdChanged
    {
        add { }
        remove { }
    }

    /// <summary>True when the player has watched the advert to its end.</summary>
    /// <param name="prizes">The prizes of the offer, as JSON.</param>
    Task<bool> WatchAd(PrizeSource source, string itemId, string prizes);

    /// <summary>Whether an offer may be shown now. Some are shown only while the best loaded advert is worth a certain amount.</summary>
    bool AllowsPromotion(string promotionId) => true;
}
