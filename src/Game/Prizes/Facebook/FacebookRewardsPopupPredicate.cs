/*
 * Answers a tap on the badge: the offer follows only while CanConnect holds, and FacebookManager
 * finds the popup, fills it and reacts to its button.
 */
using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Offers a present for connecting Facebook.</summary>
[Follows(EventType.FacebookBadge)]
public sealed class FacebookRewardsPopupPredicate(FacebookManager facebookManager) : PredicateRender
{
    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
        Task.FromResult(facebookManager.CanConnect ? 1 : 0);

    public override Task<PopUp?> Render(EventType eventsType) => facebookManager.RenderFacebookRewardPopupOnEvent(eventsType);
}
