namespace Kestrane.Ombrix;

[Asset("diceInfoPopup")]
internal sealed class DiceEventInfoLayout : PopupLayout<DiceEventInfoPopup>
{
    protected override void Build(Rect panel, DiceEventInfoPopup popup)
    {
        panel.Ribbon("Picnic time!", "ribbonDice");
        panel.Point("DS", "Throw the dice and walk around the blanket.");
        panel.Point("DG", "Berries fill the bar. Each goal brings a prize.");
        popup.bgRegular = panel.Point("cake", "Reach the last goal, and the cake is yours!");
        popup.bgGolden = panel.Point("crown", "The golden board pays more, and never ends!").Hidden();
        panel.MainButton("Let's go!", Look.Green).OnClick.Add(popup.Close);
    }
}
