namespace Kestrane.Server;

/// <summary>Counts points for raids, for bars and contests. Every class that implements it is found and asked.</summary>
internal interface IRaidCounter
{
    /// <summary>The field of the answer in which the game reads the prizes: "gae", "tournament_a" or "tournament_b".</summary>
    string Slot { get; }

    /// <summary>Adds the raid's points, and pays the prizes that they reach. Returns null if the player doesn't take part.</summary>
    /// <param name="source">"attack", "attack_blocked", "steal" or "perfect_steal".</param>
    RaidReward? Count(PlayerSession player, string source, int bet);
}
