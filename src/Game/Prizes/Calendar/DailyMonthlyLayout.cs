namespace Kestrane.Ombrix;

/// <summary>A bar of a month, with a chest on each day that brings a gift.</summary>
internal sealed class DailyMonthlyLayout : CanvasLayout<DailyMonthly>
{
    private const float WIDTH = 860f;
    private const float HEIGHT = 226f;

    /// <summary>The length of the bar up to the last chest, and its whole length.</summary>
    private const float WAY = 740f, BAR_WIDTH = WAY + 44f;
    private const float BAR_LEFT = 36f;

    /// <summary>Where the filling would end on day 0. It ends at a chest when its day is reached, and not before.</summary>
    private const float START = Bars.RIM + Bars.ROUND_ENDS;

    /// <summary>The pictures of the chests, in turn. The last chest is always golden.</summary>
    private static readonly string[] chests = ["chestWood", "chestBlue", "chestPurple"];

    protected override void Build(Rect root, DailyMonthly month)
    {
        root.Sized(WIDTH, HEIGHT);
        month.fillAnimation = root.Bar("barGold", BAR_WIDTH, end: BAR_WIDTH - WAY - Bars.RIM).At(Spot.BottomLeft, BAR_LEFT);
        month.makeGifts = days => [.. days.Select((day, i) =>
            root.Add(new DailyMilestoneLayout(day, i == days.Count - 1 ? "chestGold" : chests[i % chests.Length]))
                .At(Spot.BottomLeft, BAR_LEFT + START + (WAY - START) * day / days[^1] - DailyMilestoneLayout.SIZE / 2f))];
    }
}
