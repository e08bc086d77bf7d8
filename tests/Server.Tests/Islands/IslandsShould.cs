/*
 * Plays through the islands against a running server: buying buildings, finishing, boosting and
 * repairing them, and moving on to the next level. A test usually reads the bank first, keeps its
 * own copy of what the balances should become, and compares that copy with the server's bank after
 * the calls. Situations that calls can't easily reach, such as a broken building or an exact
 * balance, are written straight into the player's record. Time passes through the server's clock,
 * which the tests advance by hand. Many calls are made twice in a row to show that a repeat
 * neither costs nor pays again.
 */
using System.Text.Json;

namespace Kestrane.Server.Tests;

public class IslandsShould
{
    [Fact]
    public async Task BeBuiltItemByItemAndLeadToTheNextOne()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        Store store = await player.Call<Store>("GetServerStore", new { StoreId = "island_1", CollectionId = "main" });
        // This copy is taken before the first purchase, so the rewards of the first building still
        // have to be added to it later, in the loop.
        Dictionary<string, long> expected = await Bank(player);

        // The coins of a new player are those of the first building.
        await player.Call("PurchaseAndBuildItem", new { ItemId = store.Items[0].Id, CatalogVersion = "2.0.1" });
        Assert.Equal(0, (await Bank(player))["CN"]);
        Assert.Equal(
            (400, 3, "InsufficientFunds"),
            await player.Refused("PurchaseAndBuildItem", new { ItemId = store.Items[1].Id, CatalogVersion = "2.0.1" }));

        // The chained assignment sets the record and the expected balance together, so the two
        // can't drift apart.
        await server.Change(player, record => record.Balances["CN"] = expected["CN"] = 1_000_000);
        foreach (StoreItem item in store.Items)
        {
            // A second tap on "buy" doesn't cost a second time.
            await player.Call("PurchaseAndBuildItem", new { ItemId = item.Id });
            await player.Call("PurchaseAndBuildItem", new { ItemId = item.Id });
            Add(expected, item.CustomData.Rewards);
            // The first building was paid for before the coins were set to 1,000,000, so here both
            // of its purchases are repeats and cost nothing. Its price must not be subtracted from
            // the new balance.
            if (item != store.Items[0])
                expected["CN"] -= item.VirtualCurrencyPrices["CN"];
        }
        Assert.Equal(expected, await Bank(player));

        // All buildings are bought by now, but none is completed, and that alone keeps the next
        // level closed.
        Assert.Equal(9, (await player.Refused("UpdateLevel", new { Level = 2 })).Code);
        Assert.All(await Buildings(player, 1), building => Assert.False(building.GetProperty("completed").GetBoolean()));
        // The report of the last building got lost, but its building time is over.
        foreach (StoreItem item in store.Items.SkipLast(1))
            await player.Call("CompleteIslandItemBuild", new { ItemId = item.Id });
        // The last building was left out of the reports above, so the level change must accept it
        // by the clock alone.
        server.Clock.Advance(TimeSpan.FromSeconds(5));

        await player.Call("UpdateLevel", new { Level = 2, islandRush = true });
        await player.Call("UpdateLevel", new { Level = 2, islandRush = true });
        // The level was reported twice, but the island's rewards are added once, so a second
        // payment would make the banks differ.
        Add(expected, store.Metadata.Rewards);
        Assert.Equal(expected, await Bank(player));
        Assert.Equal((2, 2), await server.Look(player, record => (record.Level, (int)record.Counters["level_end"])));
        Assert.Empty(await Buildings(player, 2));
        // The second island has no buildings yet, so the level after it is refused in the same
        // way.
        Assert.Equal(9, (await player.Refused("UpdateLevel", new { Level = 3 })).Code);
    }

    [Fact]
    public async Task GiveThePrizesOfEachBuildingAndIsland()
    {
        // The edits run in order on the text of the content and depend on its exact spelling,
        // because a replacement that finds nothing changes nothing. They give the buildings of
        // island 2 gem rewards, give island 2 a reward of its own, move the reward of island 1 to
        // the key "30", and set the steps that come with an island to 3.
        await using RunningServer server = await RunningServer.Start(changeContent: (_, text) => text
            .Replace("\"repairRewards\"",
                "\"buildingRewards\": { \"2\": [{ \"GM\": 1 }, { \"GM\": 2 }] }, \"repairRewards\"", StringComparison.Ordinal)
            .Replace("\"islandRewards\": { \"1\"", "\"islandRewards\": { \"2\": { \"GM\": 9, \"ST\": 1 }, \"30\"", StringComparison.Ordinal)
            .Replace("\"2\": { \"ST\": 10 }, ", "", StringComparison.Ordinal)
            .Replace("\"islandSteps\": 0", "\"islandSteps\": 3", StringComparison.Ordinal));
        IslandStore first = server.Get<IslandStores>()[1], second = server.Get<IslandStores>()[2];
        Assert.DoesNotContain(first.Items, item => item.CustomData.Rewards.ContainsKey("GM"));
        // Only two rewards are listed, 1 and 2 gems, so the third building gets the last one
        // again.
        Assert.Equal([1L, 2L, 2L], second.Items.Take(3).Select(item => item.CustomData.Rewards["GM"]));
        Assert.Equal((false, 3L), (first.Metadata.Rewards.ContainsKey("GM"), first.Metadata.Rewards["ST"]));
        // The 4 steps are the island's own 1 plus the general 3. Island 1 has no entry left and
        // gets just the 3.
        Assert.Equal((9L, 4L), (second.Metadata.Rewards["GM"], second.Metadata.Rewards["ST"]));
    }

    [Fact]
    public async Task RepairABuildingForASmallPartOfItsPrice()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        StoreItem item = (await player.Call<Store>("GetServerStore", new { StoreId = "island_1" })).Items[0];
        long price = item.VirtualCurrencyPrices["CN"];
        await player.Call("PurchaseAndBuildItem", new { ItemId = item.Id });
        // The building is written as built and broken, so the test needs no event that would break
        // it.
        await server.Change(player, record => record.Write("island", "island_1", new Dictionary<string, Building>
        {
            [item.Id] = new(server.Clock.GetUtcNow(), IsBuilt: true, IsBroken: true),
        }));

        var repair = new { ItemId = item.Id };
        // The purchase above used up the coins of the new player, so even the small repair price
        // can't be paid.
        Assert.Equal("InsufficientFunds", (await player.Refused("FixIslandItem", repair)).Message);

        // The player has bought no free repair. A request for one is refused, instead of being charged as a paid repair.
        await server.Change(player, record => record.Balances["CN"] = price);
        Dictionary<string, long> expected = await Bank(player);
        Assert.Equal(9, (await player.Refused("FixIslandItem", new { ItemId = item.Id, isPromotionRepair = true })).Code);
        Assert.Equal(expected, await Bank(player));
        // The refused request must leave the building broken as well as the bank unchanged, or the
        // paid repair below would have nothing to do.
        Assert.True(Assert.Single(await Buildings(player, 1)).GetProperty("is_broken").GetBoolean());

        await player.Call("FixIslandItem", repair);
        await player.Call("FixIslandItem", repair);

        // The repair costs 3 percent in whole numbers, rounded down: a price of 150 would give 450
        // / 100 = 4. It is subtracted once for the two calls above.
        expected["CN"] -= price * 3 / 100;
        Add(expected, item.CustomData.RepairRewards);
        Assert.Equal(expected, await Bank(player));
        Assert.False(Assert.Single(await Buildings(player, 1)).GetProperty("is_broken").GetBoolean());
    }

    /// <summary>The postcard also repairs a building if the game was closed before it could name one.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task RepairOnceForAPostcard(bool isForgotten)
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn("postcard-reader");
        StoreItem item = (await player.Call<Store>("GetServerStore", new { StoreId = "island_1" })).Items[0];
        await server.Change(player, record =>
        {
            // With no coins left, a repair that charged the normal price could not succeed.
            record.Balances["CN"] = 0;
            record.Write("island", "island_1", new Dictionary<string, Building>
            {
                [item.Id] = new(server.Clock.GetUtcNow(), IsBuilt: true, IsBroken: true),
            });
        });
        Dictionary<string, long> expected = await Bank(player);
        await player.Call("PurchaseWithVC", new { item_id = "island_repair_promotion", TransactionId = "postcard" });

        // Logging in again under the same name stands for a restarted game. The repair then has to
        // happen without any call that names the building. Otherwise the game names it itself.
        if (isForgotten)
            player = await server.LogIn("postcard-reader");
        else
            await player.Call("FixIslandItem", new { ItemId = item.Id, isPromotionRepair = true });

        // Only the repair rewards are added, so neither the postcard nor the repair may take
        // anything from the bank.
        Add(expected, item.CustomData.RepairRewards);
        Assert.Equal(expected, await Bank(player));
        Assert.False(Assert.Single(await Buildings(player, 1)).GetProperty("is_broken").GetBoolean());
        // Nothing is broken any more, and a new transaction id doesn't get the player a second
        // postcard.
        Assert.Equal(9, (await player.Refused("PurchaseWithVC", new { item_id = "island_repair_promotion", TransactionId = "another" })).Code);
    }

    [Fact]
    public async Task BuildAllOrNothing()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        List<StoreItem> items = (await player.Call<Store>("GetServerStore", new { StoreId = "island_1" })).Items;
        string[] ids = [.. items.Select(item => item.Id)];
        long total = items.Sum(item => item.VirtualCurrencyPrices["CN"]);

        // One coin short of the sum: the first buildings could be paid for one by one, but the
        // list as a whole can't.
        await server.Change(player, record => record.Balances["CN"] = total - 1);
        Dictionary<string, long> before = await Bank(player);
        // For a list, the refusal comes as the text of a normal answer, not as an error like the
        // one for a single building.
        Assert.Contains("InsufficientFunds", await player.Call("PurchaseAndBuildItems", new { Level = 1, ItemIds = ids }));
        await server.Change(player, record => record.Balances["CN"] = before["CN"] = total);
        // The first list names a building twice, the second mixes in one from another island. Both
        // start with a valid building, which must not be bought on its own, as the unchanged bank
        // shows.
        foreach (string[] wrong in (string[][])[[ids[0], ids[0]], [ids[0], "island_2_item_1"]])
            Assert.Contains("rejected", await player.Call("PurchaseAndBuildItems", new { Level = 1, ItemIds = wrong }));
        Assert.Equal(before, await Bank(player));

        Assert.Equal("""{"status":"ok"}""", await player.Call("PurchaseAndBuildItems", new { Level = 1, ItemIds = ids }));
        Assert.Equal(0, (await Bank(player))["CN"]);
        // The level change follows at once, with no completion report and no step of the clock in
        // between.
        await player.Call("UpdateLevel", new { Level = 2 });
    }

    [Fact]
    public async Task TakeGemsForTheMinutesLeft()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        var item = new { ItemId = "island_1_item_1" };
        await player.Call("PurchaseAndBuildItem", item);
        long gems = (await Bank(player))["GM"];

        await player.Call("FinishNowIslandItem", item);
        await player.Call("FinishNowIslandItem", item);

        // Two calls take one gem in all, because the second finds the building finished.
        Assert.Equal(gems - 1, (await Bank(player))["GM"]);
        Assert.True(Assert.Single(await Buildings(player, 1)).GetProperty("completed").GetBoolean());
    }

    /// <summary>A building is finished by the server's clock, whatever time a changed game reports.</summary>
    [Fact]
    public async Task BeFinishedWhenTheirTimeIsOver()
    {
        await using RunningServer server = await Start(buildSeconds: 3600);
        TestPlayer player = await server.LogIn();
        var item = new { ItemId = "island_1_item_1" };
        await player.Call("PurchaseAndBuildItem", item);
        Assert.Equal(9, (await player.Refused("CompleteIslandItemBuild", item)).Code);

        // Only one boost runs at a time. It counts ten minutes as twenty.
        await player.Call("StartBoostIslandItem", item);
        Assert.Equal(9, (await player.Refused("StartBoostIslandItem", item)).Code);
        server.Clock.Advance(TimeSpan.FromMinutes(10));
        await player.Call("StartBoostIslandItem", item);
        server.Clock.Advance(TimeSpan.FromMinutes(19));
        // The first boost made 20 minutes of 10. Of these 19 minutes, 10 are boosted and count as
        // 20, and 9 count plainly. That gives 20 + 20 + 9 = 49 of the 60 minutes needed.
        Assert.Equal(9, (await player.Refused("CompleteIslandItemBuild", item)).Code);
        // The boost is over, so 11 more minutes count as 11 and bring the sum to exactly 60.
        server.Clock.Advance(TimeSpan.FromMinutes(11));
        await player.Call("CompleteIslandItemBuild", item);
        Assert.True(Assert.Single(await Buildings(player, 1)).GetProperty("completed").GetBoolean());
    }

    /// <summary>The player pays the price that the game showed, unless it belongs to another building or another hour.</summary>
    [Theory]
    [InlineData(30, 30)]
    [InlineData(31, 31)]
    [InlineData(1, 30)]
    [InlineData(99, 31)]
    public async Task TakeThePriceThatWasShown(long price, long expected)
    {
        // 1805 seconds are 30 minutes and 5 seconds, so both 30 and 31 are believable prices and
        // are taken as shown. A price of 1 is raised to 30, and one of 99 is lowered to 31.
        await using RunningServer server = await Start(buildSeconds: 1805);
        TestPlayer player = await server.LogIn();
        await server.Change(player, record => record.Balances["GM"] = 100);
        await player.Call("PurchaseAndBuildItem", new { ItemId = "island_1_item_1" });
        await player.Call("FinishNowIslandItem", new { ItemId = "island_1_item_1", price });
        Assert.Equal(100 - expected, (await Bank(player))["GM"]);
    }

    /// <summary>
    /// Puts a single building time in place of the list in islands.json and passes other content on
    /// unchanged. The list must stand there exactly as written here, or the replacement does
    /// nothing and the test runs with the normal times.
    /// </summary>
    private static Task<RunningServer> Start(int buildSeconds) => RunningServer.Start(changeContent: (name, text) =>
        Path.GetFileName(name) == "islands.json" ? text.Replace("[3, 3, 4, 4, 5]", $"[{buildSeconds}]", StringComparison.Ordinal) : text);

    private static async Task<JsonElement[]> Buildings(TestPlayer player, int level) =>
        [.. (await player.Call<JsonElement>("GetPlayerIslandItems", new { Level = level })).GetProperty("items").EnumerateArray()];

    private static Task<Dictionary<string, long>> Bank(TestPlayer player) => player.Call<Dictionary<string, long>>("GetPlayerVirtualCurrency");

    /// <summary>
    /// Changes the given bank in place. A reward in a currency that the bank doesn't hold throws,
    /// so the bank must come from the server with all rewarded currencies in it.
    /// </summary>
    private static void Add(Dictionary<string, long> bank, Dictionary<string, long> rewards)
    {
        foreach ((string code, long amount) in rewards)
            bank[code] += amount;
    }

    private sealed record Store(List<StoreItem> Items, StoreData Metadata);

    private sealed record StoreData(Dictionary<string, long> Rewards);

    private sealed record StoreItem(string Id, ItemData CustomData, Dictionary<string, long> VirtualCurrencyPrices);

    private sealed record ItemData(Dictionary<string, long> Rewards, Dictionary<string, long> RepairRewards);
}
