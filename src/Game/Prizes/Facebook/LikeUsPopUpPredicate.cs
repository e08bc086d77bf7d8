/*
 * Asks on each new level whether the invitation is due, which takes a configured level and an
 * unclaimed present, and leaves the popup to LikeUsManager.
 */
using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Invites the player to the game's page.</summary>
[Follows(EventType.LevelAchieved)]
public sealed class LikeUsPopUpPredicate(LikeUsManager likeUs) : PredicateRender
{
    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
        Task.FromResult(likeUs.CanReceiveReward() ? 1 : 0);

    public override Task<PopUp?> Render(EventType eventsType) => likeUs.RenderLikeUsOnFacebookPopUpOnEvent();
}
