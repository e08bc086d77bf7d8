namespace Kestrane.Ombrix;

/// <summary>An extra prize in a beam of light, with the time until it goes.</summary>
internal sealed class GaeExtraRewardLayout : CanvasLayout<GaeExtraRewardPanel>
{
    private const float SIZE = 96f;

    protected override void Build(Rect root, GaeExtraRewardPanel panel)
    {
        root.Sized(SIZE, SIZE).PopsIn();
        root.Sunlight(SIZE);
        root.PrizePlate(SIZE, out panel.prize).At(Spot.Middle);
        panel.timer = root.Countdown(isQuiet: true).At(Spot.Bottom, y: -50f);

        panel.OnActivate.Add(root.PopIn);
        panel.OnShowEffect.Add(() => root.SmallJoy());
        panel.OnDeactivate.Add(root.PopOut);
    }
}
