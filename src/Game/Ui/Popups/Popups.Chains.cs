using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>Chains: what may follow a moment of the game, one popup after the other.</summary>
public sealed partial class Popups
{
    private const float LONG_PAUSE_SECONDS = 10f;

    /// <summary>Popups in a row, after which announcements wait for another time.</summary>
    private const int MANY = 2;

    /// <summary>The same for all that comes between an island's last building and the first bridge of the next one.</summary>
    private const int MANY_WITH_ISLAND = 3;

    /// <summary>The moments between these two.</summary>
    private static readonly EventType[] wayToNextIsland = [EventType.IslandComplete, EventType.OnNewIslandUnlocked, EventType.LevelAchieved];

    /// <summary>Which popups may follow which moment.</summary>
    [SceneData] internal IReadOnlyList<PopupEvent> events = [];
    [SceneData] internal PredicateManager? predicateManager;

    private readonly HashSet<EventType> activePopupEvents = [];
    private readonly Dictionary<string, Stack<ChainPause>> pauses = [];

    /// <summary>Hold chains of any id. The latest comes first: an earlier one may wait for it.</summary>
    private readonly List<ChainPause> holds = [];

    /// <summary>Popups since an island was finished.</summary>
    private int seenWithIsland;

    public event Action<EventType>? OnActivatePopupsFromEventStart, OnActivatePopupsFromEventEnd;

    /// <summary>A chain is about to open this popup.</summary>
    public event Action<PopUp, EventType>? OnTriggerPopup;

    public bool HasEventInStack(EventType eventType) => activePopupEvents.Contains(eventType);

    public bool HasEventsInStack() => activePopupEvents.Count > 0;

    public PredicateRender? GetPredicate(string predicateType) => predicateManager?.GetPredicate(predicateType);

    /// <summary>Runs the chain of that moment to its end. Whoever pauses under the event's id holds it between two popups.</summary>
    public async Task ActivatePopupsFromEvent(EventType eventsType, Dictionary<string, object?>? properties, string eventId)
    {
        activePopupEvents.Add(eventsType);
        try
        {
            OnActivatePopupsFromEventStart.Raise(eventsType);
            if (events.FirstOrDefault(record => record.type == eventsType) is { } chain)
            {
                await Clock.Delay(chain.beforeStartDelay, UntilDestroyed);
                int seen = 0;
                if (eventsType == EventType.IslandComplete)
                    seenWithIsland = 0;
                foreach (string predicateType in chain.predicates)
                {
                    bool areMany = wayToNextIsland.Contains(eventsType) ? seenWithIsland >= MANY_WITH_ISLAND : seen >= MANY;
                    if (!areMany || GetPredicate(predicateType) is not { CanWait: true })
                        seen += await RunPredicateSafely(eventsType, predicateType, properties, eventId);
                }
            }
        }
        finally
        {
            activePopupEvents.Remove(eventsType);
            OnActivatePopupsFromEventEnd.Raise(eventsType);
        }
    }

    /// <summary>Holds the running chain after its present popup. Every pause needs its own <see cref="Continue(string)"/>.</summary>
    public void Pause(string pauseId)
    {
        if (activePopupEvents.Count == 0)
            return;

        if (!pauses.TryGetValue(pauseId, out Stack<ChainPause>? stack))
            pauses[pauseId] = stack = new Stack<ChainPause>();
        stack.Push(new ChainPause([.. activePopupEvents]));
    }

    public void Continue() => Continue("");

    public void Continue(string pauseId)
    {
        if (pauses.TryGetValue(pauseId, out Stack<ChainPause>? stack) && stack.TryPop(out ChainPause? pause))
            pause.SetResult();
    }

    /// <summary>Holds all running chains, whatever their ids, until it is disposed.</summary>
    public IDisposable Hold()
    {
        var hold = new ChainPause([.. activePopupEvents]);
        holds.Insert(0, hold);
        return new Holding(this, hold);
    }

    /// <summary>Once, when a chain of that type ends next.</summary>
    public void ContinueWithAfterEvent(EventType eventType, Action action)
    {
        void Listen(EventType ended)
        {
            if (ended != eventType)
                return;
            OnActivatePopupsFromEventEnd -= Listen;
            action();
        }
        OnActivatePopupsFromEventEnd += Listen;
    }

    /// <summary>Ends with the chain of that type, if one runs.</summary>
    public Task WaitForChain(EventType eventType)
    {
        if (!HasEventInStack(eventType))
            return Task.CompletedTask;

        var ended = new TaskCompletionSource();
        ContinueWithAfterEvent(eventType, () => ended.TrySetResult());
        return ended.Task;
    }

    /// <summary>Answers how many popups the player has seen.</summary>
    private async Task<int> RunPredicateSafely(
        EventType eventsType, string predicateType, Dictionary<string, object?>? properties, string pauseId)
    {
        try
        {
            PredicateRender predicate = GetPredicate(predicateType)
                ?? throw new InvalidOperationException($"There is no predicate {predicateType}");
            return await RunPredicate(eventsType, predicate, properties, pauseId);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            Host.Report($"The popups of {predicateType} at {eventsType}", error);
            return 0;
        }
    }

    private async Task<int> RunPredicate(
        EventType eventsType, PredicateRender predicate, Dictionary<string, object?>? properties, string pauseId)
    {
        int count = await predicate.ExecPredicate(eventsType, properties == null ? null : new(properties));
        int seen = 0;
        for (int i = 0; i < count; i++)
        {
            if (await predicate.Render(eventsType) is not { } popup)
            {
                Host.Report($"Failed to render predicate {predicate.GetType().Name}");
                continue;
            }

            OnTriggerPopup.Raise(popup, eventsType);

            // Listens before it opens: a popup may close itself while it does.
            Task closed = Closing(popup);
            bool isQueued = await AddToQueue(popup);
            ChainPause? pause = FindPause(eventsType, pauseId);

            // One that the queue has refused, as its like is there already, would never close.
            if (popup.isBackgroundPopup || !(isQueued || openPopups.Contains(popup)))
                continue;

            await closed;
            seen++;

            // What the popup has led to may have begun to hold the chain only now.
            if (pause is not { Task.IsCompleted: false })
                pause = FindPause(eventsType, pauseId);
            if (pause != null)
                await WaitFor(pause, eventsType, popup.id);
        }

        return seen;
    }

    private ChainPause? FindPause(EventType eventsType, string pauseId) =>
        activePopupEvents.Contains(eventsType)
            ? holds.Concat(pauses.GetValueOrDefault(pauseId, [])).FirstOrDefault(pause => pause.Chains.Contains(eventsType))
            : null;

    private async Task Closing(PopUp popup)
    {
        var closed = new TaskCompletionSource();
        void Complete()
        {
            popup.UnsubscribeDeactivatePopupEvent(Complete);
            closed.TrySetResult();
        }
        popup.SubscribeDeactivatePopupEvent(Complete);
        await closed.Task;
        await Clock.Delay(popup.afterCloseDelay, UntilDestroyed);
    }

    private async Task WaitFor(ChainPause pause, EventType eventsType, string popupId)
    {
        if (await Task.WhenAny(pause.Task, Clock.Delay(LONG_PAUSE_SECONDS, UntilDestroyed)) == pause.Task)
            return;

        Host.Note($"The popups at {eventsType} have been held for long after \"{popupId}\"");
        await pause.Task;
    }

    /// <param name="chains">Those that ran when it began. What begins later may be what ends it.</param>
    private sealed class ChainPause(EventType[] chains) : TaskCompletionSource
    {
        public EventType[] Chains => chains;
    }

    private sealed class Holding(Popups popups, ChainPause hold) : IDisposable
    {
        public void Dispose()
        {
            popups.holds.Remove(hold);
            hold.TrySetResult();
        }
    }
}
