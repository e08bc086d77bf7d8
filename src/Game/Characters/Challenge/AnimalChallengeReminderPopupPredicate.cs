using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Reminds players who can pay a step, where the content finds the number on the tab too quiet.</summary>
public sealed class AnimalChallengeReminderPopupPredicate(AnimalChallengeManager challenge, ChosenMoments moments)
    : ChosenPredicate(moments, "animal_challenge_reminder")
{
    protected override Task<bool> IsDue() => Task.FromResult(challenge.ShouldShowReminderPopup());
    protected override Task<PopUp?> RenderPopup(EventType moment) => challenge.RenderReminderToTakeActionPopup();
}
