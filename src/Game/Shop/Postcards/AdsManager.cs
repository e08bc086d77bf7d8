/*
 * Keeps a stock of loaded adverts, sorted by revenue, and spends the first one when an offer is
 * paid for by watching. Begin reads the settings, waits for the kit, passes on user and consent,
 * and starts a loading loop for each unit. Load puts its result into the stock through Keep;
 * WatchAd takes the best advert out, shows it and starts the loop for that unit again. Listeners
 * hear through OnHasAdChanged when the stock becomes empty or stops being empty. Dispose cancels
 * the token on which the loops and pauses depend.
 */
using System.Globalization;
using Kestrane.Platform;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Shows adverts as payment for offers. Where there is no advertiser, a neighbour's postcard is shown. One advert of each unit is kept
/// loaded, and the most valuable is shown first.
/// </summary>
public sealed class AdsManager : IFeature, IAdsManager, IDisposable
{
    private const string TABLE = "ads", ADS_CONFIG_KEY = "ads_config", UNIT_TYPE_SEGMENT = "Opportunistic";
    /// <summary>
    /// For units that aren't opportunistic, the pauses grow as 1, 2, 4, 8, 16, 32 and 64 seconds
    /// and then stay at 64, because 1 is shifted by at most 6. Opportunistic units get two short
    /// pauses, then a long break; the count then restarts at 1, so one short pause and one break
    /// alternate.
    /// </summary>
    private const int MAX_AD_RETRIES = 2, MAX_DOUBLINGS = 6;

    private readonly IAdsKit kit;
    private readonly ConsentsManager consents;
    private readonly Player player;
    private readonly TitleData titleData;
    private readonly GameHost host;
    private readonly CancellationTokenSource disposal = new();

    /// <summary>The loaded adverts, the most valuable one first.</summary>
    private readonly List<Advert> adverts = [];

    /// <summary>The revenue of each unit's latest advert; null before the first has loaded.</summary>
    private readonly Dictionary<string, double?> preloadAdsStatus = [];
    /// <summary>
    /// The settings by unit id. LoadAgain looks up a shown advert's unit here, so a unit must be
    /// entered before its first load starts.
    /// </summary>
    private readonly Dictionary<string, AdsConfig.AdConfig> units = [];
    private AdsConfig adsConfig = new();

    public AdsManager(ShopManager shop, PlatformServices platform, ConsentsManager consents, Player player, TitleData titleData, GameHost host)
    {
        (kit, this.consents, this.player, this.titleData, this.host) = (platform.Ads, consents, player, titleData, host);
        // Other features, such as MainScreenAds, reach the adverts through the shop, so this has
        // to be set before they subscribe.
        shop.AdsManager = this;
    }

    public event Action<Advert>? OnAdView;
    public event Action? OnRewardedAdOpportunity, OnInterstitialAdOpportunity, OnHasAdChanged;

    public bool HasAd => adverts.Count > 0;

    string IFeature.LoadPhase => "AdsManager.Init";

    /// <summary>Adverts load in the background, so that the board doesn't wait for them.</summary>
    Task IFeature.Load()
    {
        Begin().Forget("Loading adverts");
        return Task.CompletedTask;
    }

    public void Dispose()
    {
        // Ends the pauses and keeps the loops from starting another load. A load that is already
        // running doesn't get the token; if it still delivers, Keep drops the advert.
        disposal.Cancel();
        consents.OnConsentChanged -= kit.SetConsent;
    }

    /// <summary>
    /// Returns true when the advert was seen to the end that the kit requires, and false when none
    /// is loaded, showing fails or the player leaves early. Cancellation isn't turned into false
    /// but passes to the caller.
    /// </summary>
    public async Task<bool> WatchAd(PrizeSource source, string itemId, string prizes)
    {
        if (!HasAd)
            return false;

        Advert best = adverts[0];
        // Taken out before the wait below, so that a second call in the meantime can't choose the
        // same advert.
        Remove(best);
        string placement = GetPlacement(source, itemId);
        host.Note($"Show {best.Format} ad, unit: {best.UnitId}, source: {source}, placement: {placement}");
        bool wasSeen;
        try
        {
            wasSeen = await kit.Show(best, placement);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Note($"An advert can't be shown: {failure.Message}");
            Send(TABLE, "failed_to_show_ad", ("source", Name(source)), ("offer_id", Text(itemId)), ("reward", Text(prizes)), ("adUnit", best.UnitId));
            return false;
        }
        finally
        {
            // Runs after success, failure and cancellation alike, because the advert has left the
            // stock in each case. The new load isn't awaited, so the caller gets its result
            // without delay.
            LoadAgain(best);
        }

        if (!wasSeen)
            return false;

        Send(TABLE, "ad_closed_and_was_rewarded",
            [("source", Name(source)), ("offer_id", Text(itemId)), ("reward", Text(prizes)), .. Describe(best)]);
        OnAdView?.Invoke(best);
        return true;
    }

    public bool IsOpportunisticPromotion(string promotionId) => adsConfig.ad_promotions_config.Exists(offer => offer.promotion_id == promotionId);

    /// <summary>
    /// Both limits are exclusive and are compared with the most valuable advert. With limits of
    /// 0.01 and 0.05, a best revenue of 0.03 shows the offer, but 0.05 doesn't. An id without an
    /// entry gives false.
    /// </summary>
    public bool ShouldShowOpportunisticPromotion(string promotionId) =>
        HasAd && adsConfig.ad_promotions_config.Find(offer => offer.promotion_id == promotionId) is { } window
        && adverts[0].Revenue is var best && best > window.min_rev && best < window.max_rev;

    /// <summary>
    /// Promotions that the settings don't list pass without a look at the adverts; listed ones need
    /// a fitting advert at this moment.
    /// </summary>
    public bool AllowsPromotion(string promotionId) => !IsOpportunisticPromotion(promotionId) || ShouldShowOpportunisticPromotion(promotionId);

    /// <summary>
    /// Units that have never loaded count in the total but not in the maximum or average. Latest
    /// revenues of 0.02 and 0.04 and one null give 0.04, 0.03, 3 units and 2 loaded. A revenue
    /// stays here after its advert was shown, until the next one replaces it. With nothing loaded,
    /// maximum and average are 0.
    /// </summary>
    public PreloadAdStatus GetPreloadAdStatus()
    {
        double[] loaded = [.. preloadAdsStatus.Values.OfType<double>()];
        return new PreloadAdStatus(loaded.DefaultIfEmpty().Max(), loaded.DefaultIfEmpty().Average(), preloadAdsStatus.Count, loaded.Length);
    }

    private async Task Begin()
    {
        // Without settings, the unit lists are empty and no advert is ever requested.
        adsConfig = titleData.GetDeserializedValue<AdsConfig>(ADS_CONFIG_KEY) ?? new();
        await kit.Start.WaitAsync(disposal.Token);
        if (player.GetNakamaId() is { Length: > 0 } user)
            kit.SetUser(user);
        // The current consent must reach the kit before the first load below; the event then
        // carries later changes.
        kit.SetConsent(consents.IsConsentAllowed);
        consents.OnConsentChanged += kit.SetConsent;
        await Task.WhenAll(
            LoadAll(AdvertFormat.Rewarded, adsConfig.ad_rewarded_units_vrell),
            LoadAll(AdvertFormat.Interstitial, adsConfig.ad_interstitial_units_vrell));
    }

    /// <summary>
    /// Starts the units of one format one after another with a pause between them. The loads aren't
    /// awaited, so a unit that keeps failing doesn't hold up the next.
    /// </summary>
    private async Task LoadAll(AdvertFormat format, List<AdsConfig.AdConfig> all)
    {
        foreach (AdsConfig.AdConfig unit in all)
        {
            units[unit.unit_id] = unit;
            preloadAdsStatus[unit.unit_id] = null;
            Load(format, unit).Forget("Loading an advert");
            await host.Clock.Delay(adsConfig.ad_load_delay_seconds, disposal.Token);
        }
    }

    private void LoadAgain(Advert shown) => Load(shown.Format, units[shown.UnitId]).Forget("Loading the next advert");

    /// <summary>Loads an advert, and tries again until one is available.</summary>
    private async Task Load(AdvertFormat format, AdsConfig.AdConfig unit)
    {
        // Counts failures within this call, so a unit whose advert was shown begins again with the
        // shortest pause.
        int retries = 0;
        while (!disposal.IsCancellationRequested)
        {
            try
            {
                Keep(await kit.Load(format, unit.unit_id));
                return;
            }
            catch (Exception failure) when (failure is not OperationCanceledException)
            {
                (int seconds, retries) = FindPause(unit, retries);

                // A pause of 0 in the settings would make the game retry without end.
                await host.Clock.Delay(Math.Max(1, seconds), disposal.Token);
            }
        }
    }

    /// <summary>Opportunistic units retry after a short pause, then after a long break, and so on. All others use exponential backoff.</summary>
    private (int Seconds, int Retries) FindPause(AdsConfig.AdConfig unit, int retries) =>
        unit.unit_type != UNIT_TYPE_SEGMENT ? (1 << Math.Min(MAX_DOUBLINGS, retries), retries + 1)
            : retries >= MAX_AD_RETRIES ? (adsConfig.retry_break_delay_seconds, 1)
            : (adsConfig.retry_delay_seconds, retries + 1);

    private void Keep(Advert advert)
    {
        if (disposal.IsCancellationRequested)
            return;

        preloadAdsStatus[advert.UnitId] = advert.Revenue;
        // Finds the last advert that is worth at least as much and inserts behind it, which keeps
        // the list in falling order. With 0.05, 0.03 and 0.01 loaded, a new 0.03 finds index 1 and
        // goes to index 2, after its equal. If none is worth as much, the result is -1 and the
        // advert goes to the front.
        int dearer = adverts.FindLastIndex(other => other.Revenue >= advert.Revenue);
        adverts.Insert(dearer + 1, advert);
        Send(TABLE, "ad_was_loaded_and_cached", [.. Describe(advert)]);
        // A count of 1 after inserting means that the stock was empty before. Further adverts
        // don't change HasAd, so they don't raise the event.
        if (adverts.Count == 1)
            OnHasAdChanged?.Invoke();

        (advert.Format == AdvertFormat.Rewarded ? OnRewardedAdOpportunity : OnInterstitialAdOpportunity)?.Invoke();
    }

    private void Remove(Advert advert)
    {
        adverts.Remove(advert);
        if (!HasAd)
            OnHasAdChanged?.Invoke();
    }

    /// <summary>
    /// The offer's id is added for promotions and for offers in the opportunistic settings, for
    /// example "Promotion_abc" for the id "abc". Other sources, and an empty id, give the source
    /// alone.
    /// </summary>
    private string GetPlacement(PrizeSource source, string offerId) =>
        offerId.Length > 0 && (source == PrizeSource.Promotion || IsOpportunisticPromotion(offerId)) ? $"{source}_{offerId}" : $"{source}";

    private (string, object?)[] Describe(Advert advert) =>
    [
        ("adUnit", advert.UnitId), ("adNetwork", advert.Network), ("country", kit.Country),
        ("revenue", advert.Revenue.ToString(CultureInfo.CurrentCulture)), ("precision", advert.Precision),
    ];

    /// <summary>
    /// No source, like an empty text below, is sent as null.
    /// </summary>
    private static string? Name(PrizeSource source) => source == PrizeSource.None ? null : $"{source}";
    private static string? Text(string text) => text.Length == 0 ? null : text;
}
