namespace Kestrane.Tolvik;

/// <summary>What a shot has come to. The server answers with these numbers.</summary>
public enum AttackState
{
    /// <summary>Nobody has shot yet.</summary>
    JoinMatch = 0,
    HitIslandItem = 1,
    HitShield = 2,

    /// <summary>Their island is complete now: it takes another target.</summary>
    MatchRefresh = 3,
    EndMatch = 4,

    /// <summary>Somebody else has broken that building: the same target has to be looked at anew.</summary>
    MatchRefreshToSpecific = 5,

    /// <summary>Nothing is left to be broken: it takes another target.</summary>
    MatchRefreshNoItems = 6
}
