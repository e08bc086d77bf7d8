using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Could open the missions by itself. No moment asks it: the number on the badge is enough.</summary>
public sealed class DailyMissionsPopupPredicate(DailyMissionsManager dailyMissionsManager) : PredicateRender
{
    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
        Task.FromResult(dailyMissionsManager.IsEventActive ? 1 : 0);

    public override Task<PopUp?> Render(EventType eventsType) => dailyMissionsManager.SetupEntryPopup();
}
