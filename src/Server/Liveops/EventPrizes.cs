using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>Knows which prizes a player can get now, and pays them. The game credits the same on its own.</summary>
internal sealed class EventPrizes(Prizes prizes, Catalog catalog, Actions actions, TimedEvents events)
{
    /// <summary>Currencies that belong to no event.</summary>
    private static readonly string[] ALWAYS = ["ST", "CN", "GM", "XP", "BS"];

    public IPrizeCatalog For(PlayerSession player) => new Open(this, player);

    /// <summary>Pays the prize, or its backup where the player can't get it now.</summary>
    public void Pay(PlayerSession player, IPrizeBundleSet set, string? multipliersId) =>
        Pay(player, For(player).GetValidPrizeBundle(set), multipliersId);

    /// <param name="multipliersId">How currencies grow with the player's level.</param>
    /// <param name="bet">Currencies come so many times.</param>
    public void Pay(PlayerSession player, PrizeBundle prize, string? multipliersId, int bet = 1)
    {
        foreach ((string code, uint amount) in prize.virtual_currencies ?? [])
            actions.Give(player, code, Amounts.Times(PrizeScaling.Scale(prizes.Multipliers, multipliersId, player.Level, code, amount), bet));
        if (!string.IsNullOrEmpty(prize.bundle_id))
            prizes.Give(player, prize.bundle_id, multipliersId);
    }

    /// <summary>All that one stop has brought as one prize. What waits there besides its own holds currencies only.</summary>
    public static PrizeBundle Join(IReadOnlyList<PrizeBundle> stop) => new()
    {
        bundle_id = stop.Select(prize => prize.bundle_id).FirstOrDefault(id => !string.IsNullOrEmpty(id)) ?? "",
        virtual_currencies = stop.SelectMany(prize => prize.virtual_currencies ?? [])
            .GroupBy(amount => amount.Key, amount => amount.Value)
            .ToDictionary(amounts => amounts.Key, amounts => (uint)Math.Min(uint.MaxValue, amounts.Sum(amount => (long)amount))),
    };

    private bool IsOpen(PlayerSession player, PrizeBundle prize) =>
        (string.IsNullOrEmpty(prize.bundle_id) || IsOpen(player, prize.bundle_id))
        && (prize.virtual_currencies ?? []).Keys.All(code =>
            ALWAYS.Contains(code) || events.All.Any(known => known.Currency == code && known.GivesCurrency(player)));

    private bool IsOpen(PlayerSession player, string item) => catalog.Has(item)
        && catalog[item].Bundle.BundledItems.Select(inner => catalog[inner].ItemClass)
            .All(kind => events.All.All(known => !known.ItemClasses.Contains(kind) || known.GivesCurrency(player)));

    private sealed class Open(EventPrizes prizes, PlayerSession player) : IPrizeCatalog
    {
        public PrizeBundle GetValidPrizeBundle(IPrizeBundleSet set) =>
            prizes.IsOpen(player, set.prize_bundle) ? set.prize_bundle : set.backup_prize_bundle;
    }
}
