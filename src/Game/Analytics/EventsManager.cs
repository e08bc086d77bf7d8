using System.Globalization;
using Jorn.Threading;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Sends all analytics events. An event is a flat map of texts with at least "table" and "event". Events go out in batches; a batch that fails three
/// times is dropped. Before <see cref="Initialize"/>, nothing is sent.
/// </summary>
public sealed class EventsManager : IDisposable
{
    private const int BATCH_SIZE = 50;
    private const int MAX_ATTEMPTS = 3;

    /// <summary>A start has far fewer events. The limit keeps a long time without a server from filling the memory.</summary>
    private const int MOST_ANONYMOUS = 200;

    private static readonly TimeSpan flushInterval = TimeSpan.FromSeconds(10);
    private static readonly TimeSpan retryDelay = TimeSpan.FromSeconds(5);

    // One per thread, like the game itself: tests run several games at once.
    [ThreadStatic]
    private static EventsManager? instance;

    private readonly List<Dictionary<string, string>> batch = [];

    /// <summary>Events that wait for a login, so that the server can tell which player they belong to.</summary>
    private readonly List<Dictionary<string, string>> anonymous = [];

    private Sender? sender;

    private EventsManager()
    {
    }

    public static EventsManager Instance => instance ??= new EventsManager();

    /// <summary>Raised for each event before metadata is added. For tests.</summary>
    internal event Action<IReadOnlyDictionary<string, string>>? OnEvent;

    public void Initialize(Client client, Player player, GameHost game)
    {
        Dispose();

        SynchronizationContext? gameThread = SynchronizationContext.Current;
        ITimer timer = game.Clock.Provider.CreateTimer(_ => gameThread?.Post(_ => Flush(), null), null,
            flushInterval, flushInterval);
        sender = new Sender(client, player, game, new EventMetadata(player, game), timer, new CancellationTokenSource());
    }

    /// <summary>Sends the event with the next batch.</summary>
    public void SendEvent(Dictionary<string, string> payload)
    {
        OnEvent?.Invoke(payload);

        if (sender == null)
            return;

        Add(payload);
    }

    /// <summary>Sends the event at once, with all that are waiting.</summary>
    public void SendEventNow(Dictionary<string, string> payload)
    {
        SendEvent(payload);
        SendBatch().Forget("Sending events");
    }

    /// <summary>Completes when all waiting events are sent or dropped.</summary>
    public Task SendBatchedEventsNow() => SendBatch();

    /// <summary>Sends the event at once, without data that identifies the player.</summary>
    public async Task SendEventWithoutPiiNow(Dictionary<string, string> payload)
    {
        OnEvent?.Invoke(payload);

        if (sender is { } current)
            await Upload(current, data => current.Client.AnonymousEvent(data), [current.Metadata.WithoutPii(payload)]);
    }

    /// <summary>Events that are still waiting are sent by the next game on this thread.</summary>
    public void Dispose()
    {
        sender?.Timer.Dispose();
        sender?.Disposal.Cancel();
        sender = null;
    }

    private void Flush()
    {
        if (sender == null)
            return;

        Dictionary<string, string>[] waiting = [.. anonymous];
        anonymous.Clear();

        foreach (Dictionary<string, string> payload in waiting)
            Add(payload);

        SendBatch().Forget("Sending events");
    }

    private void Add(Dictionary<string, string> payload)
    {
        Dictionary<string, string> complete = sender!.Metadata.AddTo(payload);
        Player player = sender.Player;

        if (!player.userAccountInfo.TryGetValue("PlayFabId", out string? userId) ||
            !player.userAccountInfo.TryGetValue("Created", out string? created))
        {
            if (anonymous.Count < MOST_ANONYMOUS)
                anonymous.Add(complete);
            return;
        }

        complete["event_id"] = (batch.Count + 1).ToString(CultureInfo.InvariantCulture);
        complete["user_id"] = userId;

        if (player.Level > 0)
            complete["island"] = player.Level.ToString(CultureInfo.InvariantCulture);

        complete["session_count"] = player.GetStatisticForAnalytics("Sessions");
        complete["date_created"] = created;
        complete["step_count"] = player.GetStatisticForAnalytics("steps");
        batch.Add(complete);
        if (batch.Count == BATCH_SIZE)
            SendBatch().Forget("Sending events");
    }

    private async Task SendBatch()
    {
        // The last game may have left events, which wait for this one's login.
        if (sender is not { Client.session: not null } current || batch.Count == 0)
            return;

        Dictionary<string, string>[] events = [.. batch];
        batch.Clear();
        string name = Dates.GetAnalyticsTimestamp(current.Game.Clock.Provider.GetUtcNow().UtcDateTime);
        await Upload(current, data => current.Client.Event(name, data), events);
    }

    private static async Task Upload(Sender sender, Func<IReadOnlyList<Dictionary<string, string>>, Task> upload,
        IReadOnlyList<Dictionary<string, string>> events)
    {
        if (sender.Disposal.IsCancellationRequested)
            return;

        try
        {
            await Retries.Run(async () =>
            {
                await upload(events);
                return true;
            }, (retry, _) => retry + 1 < MAX_ATTEMPTS,
                retry => Task.Delay(retryDelay * (retry + 1), sender.Game.Clock.Provider, sender.Disposal.Token), onSameThread: true);
        }
        catch (Exception failure) when (!sender.Disposal.IsCancellationRequested)
        {
            // Only the message: formatting the stack trace takes longer than a frame.
            sender.Game.Report($"exception sending events to the server: {failure.Message}");
        }
    }

    private sealed record Sender(Client Client, Player Player, GameHost Game, EventMetadata Metadata, ITimer Timer,
        CancellationTokenSource Disposal);
}
