namespace Kestrane.Server;

/// <summary>What the game asks about buried treasures.</summary>
internal sealed class TreasureCalls(Every<TreasureEvent> events)
{
    /// <summary>Of the one that runs: everything is found. Who isn't told with the event itself asks here.</summary>
    [Procedure("IsFortuneChaseComplete")]
    public bool IsComplete(PlayerSession player) => events.Select(known => known.IsComplete(player)).FirstOrDefault(answer => answer != null) == true;
}
