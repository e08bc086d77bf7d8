using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Opens the missions by itself, where the content finds the number on their badge too quiet.</summary>
public sealed class DailyMissionsPopupPredicate(DailyMissionsManager dailyMissionsManager, ChosenMoments moments)
    : ChosenPredicate(moments, "daily_missions")
{
    protected override Task<bool> IsDue() => Task.FromResult(dailyMissionsManager.IsEventActive);
    protected override Task<PopUp?> RenderPopup(EventType moment) => dailyMissionsManager.SetupEntryPopup();
}
