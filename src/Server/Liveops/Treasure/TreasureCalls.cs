namespace Kestrane.Server;

/// <summary>Answers the game's calls about events with buried treasures.</summary>
internal sealed class TreasureCalls(Every<TreasureEvent> events)
{
    /// <summary>Whether the player has found everything in the running event. The game asks for it if the event's entry doesn't contain it.</summary>
    [Procedure("IsFortuneChaseComplete")]
    public bool IsComplete(PlayerSession player) => events.Select(known => known.IsComplete(player)).FirstOrDefault(answer => answer != null) == true;
}
