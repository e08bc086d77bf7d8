namespace Kestrane.Ombrix;

/// <summary>The layout of a bubble above or below the tapped element.</summary>
/// <param name="prizes">By default, all kinds of prizes.</param>
internal sealed class TooltipLayout(ILayout<PrizePanel>? prizes = null) : CanvasLayout<Tooltip>
{
    private const int OVER_ALL = 20, LONGEST_LINE = 4;
    private const float PICTURE_SIZE = 110f, WORDS_WIDTH = 300f, PRIZE_SIZE = 84f;

    protected override void Build(Rect root, Tooltip tooltip)
    {
        root.Sized(140f, 16f).Order = OVER_ALL;
        Rect bubble = root.Area().At(Spot.Bottom);
        StayOnScreen side = root.With<StayOnScreen>();
        (side.rect, side.tip) = (bubble, root.Image("tooltipTip").Sized(64f, 44f));

        Rect content = bubble.Row(gap: 18f, padding: new(32f, 20f, 32f, 32f)).Background("tooltip").PopsIn();
        tooltip.picture = content.Image("gift").Sized(PICTURE_SIZE, PICTURE_SIZE).PictureId("tooltip_image", orFirst: true).Hidden();
        tooltip.picture.KeepsAspect = true;
        Rect column = content.Column(gap: 12f);
        tooltip.words = column.Text("", Look.Small).Sized(WORDS_WIDTH).Hidden();
        tooltip.prizePanel = prizes == null ? column.PrizesInLines(PRIZE_SIZE, LONGEST_LINE, hasTooltips: false) : column.Add(prizes);

        tooltip.prizePanel.OnPrizeCardInstantiated += prize =>
        {
            if (prize.tooltip == null)
                (prize.tooltip = prize.With<PrizeTooltip>()).isForWheels = true;
        };

        tooltip.urlButton = column.Area().Hidden().With<RedirectButton>();
        tooltip.urlButton.clickButton = tooltip.urlButton.SmallButton("How likely?", Look.Blue, 300f);
    }
}
