namespace Kestrane.Ombrix;

internal sealed class MapIslandItemLayout(MapStage stage) : CanvasLayout<MapIslandItem>
{
    private const float CLEAR_SECONDS = 1.1f;

    /// <summary>The share of that time after which the clouds hide everything below them.</summary>
    private const float CLOSED = 0.34f;
    private const float BRIDGE_SECONDS = 0.5f;
    private const float BUBBLE_SIZE = 96f;
    private const float PIN_SIZE = 72f;
    private const float BOAT_SCALE = 0.62f;
    private const float THEME_HEIGHT = 1.2f;

    private const float NAME_SIZE = 32f;

    /// <summary>A longer name is drawn smaller, so that it fits into a narrow window.</summary>
    private const float NAME_WIDTH = 420f;

    /// <summary>The name is moved from the sea towards the camera, so that no bridge hides it.</summary>
    private const float NAME_LIFT = 0.7f;

    /// <summary>
    /// How far the clouds have moved outwards, as a share of their first distance from the middle. Below 0 they are closer to the middle, and
    /// larger.
    /// </summary>
    private static readonly Curve drift = new((0f, 0f), (CLOSED * 0.9f, -0.5f), (CLOSED + 0.1f, -0.5f), (1f, 1f));

    private static readonly Color white = new(255, 255, 255, 226);

    /// <summary>The places of the clouds over an island that the player hasn't reached.</summary>
    private static readonly Vector3[] mist =
    [
        new(-1.3f, 0f, -1.3f), new(0f, 0.1f, -1.75f), new(1.3f, 0f, -1.25f), new(-1.65f, 0.1f, 0.1f), new(1.65f, 0.1f, 0.2f),
        new(-1.1f, 0.2f, 1.5f), new(1.15f, 0.2f, 1.5f), new(-0.1f, 0.35f, 0.1f)
    ];

    protected override void Build(Rect root, MapIslandItem item)
    {
        root.Sized(height: MapStageLayout.Row);
        item.clickButton = root.With<Button>();
        item.content = stage.Add<Transform>("Island");
        item.model = item.content.Add<Transform>("Model");
        item.model.SetScale(MapPath.SCALE);
        (item.unlockingDuration, item.beforeUnlockingDuration) = (CLEAR_SECONDS + BRIDGE_SECONDS, 0.2f);

        item.boat = item.content.Mesh(Boats.All[item.Luck.Next(Boats.All.Count)]).With<Sailing>();
        item.boat.SetScale(BOAT_SCALE);
        AddName(item);
        AddTheme(item);
        AddBridge(item);
        AddMist(item);
        AddBubbles(item);
    }

    private static void AddName(MapIslandItem item)
    {
        (float up, float back) = MathF.SinCos(float.DegreesToRadians(MapStageLayout.PITCH));
        Rect canvas = item.content.Canvas(NAME_WIDTH, 70f, facesCamera: true).Standing(0f, 0.1f + up * NAME_LIFT, -2.45f - back * NAME_LIFT);
        item.name = canvas;
        Rect place = canvas.Fitted(NAME_WIDTH).At(Spot.Middle), plate = place.Row(gap: 6f, padding: new(18f, 2f, 18f, 6f)).Background("chip");
        Image padlock = plate.Image("lock").Sized(30f, 30f);
        item.islandTab = plate.With<Card>();
        item.islandTab.txt = plate.With<TextHolder>();
        item.islandTab.txt.textEl = plate.Text("", Look.BoardNumber with { Size = NAME_SIZE });
        item.OnClick.Add(place.Beat);
        item.OnLockedClick.Add(place.Beat);
        item.islandTab.OnLock.Add(padlock.Show);
        item.islandTab.OnUnlock.Add(padlock.Hide);
    }

    /// <summary>A banner over the sea, for an entry that stands for a group of islands.</summary>
    private static void AddTheme(MapIslandItem item)
    {
        Image banner = item.content.Canvas(620f, 176f, facesCamera: true).Standing(0f, THEME_HEIGHT, 0f).Image("ribbon").Fill().Hidden();
        item.themeTextHolder = banner.With<TextHolder>();
        item.themeTextHolder.textEl = banner.Text("", Look.Heading).Fill(new(80f, 12f, 80f, 52f));
        item.OnTheme.Add(banner.Show);
        item.OnTheme.Add(item.name.Hide);
        item.OnNotTheme.Add(banner.Hide);
        item.OnNotTheme.Add(item.name.Show);
    }

    /// <summary>Adds buoys that mark the way to a locked island, and the bridge that replaces them.</summary>
    private static void AddBridge(MapIslandItem item)
    {
        item.spline = item.content.Add<Transform>("Way");
        MeshView buoys = item.spline.Mesh(MapForms.Buoys), bridge = item.spline.Mesh(MapForms.Bridge);
        item.islandTab.OnLock.Add(() => Show(isReached: false));
        item.islandTab.OnUnlock.Add(() => Show(isReached: true));
        item.OnUnlocking.Add(() =>
        {
            bridge.Show();
            bridge.Animate(
                CLEAR_SECONDS + BRIDGE_SECONDS, t => bridge.Transform.LocalScale = new Vector3(1f, 1f, t), new((0f, 0f), (0.5f, 0f), (1f, 1f)));
        });

        void Show(bool isReached)
        {
            buoys.SceneObject.SetActive(!isReached);
            bridge.SceneObject.SetActive(isReached);
        }
    }

    private static void AddMist(MapIslandItem item)
    {
        Transform clouds = item.content.Add<Transform>("Mist");
        Material cloud = new() { Color = white };
        MeshView[] puffs = [.. mist.Select(place => clouds.Mesh(MapForms.Puff, cloud).Standing(place.X, place.Y, place.Z, place.X * 70f))];
        item.islandTab.OnUnlock.Add(clouds.Hide);
        item.OnTheme.Add(clouds.Hide);
        item.islandTab.OnLock.Add(() =>
        {
            clouds.Show();
            Part(0f);
        });

        SoundSource wind = item.content.Sound("whoosh");
        item.OnUnlocking.Add(() =>
        {
            wind.Play();
            bool isCleared = false;
            clouds.Animate(CLEAR_SECONDS, t =>
            {
                Part(drift.At(t));
                if (isCleared || t < CLOSED)
                    return;

                isCleared = true;
                item.ClearSites();
            }, Curve.Linear);
        });

        // The clouds gather over the island, drift off to all sides, and disappear.
        void Part(float share)
        {
            for (int i = 0; i < puffs.Length; i++)
            {
                puffs[i].Transform.LocalPosition = mist[i] * (1f + share) + new Vector3(0f, MathF.Abs(share) * 0.5f, 0f);
                puffs[i].SetScale(1f - share);
            }
        }
    }

    private static void AddBubbles(MapIslandItem item)
    {
        Rect place = item.content.Canvas(BUBBLE_SIZE, BUBBLE_SIZE, facesCamera: true).Standing(0.9f, 1.5f, 0.2f);
        Image bubble = place.Image("stickerOrange").Fill().Breathes();
        item.unlockItemTab = bubble.With<Card>();
        bubble.Image("gift").Fill(18f).PictureId("unlock");

        item.rushFlag = item.content.Canvas(PIN_SIZE, PIN_SIZE, facesCamera: true).Hidden();
        item.rushFlag.Image("stickerRush").Fill().Breathes().Image("raceFlag").Fill(16f);

        item.indicator = item.content.Canvas(PIN_SIZE, PIN_SIZE, facesCamera: true).With<MapIslandIndicator>();
        Image frame = item.indicator.Image("avatarFrame").Fill().Breathes();
        item.indicator.playerAvatarImage = frame.Image("fox").Fill(10f);

        item.joy = item.content.Add<Transform>("Joy").Standing(0f, 0.6f, 0f).Particles("confettiBit", burst: 70);
        (item.joy.Colors, item.joy.Size, item.joy.Speed, item.joy.Spread) = (Look.Confetti, 0.11f, 4.5f, 50f);
        (item.joy.Gravity, item.joy.Drag, item.joy.MaxLifetime) = (4f, 1.2f, 1.8f);
        item.fanfare = item.content.Sound("levelUp");
    }
}
