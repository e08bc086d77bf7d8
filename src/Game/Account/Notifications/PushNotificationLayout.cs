namespace Kestrane.Ombrix;

/// <summary>Asks the player whether they want notifications.</summary>
[Asset("push_notification")]
internal sealed class PushNotificationLayout : PopupLayout<AreYouSurePopup>
{
    protected override void Build(Rect panel, AreYouSurePopup popup)
    {
        panel.Ribbon("Shall we tell you?");
        panel.Hero("bell");
        panel.Text("When your energy is back, or somebody throws pumpkins at your island.", Look.Body);
        popup.confirmButton = panel.MainButton("Yes, please", Look.Green);
        popup.cancelButton = panel.SmallButton("Maybe later", Look.Grey, width: 360f);
    }
}
