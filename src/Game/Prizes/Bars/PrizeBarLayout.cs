namespace Kestrane.Ombrix;

/// <summary>
/// The way to a prize. Whatever is to be won has a plate on it, and its amount below. The score lies on the bar, or above its
/// beginning when there are stops.
/// </summary>
/// <param name="dye">The bar's colour: an event's, "Gold", "Green" or "Blue".</param>
/// <param name="stops">Plates on the way; the one at its end comes on top.</param>
/// <param name="sign">The picture of what is counted.</param>
/// <param name="hasPrizes">Off: the stops are small marks, and there is nothing at the end.</param>
internal sealed class PrizeBarLayout(
    string dye = "Gold", int stops = 0, string sign = "", float width = 740f, bool hasPrizes = true, string id = "") : CanvasLayout<PrizeBar>
{
    private const float HEIGHT = 176f, HEIGHT_WITH_SCORE = 196f, BAR_HEIGHT = 68f;

    /// <summary>From the lower edge to the middle of the bar: the amounts hang below it.</summary>
    private const float BAR_MIDDLE = 94f;
    private const float SIGN_SIZE = 134f, SIGN_OVERLAP = 62f;

    /// <summary>Of the bar, behind the round plate at its end.</summary>
    private const float COVERED_END = 24f;
    private const float SCORE_ABOVE = 4f;
    private const float PRIZE_SIZE = 128f, STOP_SIZE = 108f, MARK_SIZE = 46f;

    private static readonly TextStyle scoreStyle = Look.Number with { Size = 42f };

    protected override void Build(Rect root, PrizeBar bar)
    {
        (bool hasSign, bool hasStops) = (sign.Length > 0, stops > 0);
        float height = hasStops ? HEIGHT_WITH_SCORE : HEIGHT, barY = BAR_MIDDLE - height / 2f;
        root.Sized(width, height);
        bar.id = id;

        (float left, float right) = (hasSign ? SIGN_SIZE - SIGN_OVERLAP : 0f, hasPrizes ? PRIZE_SIZE / 2f : 0f);
        bar.fillAnimation = root.Bar(
            $"bar{dye}", width - left - right, BAR_HEIGHT, start: hasSign ? SIGN_OVERLAP : 0f, end: hasPrizes ? COVERED_END : 0f)
            .At(Spot.Left, left, barY);
        Label score = hasStops
            ? root.Text("", scoreStyle).At(Spot.TopLeft, hasSign ? SIGN_SIZE : BAR_HEIGHT / 4f, -SCORE_ABOVE)
            : bar.fillAnimation.Area().Fill(new(Left: hasSign ? SIGN_OVERLAP : 0f, Right: right)).Text("", Look.Number).At(Spot.Middle, y: 1f);
        bar.amountCounter = score.With<Counter>();
        (bar.amountCounter.text, bar.amountCounter.template) = (score, "{0}/{1}");
        bar.amountCounter.OnValueChange.Add(bar.fillAnimation.Fill);
        if (hasSign)
        {
            Image counted = root.Image(sign).Sized(SIGN_SIZE, SIGN_SIZE).At(Spot.Left, 0f, barY);
            bar.amountCounter.picture = counted.Transform;
            bar.amountCounter.OnBeat.Add(counted.Beat);
        }

        float stopSize = hasPrizes ? STOP_SIZE : MARK_SIZE;
        Rect way = bar.fillAnimation.Stops(stopSize, isInside: !hasPrizes);
        for (int i = 0; i < stops; i++)
            bar.milestones.Add(way.Add(new MilestoneBarLayout(stopSize, hasPrizes)));
        if (!hasPrizes)
            return;

        Image plate = root.PrizePlate(PRIZE_SIZE, out bar.prize).At(Spot.Right, y: barY);
        bar.OnBarFull.Add(plate.Beat);
    }
}
