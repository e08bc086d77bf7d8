namespace Kestrane.Ombrix;

/// <summary>An animated morning at sea. The window shows the same picture while it opens.</summary>
internal sealed class LoadingScreenLayout : CanvasLayout<LoadingScreen>
{
    private const float BAR_WIDTH = 680f;
    private const float RUN_SECONDS = 1.4f;
    private const float DRIFT = 40f;
    private const float SWELL_SECONDS = 3.2f;

    /// <summary>How far the picture extends beyond its sides, for wide windows, and below its edge, to hide the seam.</summary>
    private const float BESIDE = 3000f, SEAM = 2f;

    protected override void Build(Rect root, LoadingScreen screen)
    {
        root.Fill();
        SplashImageChanger changer = AddPicture(root);
        Rect scenery = changer.scenery = root.Area().Fill();
        Cloud(scenery, -420f, 770f, 300f, 21f);
        Cloud(scenery, 330f, 330f, 330f, 29f);
        Boat(scenery);
        root.Text("Furrowmint", Look.Shout).At(Spot.Top, y: 220f).PopsIn();
        AddBar(root, screen);
    }

    private static SplashImageChanger AddPicture(Rect root)
    {
        Image picture = root.Image("splash").At(Spot.Middle);
        SplashImageChanger changer = picture.With<SplashImageChanger>();
        changer.left = picture.Add<Image>("Left").Dock(Side.Left, BESIDE, new(Left: SEAM - BESIDE));
        changer.right = picture.Add<Image>("Right").Dock(Side.Right, BESIDE, new(Right: SEAM - BESIDE));
        return changer;
    }

    private static void AddBar(Rect root, LoadingScreen screen)
    {
        screen.bar = root.Bar("barGold", BAR_WIDTH).At(Spot.Bottom, y: 260f);
        Image light = screen.bar.Image("spark").Sized(72f, 72f).At(Spot.Left);
        Label percentage = screen.bar.Text("0%", Look.Caption).At(Spot.Middle);
        screen.OnProgress.Add(percentage.With<Loader_Precentage>().textUpdate);

        screen.motion = screen.bar.With<Animator>();
        screen.motion.State("Run", RUN_SECONDS).Loop().Track(t =>
        {
            light.Rect.AnchoredPosition = new Vector2(t * screen.Shown * BAR_WIDTH, 0f);
            light.Color = Color.White * MathF.Sin(t * MathF.PI);
        });
    }

    /// <summary>Adds a cloud that moves to and fro at its own speed.</summary>
    private static void Cloud(Rect sky, float x, float y, float width, float seconds)
    {
        Rect place = sky.Area().Sized(width, width / 2f).At(Spot.Middle, x, y);
        Image cloud = place.Image("cloud").Fill();
        cloud.With<Animator>().State("Drift", seconds).Loop()
            .Track(t => cloud.Transform.LocalPosition = new Vector3(DRIFT * MathF.Sin(t * MathF.Tau), 0f, 0f), Curve.Linear);
    }

    /// <summary>Adds a boat that rises and falls with the sea.</summary>
    private static void Boat(Rect sea)
    {
        Rect place = sea.Area().Sized(150f, 150f).At(Spot.Middle, -330f, -20f);
        Image boat = place.Image("boat").Fill();
        boat.With<Animator>().State("Swell", SWELL_SECONDS).Loop().Track(t =>
        {
            boat.Transform.LocalPosition = new Vector3(0f, 10f * MathF.Sin(t * MathF.Tau), 0f);
            boat.Transform.LocalAngles = new Vector3(0f, 0f, 4f * MathF.Cos(t * MathF.Tau));
        }, Curve.Linear);
    }
}
