namespace Kestrane.Server;

/// <summary>Counts points for raids, as bars and tournaments do. Every class that implements it is found and asked.</summary>
internal interface IRaidCounter
{
    /// <summary>Where the game looks for the prizes: "gae", "tournament_a" or "tournament_b".</summary>
    string Slot { get; }

    /// <summary>Pays what the raid's points reach, or answers null while the player doesn't take part.</summary>
    /// <param name="source">"attack", "attack_blocked", "steal" or "perfect_steal".</param>
    RaidReward? Count(PlayerSession player, string source, int bet);
}
