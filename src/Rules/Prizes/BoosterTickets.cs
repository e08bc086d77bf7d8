namespace Kestrane.Rules;

public static class BoosterTickets
{
    public const string ANY = "GameBoosterTicket";

    /// <summary>The kinds of tickets that bring a booster. Some name their booster.</summary>
    public static readonly IReadOnlyList<string> KINDS = [ANY, "BetManiaTicket", "StealCrazeTicket", "IslandBoomTicket"];
}
