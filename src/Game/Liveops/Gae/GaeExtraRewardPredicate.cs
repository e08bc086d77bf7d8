using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>Draws attention to the extra reward on the mission bar at the start of the game. It has no popup.</summary>
[Follows(EventType.AppLoad)]
public sealed class GaeExtraRewardPredicate(GAEEventManager gae) : PredicateRender
{
    public override async Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties)
    {
        await gae.ShowCurrentExtraReward();
        return 0;
    }

    public override Task<PopUp?> Render(EventType eventsType) => Task.FromResult<PopUp?>(null);
}
