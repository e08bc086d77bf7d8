namespace Kestrane.Tolvik;

/// <summary>The result of a shot, with the numbers that the server sends.</summary>
public enum AttackState
{
    /// <summary>There was no shot yet.</summary>
    JoinMatch = 0,
    HitIslandItem = 1,
    HitShield = 2,

    /// <summary>The opponent has completed the island meanwhile, so another target is needed.</summary>
    MatchRefresh = 3,
    EndMatch = 4,

    /// <summary>Another player has broken that building meanwhile, so the same opponent's island has to be loaded again.</summary>
    MatchRefreshToSpecific = 5,

    /// <summary>All buildings are broken, so another target is needed.</summary>
    MatchRefreshNoItems = 6
}
