using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Opens the month's gift after the calendar.</summary>
[Follows(EventType.AppLoad)]
public sealed class DailyGiftPopupPredicate(DailyRewardManger dailyRewards) : PredicateRender
{
    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
        Task.FromResult(dailyRewards.IsRewardMonthly() ? 1 : 0);

    public override Task<PopUp?> Render(EventType eventsType) => dailyRewards.RenderDailyGiftPopup();
}
