/*
 * Fills the login screen and the popups about accounts with fixed texts and choices, so that they
 * can be looked at without a real login. Each method is tied to a view by the name in its
 * attribute, and its parameter is the component that it fills.
 */
using Kestrane.Ombrix;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Stage;

internal static class AccountSamples
{
    [Sample("login")]
    private static void Login(LoginManager login)
    {
        login.greetingMessageHandler.DisplayMessage("Good morning!");
        login.loaderLine.Hide();
        // Only two of the four ways to log in are shown, here and in the invitation below, so the
        // layout has to cope with hidden buttons.
        login.login.Render(showFacebook: true, showGuest: true, showApple: false, showPlay: false);
        // The tooltip is rendered without waiting, as this method is not async.
        login.login.RenderFacebookTooltip(SamplePictures.Only("prize_image", "ST")).Forget("Showing what Facebook brings");
    }

    [Sample("privacyPolicyPopup")]
    private static void PrivacyPolicy(DynamicPopup popup) => popup.Render(false,
        "Your island, your name and how you play are saved, so that you can carry on next time. We never sell them. Is that all right?");

    [Sample("pageQuestionPopup")]
    private static void PageQuestion(AreYouSurePopup popup) => popup.bodyTextHolder!.Render(PageQuestions.DELETE);

    [Sample("agePopup")]
    private static void Age(AgePopup popup) => popup.Render(false);

    [Sample("ageFailPopup")]
    private static void AgeFailed(AgeGateFailedPopup popup) => popup.Render(false);

    [Sample("updateAppPopup")]
    private static void Update(DynamicPopup popup) =>
        popup.Render(true, false, true, "There are new islands to build. It only takes a moment.");

    [Sample("consentChoicePopup")]
    private static void Consent(ConsentPopup popup) => popup.Render([true, false]);

    [Sample("loginPopup")]
    private static void Invitation(LoginPopup popup)
    {
        popup.Render(new OtherPlayerInfo { Name = "Mina", AvatarStr = "fox" });
        // The popup and its panel are rendered separately: the first call sets the inviting
        // player, the second the buttons.
        popup.panel.Render(showFacebook: true, showGuest: true, showApple: false, showPlay: false);
    }
}
