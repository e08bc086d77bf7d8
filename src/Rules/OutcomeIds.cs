namespace Kestrane.Rules;

/// <summary>What a pillar can reveal, by the names that game and server exchange. Treasures have the names of the catalog.</summary>
public static class OutcomeIds
{
    /// <summary>Revealed whenever the outcome that was meant is late, switched off or replaced.</summary>
    public const string DEFAULT = "empty_collectable";

    public const string ATTACK = "Attack", STEAL = "Steal";

    /// <summary>What a turn is told to have revealed when a raid followed a script.</summary>
    public static string Scripted(string raid) => $"script_mode_{raid.ToLowerInvariant()}_collectable";

    public static bool IsRaid(string id) => id is ATTACK or STEAL;
}
