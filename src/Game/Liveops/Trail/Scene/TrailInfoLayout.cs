namespace Kestrane.Ombrix;

[Asset("trailInfoPopup")]
internal sealed class TrailInfoLayout : PopupLayout<PopUp>
{
    protected override void Build(Rect panel, PopUp popup)
    {
        panel.Ribbon("Up the river!", "ribbonTrail");
        panel.Point("TS", "Spin the wheel and hop from leaf to leaf.");
        panel.Point("balloon", "The balloon carries you furthest.");
        panel.Point("chestGold", "The best waits at the spring!");
        panel.MainButton("Let's go!", Look.Green).OnClick.Add(popup.Close);
    }
}
