using Kestrane.Rules;
using Kestrane.Stage;

namespace Kestrane.Bench.Economy;

/// <summary>A simulated player's way through the islands, from the first minute of the game on.</summary>
internal sealed class Journey
{
    /// <summary>In minutes.</summary>
    private const double LONGEST_VISIT = 25;

    private const double GOOD_BRIDGES = 8;

    /// <summary>Below this, the game offers more energy for a neighbour's postcard, so the player knows that it has run out.</summary>
    private const long LITTLE_ENERGY = 5;

    private const string WITH_TUTORIAL = """{ "tutorial": true }""";

    private readonly SimulatedPlayer player;
    private readonly DateTimeOffset start;
    private DateTimeOffset before, endOfVisit;
    private int level, buildings, buildingsInAll, turns;
    private long energy;
    private double minutes;

    private Journey(SimulatedPlayer player)
    {
        this.player = player;
        start = before = player.Now;
        level = player.Player.Level;
        CountBuildings();
    }

    public List<FinishedIsland> Islands { get; } = [];
    public List<Visit> Visits { get; } = [];

    /// <summary>The minute of play in which the energy ran out for the first time, from 1 on.</summary>
    public double FirstMinuteWithoutEnergy { get; private set; } = double.PositiveInfinity;

    /// <param name="islands">The journey ends on the day on which this island is finished.</param>
    public static Journey Play(Daring daring, int islands, int seed)
    {
        using var player = new SimulatedPlayer(
            seed, new Skill(GOOD_BRIDGES, LongestVisit: LONGEST_VISIT, Daring: daring), content: new() { ["new-player"] = WITH_TUTORIAL })
        { HasEqualBooks = false };
        var journey = new Journey(player);
        player.OnActed += _ => journey.Note();
        while (journey.Islands.Count < islands)
            player.PlayDays(1);
        return journey;
    }

    private void Note()
    {
        if (player.EndOfVisit != endOfVisit)
        {
            endOfVisit = player.EndOfVisit;
            Visits.Add(new Visit(player.Day, player.Player.Level));
        }

        // A gap that is longer than any action means that the player was away, and doesn't count.
        Visit visit = Visits[^1];
        double passed = (player.Now - before).TotalMinutes;
        before = player.Now;
        visit.Minutes += passed < LONGEST_VISIT ? passed : 0;
        visit.HasRunOut |= !player.HasEnergy || player.Player.GetCurrency(Currencies.STEPS) < LITTLE_ENERGY;
        if (visit.HasRunOut && double.IsInfinity(FirstMinuteWithoutEnergy))
            FirstMinuteWithoutEnergy = Math.Ceiling(Visits.Sum(known => known.Minutes));

        if (player.Player.Level != level)
        {
            visit.Buildings += buildingsInAll - buildings;
            double played = Visits.Sum(known => known.Minutes);
            int built = player.Player.statistics["steps"];
            Islands.Add(new FinishedIsland(level, player.EnergyUsed - energy, built - turns, played - minutes, player.Now - start, player.Day));
            (level, energy, turns, minutes, buildings) = (player.Player.Level, player.EnergyUsed, built, played, 0);
        }

        visit.Buildings += CountBuildings();
    }

    /// <summary>Returns the number of buildings that are new since the last count.</summary>
    private int CountBuildings()
    {
        int known = buildings;
        buildings = player.Player.island!.PlayerIslandItems.Count;
        buildingsInAll = player.Player.island.IslandItems.Count;
        return buildings - known;
    }
}
