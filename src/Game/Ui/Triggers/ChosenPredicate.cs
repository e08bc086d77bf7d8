using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Popups that belong to no moment: they come at those that the content chooses.</summary>
/// <param name="name">Under which "popup_moments" knows them.</param>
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

    /// <summary>There is something to show now.</summary>
    protected abstract Task<bool> IsDue();

    protected abstract Task<PopUp?> RenderPopup(EventType moment);
}
