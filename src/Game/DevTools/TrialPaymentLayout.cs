/*
 * Builds the payment window from top to bottom and stores the price label and the four buttons in
 * the popup's fields. TrialPaymentPopup needs them to show the price and to bind the answers.
 */
namespace Kestrane.Ombrix;

[Asset(TrialPaymentPopup.ID)]
internal sealed class TrialPaymentLayout : PopupLayout<TrialPaymentPopup>
{
    protected override void Build(Rect panel, TrialPaymentPopup popup)
    {
        // Opens on top of the offer that the player is buying.
        popup.isCanBeOverlay = true;
        panel.Ribbon("Shop on trial");
        // Render overwrites this text with the price it is given.
        popup.price = panel.Text("$0.99", Look.Strong with { Size = 96f });
        panel.Text("Nobody pays anything here. How shall it go?", Look.Body);
        popup.pay = panel.MainButton("Pay", Look.Green);
        popup.payInWebShop = panel.SmallButton("Pay in the web shop", Look.Green, 560f);
        popup.refuse = panel.SmallButton("Be refused", Look.Grey);
        popup.breakOff = panel.SmallButton("Pay, then break off", Look.Grey, 560f);
    }
}
