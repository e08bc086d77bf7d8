namespace Kestrane.Ombrix;

/// <summary>Asks for confirmation before the player's account is deleted.</summary>
[Asset("areYouSurePopup")]
internal sealed class AreYouSureLayout : PopupLayout<AreYouSurePopup>
{
    protected override void Build(Rect panel, AreYouSurePopup popup)
    {
        popup.isCanBeOverlay = true;
        panel.Ribbon("Delete account?");
        panel.Hero("warning");
        panel.Text("Your islands and everything you own would be gone for good. We'll show you how it's done.", Look.Body);
        popup.cancelButton = panel.MainButton("Keep it", Look.Green);
        popup.confirmButton = panel.SmallButton("Continue", Look.Red);
    }
}
