namespace Kestrane.Rules;

/// <summary>The ids of outcomes on pillars, shared by game and server. Treasures have the ids of the catalog.</summary>
public static class OutcomeIds
{
    /// <summary>Revealed whenever the outcome that was meant is late, switched off or replaced.</summary>
    public const string DEFAULT = "empty_collectable";

    public const string ATTACK = "Attack", STEAL = "Steal";

    /// <summary>The id that a turn reports when its raid followed a script.</summary>
    public static string Scripted(string raid) => $"script_mode_{raid.ToLowerInvariant()}_collectable";

    public static bool IsRaid(string id) => id is ATTACK or STEAL;
}
