using System.Globalization;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// The one road of everything that the game reports about itself. An event is a flat map of texts with at least "table" and
/// "event". Events go out in batches, as well as it can be done: what the server doesn't take in three attempts is gone.
/// Before <see cref="Initialize"/> they go nowhere.
/// </summary>
public sealed class EventsManager : IDisposable
{
    private const int BATCH_SIZE = 50;
    private const int MAX_ATTEMPTS = 3;

    /// <summary>Far more than a start has to say. A night without a server would go on and on.</summary>
    private const int MOST_ANONYMOUS = 200;

    private static readonly TimeSpan FLUSH_INTERVAL = TimeSpan.FromSeconds(10);
    private static readonly TimeSpan RETRY_DELAY = TimeSpan.FromSeconds(5);

    // Like the game itself one per thread: tests play several at once.
    [ThreadStatic]
    private static EventsManager? instance;

    private readonly List<Dictionary<string, string>> batch = [];

    /// <summary>Wait for a login, without which nobody could tell whose they are.</summary>
    private readonly List<Dictionary<string, string>> anonymous = [];

    private Sender? sender;

    private EventsManager()
    {
    }

    public static EventsManager Instance => instance ??= new EventsManager();

    /// <summary>Each event as it was sent, before anything is added. For tests.</summary>
    internal event Action<IReadOnlyDictionary<string, string>>? OnEvent;

    public void Initialize(Client client, Player player, GameHost game)
    {
        Dispose();

        SynchronizationContext? gameThread = SynchronizationContext.Current;
        ITimer timer = game.Clock.Provider.CreateTimer(_ => gameThread?.Post(_ => Flush(), null), null,
            FLUSH_INTERVAL, FLUSH_INTERVAL);
        sender = new Sender(client, player, game, new EventMetadata(player, game), timer, new CancellationTokenSource());
    }

    /// <summary>Sends it with the next batch.</summary>
    public void SendEvent(Dictionary<string, string> payload)
    {
        OnEvent?.Invoke(payload);

        if (sender == null)
            return;

        Add(payload);
    }

    /// <summary>Sends it at once, with everything that waits.</summary>
    public void SendEventNow(Dictionary<string, string> payload)
    {
        SendEvent(payload);
        SendBatch().Forget("Sending events");
    }

    /// <summary>Ends when everything that waits was sent, or given up.</summary>
    public Task SendBatchedEventsNow() => SendBatch();

    /// <summary>Sends it at once with nothing in it that tells who the player is.</summary>
    public async Task SendEventWithoutPiiNow(Dictionary<string, string> payload)
    {
        OnEvent?.Invoke(payload);

        if (sender is { } current)
            await Upload(current, data => current.Client.AnonymousEvent(data), [current.Metadata.WithoutPii(payload)]);
    }

    /// <summary>What waits stays, and is sent by the next game on this thread.</summary>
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
        if (sender is not { } current || batch.Count == 0)
            return;

        Dictionary<string, string>[] events = [.. batch];
        batch.Clear();
        string name = Dates.GetAnalyticsTimestamp(current.Game.Clock.Provider.GetUtcNow().UtcDateTime);
        await Upload(current, data => current.Client.Event(name, data), events);
    }

    private static async Task Upload(Sender sender, Func<IReadOnlyList<Dictionary<string, string>>, Task> upload,
        IReadOnlyList<Dictionary<string, string>> events)
    {
        for (int attempt = 1; !sender.Disposal.IsCancellationRequested; attempt++)
        {
            try
            {
                await upload(events);
                return;
            }
            catch (Exception failure) when (attempt == MAX_ATTEMPTS)
            {
                // Without the failure's whole road, whose description alone takes longer than a frame may.
                sender.Game.Report($"exception sending events to the server: {failure.Message}");
                return;
            }
            catch (Exception)
            {
                // Tried again below; the last failure is the one that is reported.
            }

            await Task.Delay(RETRY_DELAY * attempt, sender.Game.Clock.Provider, sender.Disposal.Token);
        }
    }

    private sealed record Sender(Client Client, Player Player, GameHost Game, EventMetadata Metadata, ITimer Timer,
        CancellationTokenSource Disposal);
}
