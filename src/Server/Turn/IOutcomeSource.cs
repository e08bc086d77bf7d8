namespace Kestrane.Server;

/// <summary>Adds a feature's treasures and raids to pillars that would be empty. Every class that implements it is found and asked.</summary>
internal interface IOutcomeSource
{
    /// <summary>
    /// Returns how many of forty pillars reveal each outcome to this player now; 0.5 means one in every second pack. The result is empty
    /// while the feature isn't open to the player.
    /// </summary>
    IReadOnlyDictionary<string, double> OnPillars(PlayerSession player);
}
