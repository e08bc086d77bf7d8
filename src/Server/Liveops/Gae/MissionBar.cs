namespace Kestrane.Server;

/// <summary>The mission bar of the main board: treasures and raids bring points, and points bring prizes.</summary>
internal abstract class MissionBar(EventFrame frame, string id, string content) : TimedEvent(frame, id, content)
{
    protected override bool Describe(Pull pull, EventRun run, EventEntry entry)
    {
        entry.GaeScore = Read<Progress>(pull.Player, run)?.Points ?? 0;
        return true;
    }

    /// <param name="Points">All of this run.</param>
    internal sealed record Progress(int Points);
}
