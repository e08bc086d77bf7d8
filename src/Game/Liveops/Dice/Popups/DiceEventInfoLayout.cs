namespace Kestrane.Ombrix;

[Asset("diceInfoPopup")]
internal sealed class DiceEventInfoLayout : PopupLayout<DiceEventInfoPopup>
{
    private const float PICTURE_SIZE = 132f, WIDTH = 792f, HEIGHT = 168f;

    protected override void Build(Rect panel, DiceEventInfoPopup popup)
    {
        panel.Ribbon("Picnic time!", "ribbonDice");
        AddLine(panel, "DS", "Throw the dice and walk around the blanket.");
        AddLine(panel, "DG", "Berries fill the bar. Each goal brings a prize.");
        popup.bgRegular = AddLine(panel, "cake", "Reach the last goal, and the cake is yours!");
        popup.bgGolden = AddLine(panel, "crown", "The golden board pays more, and never ends!").Hidden();
        panel.MainButton("Let's go!", Look.Green).OnClick.Add(popup.Close);
    }

    private static Rect AddLine(Rect panel, string picture, string text)
    {
        Rect line = panel.Row(gap: 28f, padding: new(24f, 8f, 24f, 14f)).Sized(WIDTH, HEIGHT).Background("row");
        line.Image(picture).Sized(PICTURE_SIZE, PICTURE_SIZE);
        Label words = line.Text(text, Look.Body with { Align = Spot.Left }).Sized(WIDTH - PICTURE_SIZE - 96f);
        words.Grow();
        return line;
    }
}
