namespace Kestrane.Ombrix;

/// <summary>A prize that stands on a bar, with a check mark once it was won.</summary>
internal sealed class MilestoneBarLayout(float size) : CanvasLayout<MilestoneBar>
{
    protected override void Build(Rect root, MilestoneBar milestone)
    {
        root.Fill();
        Rect marker = milestone.milestonePrizeHolder = root.Area().Sized(size, size).At(Spot.BottomLeft, y: 70f);
        milestone.prizePanel = marker.Prizes(size);
        Image tick = marker.Image("tick").Sized(size * 0.6f, size * 0.6f).At(Spot.Middle).PopsIn().Hidden();
        milestone.completeDelay = 0.8f;
        milestone.OnNotCompleted.Add(tick.Hide);
        milestone.OnMilestoneCompleted.Add(tick.PopIn);
    }
}
