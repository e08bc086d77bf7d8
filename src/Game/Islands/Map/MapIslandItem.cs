namespace Kestrane.Ombrix;

/// <summary>
/// An island of the map. Its row in the list only reports when the island becomes visible; the island itself is an object in the world.
/// </summary>
internal sealed class MapIslandItem : Interactable
{
    public const string FOLDER_NAME = "Islands/";

    /// <summary>The boat's distance to the other side, as a share of the island's own distance from the middle.</summary>
    private const float BOAT_DISTANCE = 1.9f;

    /// <summary>
    /// How far the sign moves towards the middle, as a share of the island's distance from it. Further out, the window's edge would cut off the
    /// longest name; on the other side, the next island would hide it.
    /// </summary>
    private const float NAME_INWARDS = 0.3f;
    private const float WELCOME_SECONDS = 1.1f;
    private const float HEAD_HEIGHT = 1.9f;

    [SceneData] internal Card islandTab = null!;

    /// <summary>The name of a group of islands, shown in a row of its own.</summary>
    [SceneData] internal TextHolder themeTextHolder = null!;

    /// <summary>The feature or prize that the island unlocks.</summary>
    [SceneData] internal Card unlockItemTab = null!;

    /// <summary>Shown while a rush gives a prize for finishing the island.</summary>
    [SceneData] internal Transform rushFlag = null!;

    /// <summary>The island's place, and its ground with the buildings.</summary>
    [SceneData] internal Transform content = null!, model = null!;

    [SceneData] internal Transform name = null!;

    /// <summary>The path from the previous island.</summary>
    [SceneData] internal Transform spline = null!;
    [SceneData] internal MapIslandIndicator indicator = null!;

    [SceneData] internal Particles joy = null!;
    [SceneData] internal SoundSource fanfare = null!;

    /// <summary>A boat on the side that the island leaves free.</summary>
    [SceneData] internal Sailing boat = null!;

    public readonly SceneEvent OnLoadingStart = new(), OnLoadingEnd = new();

    /// <summary>Raised when the row shows the name of a group of islands, and when it shows an island.</summary>
    public readonly SceneEvent OnTheme = new(), OnNotTheme = new();

    /// <summary>Returns whether a building stands, by its number.</summary>
    private Func<int, bool> stands = null!;
    private IslandLayout? island;

    public event Action? OnFinshUnlocking;

    /// <summary>The id of the island that is shown. The list reuses the row for other islands.</summary>
    public string id { get; private set; } = "";

    public SkyLook? Light => island?.Light;

    /// <summary>Completes when the island is visible.</summary>
    /// <param name="position">The row's index.</param>
    /// <param name="stands">Returns whether a building stands, by its number.</param>
    /// <param name="unlockItemImage">The picture of the feature or prize that the island unlocks, shown while it is locked.</param>
    public async Task Render(
        MapItemInfo mapItemInfo, int position, string islandNumberedName, bool isPlayerHere, Picture? playerAvatar,
        Func<int, bool> stands, IReadOnlyList<Dictionary<string, object?>>? unlockItemImage)
    {
        id = mapItemInfo.Id;
        this.stands = stands;
        content.LocalPosition = MapPath.GetPlace(position);
        name.LocalPosition = name.LocalPosition with { X = MathF.Min(0f, -content.LocalPosition.X * NAME_INWARDS) };
        spline.SceneObject.SetActive(position > 0);
        spline.LocalAngles = new Vector3(0f, MapPath.GetTurn(position), 0f);
        spline.LocalPosition = MapPath.GetDeparture(position - 1) - content.LocalPosition;

        boat.Home = content.Position with { X = content.Parent!.Position.X - content.LocalPosition.X * BOAT_DISTANCE };

        indicator.Transform.LocalPosition = MapPath.GetArrival(position) - content.LocalPosition + new Vector3(0f, HEAD_HEIGHT, 0f);
        rushFlag.LocalPosition = indicator.Transform.LocalPosition with { X = -indicator.Transform.LocalPosition.X };
        indicator.SceneObject.SetActive(isPlayerHere);
        indicator.Render(playerAvatar);
        unlockItemTab.SceneObject.SetActive(unlockItemImage != null && mapItemInfo.IsLock);
        if (unlockItemImage != null)
            unlockItemTab.Render(new Dictionary<string, object?> { ["dynamicImages"] = unlockItemImage })
                .Forget("Showing what an island unlocks");

        Lock(mapItemInfo.IsLock);
        (mapItemInfo.IsTheme ? OnTheme : OnNotTheme).Raise();
        if (mapItemInfo.IsTheme)
        {
            // The banner is wider than an island, so it lies in the middle.
            Transform banner = themeTextHolder.Transform.Parent!;
            banner.LocalPosition = banner.LocalPosition with { X = -content.LocalPosition.X };
            themeTextHolder.Render(islandNumberedName);
            island = null;
            MakeModel();
            return;
        }

        await islandTab.Render(new Dictionary<string, object?> { ["text"] = islandNumberedName, ["isLocked"] = mapItemInfo.IsLock });
        await LoadIsland(mapItemInfo);
    }

    public override async Task ShowUnlocking()
    {
        await base.ShowUnlocking();
        OnFinshUnlocking?.Invoke();
    }

    /// <summary>Removes the finished buildings that the island shows while it is locked. Must be called while the mist hides them.</summary>
    public void ClearSites()
    {
        stands = _ => false;
        MakeModel();
    }

    /// <summary>Unlocks the island, because the player can build on it now.</summary>
    public void BeginBuilding()
    {
        Lock(false);
        islandTab.Lock(false);
        unlockItemTab.Hide();
    }

    public async Task Welcome()
    {
        indicator.Show();
        joy.Play();
        fanfare.Play();
        await Clock.GameDelay(WELCOME_SECONDS, UntilDestroyed);
    }

    private async Task LoadIsland(MapItemInfo info)
    {
        OnLoadingStart.Raise();
        IslandLayout? loaded = await Host.Assets.Load<IslandLayout>(FOLDER_NAME + info.AssetsName);
        if (loaded != null)
            await loaded.Prepare(Host);

        // The list may have reused this row for another island during the loading.
        if (id != info.Id || !this.Exists())
            return;

        island = loaded;
        MakeModel();
        OnLoadingEnd.Raise();
    }

    private void MakeModel()
    {
        foreach (Transform old in model.Children.ToArray())
            old.SceneObject.Destroy();

        island?.AddModel(model, stands);
    }
}
