namespace Kestrane.Ombrix;

/// <summary>A stop on a bar: a prize on its plate, or only a mark. It gets a tick once it was reached.</summary>
internal sealed class MilestoneBarLayout(float size, bool hasPrizes = true) : CanvasLayout<MilestoneBar>
{
    protected override void Build(Rect root, MilestoneBar milestone)
    {
        root.Fill();
        milestone.group = root.With<CanvasGroup>();
        Image plate = root.PrizePlate(size, out milestone.prizePanel!).At(Spot.Middle);
        milestone.milestonePrizeHolder = plate.Rect;

        Image tick = plate.Image("tick").PopsIn().Fill().Hidden();
        if (hasPrizes)
            tick.Sized(size * 0.5f, size * 0.5f).At(Spot.TopRight, size * -0.1f, size * -0.08f);

        milestone.completeDelay = 0.8f;
        milestone.OnNotCompleted.Add(tick.Hide);
        milestone.OnMilestoneCompleted.Add(tick.PopIn);
    }
}
