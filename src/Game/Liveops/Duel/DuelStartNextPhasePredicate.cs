/*
 * Tries to activate the next phase within the predicate itself; Render only shows the duel's
 * state.
 */
using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

[Follows(EventType.EventPhaseCompleted)]
internal sealed class DuelStartNextPhasePredicate(DuelEventsManager duels) : PredicateRender
{
    /// <summary>
    /// The id is compared first, so another event's completed phase doesn't attempt the activation.
    /// </summary>
    public override async Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
        properties?.GetValueOrDefault("liveops_id") as string == duels.LiveopsID && await duels.TryActivateNextPhase() ? 1 : 0;

    public override Task<PopUp?> Render(EventType eventsType) => duels.ForceShowState();
}
