using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>
/// Lets events open their popups by themselves, one after the other: <c>[Follows(EventType.AppLoad)] class TrailPopUpPredicate(
/// TrailEventsManager trail) : EntryPopupPredicate(trail);</c>
/// </summary>
public abstract class EntryPopupPredicate(params IIntroducesItself[] events) : PredicateRender
{
    private Queue<IIntroducesItself> waiting = [];
    private IIntroducesItself? next;

    public override bool CanWait => true;

    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties)
    {
        waiting = new(events.Where(known => known.ShowEntryPopup()));
        return Task.FromResult(waiting.Count);
    }

    public override bool TakeNext(EventType eventsType) => waiting.TryDequeue(out next) && next.ShowEntryPopup();

    public override Task<PopUp?> Render(EventType eventsType) => next!.RenderEntryPopup();
}
