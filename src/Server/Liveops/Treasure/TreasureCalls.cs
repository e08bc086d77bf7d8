namespace Kestrane.Server;

/// <summary>What the game asks about buried treasures.</summary>
internal sealed class TreasureCalls(Every<TreasureEvent> events)
{
    /// <summary>Whether the player has found everything in the running event. The game asks for it when the event's entry doesn't say so.</summary>
    [Procedure("IsFortuneChaseComplete")]
    public bool IsComplete(PlayerSession player) => events.Select(known => known.IsComplete(player)).FirstOrDefault(answer => answer != null) == true;
}
