namespace Kestrane.Ombrix;

/// <summary>A bar of four weeks with a chest at the end of each.</summary>
internal sealed class DailyMonthlyLayout : CanvasLayout<DailyMonthly>
{
    private const float WIDTH = 860f;
    private const float HEIGHT = 226f;

    /// <summary>Along the bar: to the last chest, and a little beyond.</summary>
    private const float WAY = 740f, BAR_WIDTH = WAY + 44f;
    private const float BAR_LEFT = 36f;
    private const int DAYS = 28;

    private static readonly (int Day, string Chest)[] gifts =
        [(7, "chestWood"), (14, "chestBlue"), (21, "chestPurple"), (28, "chestGold")];

    protected override void Build(Rect root, DailyMonthly month)
    {
        root.Sized(WIDTH, HEIGHT);
        month.fillAnimation = root.Bar("barGold", BAR_WIDTH).At(Spot.BottomLeft, BAR_LEFT);
        month.fillAnimation.Set(0, DAYS);
        foreach ((int day, string chest) in gifts)
        {
            DailyGift gift = root.Add(new DailyMilestoneLayout(day, chest));
            gift.At(Spot.BottomLeft, BAR_LEFT + WAY * day / DAYS - DailyMilestoneLayout.SIZE / 2f);
            month.tabs.Add(gift);
        }
    }
}
