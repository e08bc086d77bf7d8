namespace Kestrane.Rules;

/// <summary>The ids of outcomes on pillars, shared by game and server. Treasures have their ids from the catalog.</summary>
public static class OutcomeIds
{
    /// <summary>The outcome of a pillar without any other, also if the planned one isn't available.</summary>
    public const string DEFAULT = "empty_collectable";

    public const string ATTACK = "Attack", STEAL = "Steal";

    /// <summary>Returns the id that a turn reports for a raid of a tutorial.</summary>
    public static string Scripted(string raid) => $"script_mode_{raid.ToLowerInvariant()}_collectable";

    public static bool IsRaid(string id) => id is ATTACK or STEAL;
}
