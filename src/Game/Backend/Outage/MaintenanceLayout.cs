namespace Kestrane.Ombrix;

/// <summary>Says that the server is under maintenance, with the server's message.</summary>
[Asset("maintenancePopup")]
internal sealed class MaintenanceLayout : PopupLayout<DynamicPopup>
{
    /// <summary>Shown when the server gives no message of its own.</summary>
    public const string USUAL_TEXT = "We are building on the islands ourselves.";

    protected override bool HasCloseButton => false;

    protected override void Build(Rect panel, DynamicPopup popup)
    {
        popup.ignoreBackButton = true;
        panel.Ribbon("Back soon");
        panel.Hero("tools");
        popup.text = panel.Text(USUAL_TEXT, Look.Body);
        popup.timeText = panel.Text("", Look.BigNumber).Hidden();
        popup.popupTimer = popup.timeText.With<Timer>();
        (popup.popupTimer.text, popup.popupTimer.isBrief) = (popup.timeText, true);
    }
}
