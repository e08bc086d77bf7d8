/*
 * Builds the extra prize's view and ties the panel's events to movements, so the panel decides
 * when something happens and the layout how it looks.
 */
namespace Kestrane.Ombrix;

/// <summary>An extra prize in a beam of light, with the time until it goes.</summary>
internal sealed class GaeExtraRewardLayout : CanvasLayout<GaeExtraRewardPanel>
{
    private const float SIZE = 96f;
    private const int OVER_STICKERS = 20;

    protected override void Build(Rect root, GaeExtraRewardPanel panel)
    {
        root.Sized(SIZE, SIZE).PopsIn();
        root.Sunlight(SIZE);
        // The panel's Render returns at once without a prize, so this has to be set.
        root.PrizePlate(SIZE, out panel.prize).At(Spot.Middle);
        panel.timer = root.Countdown(isQuiet: true).At(Spot.Bottom, y: -50f);

        Tooltip about = root.Bubble("Fill the bar in time, and you win this too!", width: 440f).At(Spot.Bottom, x: -10f, y: -210f);
        about.Rect.Order = OVER_STICKERS;
        Button button = root.With<Button>();
        button.OnClick.Add(root.Sound("tap").Play);
        button.OnClick.Add(about.Show);

        // Render raises this only for a reward not yet shown, so drawing it again doesn't repeat
        // the pop.
        panel.OnActivate.Add(root.PopIn);
        panel.OnShowEffect.Add(() => root.SmallJoy());
        panel.OnDeactivate.Add(root.PopOut);
    }
}
