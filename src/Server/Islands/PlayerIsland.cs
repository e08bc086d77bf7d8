using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>A player's present island. Buys and repairs its buildings, takes the price and gives the rewards.</summary>
internal sealed class PlayerIsland
{
    public const string DOCUMENT = "island";

    private readonly PlayerSession player;
    private readonly IslandSettings settings;
    private readonly Actions actions;
    private readonly float discount;
    private readonly Dictionary<string, Building> buildings;

    public PlayerIsland(PlayerSession player, IslandStore store, IslandSettings settings, Actions actions, float discount)
    {
        this.player = player;
        this.settings = settings;
        this.actions = actions;
        this.discount = discount;
        Store = store;
        buildings = player.Read<Dictionary<string, Building>>(DOCUMENT, store.Id) ?? [];
    }

    public IslandStore Store { get; }

    /// <summary>The player's building; null if the player hasn't bought it.</summary>
    public Building? this[string id]
    {
        get => buildings.GetValueOrDefault(id);
        set
        {
            buildings[id] = value!;
            player.Write(DOCUMENT, Store.Id, buildings);
        }
    }

    public IslandStore.Item? ForSale(string id) => Store.Items.FirstOrDefault(item => item.Id == id);

    /// <summary>The price in coins of the next step: of buying the building, of repairing it, or 0 if it is intact.</summary>
    public long Price(IslandStore.Item item)
    {
        long price = this[item.Id] switch
        {
            null => item.VirtualCurrencyPrices[Currencies.COINS],
            { IsBroken: true } => IslandPrices.Repair(item.VirtualCurrencyPrices[Currencies.COINS], settings.RepairRatio),
            _ => 0,
        };
        return discount > 0 ? IslandPrices.Discounted(price, discount) : price;
    }

    /// <summary>Buys or repairs the building. One that is intact stays as it is.</summary>
    public void Improve(IslandStore.Item item, DateTimeOffset now, bool atOnce = false, bool isPaid = false)
    {
        Building? owned = this[item.Id];
        if (owned is { IsBroken: false })
            return;

        if (!isPaid)
            actions.Take(player, Currencies.COINS, Price(item));
        Give(owned == null ? item.CustomData.Rewards : item.CustomData.RepairRewards);
        this[item.Id] = owned == null ? new Building(now, IsBuilt: atOnce) : owned with { IsBroken = false, BrokenBy = null };
        actions.Tell(player, owned == null ? new Built(item.Id) : new Repaired(item.Id));
    }

    /// <summary>
    /// Restarts builds and boosts that begin in the future. They were stored before the machine's clock was set back, and would take too
    /// long.
    /// </summary>
    public void RestartFromFuture(DateTimeOffset now)
    {
        foreach ((string id, Building building) in buildings.Where(entry => entry.Value.Start > now || entry.Value.BoostStart > now).ToList())
            this[id] = building with { Start = building.Start > now ? now : building.Start, BoostStart = null };
    }

    public bool IsComplete(DateTimeOffset now) =>
        Store.Items.Count > 0 && Store.Items.All(item => this[item.Id] != null && RemainingSeconds(item.Id, now) == 0);

    /// <summary>Seconds until a bought building is finished.</summary>
    public int RemainingSeconds(string id, DateTimeOffset now) =>
        this[id]!.RemainingSeconds(ForSale(id)!.CustomData.BuildTime, settings, now);

    public void Give(Dictionary<string, long> rewards)
    {
        foreach ((string code, long amount) in rewards)
            actions.Give(player, code, amount);
    }

    /// <summary>Deletes the buildings of an island that the player has left.</summary>
    public void Clear() => player.Write<Dictionary<string, Building>>(DOCUMENT, Store.Id, null);
}
