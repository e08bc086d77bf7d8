namespace Kestrane.Ombrix;

/// <summary>
/// An island of the map. On the canvas it is only a row of the list, which says when the island is in sight; all that is seen
/// of it lies in the world.
/// </summary>
internal sealed class MapIslandItem : Interactable
{
    public const string FOLDER_NAME = "Islands/";

    /// <summary>To the other side, as a part of how far the island itself lies aside.</summary>
    private const float BOAT_DISTANCE = 1.9f;

    /// <summary>
    /// The longest name is on the right, and would reach the window's edge down there. On the left, the next island would stand before it.
    /// This is a part of the same.
    /// </summary>
    private const float NAME_INWARDS = 0.3f;
    private const float WELCOME_SECONDS = 1.1f;
    private const float HEAD_HEIGHT = 1.9f;

    /// <summary>Its name, and whether it can be reached.</summary>
    [SceneData] internal Card islandTab = null!;

    /// <summary>In place of an island: what the islands that follow are called together.</summary>
    [SceneData] internal TextHolder themeTextHolder = null!;

    /// <summary>What the player gets there.</summary>
    [SceneData] internal Card unlockItemTab = null!;

    /// <summary>Finishing the island is worth a prize in a rush.</summary>
    [SceneData] internal Transform rushFlag = null!;

    /// <summary>Where it lies, and the ground with its buildings there.</summary>
    [SceneData] internal Transform content = null!, model = null!;

    /// <summary>The sign with its name.</summary>
    [SceneData] internal Transform name = null!;

    /// <summary>The way from the island before.</summary>
    [SceneData] internal Transform spline = null!;
    [SceneData] internal MapIslandIndicator indicator = null!;

    [SceneData] internal Particles joy = null!;
    [SceneData] internal SoundSource fanfare = null!;

    /// <summary>On the side where there is nothing but water.</summary>
    [SceneData] internal Sailing boat = null!;

    public readonly SceneEvent OnLoadingStart = new(), OnLoadingEnd = new();

    /// <summary>Whether a group of islands begins there, or an island lies there.</summary>
    public readonly SceneEvent OnTheme = new(), OnNotTheme = new();

    /// <summary>Makes the ground with what stands there now.</summary>
    private Func<int, bool> stands = null!;
    private IslandLayout? island;

    public event Action? OnFinshUnlocking;

    /// <summary>Of the island that it shows. It may show another one soon.</summary>
    public string id { get; private set; } = "";

    /// <summary>The colours of sky and sea around it.</summary>
    public SkyLook? Light => island?.Light;

    /// <summary>Ends when the island can be seen.</summary>
    /// <param name="position">From 0 on.</param>
    /// <param name="stands">Which buildings there are already, by their number.</param>
    /// <param name="unlockItemImage">Of what comes with the island, as long as it is locked.</param>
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
                .Forget("Showing what an island brings");

        Lock(mapItemInfo.IsLock);
        (mapItemInfo.IsTheme ? OnTheme : OnNotTheme).Raise();
        if (mapItemInfo.IsTheme)
        {
            // It is wider than an island, so it lies in the middle.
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

    /// <summary>What was a promise becomes a place to build on. Nobody should see it happen.</summary>
    public void ClearSites()
    {
        stands = _ => false;
        MakeModel();
    }

    /// <summary>The island is the player's now.</summary>
    public void BeginBuilding()
    {
        Lock(false);
        islandTab.Lock(false);
        unlockItemTab.Hide();
    }

    /// <summary>The player has arrived.</summary>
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

        // Meanwhile it may have been needed for another one.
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
