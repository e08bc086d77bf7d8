using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Asks players with notifications switched off whether they want them, at the moments that the server's settings name.</summary>
[FollowsTriggers]
public sealed class NotificationPredicate(NotificationPermission permission) : PredicateRender
{
    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
        Task.FromResult(permission.IsActivatedByEventConfig(eventsType, properties) && !permission.IsNotificationEnabled ? 1 : 0);

    public override Task<PopUp?> Render(EventType eventsType) => permission.RenderPopup(eventsType);
}
