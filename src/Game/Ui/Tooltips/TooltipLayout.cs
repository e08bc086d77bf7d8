namespace Kestrane.Ombrix;

/// <summary>A bubble over what was tapped; it stands on the point at which it is put.</summary>
internal sealed class TooltipLayout(ILayout<PrizePanel> prizes) : CanvasLayout<Tooltip>
{
    private const int OVER_ALL = 20;

    protected override void Build(Rect root, Tooltip tooltip)
    {
        root.Sized(140f, 16f).Order = OVER_ALL;
        Rect bubble = root.Area().At(Spot.Bottom);
        root.With<StayOnScreen>().rect = bubble;
        root.Image("tooltipTip").Sized(64f, 44f).At(Spot.Bottom, y: -26f);

        Rect content = bubble.Row(padding: new(32f, 20f, 32f, 32f)).Background("tooltip").PopsIn();
        tooltip.prizePanel = content.Add(prizes);
    }
}
