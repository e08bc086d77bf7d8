using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>After a phase that isn't the last, the next one begins and introduces itself.</summary>
[Follows(EventType.EventPhaseCompleted, 2)]
public sealed class FortuneChaseStartNextPhasePredicate(FortuneChaseEvent chase, ZezezeRovudirizEvent mine) : PredicateRender
{
    private FortuneChaseEventsManager? next;

    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties)
    {
        next = ((FortuneChaseEventsManager[])[chase, mine]).FirstOrDefault(known => known.LiveopsID == properties?.GetValueOrDefault("liveops_id") as string);
        return Task.FromResult(next?.ActivateNextPhase() == true ? 1 : 0);
    }

    public override Task<PopUp?> Render(EventType eventsType) => next!.RenderEntryPopup();
}
