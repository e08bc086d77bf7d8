/*
 * Builds the login screen and hands its parts to the LoginManager's fields, through which
 * LoginChoice, LoginGates and LoginGreeting reach them. The texts of the privacy popup are set
 * here too.
 */
using Kestrane.Tarnhold;

namespace Kestrane.Ombrix;

/// <summary>The first screen: the game's name, a greeting, and the popups of the login.</summary>
[Asset("login", Label = "Gallery")]
internal sealed class LoginLayout : CanvasLayout<LoginManager>
{
    protected override void Build(Rect root, LoginManager manager)
    {
        root.Fill();
        LoadingScreen screen = root.Add(new LoadingScreenLayout());
        screen.group = root.With<CanvasGroup>();
        manager.loaderLine = screen.motion;

        manager.greetingMessageHandler = root.With<GreetingMessageHandler>();
        // Starts empty. GreetingMessageHandler fills it, and hides and shows it for each message
        // to replay the animation.
        Label greeting = root.Text("", Look.Heading).At(Spot.Top, y: 400f).PopsIn();
        manager.greetingMessageHandler.greetingMessage = greeting;

        manager.login = root.Add(new LoginPanelLayout(Look.Hint)).At(Spot.Bottom, y: 200f).Hidden();
        // Belongs to the panel, so it stays hidden until the panel is shown.
        Button help = manager.login.SmallButton("Need help?", Look.Grey, width: 320f).At(Spot.Bottom, y: -128f);
        manager.supportRedirectButton = help.With<RedirectButton>();
        manager.supportRedirectButton.clickButton = help;
        // Only the base is set here. LoginGates copies the parameters from the age popup's button
        // when a player is too young.
        manager.supportRedirectButton.baseAddress = AgeFailedLayout.SUPPORT;
        manager.nakamaUserIdField = root.Text("", Look.Small).At(Spot.Bottom, y: 24f).Hidden();

        // LoginGates appends the link to the policy, so both texts have to end as complete
        // sentences.
        manager.privacyPolicyText = "Your island, your name and how you play are saved, so that you can carry on next time. "
            + "We never sell them. Is that all right?";
        manager.updatedPrivacyPolicyText = "We have rewritten our privacy policy. What counts is still the same: "
            + "your game is saved so that you can carry on, and nothing of it is sold.";

        manager.popups = root.Area().Fill().With<Popups>();
    }
}
