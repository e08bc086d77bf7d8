using System.Collections.Concurrent;
using System.Globalization;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>Scales the catalog's prizes by the player's level, and pays them.</summary>
internal sealed class Prizes
{
    /// <summary>The multipliers id of prizes whose coins are given in coin values of the level.</summary>
    public const string BY_LEVEL = "by_level";

    /// <summary>
    /// The multipliers id of prizes whose coins are given in thousandths of the price of the level's whole island, or of a part of it.
    /// </summary>
    public const string BY_ISLAND = "by_island";

    /// <summary>
    /// The multipliers id of coins that players buy. They are given in coin values of the level, but at least in this fraction of the price
    /// of the whole island. Free coins grow with the island's price, so bought ones would otherwise soon be worth less.
    /// </summary>
    public const string BY_PURCHASE = "by_purchase";
    private const double PART_OF_ISLAND = 1 / 50_000.0;

    /// <summary>The document with the ids of the groups whose factors the player's game got at its start.</summary>
    private const string GIVEN = "own_multipliers";

    private readonly Catalog catalog;
    private readonly Actions actions;
    private readonly Every<IItemReceiver> receivers;
    private readonly List<SettingsGroup> groups = [];
    private readonly ConcurrentDictionary<string, VCMultipliersConfig> joined = new();

    public Prizes(
        Content content, TitleData titleData, IslandStores islands, Catalog catalog, Actions actions, Every<IItemReceiver> receivers)
    {
        this.catalog = catalog;
        this.actions = actions;
        this.receivers = receivers;

        VCMultipliersConfig written = content.Get<VCMultipliersConfig>("multipliers");
        var coinValues = titleData.Read<Dictionary<int, double>>("coins_values_per_level");
        Dictionary<int, long> islandPrices = Enumerable.Range(1, islands.MaxLevel - 1).ToDictionary(level => level, islands.Price);
        Multipliers = written with
        {
            VCMultipliers = new(written.VCMultipliers)
            {
                // The content may have factors for other currencies, too.
                [BY_LEVEL] = new(written.VCMultipliers.GetValueOrDefault(BY_LEVEL) ?? []) { [Currencies.COINS] = Table(coinValues) },
                [BY_ISLAND] = new(written.VCMultipliers.GetValueOrDefault(BY_ISLAND) ?? [])
                {
                    [Currencies.COINS] = Table(islandPrices.Keys.ToDictionary(level => level, level => islands.PrizeBase(level) / 1000))
                },
                [BY_PURCHASE] = new(written.VCMultipliers.GetValueOrDefault(BY_PURCHASE) ?? [])
                {
                    [Currencies.COINS] = Table(coinValues.ToDictionary(
                        level => level.Key,
                        level => Math.Max(level.Value, islandPrices.GetValueOrDefault(level.Key, islandPrices.Values.Max()) * PART_OF_ISLAND))),
                },
            },
        };

        foreach (SettingsGroup group in titleData.Groups.Where(group => group.Multipliers != null))
        {
            if (FindProblem(group.Multipliers!) is { } problem)
            {
                content.LeaveOut($"title-data.json, {group.Id}, multipliers: {problem}");
                continue;
            }

            groups.Add(group);
            // Other content may name the group's ids. For all other players they change nothing.
            foreach (string id in group.Multipliers!.VCMultipliers.Keys)
                Multipliers.VCMultipliers.TryAdd(id, []);
        }
    }

    /// <summary>The factors of players who belong to no group with factors of its own.</summary>
    public VCMultipliersConfig Multipliers { get; }

    /// <summary>Returns what differs from <see cref="Multipliers"/> for this player until their game's next start; null for nothing.</summary>
    public VCMultipliersConfig? GiveOwn(PlayerSession player)
    {
        string[] own = [.. groups.Where(group => group.Has(player)).Select(group => group.Id)];
        player.Write(GIVEN, own.Length == 0 ? null : own);
        return own.Length == 0 ? null : Join(new VCMultipliersConfig(), own);
    }

    /// <summary>Returns the factors by which the player's game counts.</summary>
    public VCMultipliersConfig For(PlayerSession player) => groups.Count > 0 && player.See<string[]>(GIVEN) is { } own
        ? joined.GetOrAdd(string.Join('\n', own), _ => Join(Multipliers, own)) : Multipliers;

    /// <summary>Gives the player an item with its currencies and parts.</summary>
    /// <param name="bet">The factor for the item's currencies. Its parts are given once.</param>
    public void Give(PlayerSession player, string itemId, string? multipliersId = null, int bet = 1)
    {
        CatalogItem item = catalog[itemId];
        foreach ((string code, uint amount) in item.Bundle.BundledVirtualCurrencies)
            actions.Give(player, code, Amounts.Times(PrizeScaling.Scale(For(player), multipliersId, player.Level, code, amount), bet));

        foreach (CatalogItem part in catalog.PartsOf(item))
        {
            if (part.ItemClass == Catalog.GIFT_CLASS)
                Give(player, ContentOf(part), multipliersId);

            foreach (IItemReceiver receiver in receivers)
                receiver.Receive(player, part);
        }
    }

    /// <summary>Whether the player can use something of the prize now.</summary>
    public bool IsOfUse(PlayerSession player, PrizeBundle prize)
    {
        if (prize.virtual_currencies?.Count > 0 || string.IsNullOrEmpty(prize.bundle_id)
            || catalog[prize.bundle_id] is not { } item || item.Bundle.BundledVirtualCurrencies.Count > 0)
            return true;

        IEnumerable<CatalogItem> parts = item.Bundle.BundledItems.Count == 0 ? [item] : catalog.PartsOf(item).Skip(1);
        return parts.Any(part => receivers.All(receiver => receiver.IsOfUse(player, part)));
    }

    internal static string? FindProblem(VCMultipliersConfig multipliers) =>
        multipliers.VCMultipliers.FirstOrDefault(each => !each.Value.Values.All(row => row.ContainsKey(PrizeScaling.EVERY_OTHER_LEVEL))).Key is { } id
            ? $"\"{id}\" has no factor \"{PrizeScaling.EVERY_OTHER_LEVEL}\" for levels that it doesn't name"
            : multipliers.VCMultipliers.FirstOrDefault(each => each.Value.Values.Any(row => row.Values.Any(factor => factor <= 0))).Key is { } free
                ? $"\"{free}\" has a factor that isn't above 0" : null;

    /// <summary>If several groups change the same table, the last group's one is used.</summary>
    private VCMultipliersConfig Join(VCMultipliersConfig all, string[] ids) =>
        groups.Where(group => ids.Contains(group.Id)).Aggregate(all, (sum, group) => sum.With(group.Multipliers!));

    /// <summary>Writes the factors by level. The highest one applies to all levels that aren't listed.</summary>
    private static Dictionary<string, double> Table(Dictionary<int, double> factors) =>
        new(factors.Select(level => KeyValuePair.Create(level.Key.ToString(CultureInfo.InvariantCulture), level.Value)))
        {
            [PrizeScaling.EVERY_OTHER_LEVEL] = factors.Values.Max(),
        };

    public static string ContentOf(CatalogItem gift) => gift.ReadData<GiftData>().ItemId;

    private sealed record GiftData(string ItemId);
}
