using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>Chains: the popups that follow an event of the game, one after the other.</summary>
public sealed partial class Popups
{
    private const int LONG_PAUSE_SECONDS = 10;

    /// <summary>After this many popups in a row, announcements are skipped.</summary>
    private const int MANY = 2;

    /// <summary>Like <see cref="MANY"/>, for all popups from an island's last building to the first bridge of the next one.</summary>
    private const int MANY_WITH_ISLAND = 3;

    /// <summary>The events from the completed island to the next one.</summary>
    private static readonly EventType[] wayToNextIsland = [EventType.IslandComplete, EventType.OnNewIslandUnlocked, EventType.LevelAchieved];

    [SceneData] internal IReadOnlyList<PopupEvent> events = [];
    [SceneData] internal PredicateManager? predicateManager;

    private readonly HashSet<EventType> activePopupEvents = [];
    private readonly Dictionary<string, Stack<ChainPause>> pauses = [];

    /// <summary>Holds on chains with any id. The latest comes first, as an earlier hold may be waiting for it.</summary>
    private readonly List<ChainPause> holds = [];

    /// <summary>The number of popups since an island was completed.</summary>
    private int seenWithIsland;

    public event Action<EventType>? OnActivatePopupsFromEventStart, OnActivatePopupsFromEventEnd;

    public event Action<PopUp, EventType>? OnTriggerPopup;

    public bool HasEventInStack(EventType eventType) => activePopupEvents.Contains(eventType);

    public bool HasEventsInStack() => activePopupEvents.Count > 0;

    public PredicateRender? GetPredicate(string predicateType) => predicateManager?.GetPredicate(predicateType);

    /// <summary>
    /// Runs the chain of an event, and completes after its last popup. A <see cref="Pause"/> with the same id holds it between two popups.
    /// </summary>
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

    /// <summary>Holds the running chains after the current popup. Every pause needs its own <see cref="Continue(string)"/>.</summary>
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

    /// <summary>Holds all running chains, whatever their ids, until the result is disposed.</summary>
    public IDisposable Hold()
    {
        var hold = new ChainPause([.. activePopupEvents]);
        holds.Insert(0, hold);
        return new Holding(this, hold);
    }

    /// <summary>Runs work once the popup has closed. The popups that would follow it wait until the work has ended.</summary>
    /// <param name="doing">What is being done, in case it fails.</param>
    public PopUp HoldOnceClosed(PopUp popup, Func<Task> work, string doing)
    {
        IDisposable hold = Hold();
        return popup.OnceClosed(() => Run().Forget(doing));

        async Task Run()
        {
            using (hold)
                await work();
        }
    }

    /// <summary>Calls back once, when the next chain of this type ends.</summary>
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

    /// <summary>Completes when the running chain of this type ends, or at once if there is none.</summary>
    public Task WaitForChain(EventType eventType)
    {
        if (!HasEventInStack(eventType))
            return Task.CompletedTask;

        var ended = new TaskCompletionSource();
        ContinueWithAfterEvent(eventType, () => ended.TrySetResult());
        return ended.Task;
    }

    /// <summary>Returns the number of popups that the player has seen.</summary>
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
            // A popup that was being filled while the game ended has lost its views.
            UntilDestroyed.ThrowIfCancellationRequested();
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
            if (!predicate.TakeNext(eventsType))
                continue;

            // The predicate may have waited for the server until the game had ended.
            UntilDestroyed.ThrowIfCancellationRequested();
            if (await predicate.Render(eventsType) is not { } popup)
            {
                Host.Report($"Failed to render predicate {predicate.GetType().Name}");
                continue;
            }

            OnTriggerPopup.Raise(popup, eventsType);

            // Subscribes before the popup opens, because it may close itself while opening.
            Task closed = Closing(popup);
            bool isQueued = await AddToQueue(popup);
            ChainPause? pause = FindPause(eventsType, pauseId);

            // A popup that the queue has refused, because it is already there, would never close.
            if (popup.isBackgroundPopup || !(isQueued || openPopups.Contains(popup)))
                continue;

            await closed;
            seen++;

            // The chain may have been held only while the popup was open.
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

    /// <summary>Notes a long pause only where the player has nothing to close or to leave: others may take their time.</summary>
    private async Task WaitFor(ChainPause pause, EventType eventsType, string popupId)
    {
        Router? hud = SceneObject.GetAbove<Router>();
        for (int idle = 0; !pause.Task.IsCompleted; idle = openPopups.Count > 0 || hud is { IsCovered: true } ? 0 : idle + 1)
        {
            if (idle == LONG_PAUSE_SECONDS)
                Host.Note($"The popups at {eventsType} have been held for long after \"{popupId}\"");
            await await Task.WhenAny(pause.Task, Clock.Delay(1f, UntilDestroyed));
        }
    }

    /// <param name="chains">The chains that ran when the pause began. Later chains aren't held, as one of them may be what ends the pause.</param>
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
