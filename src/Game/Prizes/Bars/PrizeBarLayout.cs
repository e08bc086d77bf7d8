namespace Kestrane.Ombrix;

/// <summary>A bar with its prize at the right end and room for so many on the way.</summary>
internal sealed class PrizeBarLayout(string id = "", int milestones = 0, string picture = "barGold", float width = 640f)
    : CanvasLayout<PrizeBar>
{
    private const float PRIZE_SIZE = 130f;
    private const float MILESTONE_SIZE = 76f;

    protected override void Build(Rect root, PrizeBar bar)
    {
        root.Sized(width, PRIZE_SIZE + 60f);
        bar.id = id;

        bar.fillAnimation = root.Bar(picture, width - PRIZE_SIZE / 2f).At(Spot.Left);
        Label score = bar.fillAnimation.Text("", Look.Number);
        bar.amountCounter = score.With<Counter>();
        (bar.amountCounter.text, bar.amountCounter.template) = (score, "{0}/{1}");
        bar.amountCounter.OnValueChange.Add(bar.fillAnimation.Fill);

        for (int i = 0; i < milestones; i++)
            bar.milestones.Add(bar.fillAnimation.Add(new MilestoneBarLayout(MILESTONE_SIZE)));
        bar.prize = root.Area().Sized(PRIZE_SIZE, PRIZE_SIZE).At(Spot.Right).Prizes(PRIZE_SIZE);
        bar.OnBarFull.Add(bar.prize.Beat);
    }
}
