using Kestrane.Rules;
using Kestrane.Tolvik;
using static Kestrane.Currencies;

namespace Kestrane.Server;

/// <summary>Finds the prizes that a player can get now, and pays them. The game credits the same amounts itself.</summary>
internal sealed class EventPrizes(Prizes prizes, Catalog catalog, Actions actions, TimedEvents events)
{
    /// <summary>Currencies that belong to no event, so players can always get them.</summary>
    internal static readonly string[] Always = [STEPS, COINS, GEMS, STARS, BLUE_STARS];

    /// <param name="own">A currency that counts only in the scene with the prize.</param>
    public IPrizeCatalog For(PlayerSession player, string? own = null) => new Open(this, player, own);

    /// <summary>Pays the prize, or its backup if the player can't get the prize now.</summary>
    public void Pay(PlayerSession player, IPrizeBundleSet set, string? multipliersId) =>
        Pay(player, For(player).GetValidPrizeBundle(set), multipliersId);

    /// <summary>Pays a prize. An unknown item is skipped, and the rest is paid.</summary>
    /// <param name="multipliersId">The id of the multipliers that scale currencies with the player's level.</param>
    /// <param name="bet">The factor for all currencies.</param>
    public void Pay(PlayerSession player, PrizeBundle prize, string? multipliersId, int bet = 1)
    {
        foreach ((string code, long amount) in Count(player, prize, multipliersId, bet))
            actions.Give(player, code, amount);
        if (!string.IsNullOrEmpty(prize.bundle_id) && catalog.Has(prize.bundle_id))
            prizes.Give(player, prize.bundle_id, multipliersId, bet);
    }

    /// <summary>Returns the prize's own currencies, without those of its item.</summary>
    public Dictionary<string, long> Count(PlayerSession player, PrizeBundle prize, string? multipliersId, int bet) =>
        (prize.virtual_currencies ?? []).ToDictionary(
            amount => amount.Key,
            amount => Amounts.Times(PrizeScaling.Scale(prizes.For(player), multipliersId, player.Level, amount.Key, amount.Value), bet));

    /// <summary>Returns the amounts of the prize and its item as the content has them, without those in gifts.</summary>
    public Dictionary<string, uint> CurrenciesOf(PrizeBundle prize) => catalog.Has(prize.bundle_id ?? "")
        ? new((prize.virtual_currencies ?? []).Concat(catalog[prize.bundle_id!].Bundle.BundledVirtualCurrencies))
        : prize.virtual_currencies ?? [];

    /// <summary>Returns the amount of a currency in the prize, its item and its gifts. The bet doesn't multiply what is in gifts.</summary>
    public long CountAll(PlayerSession player, string code, PrizeBundle prize, string? multipliersId, int bet)
    {
        long amount = Count(player, prize, multipliersId, bet).GetValueOrDefault(code);
        if (string.IsNullOrEmpty(prize.bundle_id) || !catalog.Has(prize.bundle_id))
            return amount;

        CatalogItem item = catalog[prize.bundle_id];
        var inside = new PrizeBundle { virtual_currencies = new(item.Bundle.BundledVirtualCurrencies) };
        return amount + Count(player, inside, multipliersId, bet).GetValueOrDefault(code) + catalog.PartsOf(item)
            .Where(part => part.ItemClass == Catalog.GIFT_CLASS)
            .Sum(gift => CountAll(player, code, new PrizeBundle { bundle_id = Prizes.ContentOf(gift) }, multipliersId, 1));
    }

    /// <summary>Whether the prize, its item or a gift in it contains a currency.</summary>
    public bool Contains(PrizeBundle prize, string code) => Describe(prize)?.CanBeGiven(other => other != code, _ => true) == false;

    /// <summary>Joins all prizes of one goal. At most one of them may hold an item.</summary>
    public static PrizeBundle Join(IReadOnlyList<PrizeBundle> stop) => new()
    {
        bundle_id = stop.Select(prize => prize.bundle_id).FirstOrDefault(id => !string.IsNullOrEmpty(id)) ?? "",
        virtual_currencies = stop.SelectMany(prize => prize.virtual_currencies ?? [])
            .GroupBy(amount => amount.Key, amount => amount.Value)
            .ToDictionary(amounts => amounts.Key, amounts => (uint)Math.Min(uint.MaxValue, amounts.Sum(amount => (long)amount))),
    };

    private PrizeContents<string>? Describe(PrizeBundle prize)
    {
        IEnumerable<string> currencies = prize.virtual_currencies?.Keys ?? Enumerable.Empty<string>();
        if (string.IsNullOrEmpty(prize.bundle_id))
            return new PrizeContents<string>(currencies, []);
        if (!catalog.Has(prize.bundle_id))
            return null;

        CatalogItem[] items = [.. catalog.PartsOf(catalog[prize.bundle_id])];
        var contents = new PrizeContents<string>(
            [.. currencies, .. catalog[prize.bundle_id].Bundle.BundledVirtualCurrencies.Keys], items.Select(item => item.ItemClass));
        return items.FirstOrDefault(item => item.ItemClass == Catalog.GIFT_CLASS) is not { } gift ? contents
            : Describe(new PrizeBundle { bundle_id = Prizes.ContentOf(gift) }) is { } inside ? contents with { Gift = inside } : null;
    }

    private bool IsCurrencyOpen(PlayerSession player, string code) =>
        Always.Contains(code) || events.All.Any(known => known.OwnCurrencies.Contains(code) && known.GivesCurrency(player));

    private bool IsItemOpen(PlayerSession player, string kind) =>
        events.All.All(known => !known.ItemClasses.Contains(kind) || known.GivesCurrency(player));

    private sealed class Open(EventPrizes prizes, PlayerSession player, string? own) : IPrizeCatalog
    {
        public PrizeBundle GetValidPrizeBundle(IPrizeBundleSet set) => prizes.Describe(set.prize_bundle)?.CanBeGiven(
            code => code == own || prizes.IsCurrencyOpen(player, code), kind => prizes.IsItemOpen(player, kind)) == true
            ? set.prize_bundle : set.backup_prize_bundle;
    }
}
