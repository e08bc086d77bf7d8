namespace Kestrane.Tarnhold;

/// <summary>
/// The one road of everything that the game reports about itself. An event is a flat map of texts with at least
/// "table" and "event". Until the game has started, events go nowhere.
/// </summary>
public sealed class EventsManager : IDisposable
{
    // Like the game itself one per thread: tests play several at once.
    [ThreadStatic]
    private static EventsManager? instance;

    public static EventsManager Instance => instance ??= new EventsManager();

    /// <summary>Sends it with the next batch.</summary>
    public void SendEvent(Dictionary<string, string> payload)
    {
    }

    /// <summary>Sends it at once, with everything that waits.</summary>
    public void SendEventNow(Dictionary<string, string> payload)
    {
    }

    /// <summary>Ends when everything that waits was sent, or given up.</summary>
    public Task SendBatchedEventsNow() => Task.CompletedTask;

    /// <summary>Sends it at once with nothing in it that tells who the player is.</summary>
    public Task SendEventWithoutPiiNow(Dictionary<string, string> payload) => Task.CompletedTask;

    public void Dispose()
    {
    }
}
