using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>The settings that determine the costs and coins of a turn.</summary>
public sealed class Economy
{
    private readonly TitleData titleData;
    private readonly Dictionary<int, int> coinValues;
    private readonly BetConfig bets;
    private readonly Dictionary<string, Dictionary<string, Dictionary<int, int>>> treasures;

    public Economy(TitleData titleData)
    {
        this.titleData = titleData;
        coinValues = titleData.Read<Dictionary<int, int>>("coins_values_per_level");
        bets = titleData.Read<BetConfig>(TitleData.BOARD_BETS);
        treasures = titleData.Read<Dictionary<string, Dictionary<string, Dictionary<int, int>>>>(TitleData.TREASURES);
        Energy = new EnergyClock(
            titleData.Read<int>("max_energy"), titleData.Read<int>("energy_regeneration_time"), titleData.Read<int>("energy_regeneration_amount"));
    }

    public EnergyClock Energy { get; }

    /// <summary>The value of one coin of a gap at the given level.</summary>
    public int CoinValue(int level) => TurnCoins.ValueAt(coinValues, level);

    /// <summary>Returns the currencies of a treasure on a pillar at the given level, for a bet of 1.</summary>
    public IEnumerable<KeyValuePair<string, long>> ContentOf(CatalogItem treasure, int level) => treasure.Bundle.BundledVirtualCurrencies.Select(
        amount => KeyValuePair.Create(
            amount.Key, treasures.GetValueOrDefault(treasure.ItemId)?.GetValueOrDefault(amount.Key) is { } factors
                ? amount.Value * (long)TurnCoins.ValueAt(factors, level) : amount.Value));

    /// <summary>The bet without which a player of this level can't build.</summary>
    public int SmallestBet(int level) => Bets(null).SmallestBet(level);

    /// <summary>The highest bet that a player with this much energy can choose.</summary>
    /// <param name="table">The setting with the bets while a booster changes them; null for the usual one.</param>
    public int HighestBet(int level, long steps, string? table = null) => Bets(table).HighestBet(level, steps);

    /// <summary>Returns the bet if the level's table has it, and otherwise the next lower one.</summary>
    public int BetOnTable(int level, int bet, string? table = null) => Bets(table).GroupOf(level).PossibleBets
        .Select(possible => possible.BetNumber).Where(number => number <= bet).DefaultIfEmpty(1).Max();

    /// <exception cref="Refusal">The level's table has no such bet.</exception>
    public int CheckBet(int level, int bet, string table) =>
        BetOnTable(level, bet, table) == bet ? bet : throw Refusal.Invalid("There is no such bet");

    /// <summary>
    /// Returns an error if full energy doesn't pay for the smallest bet of some level: players could only build there with energy that they buy or
    /// win.
    /// </summary>
    /// <param name="table">The setting with the bets.</param>
    internal string? FindUnpayable(string table, int lastLevel)
    {
        int level = Enumerable.Range(1, lastLevel).FirstOrDefault(level => Bets(table).SmallestBet(level) > Energy.Cap);
        return level == 0 ? null
            : $"On level {level}, the smallest bet in \"{table}\" is {Bets(table).SmallestBet(level)}, and \"max_energy\" only {Energy.Cap}";
    }

    private BetConfig Bets(string? table) => table == null ? bets : titleData.Read<BetConfig>(table);
}
