namespace Kestrane.Engine.Tests.Examples;

/// <summary>The gifts of a week, one for each day in a row on which the player comes back.</summary>
public sealed class DailyRewardPopup : PopUp
{
    [SceneData] internal DailyWeekly dailyWeekly = null!;
    [SceneData] internal Button button = null!;
    [SceneData] internal float finishGivingWeekly;

    public readonly SceneEvent OnClick = new();
    public readonly SceneEvent OnFinishGivingPrizes = new();
}

public sealed class DailyWeekly : Component
{
    [SceneData] internal List<DailyGift> tabs = [];
    [SceneData] internal float beforeLock;
}

public sealed class DailyGift : Component
{
    [SceneData] internal int dayid;
    [SceneData] internal Rect prizes = null!;
    [SceneData] internal Transform localVsign = null!;

    public readonly SceneEvent OnCurrentDay = new();
    public readonly SceneEvent OnLock = new();
    public readonly SceneEvent OnUnlock = new();
}

[Asset("dailyRewardPopup")]
internal sealed class DailyRewardLayout : PopupLayout<DailyRewardPopup>
{
    protected override void Build(Rect panel, DailyRewardPopup popup)
    {
        panel.Ribbon("Daily gifts");
        panel.Text("Come back tomorrow for a bigger one.", Look.Body);

        Rect days = panel.Grid(columns: 3, gap: 16f);
        DailyWeekly week = days.With<DailyWeekly>();
        for (int day = 1; day <= 6; day++)
            week.tabs.Add(days.Add(new DailyGiftLayout(day, width: 256f)));
        week.tabs.Add(panel.Add(new DailyGiftLayout(day: 7, width: 800f)));
        week.beforeLock = 0.3f;

        popup.dailyWeekly = week;
        popup.finishGivingWeekly = 0.5f;
        popup.button = panel.Button("Collect", Look.Orange);

        popup.OnClick.Add(popup.button.Hide);
        popup.OnFinishGivingPrizes.Add(popup.Close);
    }
}

internal sealed class DailyGiftLayout(int day, float width) : CanvasLayout<DailyGift>
{
    protected override void Build(Rect card, DailyGift gift)
    {
        card.Sized(width, 280f).Background("card");
        Image glow = card.Image("cardGlow").Fill(-12f).Hidden();

        card.Text($"Day {day}", Look.Body).At(Spot.Top, y: 16f);
        gift.prizes = card.Row(gap: 8f);
        gift.dayid = day;

        Image tick = card.Image("tick").At(Spot.BottomRight, -8f, -8f).Hidden();
        tick.PopsIn();
        gift.localVsign = tick.Transform;

        gift.OnCurrentDay.Add(glow.Show);
        gift.OnLock.Add(tick.Hide);
        gift.OnUnlock.Add(tick.Show);
        gift.OnUnlock.Add(glow.Hide);
    }
}
