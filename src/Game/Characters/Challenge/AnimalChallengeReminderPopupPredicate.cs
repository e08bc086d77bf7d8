using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>
/// Reminds players who can pay for a step, at the events that the content names. If it names none, only the number on the tab reminds them.
/// </summary>
public sealed class AnimalChallengeReminderPopupPredicate(AnimalChallengeManager challenge, ChosenMoments moments)
    : ChosenPredicate(moments, "animal_challenge_reminder")
{
    protected override Task<bool> IsDue() => Task.FromResult(challenge.ShouldShowReminderPopup());
    protected override Task<PopUp?> RenderPopup(EventType moment) => challenge.RenderReminderToTakeActionPopup();
}
