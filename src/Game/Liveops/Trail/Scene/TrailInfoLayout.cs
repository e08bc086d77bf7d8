namespace Kestrane.Ombrix;

[Asset("trailInfoPopup")]
internal sealed class TrailInfoLayout : PopupLayout<PopUp>
{
    private const float PICTURE_SIZE = 132f, WIDTH = 792f, HEIGHT = 168f;

    protected override void Build(Rect panel, PopUp popup)
    {
        panel.Ribbon("Up the river!", "ribbonTrail");
        AddLine(panel, "TS", "Spin the wheel and hop from leaf to leaf.");
        AddLine(panel, "balloon", "The balloon carries you furthest.");
        AddLine(panel, "chestGold", "The best waits at the spring!");
        panel.MainButton("Let's go!", Look.Green).OnClick.Add(popup.Close);
    }

    private static void AddLine(Rect panel, string picture, string text)
    {
        Rect line = panel.Row(gap: 28f, padding: new(24f, 8f, 24f, 14f)).Sized(WIDTH, HEIGHT).Background("row");
        line.Image(picture).Sized(PICTURE_SIZE, PICTURE_SIZE);
        line.Text(text, Look.Body with { Align = Spot.Left }).Sized(WIDTH - PICTURE_SIZE - 96f).Grow();
    }
}
