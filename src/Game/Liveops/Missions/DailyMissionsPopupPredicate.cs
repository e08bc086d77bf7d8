using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Opens the missions' popup by itself, at the moments that the content chooses: the number on the badge alone may be overlooked.</summary>
public sealed class DailyMissionsPopupPredicate(DailyMissionsManager dailyMissionsManager, ChosenMoments moments)
    : ChosenPredicate(moments, "daily_missions")
{
    protected override Task<bool> IsDue() => Task.FromResult(dailyMissionsManager.IsEventActive);
    protected override Task<PopUp?> RenderPopup(EventType moment) => dailyMissionsManager.SetupEntryPopup();
}
