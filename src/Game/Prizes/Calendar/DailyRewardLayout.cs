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
        Label words = panel.Text("There is a new gift every day!", Look.Strong);
        popup.OnReturn.Add(() => words.Text = "Welcome back! This is for you:");

        Rect place = panel.Column();
        popup.dailyWeekly = place.With<DailyWeekly>();
        popup.dailyWeekly.makeGifts = days => AddDays(place, days, popup.IsReturn);
        popup.dailyWeekly.beforeLock = 0.15f;

        popup.dailyMonthly = panel.Add(new DailyMonthlyLayout());
        popup.button = panel.MainButton("Collect", Look.Green).Breathes();

        // The day's check mark flies to where the way through the month goes on.
        popup.vSign = panel.Add(new UiMoveLayout("tick")).At(Spot.Middle);
        popup.vSign.spread = 0f;
        popup.vSign.destination = popup.dailyMonthly.fillAnimation.rect!.Area().At(Spot.Right);
        popup.finishGivingWeekly = 0.1f;
        popup.finishGivingMonthly = 0.6f;

        popup.OnClick.Add(() => popup.button.IsInteractable = false);
        popup.OnFinishGivingPrizes.Add(popup.Close);
    }

    /// <summary>
    /// Adds rows of cards, which are the smaller the more days there are. A day that would stand alone fills its row: the last one, or the
    /// first one for players who were away, as it brings most.
    /// </summary>
    private static IEnumerable<DailyGift> AddDays(Rect place, IReadOnlyList<int> days, bool isReturn)
    {
        foreach (Transform former in place.Transform.Children.ToArray())
            former.SceneObject.Destroy();

        int columns = Math.Max(FEWEST_COLUMNS, (int)MathF.Ceiling(MathF.Sqrt(days.Count)));
        float size = (DAYS_WIDTH + GAP) / columns - GAP;
        Rect rows = place.Column(gap: GAP);
        int alone = isReturn && days.Count % columns == 1 ? 1 : 0;
        foreach (int[] row in days.Take(alone).Chunk(columns).Concat(days.Skip(alone).Chunk(columns)))
        {
            Rect cards = rows.Row(gap: GAP);
            foreach (int day in row)
                yield return cards.Add(new DailyGiftLayout(day, row.Length == 1 ? DAYS_WIDTH : size, size, isLast: day == days[^1]));
        }
    }
}
