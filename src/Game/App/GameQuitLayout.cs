namespace Kestrane.Ombrix;

/// <summary>Asks whether to quit, when the back key has nothing else to close.</summary>
[Asset("gameQuitPopup")]
internal sealed class GameQuitLayout : PopupLayout<AreYouSurePopup>
{
    protected override void Build(Rect panel, AreYouSurePopup popup)
    {
        panel.Ribbon("Leaving already?");
        panel.Hero("island");
        panel.Text("Your island will be here when you come back. So will your energy.", Look.Body);
        popup.cancelButton = panel.MainButton("Keep playing", Look.Green);
        popup.confirmButton = panel.SmallButton("Quit", Look.Grey);
        popup.OnConfirmButton.Add(popup.Host.App.Quit);
    }
}
