namespace Kestrane.Server;

/// <summary>Puts a feature's treasures and raids on pillars, in place of empty ones. Every class that implements it is found and asked.</summary>
internal interface IOutcomeSource
{
    /// <summary>
    /// Of forty pillars, how many reveal each outcome to this player now; half a one lies in every second pack. Nothing while
    /// the feature isn't open to the player.
    /// </summary>
    IReadOnlyDictionary<string, double> OnPillars(PlayerSession player);
}
