using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>Starts the next phase after one that isn't the last, and introduces it. Follows <see cref="EventType.EventPhaseCompleted"/>.</summary>
public abstract class NextPhasePredicate(params IIntroducesItself[] events) : PredicateRender
{
    private IIntroducesItself? next;

    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties)
    {
        next = Array.Find(events, known => known.LiveopsID == properties?.GetValueOrDefault("liveops_id") as string);
        return Task.FromResult(next?.ActivateNextPhase() == true ? 1 : 0);
    }

    public override Task<PopUp?> Render(EventType eventsType) => next!.RenderEntryPopup();
}
