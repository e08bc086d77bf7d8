using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>
/// Plays raids, and pays their coins. Each turn that reveals a raid pays for one, at the turn's bet, whatever the game reports. A raid
/// without such a turn can be played, but pays nothing.
/// </summary>
internal sealed class RaidMatches(Targets targets, OwnedCharacters characters, Actions actions, Every<IRaidCounter> counters)
    : IMatchHost, IActionListener, ILoginStep
{
    private const long SHOT = 1, CLOSE = 4;

    /// <summary>The codes of an attack's results, as the game reads them.</summary>
    private const long HIT = 1, BLOCKED = 2, ISLAND_GONE = 3, ALREADY_BROKEN = 5, NOTHING_LEFT = 6;

    public object? Join(PlayerSession player, string match) => FoundRaid.Find(player, match) is { Opened: not null } ? new { } : null;

    public MatchReply? Handle(PlayerSession player, string match, MatchRequest request)
    {
        if (FoundRaid.Find(player, match) is not { Opened: not null } found)
            return null;

        RaidEnd end = (found, request.Operation) switch
        {
            ({ Raid: OutcomeIds.ATTACK }, CLOSE) => new RaidEnd(CLOSE, RaidRewards.None),
            ({ End: { } known }, SHOT or CLOSE) => known,
            ({ Raid: OutcomeIds.ATTACK }, SHOT) => Shoot(player, match, found, request.Read<string>("attackedItem"), ReadBet(request)),
            ({ Raid: OutcomeIds.STEAL }, CLOSE) => Finish(player, match, found, ReadBet(request), ReadOpened(request)),
            _ => throw Refusal.Invalid("Raids have no such operation"),
        };
        return new MatchReply(end.Operation, end.Rewards);
    }

    /// <summary>Ends a steal whose match the game has lost. The player keeps the coins of the boxes that they had opened.</summary>
    [Procedure("EndSteal")]
    public void EndSteal(PlayerSession player, OpenedBoxes opened)
    {
        if (RaidTicket.Of(player)?.Match is not { } match)
            return;

        // If the game couldn't read the id of its match, it sends an unknown one. No box was opened then.
        if (FoundRaid.Find(player, opened.Match) == null)
            opened = new OpenedBoxes(match, 0);
        if (match == opened.Match)
            Settle(player, opened: opened);
    }

    /// <summary>Pays a steal whose end wasn't reported, before the next turn. The answer tells the game to read its balances again.</summary>
    public void OnAction(PlayerSession player, PlayerAction action)
    {
        if (action is not TurnPlayed turn)
            return;

        if (Settle(player) > 0)
            turn.Reply["is_raid_settled"] = true;
        if (turn is not { Found: { } found, Bet: > 0 } || !OutcomeIds.IsRaid(found))
            return;

        RaidTicket.Replace(player, new RaidTicket(found, turn.Bet));
        player.Statistics[found == OutcomeIds.ATTACK ? "attack_count" : "steal_count"]++;
    }

    /// <summary>
    /// Pays an interrupted raid, because the game starts on the board after a login. For a steal, the player gets the coins of the boxes that
    /// they had opened; any other raid is paid as if it had been played.
    /// </summary>
    public void OnLogin(PlayerSession player, IDictionary<string, string> variables)
    {
        OpenedBoxes? opened = OpenedBoxes.Read(variables.TryGetValue(OpenedBoxes.VARIABLE, out string? text) ? text : null);
        variables.Remove(OpenedBoxes.VARIABLE);
        Settle(player, isCutOff: true, opened);
    }

    /// <summary>Pays the raid that the last turn has brought, if it wasn't played to its end. Returns the number of coins.</summary>
    private long Settle(PlayerSession player, bool isCutOff = false, OpenedBoxes? opened = null)
    {
        if (RaidTicket.Of(player) is not { } ticket)
            return 0;

        long paid = 0;
        string? match = ticket.Match ?? (isCutOff ? FindNext(player, ticket.Raid) : null);
        if (match != null && (isCutOff || ticket.Raid == OutcomeIds.STEAL) && FoundRaid.Find(player, match) is { End: null } found)
        {
            // Without a match, the player can't have opened a box.
            int boxes = ticket.Match == null ? 0 : opened?.Match == match ? opened.Count : found.Boxes.Count + 1;
            (long operation, int coins) = found.Raid == OutcomeIds.STEAL ? (CLOSE, found.LootOf(boxes))
                : targets.Find(player, found.Opponent) is { HasShield: true } ? (BLOCKED, found.Least) : (HIT, found.Best);

            // The game hasn't counted points for this raid and wouldn't show their prizes, so only the coins are paid.
            paid = Pay(player, found, coins, ticket.Bet);
            if (isCutOff && paid > 0)
            {
                WaitingPrizes.Add(player, new WaitingPrize($"{WaitingSources.RAID}_{match}", WaitingSources.RAID, player.Level, new PrizeBundle
                {
                    virtual_currencies = new() { [Currencies.COINS] = (uint)Math.Min(paid, uint.MaxValue) },
                }));
            }

            FoundRaid.Write(player, match, found with { End = new RaidEnd(operation, RaidRewards.None) });
        }

        RaidTicket.Replace(player, null);
        return paid;
    }

    /// <summary>Returns the raid that the game would have opened next.</summary>
    private static string? FindNext(PlayerSession player, string raid) => FoundRaid.All(player)
        .Where(entry => entry.Value.Raid == raid && entry.Value.End == null).OrderBy(entry => entry.Value.Handed).FirstOrDefault().Key;

    private RaidEnd Shoot(PlayerSession player, string match, FoundRaid found, string building, int bet)
    {
        ITarget? target = targets.Find(player, found.Opponent);
        if (target == null || target.Level != found.Level)
            return new RaidEnd(ISLAND_GONE, RaidRewards.None);

        List<BuildingReply> buildings = target.Buildings;
        if (!target.IsOpen(OutcomeIds.ATTACK) || !buildings.Exists(Stands))
            return new RaidEnd(NOTHING_LEFT, RaidRewards.None);
        if (!buildings.Exists(known => known.Id == building && Stands(known)))
            return new RaidEnd(ALREADY_BROKEN, RaidRewards.None);

        bool isBlocked = target.HasShield;
        bet = Redeem(player, OutcomeIds.ATTACK, bet);
        if (bet > 0)
            target.Attack(Raider.Of(player, characters), building);
        return End(
            player, match, found, isBlocked ? BLOCKED : HIT, isBlocked ? found.Least : found.Best, bet, isBlocked ? "attack_blocked" : "attack");
    }

    /// <param name="opened">The number of boxes that were opened before the player left; null if all were.</param>
    private RaidEnd Finish(PlayerSession player, string match, FoundRaid found, int bet, int? opened)
    {
        // Without a turn, the raid isn't used up. Otherwise players could skip raids until a better one comes.
        if (RaidTicket.Of(player)?.Match != match)
            return new RaidEnd(CLOSE, RaidRewards.None);

        bet = Redeem(player, OutcomeIds.STEAL, bet);
        int boxes = opened ?? found.Boxes.Count + 1;
        targets.Find(player, found.Opponent)?.Rob(Raider.Of(player, characters), WorthOf(found, found.LootOf(boxes), bet));
        return End(player, match, found, CLOSE, found.LootOf(boxes), bet, found.IsPerfect(boxes) ? "perfect_steal" : "steal");
    }

    private RaidEnd End(PlayerSession player, string match, FoundRaid found, long operation, int coins, int bet, string source)
    {
        RaidRewards rewards = RaidRewards.None;
        if (bet > 0)
        {
            Pay(player, found, coins, bet);
            rewards = new RaidRewards(Count("gae"), Count("tournament_a"), Count("tournament_b"), IsCounted: true);
            actions.Tell(player, new Raided(found.Raid, bet));
        }

        var end = new RaidEnd(operation, rewards);
        FoundRaid.Write(player, match, found with { End = end });
        return end;

        RaidReward Count(string slot) =>
            counters.Where(counter => counter.Slot == slot).Select(counter => counter.Count(player, source, bet))
                .FirstOrDefault(reward => reward != null) ?? RaidReward.None;
    }

    /// <summary>Pays the raid's coins, and returns their number.</summary>
    private static long Pay(PlayerSession player, FoundRaid found, int coins, int bet)
    {
        long paid = WorthOf(found, coins, bet);
        player.Balances.Add(Currencies.COINS, paid);
        return paid;
    }

    private static long WorthOf(FoundRaid found, int coins, int bet) => Amounts.Times((long)coins * found.Multiplier, bet);

    /// <summary>Uses up the raid that the last turn has brought, and returns its bet; 0 if there is none.</summary>
    private static int Redeem(PlayerSession player, string raid, int bet)
    {
        if (RaidTicket.Of(player) is not { } ticket || ticket.Raid != raid)
            return 0;

        RaidTicket.Replace(player, null);
        return Math.Clamp(bet, 1, ticket.Bet);
    }

    private static bool Stands(BuildingReply building) => building is { IsBuilt: true, IsBroken: false };

    private static int? ReadOpened(MatchRequest request) =>
        !request.TryRead("opened_boxes", out int opened) ? null : opened >= 0 ? opened : throw Refusal.Invalid("There are no such boxes");

    private static int ReadBet(MatchRequest request) =>
        request.Read<int>("bet") is > 0 and var bet ? bet : throw Refusal.Invalid("There is no such bet");
}
