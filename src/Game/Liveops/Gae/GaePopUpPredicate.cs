using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>
/// The first mission bar opens with a moment of its own. Each later one introduces itself on the next island: it is always in view,
/// so that is soon enough.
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
