using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>
/// Gives the present for connecting Facebook, wherever in the game that was done. If the server doesn't answer, a later chain of popups
/// asks again.
/// </summary>
[Follows(EventType.AppLoad)]
[Follows(EventType.FacebookBadge)]
[Follows(EventType.MenuClosed)]
[Follows(EventType.GameEntered)]
public sealed class FacebookThankYouPopupPredicate(FacebookManager facebookManager) : PredicateRender
{
    public override async Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
        await facebookManager.TryGiveFacebookReward() ? 1 : 0;

    public override Task<PopUp?> Render(EventType eventsType) => facebookManager.RenderFacebookThankYouPopupOnEvent(eventsType);
}
