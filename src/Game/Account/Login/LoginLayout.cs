using Kestrane.Tarnhold;

namespace Kestrane.Ombrix;

/// <summary>What is seen until the game begins: its name, a greeting, and whatever has to be asked first.</summary>
[Asset("login", Label = "Gallery")]
internal sealed class LoginLayout : CanvasLayout<LoginManager>
{
    private const float LINE_WIDTH = 640f;
    private const float LINE_HEIGHT = 56f;
    private const float RUN_SECONDS = 1.4f;
    private const float PICTURE_SIZE = 440f;
    private const float DRIFT = 40f;

    protected override void Build(Rect root, LoginManager manager)
    {
        root.Fill().Background("sky");
        Cloud(root, Spot.Top, -330f, 470f, 300f, 21f);
        Cloud(root, Spot.Middle, 340f, 420f, 380f, 29f);
        Cloud(root, Spot.Middle, -360f, 60f, 240f, 17f);
        root.Area().Sized(PICTURE_SIZE, PICTURE_SIZE).At(Spot.Middle, y: 200f).Hero("island", PICTURE_SIZE).Breathes();
        root.Text("Furrowmint", Look.Shout).At(Spot.Top, y: 240f);

        manager.greetingMessageHandler = root.With<GreetingMessageHandler>();
        Label greeting = root.Text("", Look.Heading).At(Spot.Middle, y: -120f).PopsIn();
        manager.greetingMessageHandler.greetingMessage = greeting;

        manager.loaderLine = AddLine(root, root.With<LoadingScreen>());

        manager.login = root.Add(new LoginPanelLayout()).At(Spot.Bottom, y: 200f).Hidden();
        manager.nakamaUserIdField = root.Text("", Look.Small).At(Spot.Bottom, y: 24f).Hidden();

        manager.privacyPolicyText = "Your island, your name and how you play are saved, so that you can carry on next time. "
            + "We never sell them. Is that all right?";
        manager.updatedPrivacyPolicyText = "We have written our privacy policy anew. What counts is still the same: "
            + "your game is saved so that you can carry on, and nothing of it is sold.";

        manager.popups = root.Area().Fill().With<Popups>();
        manager.popups.popUps.Add(manager.popups.Add(new LoadingPopupLayout()).Hidden());
    }

    /// <summary>How far the start has come, with a light that runs along for as long as something happens.</summary>
    private static Animator AddLine(Rect root, LoadingScreen screen)
    {
        screen.group = root.With<CanvasGroup>();
        Rect track = root.Image("barTrack").Sized(LINE_WIDTH, LINE_HEIGHT).At(Spot.Bottom, y: 300f).Rect;
        screen.line = track.Image("barGold").Fill(6f);
        Label percentage = track.Text("0%", Look.Caption).At(Spot.Middle);
        screen.OnProgress.Add(percentage.With<Loader_Precentage>().textUpdate);

        Image light = track.Image("spark").Sized(72f, 72f).At(Spot.Left);
        Animator motion = track.With<Animator>();
        motion.State("Run", RUN_SECONDS).Loop().Track(t =>
        {
            light.Rect.AnchoredPosition = new Vector2(t * screen.line.FillAmount * LINE_WIDTH, 0f);
            light.Color = Color.White * MathF.Sin(t * MathF.PI);
        });
        return motion;
    }

    /// <summary>Goes to and fro, each at its own pace.</summary>
    private static void Cloud(Rect sky, Spot spot, float x, float y, float width, float seconds)
    {
        Rect place = sky.Area().Sized(width, width / 2f).At(spot, x, y);
        Image cloud = place.Image("cloud").Fill();
        cloud.With<Animator>().State("Drift", seconds).Loop()
            .Track(t => cloud.Transform.LocalPosition = new Vector3(DRIFT * MathF.Sin(t * MathF.Tau), 0f, 0f), Curve.Linear);
    }
}
