using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Opens the map when the player asks for it, and when they have reached a new island.</summary>
public sealed class MapManager : INavigationHandler, INavigateable, IDisposable
{
    private const string CARDS_CONFIG_KEY = "cards";
    private const string MAP_INFO_PATH = "EnvironmentData/MapInfo";
    private const string MAP_UNLOCK_CONFIG_KEY = "map_unlock_config";

    /// <summary>The number of islands on both sides of the current one that are prepared early, because the map shows them when it opens.</summary>
    private const int LOAD_ON_START = 2;

    /// <summary>The loader appears only after this time, because the map usually opens faster.</summary>
    private const float LOADER_GRACE_SECONDS = 0.5f;

    private readonly Player player;
    private readonly IslandsManager islandManager;
    private readonly MainMenuManager mainMenuManager;
    private readonly TitleData titleData;
    private readonly GameHost host;

    private Router router = null!;
    private List<MapUnlockItem>? unlockItems;

    /// <summary>True from the request to open the map until it is closed.</summary>
    private bool isOpen;

    public MapManager(Player player, IslandsManager islandManager, MainMenuManager mainMenuManager, TitleData titleData, GameHost host)
    {
        this.player = player;
        this.islandManager = islandManager;
        this.mainMenuManager = mainMenuManager;
        this.titleData = titleData;
        this.host = host;
        islandManager.OnOpenMap += OpenPlayerMap;
        mainMenuManager.OnOpenMapClicked += OpenPlayerMap;
    }

    public event Action<INavigateable>? OnPushNavigateable, OnPopNavigateable;
    public event Action? OnClose;

    /// <summary>The bar that leads to the features and prizes of the next levels.</summary>
    public UnlockBar Unlocks { get; private set; } = null!;

    Component INavigateable.View => Map;

    private IslandsMap Map => router.islandsMap;

    /// <summary>Prepares the islands around the current one, so that the map opens at once. Callers needn't await it.</summary>
    public async Task Init()
    {
        MapInfo? info = await host.Assets.Load<MapInfo>(MAP_INFO_PATH);
        int first = Math.Max(0, player.Level - LOAD_ON_START), end = Math.Min(info?.Count ?? 0, player.Level + LOAD_ON_START);
        for (int i = first; i < end; i++)
            if (await host.Assets.Load<IslandLayout>(MapIslandItem.FOLDER_NAME + info![i].AssetsName) is { } island)
                await island.Prepare(host);
    }

    public bool IsUnlockBarActive => Unlocks.IsActive();

    public void OnSceneLoaded(Router router, UnlockBar unlocks)
    {
        (this.router, Unlocks) = (router, unlocks);
        Map.OnClose.Add(CloseMap);
    }

    public void Dispose()
    {
        islandManager.OnOpenMap -= OpenPlayerMap;
        mainMenuManager.OnOpenMapClicked -= OpenPlayerMap;
        OnPushNavigateable = OnPopNavigateable = null;
    }

    /// <summary>Opens the map and shows how the mist around the island of a new level lifts.</summary>
    public async Task UnlockLevelOnMap(int level)
    {
        OnPushNavigateable?.Invoke(this);
        await OpenMap(level - 1, level);
        await Map.UnlockNextLevel(level);
    }

    public void Close() => Map.Close();

    /// <summary>Closes the map when the back key is pressed, unless it shows the way to a new island.</summary>
    public void OnNavigation() => Map.quitBtn.Click();

    /// <summary>Returns the level that unlocks the albums, or 0 if there is none.</summary>
    public int GetAlbumUnlockLevel() => GetUnlockItems().Find(item => item.id == CARDS_CONFIG_KEY)?.unlock_level ?? 0;

    public Task OpenMap(int level, int scrollToLevel)
    {
        // The bar of unlocks announces its own unlocks, so the map leaves them out.
        IEnumerable<MapUnlockItem> items = GetUnlockItems()
            .Where(item => !Unlocks.UnlockConfigIsActive || item.unlock_level > Unlocks.MaxUnlockLevel);
        return Map.Render(level, scrollToLevel, [.. items], player.Avatar, number => Stands(level, number));
    }

    private void OpenPlayerMap()
    {
        if (isOpen)
            return;

        isOpen = true;
        LoadPlayerMap().Forget("Opening the map");
    }

    private async Task LoadPlayerMap()
    {
        OnPushNavigateable?.Invoke(this);
        try
        {
            await router.popUps.WithLoader(() => OpenMap(player.Level, player.Level), LOADER_GRACE_SECONDS);
        }
        catch
        {
            Close();
            throw;
        }
    }

    private void CloseMap()
    {
        isOpen = false;
        OnPopNavigateable?.Invoke(this);
        OnClose?.Invoke();
    }

    /// <summary>Returns whether a building stands. On earlier islands all of them do.</summary>
    private bool Stands(int level, int number) =>
        level != player.Level || player.island!.CompletedItems.Any(item => item.Id[^1] - '0' == number);

    /// <summary>If the settings can't be read, the next call tries again.</summary>
    private List<MapUnlockItem> GetUnlockItems() =>
        (unlockItems ??= titleData.GetDeserializedValue<List<MapUnlockItem>>(MAP_UNLOCK_CONFIG_KEY)) ?? [];
}
