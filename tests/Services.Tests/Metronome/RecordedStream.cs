/*
 * Keeps sent events in call order so tests can read them.
 */
using Jorn.Events;

namespace Kestrane.Services.Tests;

internal sealed class RecordedStream : IEventStream
{
    public List<Event> Events { get; } = [];

    public void SendAsync(Event e) => Events.Add(e);

    public void Flush()
    {
    }
}
