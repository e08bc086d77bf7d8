using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>Plays a duel's start when the player comes to the board, and its end as soon as possible.</summary>
[Follows(EventType.PostAppLoad)]
[Follows(EventType.GameEntered)]
[Follows(EventType.DuelCeremonyReady)]
[Follows(EventType.EventPhaseCompleted)]
internal sealed class DuelForceStatePredicate(DuelEventsManager duels) : PredicateRender
{
    public override async Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
        (eventsType != EventType.EventPhaseCompleted || properties?.GetValueOrDefault("liveops_id") as string == duels.LiveopsID)
        && await duels.CanForceCeremonyInEvent(eventsType) ? 1 : 0;

    public override Task<PopUp?> Render(EventType eventsType) => duels.ForceShowState();
}
