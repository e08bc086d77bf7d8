namespace Jorn.Metronome;

/// <summary>The metronome of the whole program. Reports are stored until <see cref="Init"/> sets one, and then passed to it.</summary>
public static class MetronomeManager
{
    private const int HISTORY_LIMIT = 1000;

    public static IMetronome Instance { get; private set; } = new HistoryEventsMetronome(HISTORY_LIMIT);

    public static void Publish(IMetronomeEvent e) => Instance.Publish(e);

    /// <summary>
    /// Sets the metronome. HTTP calls are reported too, so a metronome that sends its events over HTTP needs a
    /// <see cref="BlackListDecorator"/> for them. Otherwise, each upload would cause the next one.
    /// </summary>
    public static void Init(IMetronome metronome)
    {
        var history = Instance as HistoryEventsMetronome;
        Instance = metronome;
        foreach (IMetronomeEvent e in history?.GetStoredEvents() ?? [])
            Publish(e);
    }
}
