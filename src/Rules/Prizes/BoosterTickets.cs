namespace Kestrane.Rules;

public static class BoosterTickets
{
    public const string ANY = "GameBoosterTicket";

    /// <summary>What tickets call themselves that bring a booster. Some name the one that it is.</summary>
    public static readonly IReadOnlyList<string> KINDS = [ANY, "BetManiaTicket", "StealCrazeTicket", "IslandBoomTicket"];
}
