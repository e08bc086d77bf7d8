namespace Kestrane.Tolvik;

/// <summary>How the target of an attack was chosen. Sent as numbers.</summary>
public enum AttackSource
{
    /// <summary>The server chose the target, for a pillar.</summary>
    matchmaking,
    friend,
    revenge,

    /// <summary>The server chose the target, because the one before couldn't be attacked.</summary>
    refrash
}
