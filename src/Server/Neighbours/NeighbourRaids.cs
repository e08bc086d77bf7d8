using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>
/// Lets neighbours raid players, both during their visits and while they are away. Raids during an absence are applied at the login, before
/// the game reads the island.
/// </summary>
internal sealed class NeighbourRaids(Content content, Neighbours neighbours, Hardships hardships, TimeProvider clock) : ILoginStep, IActionListener
{
    private const string DOCUMENT = "neighbour_raids";

    /// <summary>The number of turns between two raids, which take about forty minutes.</summary>
    private const int TURNS_BETWEEN = 300;

    /// <summary>The level of the first raid. It comes soon after the player has reached the level, and shows them the use of shields.</summary>
    private const int FIRST_LEVEL = 3;

    private static readonly TimeSpan beforeFirst = TimeSpan.FromMinutes(1);

    private readonly PeaceFile peace = content.Get<PeaceFile>("peace").Checked();
    private readonly int levelsAway = content.Get<RaidsFile>("raids").LevelsAway;

    public void OnLogin(PlayerSession player, IDictionary<string, string> variables)
    {
        DateTimeOffset now = clock.GetUtcNow();
        for (int visit = 1; visit <= peace.PerAbsence; visit++)
        {
            DateTimeOffset at = player.LastSeen.AddHours(visit * peace.HoursBetween);
            if (at <= now)
                Come(player, at, isHere: false);
        }
    }

    public void OnAction(PlayerSession player, PlayerAction action)
    {
        DateTimeOffset now = clock.GetUtcNow();
        if (action is IslandCompleted { Level: FIRST_LEVEL - 1 })
            player.Write(DOCUMENT, new Past(0, First: now + beforeFirst));
        if (action is not TurnPlayed)
            return;

        Past past = player.Read<Past>(DOCUMENT) ?? new Past(0);
        long turns = player.Statistics["steps"];
        if (player.Level == FIRST_LEVEL && past.First is { } first && now >= first && player.Balances[Currencies.SHIELDS] > 0
            && !LiteMode.IsOn(player) && neighbours.Find(peace.FirstRaider) is { } raider)
        {
            hardships.Attack(player, RaiderOf(raider, player), "", now);
            player.Write(DOCUMENT, past with { First = null });
        }
        else if (turns >= past.Turns + TURNS_BETWEEN && Come(player, now, isHere: true))
        {
            player.Write(DOCUMENT, past with { Turns = turns });
        }
    }

    private bool Come(PlayerSession player, DateTimeOffset at, bool isHere)
    {
        Random luck = player.Luck(DOCUMENT);
        string[] raids = luck.Next(2) == 0 ? [OutcomeIds.ATTACK, OutcomeIds.STEAL] : [OutcomeIds.STEAL, OutcomeIds.ATTACK];
        Neighbour[] near = [.. neighbours.Near(player.Level, levelsAway)];
        if (near.Length == 0 || Array.Find(raids, raid => hardships.MayCome(player, raid, at, isHere)) is not { } raid)
            return false;

        Raider raider = RaiderOf(near[luck.Next(near.Length)], player);
        if (raid == OutcomeIds.ATTACK)
            hardships.Attack(player, raider, hardships.Weakest(player)!, at);
        else
            hardships.Rob(player, raider, at);
        return true;
    }

    private static Raider RaiderOf(Neighbour neighbour, PlayerSession player) =>
        new(neighbour.Id, neighbour.NameFor(player), neighbour.Avatar);

    /// <param name="Turns">The number of the player's turns at the last raid.</param>
    /// <param name="First">The earliest time of the first raid, which shows the player the use of shields.</param>
    internal sealed record Past(long Turns, DateTimeOffset? First = null);
}
