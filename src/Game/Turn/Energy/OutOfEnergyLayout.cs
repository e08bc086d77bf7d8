namespace Kestrane.Ombrix;

[Asset("outOfEnergyPopup")]
internal sealed class OutOfEnergyLayout : PopupLayout<OutOfEnergyPopup>
{
    protected override void Build(Rect panel, OutOfEnergyPopup popup)
    {
        panel.Ribbon("Not enough energy", "ribbonBlue");
        panel.Hero("step");
        popup.bodyTextHolder = panel.Words();

        Rect countdown = panel.Row(gap: 16f, padding: new(32f, 12f, 40f, 16f)).Background("chip");
        countdown.Image("stopwatch").Sized(72f, 72f);
        popup.timeText = countdown.Text("", Look.Number);
        popup.OnUseTimer.Add(countdown.Show);
        popup.OnNoTimer.Add(countdown.Hide);

        popup.defaultButtonText = "OK";
        popup.actionButton = panel.MainButton("OK", Look.Green);
        popup.buttonTMP = popup.actionButton.Label;
        popup.actionButton.OnClick.Add(popup.Close);
        popup.playOnButton = panel.SmallButton("Play on for small prizes", Look.Blue, width: 620f);
    }
}
