/*
 * Keeps reports in a queue in order of arrival, and drops the oldest to make room once the limit
 * is reached.
 */
using System.Collections.Concurrent;

namespace Jorn.Metronome;

/// <summary>Stores the latest reports.</summary>
internal sealed class HistoryEventsMetronome(int limit) : IMetronome
{
    private readonly ConcurrentQueue<IMetronomeEvent> events = [];

    public void Publish(IMetronomeEvent e)
    {
        if (events.Count >= limit)
            events.TryDequeue(out _);
        events.Enqueue(e);
    }

    /// <summary>
    /// Copies the queue, so reports that arrive later don't change the result.
    /// </summary>
    public IReadOnlyCollection<IMetronomeEvent> GetStoredEvents() => [.. events];
}
