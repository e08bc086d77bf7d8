/*
 * Builds the popup that turns a player away because of their age. Build puts the buttons into the
 * popup's fields, and a derived layout changes the sentence by overriding Text.
 */
namespace Kestrane.Ombrix;

[Asset("ageFailPopup")]
internal class AgeFailedLayout : PopupLayout<AgeGateFailedPopup>
{
    internal const string SUPPORT = "pages/support.html";

    protected override bool HasCloseButton => false;
    protected virtual string Text => "Furrowmint is for players aged 18 or over. The islands will wait for you.";

    protected override void Build(Rect panel, AgeGateFailedPopup popup)
    {
        // There is no close button, so the back button mustn't offer a way around the popup
        // either.
        popup.ignoreBackButton = true;
        panel.Ribbon("See you later!");
        panel.Hero("hourglass");
        panel.Text(Text, Look.Body);
        popup.confirmButton = panel.MainButton("OK", Look.Green);

        Button support = panel.SmallButton("That's wrong", Look.Grey, width: 360f);
        // AgeGateFailedPopup.Init writes the player's ID into this button's parameters, so Build
        // has to run before Init.
        popup.redirectSupportButton = support.With<RedirectButton>();
        popup.redirectSupportButton.clickButton = support;
        popup.redirectSupportButton.baseAddress = SUPPORT;
    }
}
