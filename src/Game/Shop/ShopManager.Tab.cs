using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The store's page and its tab in the main menu.</summary>
public sealed partial class ShopManager
{
    public const string GEMS_SECTION_ID = "gems";
    public const string COINS_SECTION_ID = "coins";
    public const string STEPS_SECTION_ID = "steps";
    public const string DAILY_SECTION_ID = "daily";
    public const string CARDS_SECTION_ID = "cardPack";

    private readonly Dictionary<string, int> sectionUnlockLevelRequirements = [];
    private MenuTab tab = null!;

    /// <summary>Set while the game itself opens the store: the caller then reports the reason.</summary>
    private bool isLed;

    /// <summary>The player has come to the store by its tab.</summary>
    private bool isAtGifts;

    /// <summary>The tab takes presses although popups are queued.</summary>
    private bool isLetIn;

    /// <summary>Completes when the player returns to the board.</summary>
    internal Task Visit { get; private set; } = Task.CompletedTask;

    public event Action? OnStoreEntered;

    /// <summary>Raised with the id of the info popup and the item's bundle.</summary>
    public event Action<string, CatalogItem>? OnStoreItemInfoTapped;

    public void AddUnlockLevelRequirements(string section, int level)
    {
        if (sectionUnlockLevelRequirements.TryGetValue(section, out int known) && known == level)
            return;

        sectionUnlockLevelRequirements[section] = level;
        if (!IsLiteMode)
            RenderStore(updateBadge: false);
    }

    /// <summary>Describes offers as dictionaries for the views, with prizes and prices.</summary>
    public List<Dictionary<string, object?>> UpdatePrizes(IEnumerable<ShopItem> items, bool withGift)
    {
        GetShop.UpdateTimers();
        return [.. items.Select(item => ShopItemToDictionary(item, player.GetLevel(), withGift))];
    }

    /// <summary>The item's own text for its buy button. While no advert is loaded, a note says so instead.</summary>
    public string? FindButtonText(ShopItem item) => item.IsAd && AdsManager is { HasAd: false } ? IAdsManager.NOTHING_YET : item.BuyButtonText;

    public Dictionary<string, object?> ShopItemToDictionary(ShopItem item, int playerLevel, bool withGift)
    {
        Dictionary<string, object?> offer = item.ToDictionary();
        offer["buy_button_text"] = FindButtonText(item);
        if (item.IsRealMoney())
            offer["cost"] = FindPriceInWords(item);
        if (GetActiveBundle(item) is not { } bundle)
        {
            if (!item.IsOnlyLink)
                host.Report($"{item.ID} has no prize that the player can get");
            offer["prizes"] = new Dictionary<string, object?>();
            return offer;
        }

        offer["prizes"] = withGift
            ? catalog.ResolvePrizesWithGift(bundle, item.VCMultipliersID, playerLevel)
            : bundle.ResolvePrizes(item.VCMultipliersID, playerLevel, 1);
        if (!item.IsRealMoney() && !item.IsFree() && !item.IsAd)
            offer["prices"] = bundle.ProcessVcPrizes(item.VirtualCurrencyPrices);
        return offer;
    }

    public void RenderStore(bool updateBadge)
    {
        if (!storePage.Exists())
            return;

        List<ShopItem> all = GetShop.GetStoreItems(PromotionType.Shop, ignoreAvailability: true), items = all.FindAll(CanBeShown);
        List<Dictionary<string, object?>> offers = UpdatePrizes(items, withGift: false);

        // Sections that never have items get no lock.
        Dictionary<string, int> locks = sectionUnlockLevelRequirements
            .Where(section => all.Exists(item => item.TagType == section.Key)).ToDictionary();
        ShopItem? banner = player.IsInTutorial || IsLiteMode ? null : GetShop.GetStoreItems(PromotionType.Pack, ignoreAvailability: false)
            .Find(item => item.BadgeTab == MenuTabConstants.STORE_TAB_NAME && CanBeShown(item));
        storePage.Render(offers, player.GetLevel(), locks, showTos: banner?.IsRealMoney() == true || items.Exists(item => item.IsRealMoney()));
        storePage.CheckForSale(offers, player.IsInTutorial);
        storePage.RenderOffer(banner == null ? null : ShopItemToDictionary(banner, player.GetLevel(), withGift: true));
        if (updateBadge)
            ShowGifts();
    }

    public void RedirectToStore(string id, bool gotoStorePage, bool isWithAnimation)
    {
        isLed = true;
        if (gotoStorePage)
            router.GoTo(MenuTabConstants.STORE_TAB_NAME);
        isLed = false;
        storePage?.GoToStoreSection(id, isWithAnimation);
    }

    /// <summary>
    /// Tabs take no presses while popups are queued. A popup that leads to the store calls this to open the tab all the same, and holds the
    /// queue until <see cref="Visit"/> completes.
    /// </summary>
    public void LetIn()
    {
        if (isLetIn || !router.popUps.HasEventsInStack())
            return;

        MenuTab board = router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!;
        var visit = new TaskCompletionSource();
        Visit = visit.Task;
        SetOpen(true);
        board.OnTabSelected.Add(Return);

        void Return()
        {
            board.OnTabSelected.Remove(Return);
            SetOpen(false);
            visit.SetResult();
        }

        void SetOpen(bool isOpen)
        {
            isLetIn = isOpen;
            tab.SetInteractable(isOpen || !uiEventManager.IsBlocked);
            board.SetInteractable(isOpen || !uiEventManager.IsBlocked);
            SetInteractable(!uiEventManager.IsBlocked);
        }
    }

    private void BindTab()
    {
        tab = router.menuTabs.GetTab(MenuTabConstants.STORE_TAB_NAME)!;
        storePage = router.Find<StorePage>("storePage");
        if (storePage == null)
            return;

        AdsManager?.OnHasAdChanged += () => RenderStore(updateBadge: false);
        storePage.OnItemClick += id => BuyInStore(id, isConfirmed: false);
        storePage.OnItemClickAd += id => BuyInStore(id, isConfirmed: true);
        storePage.OnInfoClick += ShowInfo;
        storePage.OnCounterOffEnded += RenewGift;
        storePage.buildButton.OnClick.Add(() => router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!.Select(dummyClick: true));
        router.topPanel.gems.LeadsTo(() => TopBarClicked(GEMS_SECTION_ID));
        router.topPanel.coins.LeadsTo(() => TopBarClicked(COINS_SECTION_ID));
        router.menuTabs.OnTabSelected.Add(TabSelected);
        router.menuTabs.OnTabSwitchClick.Add((selected, previous) => OnTabSwitch(selected, previous, swipe_ind: false));
        router.menuTabs.OnTabSwitchSwipe.Add((selected, previous) => OnTabSwitch(selected, previous, swipe_ind: true));
        RenderStore(updateBadge: true);
    }

    private void TopBarClicked(string section)
    {
        bool wasThere = tab.IsSelected();
        RedirectToStore(section, gotoStorePage: !wasThere, isWithAnimation: true);
        if (!wasThere && tab.IsSelected())
            Reports.SendStoreOpened(StoreOpenSource.top_bar_clicked, topBarId: section);
    }

    private void BuyInStore(string id, bool isConfirmed)
    {
        Reports.Send("shop_item_clicked", GetShop.FindShopItem(id));
        Buy(id, PrizeSource.Store, isConfirmed).Forget($"Buying {id} in the store");
    }

    private void ShowInfo(string popupId, string itemId)
    {
        if (GetShop.FindShopItem(itemId) is { } item && GetActiveBundle(item) is { } bundle)
            OnStoreItemInfoTapped?.Invoke(popupId, bundle);
    }

    /// <summary>A new day has begun, so the daily gift can be taken again.</summary>
    private void RenewGift(string id)
    {
        GetShop.ResetItemUseCase(id);
        UpdateStoreItems(updateBadge: true).Forget("Updating the store on a new day");
    }

    private void TabSelected(MenuTab selected)
    {
        if (!player.IsInTutorial && isRefreshStoreOn)
            UpdateStoreItems(updateBadge: false).Forget("Updating the store");
    }

    private void OnTabSwitch(MenuTab selected, MenuTab? previous, bool swipe_ind)
    {
        // The gifts that the badge tells of lie at the top. Whoever was led to something further down hasn't seen them.
        if (selected == tab)
            isAtGifts = !isLed;
        if (isAtGifts && (selected == tab || previous == tab))
            tab.HideBadge();
        if (isAtGifts && selected == tab && !swipe_ind)
            storePage!.GoToTop();

        if (selected == tab)
        {
            OnStoreEntered.Raise();
            if (!isLed)
                Reports.SendStoreOpened(StoreOpenSource.store_clicked, isSwiped: swipe_ind);
        }
        else if (previous == tab)
            Reports.Send("store_closed", item: null, ("swipe_ind", $"{swipe_ind}"));
    }

    /// <summary>The badge on the tab counts free items, and daily items that are paid by watching an advert.</summary>
    private void ShowGifts()
    {
        int gifts = GetShop.GetStoreItems(PromotionType.Shop, ignoreAvailability: false).Count(item =>
            (item.IsFree() || (item is { IsAd: true, IsDaily: true } && storePage!.HasSection(item.TagType))) && CanBeShown(item));
        if (gifts > 0)
            tab.ShowBadge(gifts);
        else
            tab.HideBadge();
    }

    private bool CanBeShown(ShopItem item) =>
        item.Level <= player.GetLevel() && !item.InCooldown && (!item.IsAd || AdsManager != null) && GetActiveBundle(item) != null;
}
