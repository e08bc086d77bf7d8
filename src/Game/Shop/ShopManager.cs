using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// The store and all offers: loads the items, sells them and grants their prizes. Views call <see cref="Buy"/>, which returns how the
/// purchase ended.
/// </summary>
public sealed partial class ShopManager : IFeature, ILiteModeHandler, ITellsMoments, IDisposable
{
    private const string STORE_VERSION = "3";

    /// <summary>Hidden in lite mode, in which the player plays on without energy.</summary>
    private static readonly string[] usualSections = [GEMS_SECTION_ID, COINS_SECTION_ID, DAILY_SECTION_ID, CARDS_SECTION_ID];

    private readonly Client client;
    private readonly Player player;
    private readonly Catalog catalog;
    private readonly VCMultipliersData vcMultipliersData;
    private readonly PrizeManager prizeManager;
    private readonly UiEventManager uiEventManager;
    private readonly CacheManager cache;
    private readonly PlayerActionObserver playerActionObserver;
    private readonly IslandsManager islands;
    private readonly GaeBars claims;
    private readonly IAppStore appStore;
    private readonly GameHost host;

    private Router router = null!;
    private StorePage? storePage;
    private bool isRefreshStoreOn = true;

    public ShopManager(
        Client client, Player player, Catalog catalog, VCMultipliersData vcMultipliersData, PrizeManager prizeManager,
        UiEventManager uiEventManager, PlayerActionObserver playerActionObserver, IslandsManager islands, GaeBars claims, IAppStore appStore,
        CacheManager cache, GameHost host)
    {
        (this.client, this.player, this.catalog, this.vcMultipliersData) = (client, player, catalog, vcMultipliersData);
        (this.prizeManager, this.uiEventManager, this.playerActionObserver) = (prizeManager, uiEventManager, playerActionObserver);
        (this.islands, this.claims, this.appStore, this.cache, this.host) = (islands, claims, appStore, cache, host);
        Reports = new ShopReports(this, player, catalog, host);
    }

    public event Action<Moment>? OnMoment;

    public event Action? OnStoreItemsUpdated;

    /// <summary>Set by the feature that shows adverts. Until then, items that are paid by watching are hidden.</summary>
    public IAdsManager? AdsManager { get; set; }

    /// <summary>Set by <see cref="Load"/>.</summary>
    public Shop GetShop { get; private set; } = null!;

    internal bool IsLiteMode { get; private set; }

    string IFeature.LoadPhase => "shopManager.Init";

    public async Task Load()
    {
        // The server has failed over the store before.
        if (GetShop != null)
        {
            await UpdateStoreItems(updateBadge: true);
            return;
        }

        GetShop = new Shop(client, player, Catalog.VERSION, STORE_VERSION, vcMultipliersData, appStore, host);
        GetShop.OnShopItemGranted += TellGranted;
        GetShop.OnNotEnoughCurrency += NoteMissing;
        GetShop.OnCooldownEnded += _ => ShowItems(updateBadge: true);
        await GetShop.Initialize(catalog);
        OnStoreItemsUpdated.Raise();
    }

    public void OnSceneLoaded(Router router)
    {
        this.router = router;
        uiEventManager.OnSetInteractable += SetInteractable;
        BindTab();
        FetchPictures();
    }

    public void OnReturn()
    {
        if (isRefreshStoreOn)
            UpdateStoreItems(updateBadge: false).Forget("Refreshing the store");
    }

    /// <summary>
    /// Finds an offer by the type of a prize in its bundle, as ids and prices change with the content. Returns the first that the player
    /// can buy.
    /// </summary>
    public ShopItem? FindOfferByBundleItemType(string type) => GetShop.GetStoreItems(PromotionType.Pack, ignoreAvailability: true)
        .Find(item => GetShop.IsOpen(item) && GetActiveBundle(item)?.GetBundleItemByType(type) != null);

    /// <summary>Like <see cref="FindOfferByBundleItemType"/>, but loads the items again if none is found.</summary>
    public async Task<ShopItem?> LookForOffer(string type)
    {
        if (FindOfferByBundleItemType(type) is { } known)
            return known;

        await UpdateStoreItems(updateBadge: false);
        return FindOfferByBundleItemType(type);
    }

    public async Task UpdateStoreItems(bool updateBadge)
    {
        await GetShop.UpdateShop(catalog);
        FetchPictures();
        ShowItems(updateBadge);
    }

    public Task EnterLiteMode()
    {
        IsLiteMode = true;
        storePage?.SetSectionsActive(usualSections, isActive: false);
        storePage?.RenderOffer(null);
        tab.HideBadge();
        return Task.CompletedTask;
    }

    public async Task ExitLiteMode()
    {
        IsLiteMode = false;
        storePage?.SetSectionsActive(usualSections, isActive: true);
        try
        {
            await UpdateStoreItems(updateBadge: true);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Report("Error exiting lite mode for shop: " + failure.Message, failure);
        }
    }

    public void Dispose()
    {
        uiEventManager.OnSetInteractable -= SetInteractable;
        GetShop?.Dispose();
    }

    private void ShowItems(bool updateBadge)
    {
        OnStoreItemsUpdated.Raise();
        if (!IsLiteMode)
            RenderStore(updateBadge);
    }

    /// <summary>Loads the pictures of offers and their prizes into the cache, so that popups open without a wait.</summary>
    private void FetchPictures()
    {
        foreach (ShopItem item in GetShop.GetStoreItems(Enum.GetValues<PromotionType>(), ignoreAvailability: true).SelectMany(GetShop.GetOffer))
        {
            cache.LoadToCache(item.DynamicImages);
            IEnumerable<object?> prizes = (GetActiveBundle(item)?.ResolvePrizes("", 1, 1) ?? []).Values;
            foreach (object? prize in prizes.SelectMany(value => value as IReadOnlyList<object?> ?? [value]))
                cache.LoadToCache((prize as Dictionary<string, object?>)?.GetValueOrDefault(PICTURES) as IReadOnlyList<Dictionary<string, object?>>);
        }
    }

    private void SetInteractable(bool isInteractable)
    {
        if (storePage.Exists())
            storePage.SetSectionsInteractable((isInteractable || isLetIn) && IsIdle);
    }
}
