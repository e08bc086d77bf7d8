using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Popups without an event of their own. The content chooses the events that they follow.</summary>
/// <param name="name">The popup's name in the "popup_moments" setting.</param>
[FollowsTriggers]
public abstract class ChosenPredicate(ChosenMoments moments, string name) : PredicateRender
{
    public override bool CanWait => true;

    public sealed override async Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
        moments.IsWanted(name, eventsType, properties) && await IsDue() ? 1 : 0;

    public sealed override async Task<PopUp?> Render(EventType eventsType)
    {
        PopUp? popup = await RenderPopup(eventsType);
        return popup?.OnceClosed(() => moments.Remember(name));
    }

    protected abstract Task<bool> IsDue();

    protected abstract Task<PopUp?> RenderPopup(EventType moment);
}
