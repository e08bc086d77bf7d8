namespace Kestrane.Ombrix;

/// <summary>
/// A bar that leads to a prize. Each prize lies on a plate, with its amount below. The score is written on the bar or, if the bar has
/// stops, above its beginning.
/// </summary>
/// <param name="dye">The bar's colour: an event's, "Gold", "Green" or "Blue".</param>
/// <param name="hasStops">Whether there are prizes on the way, as many as the data say, besides the one at the end.</param>
/// <param name="sign">The picture of what is counted.</param>
/// <param name="hasPrizes">False makes the stops small marks, and leaves out the prize at the end.</param>
/// <param name="markSize">The size of these marks.</param>
/// <param name="isLarge">Enlarges the prizes, for views whose subject they are.</param>
/// <param name="isFlat">Makes the bar only as high as its prize, for the head of the board. The score hangs below the sign then.</param>
internal sealed class PrizeBarLayout(
    string dye = "Gold", bool hasStops = false, string sign = "", float width = 740f, bool hasPrizes = true,
    bool isFlat = false, float markSize = PrizeBarLayout.MARK_SIZE, bool isLarge = false) : CanvasLayout<PrizeBar>
{
    private const float HEIGHT = 176f, FLAT_HEIGHT = 104f;

    /// <summary>The height of the bar's middle above the lower edge: the amounts hang below the bar, and the score may need room above it.</summary>
    private const float MIDDLE = 94f, MIDDLE_BELOW_SCORE = 75f, FLAT_MIDDLE = 54f;

    /// <summary>The length of the bar that the round plate at its end covers.</summary>
    private const float COVERED_END = 24f;
    private const float SCORE_HEIGHT = 60f, SCORE_ABOVE = 4f, SCORE_HIGH_ABOVE = 26f, SCORE_BELOW = 10f;
    private const float SMALLEST_STOP = 84f, LARGEST_STOP = 108f;

    /// <summary>The size of all prizes on a large bar, so that their numbers are large, too.</summary>
    private const float LARGE_STOP = 152f;
    internal const float MARK_SIZE = 46f;

    /// <summary>The gap between stops, whose amounts are wider than their pictures.</summary>
    private const float GAP = 14f;

    private static readonly TextStyle scoreStyle = Look.Number with { Size = 42f }, flatScoreStyle = Look.Number with { Size = 36f };

    private readonly float barHeight = isFlat ? 52f : 68f, signSize = isFlat ? 100f : 134f, signOverlap = isFlat ? 44f : 62f;
    private readonly float prizeSize = isFlat ? 98f : isLarge ? LARGE_STOP : 128f;

    /// <summary>Short bars have smaller stops, which would otherwise touch.</summary>
    private readonly float stopSize =
        !hasPrizes ? markSize : isFlat ? SMALLEST_STOP : isLarge ? LARGE_STOP : Math.Clamp(width * 0.146f, SMALLEST_STOP, LARGEST_STOP);

    /// <summary>Builds the bar into a view that adds more to it.</summary>
    public void Dress(Rect root, PrizeBar bar) => Build(root, bar);

    protected override void Build(Rect root, PrizeBar bar)
    {
        bool hasSign = sign.Length > 0;
        float height = isFlat ? FLAT_HEIGHT : HEIGHT;
        float barY = (isFlat ? FLAT_MIDDLE : hasStops ? MIDDLE_BELOW_SCORE : MIDDLE) - height / 2f;
        root.Sized(width, height);

        (float left, float right) = (hasSign ? signSize - signOverlap : 0f, hasPrizes ? prizeSize / 2f : 0f);
        bar.fillAnimation = root.Bar(
            $"bar{dye}", width - left - right, barHeight, start: hasSign ? signOverlap : 0f, end: hasPrizes ? COVERED_END : 0f)
            .At(Spot.Left, left, barY);
        Image? counted = hasSign ? root.Image(sign).Sized(signSize, signSize).At(Spot.Left, 0f, barY) : null;
        Label score = AddScore(root, bar, counted, right);
        bar.amountCounter = score.With<Counter>();
        (bar.amountCounter.text, bar.amountCounter.template) = (score, "{0}/{1}");
        bar.amountCounter.OnValueChange.Add(bar.FillBy);
        if (counted != null)
        {
            bar.amountCounter.picture = counted.Transform;
            bar.amountCounter.OnBeat.Add(counted.Beat);
        }

        if (hasStops)
        {
            bar.stops = bar.fillAnimation.Stops(stopSize, isInside: !hasPrizes).With<BarStops>();
            (bar.stops.stop, bar.stops.track) = (new MilestoneBarLayout(stopSize, hasPrizes), bar.fillAnimation.Rect);
            (bar.stops.size, bar.stops.gap) = (stopSize, hasPrizes ? GAP : 0f);
            bar.stops.roomAtEnd = hasPrizes ? prizeSize / 2f + GAP + stopSize / 2f - Bars.RIM - COVERED_END : 0f;
        }

        if (!hasPrizes)
            return;

        Image plate = root.PrizePlate(prizeSize, out bar.prize).At(Spot.Right, y: barY);
        bar.OnBarFull.Add(plate.Beat);
    }

    private Label AddScore(Rect root, PrizeBar bar, Image? counted, float right)
    {
        if (isFlat && hasStops && counted != null)
            return root.Text("", flatScoreStyle).At(Spot.BottomLeft, y: -SCORE_BELOW);

        Rect inside = bar.fillAnimation.Area().Fill(new(Left: counted != null ? signOverlap : 0f, Right: right));
        if (!hasStops)
            return inside.Text("", isFlat ? scoreStyle : Look.Number).At(Spot.Middle, y: 1f);

        bar.scoreInside = inside;
        bar.scoreAbove = root.Area().Sized(width, SCORE_HEIGHT)
            .At(Spot.TopLeft, counted != null ? signSize : barHeight / 4f, isLarge ? -SCORE_HIGH_ABOVE : -SCORE_ABOVE);
        return bar.scoreAbove.Text("", scoreStyle).At(Spot.TopLeft);
    }
}
