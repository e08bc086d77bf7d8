using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Could ask players who hear nothing of the game. No moment asks it: a desktop needs no leave to say something.</summary>
public sealed class NotificationPredicate(NotificationPermission permission) : PredicateRender
{
    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
        Task.FromResult(permission.IsActivatedByEventConfig(eventsType, properties) && !permission.IsNotificationEnabled ? 1 : 0);

    public override Task<PopUp?> Render(EventType eventsType) => permission.RenderPopup(eventsType);
}
