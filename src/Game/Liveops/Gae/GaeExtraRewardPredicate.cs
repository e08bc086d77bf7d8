using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>At the start, points to what waits on the mission bar for a while. There is no popup to it.</summary>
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
