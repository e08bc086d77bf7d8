namespace Kestrane.Tolvik;

/// <summary>How the target of an attack was chosen. Sent as numbers.</summary>
public enum AttackSource
{
    /// <summary>By the server, for a pillar.</summary>
    matchmaking,
    friend,
    revenge,

    /// <summary>By the server, because the one before couldn't be attacked.</summary>
    refrash
}
