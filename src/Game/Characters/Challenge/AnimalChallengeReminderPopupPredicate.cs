using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Reminds players who can pay a step. It follows no moment as yet: the number on the tab says the same.</summary>
public sealed class AnimalChallengeReminderPopupPredicate(AnimalChallengeManager challenge) : PredicateRender
{
    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
        Task.FromResult(challenge.ShouldShowReminderPopup() ? 1 : 0);

    public override Task<PopUp?> Render(EventType eventsType) => challenge.RenderReminderToTakeActionPopup();
}
