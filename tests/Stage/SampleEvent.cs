using Kestrane.Server;

namespace Kestrane.Stage;

/// <summary>The server's side of a timed event that is in no calendar but those of tests.</summary>
internal sealed class SampleEvent(EventFrame frame) : TimedEvent(frame, "Parade", "gae/event")
{
    protected override bool Describe(Pull pull, EventRun run, EventEntry entry) => true;
}
