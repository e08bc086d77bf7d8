using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>Decides whether its popups are due at an event of the game, and fills them.</summary>
public abstract class PredicateRender
{
    /// <summary>Whether the popup is only an announcement, which can be shown another time.</summary>
    public virtual bool CanWait => false;

    /// <summary>The number of popups to show now. The properties are a copy.</summary>
    public abstract Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties);

    /// <summary>Goes on to the next popup. False if it is no longer due: the previous one may have been open for long.</summary>
    public virtual bool TakeNext(EventType eventsType) => true;

    /// <summary>Fills the next popup without opening it. Null is logged as an error, and skips it.</summary>
    public abstract Task<PopUp?> Render(EventType eventsType);
}
