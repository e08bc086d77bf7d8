namespace Kestrane.Ombrix;

/// <summary>A track with the number of the level before it, and the grand prize behind it if there is one.</summary>
internal sealed class MilestoneScrollLayout(ILayout<PrizePanel> prizes) : CanvasLayout<MilestoneScroll>
{
    private const float HEIGHT = 260f;
    private const float LEVEL_WIDTH = 150f;
    private const float GRAND_SIZE = 170f;
    private const float GIVEN_SECONDS = 1.4f, GIVEN_RISE = 46f;

    protected override void Build(Rect root, MilestoneScroll track)
    {
        root.Sized(height: HEIGHT);
        Rect level = root.Image("star").Sized(LEVEL_WIDTH, LEVEL_WIDTH).At(Spot.Left, x: 4f).Rect;
        track.levelText = level.With<Counter>();
        track.levelText.text = level.Text("0", Look.Number).Fill(new(36f, 24f, 36f, 12f));
        track.levelText.OnBeat.Add(level.Beat);

        Rect all = level.Chip().At(Spot.Bottom, y: -30f);
        all.Text("of", Look.Caption);
        track.maxLevel = all.Text("", Look.Caption);
        AddGiven(level, track);

        track.infiniteScroll = root.List(isHorizontal: true).Fill(new(Left: LEVEL_WIDTH));
        track.itemLayout = new MilestoneLayout(prizes);
        Image grand = root.Image("stickerOrange").Sized(GRAND_SIZE, GRAND_SIZE).At(Spot.Right).Hidden();
        track.prize = grand.Add(prizes).At(Spot.Middle);
        track.prize.OnShown.Add(_ =>
        {
            grand.Show();
            track.infiniteScroll.Fill(new(Left: LEVEL_WIDTH, Right: GRAND_SIZE + 12f));
        });
    }

    /// <summary>Shows the added points, which rise while the bar fills.</summary>
    private static void AddGiven(Rect level, MilestoneScroll track)
    {
        Label given = level.Text("", Look.Heading).At(Spot.Top).Hidden();
        track.amountGivenText = given.With<TextHolder>();
        (track.amountGivenText.textEl, track.amountGivenText.template) = (given, "+{0}");
        given.With<Animator>().State("Rise", GIVEN_SECONDS)
            .Track(t => given.Rect.AnchoredPosition = new Vector2(0f, GIVEN_RISE * t), Curve.OutQuad)
            .At(GIVEN_SECONDS, given.Hide);
        track.OnFillStarted.Add(() =>
        {
            given.Hide();
            given.Show();
        });
    }
}
