/*
 * Builds a popup with a static wheel of twelve slices, a banner above it, and buttons at the
 * bottom and in the corner. Build stores the parts in the popup's fields, through which the popup
 * reaches them. Opening and closing both change the alpha of one canvas group, over 0.15 seconds.
 */
namespace Kestrane.Ombrix;

/// <summary>Shows the wheel's possible prizes, without a spin.</summary>
[Asset("wheel_of_fortune_tooltippopup")]
internal sealed class WheelTooltipLayout : CanvasLayout<PromotionGameTooltipPopup>
{
    private const int SLICES = 12;
    private const float SIZE = 820f, CLOSE_SECONDS = 0.15f;

    protected override void Build(Rect root, PromotionGameTooltipPopup popup)
    {
        (popup.id, popup.isCanBeOverlay, popup.closeDelay) = ("wheel_of_fortune_tooltippopup", true, 6f);
        popup.canvasGroup = root.With<CanvasGroup>();
        root.Fill().Shade();
        // The extra 370 is split around the wheel: 210 above it for the banner, and 160 below it
        // for the button.
        popup.face = root.Area().Sized(SIZE, SIZE + 370f).At(Spot.Middle);
        popup.face.Banner("One ticket, one of these", width: 860f).At(Spot.Top);
        popup.wheel = popup.face.Add(new WheelLayout(SLICES, size: SIZE)).At(Spot.Top, y: 210f);
        popup.actionButton = popup.face.SmallButton("How likely?", Look.Blue, 360f).At(Spot.Bottom);
        popup.close = popup.face.RoundButton(Look.Cross).At(Spot.TopRight, -30f, 120f);
        popup.OnClose.Add(() =>
        {
            popup.canvasGroup.FadeTo(0f, CLOSE_SECONDS);
            popup.Deactivate(CLOSE_SECONDS);
        });
        root.With<Animator>().State("In", CLOSE_SECONDS).Track(t => popup.canvasGroup.Alpha = t, Curve.Linear);
    }
}
