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

    public override bool CanWait => true;

    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties)
    {
        waiting = new(events.Where(known => known.ShowEntryPopup()));
        return Task.FromResult(waiting.Count);
    }

    /// <summary>Asks again whether the popup is due, because the previous one may have been open for long.</summary>
    public override Task<PopUp?> Render(EventType eventsType) =>
        waiting.TryDequeue(out IIntroducesItself? next) && next.ShowEntryPopup() ? next.RenderEntryPopup() : Task.FromResult<PopUp?>(null);
}
