/*
 * Builds the login screen and hands LoginManager the parts it works with later: greeting, loader,
 * login panel, user id, policy texts and popups. The panel, the id and the loading popup start
 * hidden, so at first only the background, title, picture, greeting and hourglass are there.
 */
using Kestrane.Tarnhold;

namespace Kestrane.Ombrix;

/// <summary>What is seen until the game begins: its name, a greeting, and whatever has to be asked first.</summary>
[Asset("login")]
internal sealed class LoginLayout : CanvasLayout<LoginManager>
{
    private const float TURN_SECONDS = 1.4f;
    private const float PICTURE_SIZE = 420f;

    protected override void Build(Rect root, LoginManager manager)
    {
        root.Fill().Background("sky");
        root.Text("Furrowmint", Look.Shout).At(Spot.Top, y: 240f);
        root.Image("island").Sized(PICTURE_SIZE, PICTURE_SIZE).At(Spot.Middle, y: 220f).Breathes();

        manager.greetingMessageHandler = root.With<GreetingMessageHandler>();
        Label greeting = root.Text("", Look.Heading).At(Spot.Middle, y: -120f).PopsIn();
        manager.greetingMessageHandler.greetingMessage = greeting;

        Image loader = root.Image("hourglass").Sized(96f, 96f).At(Spot.Bottom, y: 320f);
        manager.loaderLine = loader.With<Animator>();
        // One loop lasts 1.4 seconds. The angle runs from 0 to -360 degrees, being -180 at t =
        // 0.5, and since both ends look alike the loop has no visible jump. UpdateOffer stops it
        // by setting Speed to 0.
        manager.loaderLine.State("Turn", TURN_SECONDS).Loop()
            .Track(t => loader.Transform.LocalAngles = new Vector3(0f, 0f, t * -360f), Curve.InOutCubic);

        manager.login = root.Add(new LoginPanelLayout()).At(Spot.Bottom, y: 200f).Hidden();
        // The panel gets the hourglass image itself, whereas the manager holds the animator that
        // turns it.
        manager.login.loaderLine = loader;
        manager.nakamaUserIdField = root.Text("", Look.Small).At(Spot.Bottom, y: 24f).Hidden();

        manager.privacyPolicyText = "Your island, your name and how you play are saved, so that you can carry on next time. "
            + "We never sell them. Is that all right?";
        manager.updatedPrivacyPolicyText = "We have written our privacy policy anew. What counts is still the same: "
            + "your game is saved so that you can carry on, and nothing of it is sold.";

        manager.popups = root.Area().Fill().With<Popups>();
        manager.popups.popUps.Add(manager.popups.Add(new LoadingPopupLayout()).Hidden());
    }
}
