namespace Jorn.Metronome;

/// <summary>The metronome of the whole program. What is published before a real one is there waits for it.</summary>
public static class MetronomeManager
{
    private const int HISTORY_LIMIT = 1000;

    public static IMetronome Instance { get; private set; } = new HistoryEventsMetronome(HISTORY_LIMIT);

    public static void Publish(IMetronomeEvent e) => Instance.Publish(e);

    /// <summary>
    /// HTTP calls are published here too: a metronome that sends its events over HTTP belongs behind a
    /// <see cref="BlackListDecorator"/> without them, or each upload makes the next.
    /// </summary>
    public static void Init(IMetronome metronome)
    {
        var history = Instance as HistoryEventsMetronome;
        Instance = metronome;
        foreach (IMetronomeEvent e in history?.GetStoredEvents() ?? [])
            Publish(e);
    }
}
