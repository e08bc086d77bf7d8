namespace Kestrane.Rules;

public static class BoosterTickets
{
    public const string ANY = "GameBoosterTicket";

    /// <summary>The classes of tickets that start a booster. Some are for one booster only.</summary>
    public static readonly IReadOnlyList<string> Kinds = [ANY, "BetManiaTicket", "StealCrazeTicket", "IslandBoomTicket"];
}
