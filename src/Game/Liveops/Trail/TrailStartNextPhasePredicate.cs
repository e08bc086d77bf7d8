using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>A phase of the river is done: the next one begins, and invites.</summary>
[Follows(EventType.EventPhaseCompleted, 3)]
public sealed class TrailStartNextPhasePredicate(TrailEventsManager trail) : PredicateRender
{
    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) => Task.FromResult(
        properties?.GetValueOrDefault("liveops_id") as string == trail.LiveopsID && trail.HasNextPhase && trail.ActivateNextPhase() ? 1 : 0);

    public override Task<PopUp?> Render(EventType eventsType) => trail.RenderEntryPopup();
}
