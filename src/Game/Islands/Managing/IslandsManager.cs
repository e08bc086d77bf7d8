using Kestrane.Ombrix;
using Kestrane.Telemetry;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Runs the island's page, and handles all presses there. Their effects are shown at once, while the server is told in the background.
/// After a failure, the island is read from the server again.
/// </summary>
public sealed partial class IslandsManager : INavigationHandler, IDisposable
{
    private const string CONSTRUCTION_CONFIG_KEY = "island_construction";

    /// <summary>The board isn't shown before the server has saved the island, which is usually done by then.</summary>
    private const float LOADER_GRACE_SECONDS = 0.5f;

    private readonly Player player;
    private readonly IslandsInfo islandsInfo;
    private readonly TitleData titleData;
    private readonly PlayerActionObserver playerActionObserver;
    private readonly INotificationManager notifications;
    private readonly GameHost host;

    private Router router = null!;
    private IslandBuildAllHandler? buildAllHandler;
    private BuildReminders? reminders;
    private bool selectedAnItem, wasSwiped;

    /// <summary>The discount on all coin prices, as a share; 0 for none.</summary>
    private float discount;

    /// <summary>Whether the player stays until the popups of a new island have closed.</summary>
    private bool waitsForPopups;

    public IslandsManager(
        Player player, IslandsInfo islandsInfo, TitleData titleData, PlayerActionObserver playerActionObserver,
        INotificationManager notifications, GameHost host)
    {
        this.player = player;
        this.islandsInfo = islandsInfo;
        this.titleData = titleData;
        this.playerActionObserver = playerActionObserver;
        this.notifications = notifications;
        this.host = host;
    }

    public event Action<INavigateable>? OnPushNavigateable, OnPopNavigateable;

    /// <summary>Raised with the building's id: when its purchase begins, when its panel opens, and when it is finished.</summary>
    public event Action<string>? NotifyItemBuy, NotifyItemSelected, OnIslandItemReady;

    /// <summary>Raised with the currency and the missing amount.</summary>
    public event Action<string, long>? OnInsufficientFunds;
    public event Action? OnOpenMap;

    public bool StayOnIslandSceneAfterCompletion { get; private set; }
    public bool IsBuildAllEnabled { get; private set; }

    /// <summary>The last level, at which there is nothing to build yet.</summary>
    public int MaxLevel => player.island is { IslandItems.Count: 0 } ? player.Level : islandsInfo.LastLevel;

    /// <summary>The number of buildings that the player could buy now.</summary>
    public int AvailableItems { get; private set; }

    private IslandPage Page => router.islandPage;
    private MenuTab Tab => router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!;
    private Tolvik.Island Island => player.island!;

    public void Init()
    {
        if (titleData.GetDeserializedValue<IslandsInfo.Served>(IslandsInfo.SETTING) is { } served)
        {
            islandsInfo.Take(served);
            host.Assets.Load<MapInfo>("EnvironmentData/MapInfo").Result!.Take(islandsInfo);
        }

        IslandManagerFeatureFlagConfig config =
            titleData.GetDeserializedValue<IslandManagerFeatureFlagConfig>(CONSTRUCTION_CONFIG_KEY) ?? new();
        StayOnIslandSceneAfterCompletion = config.stay_on_island_scene_after_complete;
        IsBuildAllEnabled = config.build_multiple_items;
        waitsForPopups = IslandRushFeatureFlagConfig.Read(titleData).use_new_flow;
    }

    public void OnSceneLoaded(Router router)
    {
        Unbind();
        this.router = router;
        buildAllHandler = new IslandBuildAllHandler(this, player, router, playerActionObserver, host);
        reminders = new BuildReminders(this, player, notifications);

        Page.NotifyItemBuy.Add(Buy);
        Page.NotifyItemRepair.Add(Repair);
        Page.OnFinishNowClicked.Add(item => AskToFinish(item).Forget("Asking whether to finish a building at once"));
        Page.NotifyItemSelected.Add(OnItemSelected);
        Page.OnItemClosed.Add(OnItemClosed);
        Page.OnItemDeselect.Add(ForgetPanel);
        Page.OnItemTimerFinished.Add(FinishBuilding);
        Page.OnIslandItemReady.Add(item => OnIslandItemReady.Raise(item.Id));
        Page.OnIslandCompleteTilEnter.Add(AnnounceCompletion);
        Page.OnCompletionCancelled.Add(Tab.HideSpecialBadge);
        Page.OnIslandCompleted.Add(() => CompleteIsland().Forget("Completing an island"));
        Page.onContinueBtnClicked.Add(() => Continue().Forget("Going on to the next island"));
        Page.OnBuildAllClicked.Add(buildAllHandler.OnBuildAllClicked);
        Page.itemPopUp.attacker.OpensOwner(() => router.popUps);
        Page.OnInsufficientFunds += ReportMissing;
        Page.OnOpenMap.Add(() => OnOpenMap.Raise());
        router.menuTabs.OnTabSwitchSwipe.Add(() => wasSwiped = true);
        router.menuTabs.OnTabSwitch.Add(OnTabSwitch);
        player.OnCoinsChanged.Add(UpdateCoinsStatus);
        player.OnGemsChanged.Add(UpdateGems);
        UpdateGems();
        RenderIslandPage().Forget("Showing the island");
    }

    public void Dispose()
    {
        Unbind();
        OnPushNavigateable = OnPopNavigateable = null;
    }

    /// <summary>Whether the player's coins pay for all missing and broken buildings.</summary>
    public bool IsIslandReadyForPurchase() => player.GetCoins() >= Island.GetRemainingCost();

    /// <summary>Sets a discount on the prices of the current island and of all that follow, until it is changed.</summary>
    /// <param name="share">0.25 for a quarter less, 0 for the usual prices.</param>
    public void SetDiscount(float share)
    {
        if (discount == share)
            return;

        // The server may still answer pending purchases with the other price.
        isOutOfStep |= calls.Count > 0;
        Island.Discount = discount = share;
        Page.RefreshItems(GetPlayerIslandItemList());
        UpdateCoinsStatus();
    }

    public string NameOf(int level) => islandsInfo.GetIslandNameWithNumber(level);

    internal List<IPlayerIslandItem> GetPlayerIslandItemList() =>
        [.. Island.IslandItems.Select(item => new PlayerIslandItem(Island, item))];

    private void Unbind()
    {
        player.OnCoinsChanged.Remove(UpdateCoinsStatus);
        player.OnGemsChanged.Remove(UpdateGems);
        reminders?.Dispose();
        reminders = null;
    }

    private async Task RenderIslandPage()
    {
        Island.Discount = discount;
        SendEvent("new_island_loaded");
        int level = player.Level;
        bool isLast = level >= MaxLevel;
        string name = isLast ? islandsInfo[islandsInfo.Count - 1].Name : islandsInfo.GetIslandNameWithNumber(level);
        Page.InitializePlayerInfoUI(player.DisplayName, name, isLast, player.Avatar);
        await Tracer.Instance.RunAsync(
            $"LoadIsland_{level}_{islandsInfo.GetIslandInfoLevel(level)}", () => Page.Render(GetPlayerIslandItemList(), level));
        UpdateCoinsStatus();
    }

    private void UpdateCoinsStatus()
    {
        long coins = player.GetCoins();
        AvailableItems = Island.IslandItems.Count(item => Island.FindPlayerItem(item.Id) == null && coins >= Island.GetPrice(item));
        foreach (Tolvik.IslandItem item in Island.IslandItems)
            Page.UpdateCoinsPos(item.Id, coins >= Island.GetPrice(item), coins >= Island.GetRepairPrice(item));

        // The next island's buildings are counted when it is loaded.
        bool isLeaving = completed != null && Page.currentIsland == completed;
        if (AvailableItems > 0 && player.Level < MaxLevel && !isLeaving)
            Tab.ShowBadge(AvailableItems);
        else
            Tab.HideBadge();
        buildAllHandler?.Refresh();
    }

    private void OnTabSwitch(MenuTab selected, MenuTab? previous)
    {
        bool isSwipe = wasSwiped;
        wasSwiped = false;
        if (Page.isPageShowen)
        {
            Page.Exit();
            Page.Deselect();
        }

        if (selected.id == MenuTabConstants.GAME_TAB_NAME && calls.Count > 0)
            router.popUps.WithLoader(WaitForCalls, LOADER_GRACE_SECONDS).Forget("Waiting for the server");

        if (selected == Tab)
        {
            SendEvent("island_tab_selected", extraProperties: new()
            {
                ["swipe_ind"] = isSwipe.ToString(),
                ["prev_page"] = previous?.id ?? ""
            });
            Page.Enter().Forget("Showing the island");
        }
    }

    private void OnItemSelected(Ombrix.IslandItem item)
    {
        SendEvent("item_selected", item.Id);
        NotifyItemSelected.Raise(item.Id);
        if (!selectedAnItem)
            OnPushNavigateable.Raise(Page.itemPopUp);
        selectedAnItem = true;
        buildAllHandler?.Refresh();
    }

    private void OnItemClosed(Ombrix.IslandItem item) => SendEvent("item_close_click", item.Id);

    private void ForgetPanel()
    {
        if (selectedAnItem)
            OnPopNavigateable.Raise(Page.itemPopUp);
        selectedAnItem = false;
    }

    private void UpdateGems() => Page.itemPopUp.Gems = player.GetGems();

    private void ReportMissing(string currency, long cost)
    {
        if (player.IsInLiteMode)
            Page.itemPopUp.TellShortage(currency);
        else
            OnInsufficientFunds?.Invoke(currency, player.FindMissing(currency, cost));
    }
}
