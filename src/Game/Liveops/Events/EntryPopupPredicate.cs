using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>
/// Lets an event open its popup by itself: <c>[Follows(EventType.AppLoad, 18)] class TrailPopUpPredicate(TrailEventsManager trail)
/// : EntryPopupPredicate(trail);</c>
/// </summary>
public abstract class EntryPopupPredicate(IIntroducesItself timedEvent) : PredicateRender
{
    public override bool CanWait => true;

    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
        Task.FromResult(timedEvent.ShowEntryPopup() ? 1 : 0);

    public override Task<PopUp?> Render(EventType eventsType) => timedEvent.RenderEntryPopup();
}
