using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>After a phase that isn't the last, the next one begins and introduces itself.</summary>
[Follows(EventType.EventPhaseCompleted, 4)]
public sealed class PinataStartNextPhasePredicate(HiddenChest chest, JackInTheBox jack, PinataEvent pinata) : PredicateRender
{
    private readonly PinataManager[] events = [chest, jack, pinata];
    private PinataManager? next;

    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties)
    {
        next = events.FirstOrDefault(known => known.LiveopsID == properties?.GetValueOrDefault("liveops_id") as string);
        return Task.FromResult(next?.ActivateNextPhase() == true ? 1 : 0);
    }

    public override Task<PopUp?> Render(EventType eventsType) => next!.RenderEntryPopup();
}
