namespace Kestrane.Ombrix;

/// <summary>Seven presents in a row, the way through the month below them, and one button.</summary>
[Asset("dailyRewardPopup")]
internal sealed class DailyRewardLayout : PopupLayout<DailyRewardPopup>
{
    private const int COLUMNS = 3;
    private const float GAP = 18f;
    private const float CARD_WIDTH = 272f;

    protected override float Width => 980f;
    protected override bool HasCloseButton => false;

    protected override void Build(Rect panel, DailyRewardPopup popup)
    {
        panel.Ribbon("Daily gifts");
        panel.Text("There is a new gift every day!", Look.Strong);

        Rect week = panel.Column(gap: GAP);
        DailyWeekly days = popup.dailyWeekly = week.With<DailyWeekly>();
        Rect grid = week.Grid(COLUMNS, GAP);
        for (int day = 1; day <= 6; day++)
            days.tabs.Add(grid.Add(new DailyGiftLayout(day, CARD_WIDTH)));
        days.tabs.Add(week.Add(new DailyGiftLayout(day: 7, COLUMNS * CARD_WIDTH + (COLUMNS - 1) * GAP)));
        days.beforeLock = 0.15f;

        popup.dailyMonthly = panel.Add(new DailyMonthlyLayout());
        popup.button = panel.MainButton("Collect", Look.Green).Breathes();

        // The check mark flies to where the way through the month goes on.
        popup.vSign = panel.Add(new UiMoveLayout("tick")).At(Spot.Middle);
        popup.vSign.destination = popup.dailyMonthly.fillAnimation.rect!.Area().At(Spot.Right);
        popup.finishGivingWeekly = 0.1f;
        popup.finishGivingMonthly = 0.6f;

        popup.OnClick.Add(() => popup.button.IsInteractable = false);
        popup.OnFinishGivingPrizes.Add(popup.Close);
    }
}
