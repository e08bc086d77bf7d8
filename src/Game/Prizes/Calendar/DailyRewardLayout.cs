namespace Kestrane.Ombrix;

/// <summary>The presents for days in a row, the way through the month below them, and one button.</summary>
[Asset("dailyRewardPopup")]
internal sealed class DailyRewardLayout : PopupLayout<DailyRewardPopup>
{
    private const int FEWEST_COLUMNS = 3;
    private const float GAP = 18f, DAYS_WIDTH = 852f;

    protected override float Width => 980f;
    protected override bool HasCloseButton => false;

    protected override void Build(Rect panel, DailyRewardPopup popup)
    {
        panel.Ribbon("Daily gifts");
        panel.Text("There is a new gift every day!", Look.Strong);

        Rect place = panel.Column();
        popup.dailyWeekly = place.With<DailyWeekly>();
        popup.dailyWeekly.makeGifts = days => AddDays(place, days);
        popup.dailyWeekly.beforeLock = 0.15f;

        popup.dailyMonthly = panel.Add(new DailyMonthlyLayout());
        popup.button = panel.MainButton("Collect", Look.Green).Breathes();

        // A spark flies to where the way through the month goes on.
        popup.vSign = panel.Add(new UiMoveLayout("spark")).At(Spot.Middle);
        popup.vSign.spread = 0f;
        popup.vSign.destination = popup.dailyMonthly.fillAnimation.rect!.Area().At(Spot.Right);
        popup.finishGivingWeekly = 0.1f;
        popup.finishGivingMonthly = 0.6f;

        popup.OnClick.Add(() => popup.button.IsInteractable = false);
        popup.OnFinishGivingPrizes.Add(popup.Close);
    }

    /// <summary>Adds rows of cards, which are the smaller the more days there are. A last day that would stand alone fills its row.</summary>
    private static IEnumerable<DailyGift> AddDays(Rect place, IReadOnlyList<int> days)
    {
        foreach (Transform former in place.Transform.Children.ToArray())
            former.SceneObject.Destroy();

        int columns = Math.Max(FEWEST_COLUMNS, (int)MathF.Ceiling(MathF.Sqrt(days.Count)));
        float size = (DAYS_WIDTH + GAP) / columns - GAP;
        Rect rows = place.Column(gap: GAP);
        foreach (int[] row in days.Chunk(columns))
        {
            Rect cards = rows.Row(gap: GAP);
            foreach (int day in row)
                yield return cards.Add(new DailyGiftLayout(day, row.Length == 1 ? DAYS_WIDTH : size, size, isLast: day == days[^1]));
        }
    }
}
