using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>Decides whether its popups are due at a moment of the game, and prepares them.</summary>
public abstract class PredicateRender
{
    /// <summary>It only announces something, and does so just as well another time.</summary>
    public virtual bool CanWait => false;

    /// <summary>How many popups to show now. The properties are its own copy.</summary>
    public abstract Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties);

    /// <summary>The next popup, filled but not opened; null skips it.</summary>
    public abstract Task<PopUp?> Render(EventType eventsType);
}
