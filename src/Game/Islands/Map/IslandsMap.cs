using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>The map, with all islands one above the other, and the player on the current one.</summary>
internal sealed class IslandsMap : Map<MapIslandItem>, ICover
{
    private const string MAP_INFO_PATH = "EnvironmentData/MapInfo";

    [SceneData] internal Button quitBtn = null!;
    [SceneData] internal FastForward fastForward = null!;
    [SceneData] internal MapStage stage = null!;

    /// <summary>Seconds between the end of the loading and the scrolling.</summary>
    [SceneData] internal float timeTillLoadingRemoved = 0.5f;

    public readonly SceneEvent OnLoadingStart = new(), OnLoadingEnd = new(), OnUnlocking = new(), OnRendering = new(), OnClose = new();

    /// <summary>Raised when the player taps an island that they haven't reached yet.</summary>
    public readonly SceneEvent OnLockedIslandClick = new();

    private readonly HashSet<MapIslandItem> followed = [];
    private readonly List<Task> rendering = [];
    private IReadOnlyList<MapUnlockItem> unlockFeatures = [];
    private Picture? playerAvatar;
    private Func<int, bool> stands = null!;
    private int playerLevel;
    private Range rushLevels;
    private Task arriving = Task.CompletedTask;

    /// <summary>Raised when the mist around an island has lifted.</summary>
    public event Action? OnFinshUnlocking;

    public bool IsOpen { get; private set; }

    private MapInfo mapInfo => field ??= Host.Assets.Load<MapInfo>(MAP_INFO_PATH).Result!;

    public override void Created()
    {
        base.Created();
        quitBtn.OnClick.Add(Close);
    }

    /// <summary>Shows the islands. Completes when they are loaded; the view then scrolls to the wanted level.</summary>
    /// <param name="stands">Returns whether a building stands on the current island, by its number.</param>
    public async Task Render(
        int level, int scrollToLevel, IReadOnlyList<MapUnlockItem> unlockFeatures, Picture? playerAvatar, Func<int, bool> stands)
    {
        IsOpen = true;
        this.Show();
        OnLoadingStart.Raise();
        (playerLevel, this.unlockFeatures, this.playerAvatar, this.stands) = (level, unlockFeatures, playerAvatar, stands);
        for (int i = 0; i < mapInfo.Count; i++)
            mapInfo[i].ChangeLockState(mapInfo[i].Level > level);

        // The player can close the map that they opened. The trip to a new island can only be sped up.
        quitBtn.SceneObject.SetActive(level == scrollToLevel);
        fastForward.SceneObject.SetActive(level != scrollToLevel);
        rendering.Clear();
        FillItems(GetPosition(level), mapInfo.Count);
        stage.PutTraveller(GetPosition(level));
        await Task.WhenAll(rendering);

        OnLoadingEnd.Raise();
        OnRendering.Raise();
        arriving = GoTo(GetPosition(scrollToLevel));
    }

    /// <summary>Marks the islands of a rush, each of which gives a prize when it is finished. The marks appear the next time the map opens.</summary>
    public void ShowIslandRush(Range levels) => rushLevels = levels;
    public void HideIslandRush() => rushLevels = default;

    /// <summary>Lifts the mist around the island of that level, and moves the character there.</summary>
    public async Task UnlockNextLevel(int level)
    {
        await arriving;
        OnUnlocking.Raise();
        int position = GetPosition(level);
        if (FindItem(position) is { } island)
        {
            await island.ShowUnlocking();
            island.BeginBuilding();
            FindItem(GetPosition(level - 1))?.indicator.Hide();
            await stage.Travel(position);
            await island.Welcome();
        }

        mapInfo[position].ChangeLockState(false);

        // The next animation starts in a frame of normal length.
        fastForward.Hide();
        await Clock.NextFrame(UntilDestroyed);
    }

    public void Close()
    {
        // A double click on the cross presses it again while the clouds close.
        if (!IsOpen)
            return;

        IsOpen = false;
        fastForward.Hide();
        OnClose.Raise();
    }

    public override void LateUpdate(float deltaTime)
    {
        // Islands are counted from below, and so are the rows.
        Rect content = infiniteScroll.ScrollView.Content;
        float row = (content.Size.Y - infiniteScroll.RoomAtEnd - content.AnchoredPosition.Y - infiniteScroll.Rect.Size.Y / 2f) / MapStageLayout.Row;
        stage.LookAt(row);

        // Between two islands, the light is a mix of both.
        int island = Math.Clamp((int)MathF.Floor(row - 0.5f), 0, mapInfo.Count - 1);
        if (FindItem(island)?.Light is { } light)
            stage.Paint(FindItem(island + 1)?.Light is { } next ? SkyLook.Mix(light, next, Math.Clamp(row - 0.5f - island, 0f, 1f)) : light);
    }

    protected override void CreateNewItem(MapIslandItem item, int newItemIndex)
    {
        if (followed.Add(item))
        {
            item.OnFinshUnlocking += () => OnFinshUnlocking?.Invoke();
            item.OnLockedClick.Add(OnLockedIslandClick.Raise);
        }

        MapItemInfo info = mapInfo[newItemIndex];
        string name = mapInfo.GetIslandName(info.Level, info.IsTheme);
        if (!info.IsTheme && newItemIndex < mapInfo.Count - 1)
            name = $"{info.Level}. {name}";
        bool isPlayerHere = newItemIndex == GetPosition(playerLevel);
        Task shown = item.Render(
            info, newItemIndex, name, isPlayerHere, playerAvatar, isPlayerHere ? stands : _ => true,
            unlockFeatures.FirstOrDefault(feature => !info.IsTheme && feature.unlock_level == info.Level)?.images);
        int level = info.Level;
        item.rushFlag.SceneObject.SetActive(!info.IsTheme && level >= playerLevel && level >= rushLevels.Start.Value && level < rushLevels.End.Value);
        rendering.Add(shown);
        shown.Forget("Showing an island of the map");
    }

    private async Task GoTo(int position)
    {
        await Clock.GameDelay(timeTillLoadingRemoved, UntilDestroyed);
        await ScrollTo(position);
    }

    /// <summary>Returns the row of the level's island. Levels past the last island have the last row.</summary>
    private int GetPosition(int level)
    {
        int position = 0;
        while (position < mapInfo.Count - 1 && (mapInfo[position].IsTheme || mapInfo[position].Level < level))
            position++;
        return position;
    }
}
