namespace Kestrane.Ombrix;

/// <summary>A track with the number of the level before it.</summary>
internal sealed class MilestoneScrollLayout(ILayout<PrizePanel> prizes) : CanvasLayout<MilestoneScroll>
{
    private const float HEIGHT = 260f;
    private const float LEVEL_WIDTH = 150f;

    protected override void Build(Rect root, MilestoneScroll track)
    {
        root.Sized(height: HEIGHT);
        Rect level = root.Image("star").Sized(LEVEL_WIDTH, LEVEL_WIDTH).At(Spot.Left, x: 4f).Rect;
        track.levelText = level.With<Counter>();
        track.levelText.text = level.Text("0", Look.Number).Fill(new(36f, 24f, 36f, 12f));
        track.levelText.OnBeat.Add(level.Beat);

        track.infiniteScroll = root.List(isHorizontal: true).Fill(new(Left: LEVEL_WIDTH));
        track.itemLayout = new MilestoneLayout(prizes);
    }
}
