using System.Text.Json.Serialization;
using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>
/// Lets players build their islands. The game shows each step before it reports it, so the server refuses only what the player can't pay or
/// what isn't finished yet. Repeated calls are accepted.
/// </summary>
internal sealed class Islands(IslandStores stores, TitleData titleData, Actions actions, Boosters boosters, TimeProvider clock)
    : IItemReceiver, ILoginStep
{
    private const string TICKET_CLASS = "RepairTicket";

    /// <summary>
    /// The tolerance for building times. The game counts from the player's tap, so it is ahead of the server by the duration of the calls.
    /// </summary>
    private const int SECONDS_AHEAD = 10;

    private static readonly Tickets tickets = new("repair_tickets");

    private readonly IslandSettings settings = titleData.Read<IslandSettings>("island");

    /// <summary>Players who have come further than the content reaches are on its last island.</summary>
    [Procedure("GetServerStore")]
    public IslandStore GetServerStore(PlayerSession player, StoreRequest request) => stores.Find(request.StoreId)
        ?? (player.Level > stores.MaxLevel ? stores[stores.MaxLevel] : throw Refusal.NotFound("There is no such island"));

    [Procedure("GetPlayerIslandItems")]
    public OwnedBuildings GetPlayerIslandItems(PlayerSession player, LevelRequest request)
    {
        if (request.Level != player.Level)
            return new OwnedBuildings([]);

        PlayerIsland island = Of(player);
        island.RestartFromFuture(clock.GetUtcNow());
        return new OwnedBuildings(Describe(island));
    }

    /// <summary>Describes the buildings on an island. Other players see them too.</summary>
    public List<BuildingReply> Describe(PlayerIsland island) =>
    [
        .. from item in island.Store.Items
           let building = island[item.Id]
           where building != null
           select new BuildingReply(item, building, settings),
    ];

    public void Break(PlayerSession player, string id, Raider raider)
    {
        PlayerIsland island = Of(player);
        if (island[id] is { IsBuilt: true } building)
            island[id] = building with { IsBroken = true, BrokenBy = raider };
    }

    [Procedure("PurchaseAndBuildItem")]
    public void PurchaseAndBuildItem(PlayerSession player, BuildingRequest request)
    {
        PlayerIsland island = Of(player, request.Discount);
        IslandStore.Item item = island.ForSale(request.ItemId) ?? throw Refusal.NotFound("The building isn't on this island");
        if (island[item.Id] == null)
            island.Improve(item, clock.GetUtcNow());
    }

    public void Receive(PlayerSession player, CatalogItem item)
    {
        if (item.ItemClass == TICKET_CLASS)
            tickets.Add(player, TICKET_CLASS);
    }

    /// <summary>Applies a repair ticket that the game hadn't used yet when it closed.</summary>
    public void OnLogin(PlayerSession player, IDictionary<string, string> variables)
    {
        PlayerIsland island = Of(player);
        if (island.Store.Items.FirstOrDefault(item => island[item.Id] is { IsBroken: true }) is { } broken && tickets.Use(player, TICKET_CLASS))
            island.Improve(broken, clock.GetUtcNow(), isPaid: true);
    }

    /// <summary>
    /// Repairs a building. A repair for which the game has used a ticket never costs coins, even if a login has spent the ticket on another
    /// building.
    /// </summary>
    [Procedure("FixIslandItem")]
    public void FixIslandItem(PlayerSession player, BuildingRequest request)
    {
        PlayerIsland island = Of(player, request.Discount);
        if (island[request.ItemId] is not { IsBroken: true })
            return;
        if (request.IsPromotionRepair && !tickets.Use(player, TICKET_CLASS))
            throw Refusal.NotNow("There is no ticket for a repair");

        island.Improve(island.ForSale(request.ItemId)!, clock.GetUtcNow(), isPaid: request.IsPromotionRepair);
    }

    [Procedure("CompleteIslandItemBuild")]
    public void CompleteIslandItemBuild(PlayerSession player, BuildingRequest request)
    {
        PlayerIsland island = Of(player);
        if (island[request.ItemId] is not { IsBuilt: false } building)
            return;
        if (island.RemainingSeconds(request.ItemId, clock.GetUtcNow()) > SECONDS_AHEAD)
            throw Refusal.NotNow("The building isn't finished yet");

        island[request.ItemId] = building with { IsBuilt = true };
    }

    /// <summary>Boosts a building. Boosts can only be bought one after the other, and only from the level that unlocks them.</summary>
    [Procedure("StartBoostIslandItem")]
    public void StartBoostIslandItem(PlayerSession player, BuildingRequest request)
    {
        PlayerIsland island = Of(player);
        if (island[request.ItemId] is not { IsBuilt: false } building)
            return;

        DateTimeOffset now = clock.GetUtcNow();
        if (player.Level < settings.BoostFromLevel)
            throw Refusal.NotNow("Buildings can't be boosted on this level yet");
        if (building.BoostStart?.AddSeconds(settings.BoostDuration - SECONDS_AHEAD) > now)
            throw Refusal.NotNow("The building is boosted already");

        island[request.ItemId] = building with { Boosts = building.Boosts + 1, BoostStart = now };
    }

    /// <summary>Finishes a building at once, and returns the gems that were taken.</summary>
    [Procedure("FinishNowIslandItem")]
    public long FinishNowIslandItem(PlayerSession player, BuildingRequest request)
    {
        PlayerIsland island = Of(player);
        if (island[request.ItemId] is not { IsBuilt: false } building)
            return 0;

        // The price falls each minute, so the price that the player has agreed to may differ slightly from the present one.
        int remaining = island.RemainingSeconds(request.ItemId, clock.GetUtcNow());
        long price = Math.Clamp(request.Price ?? Price(remaining), Price(Math.Max(remaining - SECONDS_AHEAD, 0)), Price(remaining + SECONDS_AHEAD));
        actions.Take(player, Currencies.GEMS, price);
        island[request.ItemId] = building with { IsBuilt = true };
        return price;

        long Price(int seconds) => IslandPrices.FinishNow(seconds, settings.FinishNowPrice);
    }

    /// <summary>Buys and repairs several buildings at once: either all of them or none.</summary>
    [Procedure("PurchaseAndBuildItems")]
    public BulkReply PurchaseAndBuildItems(PlayerSession player, BulkRequest request)
    {
        PlayerIsland island = Of(player, request.Discount);
        List<IslandStore.Item> items = [.. island.Store.Items.Where(item => request.ItemIds.Contains(item.Id))];
        if (request.Level != player.Level || items.Count != request.ItemIds.Count)
            return BulkReply.Rejected("InvalidItems");
        if (items.Sum(island.Price) > player.Balances[Currencies.COINS])
            return BulkReply.Rejected(RefusalTexts.INSUFFICIENT_FUNDS);

        foreach (IslandStore.Item item in items)
            island.Improve(item, clock.GetUtcNow(), atOnce: true);
        return new BulkReply("ok");
    }

    /// <summary>
    /// Adds finished buildings that the game reports afterwards. Their coins and energy are in the reported balances already, so only the
    /// other rewards are given.
    /// </summary>
    public void PutUp(PlayerSession player, IEnumerable<string> ids)
    {
        PlayerIsland island = Of(player);
        foreach (IslandStore.Item item in island.Store.Items.Where(item => ids.Contains(item.Id) && island[item.Id] == null))
        {
            island.Give(item.CustomData.Rewards.Where(reward => reward.Key is not (Currencies.COINS or Currencies.STEPS)).ToDictionary());
            island[item.Id] = new Building(clock.GetUtcNow(), IsBuilt: true);
        }
    }

    /// <summary>Takes the player from a finished island to the next one.</summary>
    [Procedure("UpdateLevel")]
    public void UpdateLevel(PlayerSession player, LevelRequest request)
    {
        if (request.Level == player.Level)
            return;

        PlayerIsland island = Of(player);
        if (request.Level != player.Level + 1 || !island.IsComplete(clock.GetUtcNow()))
            throw Refusal.NotNow("The island isn't finished");

        island.Give(island.Store.Metadata.Rewards);
        island.Clear();
        player.Level = request.Level;
        player.Counters["level_end"] = request.Level;
        actions.Tell(player, new IslandCompleted(request.Level - 1));
    }

    /// <param name="seen">The discount that the player has seen. It is 0 if a booster has started here but the game doesn't know it yet; the
    /// player then pays the full price.</param>
    public PlayerIsland Of(PlayerSession player, float? seen = null) =>
        new(player, stores[Math.Min(player.Level, stores.MaxLevel)], settings, actions, seen == 0f ? 0f : boosters.Discount(player));

    internal sealed record StoreRequest(string StoreId);

    internal sealed record LevelRequest(int Level);

    internal sealed record OwnedBuildings([property: JsonPropertyName("items")] List<BuildingReply> Items);

    internal sealed record BulkRequest(int Level, List<string> ItemIds, float? Discount = null);

    internal sealed record BulkReply(
        [property: JsonPropertyName("status")] string Status, [property: JsonPropertyName("error")] BulkReply.Reason? Error = null)
    {
        public static BulkReply Rejected(string code) => new("rejected", new Reason(code));

        internal sealed record Reason([property: JsonPropertyName("code")] string Code);
    }
}
