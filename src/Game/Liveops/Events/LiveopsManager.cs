using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>
/// Asks the server which timed events run: at the start, once a minute for those that don't run yet, with a new level, and at the
/// moments that begin a waiting one. What runs is handed to its owner.
/// </summary>
public sealed class LiveopsManager : IFeature, ILiteModeHandler, IDisposable
{
    private const float FetchIntervalDelaySec = 60f;
    private const string LEVEL = "Level";

    private readonly Client client;
    private readonly Player player;
    private readonly TriggerEventsManager triggers;
    private readonly LevelChange levels;
    private readonly MapManager map;
    private readonly BucketManager buckets;
    private readonly GameHost host;
    private readonly CancellationTokenSource untilDisposed = new();
    private readonly List<ILiveopsManager> made = [];

    private ILiveopsManager[] liveops = [];

    private TaskCompletionSource<bool>? FetchRunningEventsTask;

    public LiveopsManager(
        Client client, Player player, TriggerEventsManager triggers, LevelChange levels, MapManager map, BucketManager buckets,
        GameHost host)
    {
        this.client = client;
        this.player = player;
        this.triggers = triggers;
        this.levels = levels;
        this.map = map;
        this.buckets = buckets;
        this.host = host;
        triggers.OnActivation += EventTriggered;
        levels.OnLevelSaved += LevelChanged;
    }

    private bool IsDisposed => untilDisposed.IsCancellationRequested;

    /// <summary>Events register themselves here when they are created.</summary>
    public void AddManager(ILiveopsManager manager) => made.Add(manager);

    string IFeature.LoadPhase => "liveopsManager.Init";

    /// <summary>The start of the game waits for this, so that running events are there from the first moment.</summary>
    public Task Load()
    {
        liveops = Orders.Liveops.Sort(made);
        return player.IsInTutorial ? Task.CompletedTask : PullUserLiveopEvents(liveops, nameof(EventType.AppLoad));
    }

    public void OnSceneLoaded(Router router) => Poll(router.board).Forget("Asking for timed events");

    public void OnReturn()
    {
        DateTime serverTime = player.ServerTime;
        foreach (ILiveopsManager manager in liveops)
            manager.UpdateTimer(serverTime);
    }

    public Task EnterLiteMode() => Task.CompletedTask;

    /// <summary>Shows the events that have opened during lite mode.</summary>
    public Task ExitLiteMode()
    {
        foreach (ILiveopsManager manager in liveops.Where(manager => manager.IsEventActive))
            manager.Activate(activateFromTrigger: false);
        return PullMissing();
    }

    public void Dispose()
    {
        triggers.OnActivation -= EventTriggered;
        levels.OnLevelSaved -= LevelChanged;
        untilDisposed.Cancel();
    }

    /// <summary>Asks for the next phase after one is completed, if there is one.</summary>
    public async Task HandleEventPhaseCompleted(string liveopsID, EventType eventsType)
    {
        if (liveops.FirstOrDefault(known => known.LiveopsID == liveopsID) is not { IsConsecutive: true } manager)
            return;

        try
        {
            var reply = await client.FetchAndActivateLiveopsEvents([liveopsID], eventsType.ToString());
            if (reply.GetValueOrDefault(liveopsID) is { } entry)
                await manager.InitNextPhase(entry.ToConfig(player.GetLevel()), entry);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Report($"Failed to activate next phase for {liveopsID}", failure);
        }
    }

    /// <summary>Takes over the server's points, which may include those of calls whose answers were lost.</summary>
    /// <param name="isPresent">False when the answer comes too late, because it may include points that are still on their way.</param>
    public async Task CatchUp(Func<bool> isPresent)
    {
        ILiveopsManager[] running = [.. liveops.Where(manager => manager.IsEventActive)];
        var reply = await client.FetchAndActivateLiveopsEvents([.. running.Select(manager => manager.LiveopsID)], "");
        if (!isPresent())
            return;

        foreach (ILiveopsManager manager in running)
        {
            if (reply.GetValueOrDefault(manager.LiveopsID) is { } entry && entry.GetConfiguration() != null)
                await Take(entry, manager.LiveopsID, manager.CatchUp);
        }
    }

    private void EventTriggered(EventType eventsType) => Trigger(eventsType).Forget($"Asking for events that begin with {eventsType}");

    private async Task Trigger(EventType eventsType)
    {
        if (player.IsInTutorial)
            return;

        await WaitForPull();
        string name = eventsType.ToString();
        var properties = new Dictionary<string, object?>
        {
            [Currencies.COINS] = player.GetCoins(),
            [Currencies.GEMS] = player.GetGems(),
            [Currencies.STEPS] = player.GetSteps(),
            [LEVEL] = player.GetLevel()
        };
        ILiveopsManager[] begun = [.. liveops.Where(manager => !manager.IsEventActive && manager.TriggersArePropertiesMet(name, properties))];
        if (begun.Length > 0)
            ActivateLiveopEvents(await PullUserLiveopEvents(begun, name), activateFromTrigger: true);
    }

    private void LevelChanged() => ChangeLevel().Forget("Telling the events of the new level");

    private async Task ChangeLevel()
    {
        await WaitForPull();
        List<ILiveopsManager> found = await PullMissing();
        bool isUnlockBarActive = map.IsUnlockBarActive;
        foreach (ILiveopsManager manager in liveops.Except(found))
            manager.LevelChanged(isUnlockBarActive);
    }

    private async Task Poll(GamePlayManager board)
    {
        while (true)
        {
            await host.Clock.Delay(FetchIntervalDelaySec, untilDisposed.Token);

            // The server has already counted the running turn. An event that began now would count it a second time, only in the game.
            await host.Clock.WaitWhile(() => !board.IsBetweenTurns, untilDisposed.Token);

            if (player.IsInTutorial || player.IsInLiteMode)
                continue;

            await WaitForPull();
            await PullMissing();
        }
    }

    /// <summary>Ends with the running request, when its records have been taken over.</summary>
    public Task WaitForPull() => FetchRunningEventsTask?.Task ?? Task.CompletedTask;

    /// <summary>Asks for all events that don't run yet, and starts those that have arrived.</summary>
    internal async Task<List<ILiveopsManager>> PullMissing()
    {
        ILiveopsManager[] missing = [.. liveops.Where(manager => !manager.IsConfigFetched)];
        if (missing.Length == 0)
            return [];

        List<ILiveopsManager> found = await PullUserLiveopEvents(missing, "");
        if (!player.IsInLiteMode)
            ActivateLiveopEvents(found, activateFromTrigger: false);
        return found;
    }

    /// <summary>Never fails: events without an answer are asked for again.</summary>
    private async Task<List<ILiveopsManager>> PullUserLiveopEvents(IReadOnlyList<ILiveopsManager> asked, string trigger)
    {
        // Each request completes its own task, even when the next request has begun meanwhile.
        var pull = FetchRunningEventsTask = new TaskCompletionSource<bool>();
        foreach (ILiveopsManager manager in asked)
            manager.FetchTask = pull;

        try
        {
            var reply = await client.FetchAndActivateLiveopsEvents([.. asked.Select(manager => manager.LiveopsID)], trigger);
            return IsDisposed ? [] : await Hand(reply);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Note($"FetchAndActivateLiveopsEvents throw exception {failure.Message}");
            return [];
        }
        finally
        {
            pull.TrySetResult(true);
        }
    }

    /// <summary>Hands the answers to the events' managers, and returns the managers that got one.</summary>
    private async Task<List<ILiveopsManager>> Hand(Dictionary<string, UserLiveopEvent?> reply)
    {
        var found = new List<ILiveopsManager>();
        var started = new List<Task>();
        foreach (ILiveopsManager manager in liveops)
        {
            if (reply.GetValueOrDefault(manager.LiveopsID) is not { } entry || entry.GetConfiguration() == null)
                continue;

            found.Add(manager);
            started.Add(Take(entry, manager.LiveopsID, manager.Init));
        }

        await Task.WhenAll(started);
        return found;
    }

    /// <summary>An event that can't be read must not keep the others from starting.</summary>
    private async Task Take(UserLiveopEvent entry, string liveopsId, Func<LiveopsConfig, UserLiveopEvent, Task> take)
    {
        try
        {
            await take(entry.ToConfig(player.GetLevel()), entry);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Report($"Reading the event {liveopsId}", failure);
            LiveopsEventHandler.SendErrorEvent("pull_user_liveop_events_error", liveopsId, failure.Message);
        }
    }

    private void ActivateLiveopEvents(List<ILiveopsManager> found, bool activateFromTrigger)
    {
        ILiveopsManager[] begun = [.. found.Where(manager => manager.IsEventActive)];
        foreach (ILiveopsManager manager in begun)
            manager.Activate(activateFromTrigger);

        // The treasures of events that have just begun lie on the very next pillars.
        if (begun.Length > 0)
            buckets.Reset().Forget("Putting the treasures of new events on pillars");
    }
}
