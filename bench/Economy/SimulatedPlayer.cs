/*
 * Drives one player's progress by calling the server's features directly and moving a fake clock
 * forward. PlayUntil alternates visits with waits until the level is reached. A visit collects
 * rewards, builds, and then takes turns, building again after each; a won turn can lead to a raid.
 * Actions that cost time go through Pass, which moves the clock and adds to the time on the
 * island, while waiting moves the clock alone. Build is also what completes an island, records it
 * in Finished and raises the level on which the loops depend.
 */
using System.Text.Json.Nodes;
using Kestrane.Rules;
using Kestrane.Server;
using Microsoft.Extensions.Time.Testing;

namespace Kestrane.Bench.Economy;

/// <summary>Plays the real server's turns, raids and islands on a fake clock, a few visits a day.</summary>
internal sealed class SimulatedPlayer
{
    private const double WON_TURN_SECONDS = 5.5, LOST_TURN_SECONDS = 4.5, BUILDING_SECONDS = 10, NEW_ISLAND_SECONDS = 30;
    private const double RAID_SECONDS = 25;
    private const double LONGEST_VISIT_MINUTES = 25;

    /// <summary>Hours at which the player comes by. The first visit is an evening's.</summary>
    private static readonly double[] VISITS = [8, 12.5, 19, 20.5, 22];

    private readonly FakeTimeProvider clock;
    private readonly PlayerSession player;
    private readonly double hitRate;
    /// <summary>
    /// The fixed seed repeats the same sequence of hits, misses and coin counts in each run.
    /// </summary>
    private readonly Random luck = new(1);
    private readonly DateTimeOffset start;

    private readonly Turns turns;
    private readonly Energy energy;
    private readonly Islands islands;
    private readonly IslandStores stores;
    private readonly Server.Economy economy;
    private readonly Calendar calendar;
    private readonly Outcomes outcomes;
    private readonly Raids raids;
    private readonly RaidMatches matches;
    private readonly NeighbourRaids neighbours;

    private int turnsOnIsland;
    /// <summary>
    /// Holds only time that Pass has added, so the gaps between visits are left out. FinishedIsland
    /// also gets the clock's whole time since the start, which includes them.
    /// </summary>
    private double minutesOnIsland;

    public SimulatedPlayer(Features features, FakeTimeProvider clock, PlayerSession player, double hitRate)
    {
        this.clock = clock;
        this.player = player;
        this.hitRate = hitRate;
        start = clock.GetUtcNow();

        turns = features.Get<Turns>();
        energy = features.Get<Energy>();
        islands = features.Get<Islands>();
        stores = features.Get<IslandStores>();
        economy = features.Get<Server.Economy>();
        calendar = features.Get<Calendar>();
        outcomes = features.Get<Outcomes>();
        raids = features.Get<Raids>();
        matches = features.Get<RaidMatches>();
        neighbours = features.Get<NeighbourRaids>();
        features.Get<NewPlayers>().OnCreated(player);
    }

    public List<FinishedIsland> Finished { get; } = [];

    public void PlayUntil(int level)
    {
        while (player.Level < level)
        {
            Visit(level);
            WaitForNextVisit();
        }
    }

    private void Visit(int level)
    {
        // The limit is checked between turns only, so the last turn, with its raid and buildings,
        // may run past it.
        DateTimeOffset end = clock.GetUtcNow().AddMinutes(LONGEST_VISIT_MINUTES);
        neighbours.OnLogin(player, new Dictionary<string, string>());
        player.LastSeen = clock.GetUtcNow();
        energy.Grant(player, long.MaxValue);
        if (player.Level >= 2)
        {
            calendar.GetDailyRewards(player);
            calendar.GrantDailyReward(player);
        }

        // Comes before the first turn, so that coins already there are spent at once. It can raise
        // the level, which is why the loop checks the level before its first turn too.
        Build();
        while (player.Level < level && clock.GetUtcNow() < end && player.Balances["ST"] > 0)
        {
            PlayTurn((end - clock.GetUtcNow()).TotalSeconds);
            energy.Grant(player, long.MaxValue);
            Build();
        }
        player.LastSeen = clock.GetUtcNow();
    }

    private void PlayTurn(double secondsLeft)
    {
        // NextDouble stays below 1, so a rate of 1 wins each turn and a rate of 0 wins none.
        bool won = luck.NextDouble() < hitRate;
        // Looks up the outcome before the turn is processed, because the request has to name it. A
        // miss sends no id and the amount 0.
        string? found = won ? outcomes.Ahead(player)[0].Id : null;
        bool isRaid = found != null && OutcomeIds.IsRaid(found);
        int bet = Bet(secondsLeft);
        // Coins come only with a win that is no raid: 4 to 7 of them, as the upper bound of Next
        // is exclusive.
        turns.ProcessTurn(player, new TurnRequest(
            Guid.NewGuid().ToString(), bet, [new TurnRequest.Won(found, won ? 1 : 0)],
            won && !isRaid ? new TurnRequest.Won("CN", luck.Next(4, 8)) : null));
        // The raid uses the turn's bet and adds its own time: a won turn with a raid takes 5.5 +
        // 25 = 30.5 seconds.
        if (isRaid)
            Raid(found!, bet);

        turnsOnIsland++;
        Pass(won ? WON_TURN_SECONDS : LOST_TURN_SECONDS);
    }

    /// <summary>Whoever the server proposes; the first building that stands.</summary>
    private void Raid(string raid, int bet)
    {
        var move = new JsonObject { ["bet"] = bet };
        // Only an attack names a building. For any other raid this stays null, and the match comes
        // from FindSteal.
        AttackReply? attack = raid == OutcomeIds.ATTACK ? raids.FindAttack(player) : null;
        string match = raids.Create(player, new Raids.MatchRequest(attack?.Match ?? raids.FindSteal(player).Match, raid));
        if (attack != null)
            move["attackedItem"] = attack.Buildings.First(building => !building.IsBroken).Id;
        matches.Handle(player, match, new MatchRequest(attack != null ? 1 : 4, move));
        Pass(RAID_SECONDS);
    }

    /// <summary>The smallest bet with which the steps last no longer than the visit.</summary>
    private int Bet(double secondsLeft)
    {
        long steps = player.Balances["ST"];
        // With 1,000 steps and 1,100 seconds left, 1,000 * 5.5 / 1,100 = 5, plus 1 makes 6. The
        // floor of 60 seconds keeps the bet from soaring at the end: 100 steps with 10 seconds
        // left give 10 and not 56.
        int wanted = (int)(steps * WON_TURN_SECONDS / Math.Max(secondsLeft, 60)) + 1;
        return player.Level < 3 ? 1 : economy.BetOnTable(player.Level, (int)Math.Min(wanted, steps));
    }

    private void Build()
    {
        IslandStore store = stores[player.Level];
        List<BuildingReply> buildings = islands.GetPlayerIslandItems(player, new Islands.LevelRequest(player.Level)).Items;
        foreach (BuildingReply broken in buildings.Where(building => building.IsBroken))
            islands.FixIslandItem(player, new BuildingRequest(broken.Id));

        var owned = buildings.Select(item => item.Id).ToHashSet();
        foreach (IslandStore.Item item in store.Items.Where(item => !owned.Contains(item.Id)))
        {
            // Items are bought strictly in the store's order: the first one that is too dear ends
            // the building, even if a later one is affordable. The next call reads the owned items
            // anew and goes on from there.
            if (item.VirtualCurrencyPrices["CN"] > player.Balances["CN"])
                return;

            islands.PurchaseAndBuildItem(player, new BuildingRequest(item.Id));
            // The clock has to move between purchase and completion, so that the server sees the
            // building time go by.
            Pass(BUILDING_SECONDS);
            islands.CompleteIslandItemBuild(player, new BuildingRequest(item.Id));
        }

        // Without this, a level with nothing to buy would count as a finished island.
        if (store.Items.Count == 0)
            return;

        Pass(NEW_ISLAND_SECONDS);
        // Has to come before the level changes and the counters are reset, as it reads the old
        // values of all three.
        Finished.Add(new FinishedIsland(player.Level, turnsOnIsland, minutesOnIsland, clock.GetUtcNow() - start));
        islands.UpdateLevel(player, new Islands.LevelRequest(player.Level + 1));
        turnsOnIsland = 0;
        minutesOnIsland = 0;
    }

    private void Pass(double seconds)
    {
        clock.Advance(TimeSpan.FromSeconds(seconds));
        minutesOnIsland += seconds / 60;
    }

    private void WaitForNextVisit()
    {
        DateTimeOffset now = clock.GetUtcNow();
        DateTimeOffset today = new(now.Date, TimeSpan.Zero);
        // The hours must ascend, because First takes the earliest one still to come. A visit that
        // ends at 12:55 is followed by one at 19:00; after 22:00 only the appended hour 24 + 8 =
        // 32 is left, which is 8:00 the next day.
        clock.SetUtcNow(VISITS.Select(hour => today.AddHours(hour)).Append(today.AddHours(24 + VISITS[0])).First(visit => visit > now));
    }
}
