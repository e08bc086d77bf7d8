using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>
/// Introduces mission bars. The first one has an opening of its own. Later ones wait for the next island, because the bar is always
/// visible anyway.
/// </summary>
[Follows(EventType.LevelAchieved)]
public sealed class GaePopUpPredicate(GAEEventManager gae) : EntryPopupPredicate(gae)
{
    public override bool CanWait => !gae.IsGaeUnlockedAtCurrentLevel();

    public override async Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties)
    {
        if (gae.IsGaeUnlockedAtCurrentLevel())
            await gae.Unlock();

        return await base.ExecPredicate(eventsType, properties);
    }
}
