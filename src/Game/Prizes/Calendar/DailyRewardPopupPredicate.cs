using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Opens the calendar when the player comes to the board for the first time.</summary>
[Follows(EventType.AppLoad)]
public sealed class DailyRewardPopupPredicate(DailyRewardManger dailyRewards) : PredicateRender
{
    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
        Task.FromResult(dailyRewards.IsRewardWeekly() ? 1 : 0);

    public override Task<PopUp?> Render(EventType eventsType) => dailyRewards.RenderDailyRewardPopup();
}
