/*
 * Sends purchases to a running server as a client would and checks the balances that are left in
 * the player's record. Before each test InitializeAsync starts a server, puts its clock an hour
 * before midnight and logs in a player with known balances. Tests that need other goods or
 * settings start a second server of their own, mostly with a store.json that is rewritten while it
 * loads. Request and Gift build the purchases and share one counter, because a TransactionId that
 * comes again counts as the same purchase and not as a new one.
 */
namespace Kestrane.Server.Tests;

public sealed class ShopShould : IAsyncLifetime
{
    private const string PURCHASE = "PurchaseWithVC";
    /// <summary>
    /// The boundary between two days in UTC. Tests put the clock an hour before it or ten seconds
    /// after it, and name a day's gift by the midnight at which that day starts.
    /// </summary>
    private static readonly DateTimeOffset midnight = new(2027, 1, 5, 0, 0, 0, TimeSpan.Zero);

    private RunningServer server = null!;
    private TestPlayer player = null!;
    /// <summary>
    /// Counted up before each use, so the ids run "purchase 1", "purchase 2" and so on. A refusal
    /// in a test therefore can't come from an id that was used before.
    /// </summary>
    private int purchases;

    public async ValueTask InitializeAsync()
    {
        server = await RunningServer.Start();
        // At 23:00 the current day is the one that started at midnight.AddDays(-1), and a test can
        // step into the next day by setting the clock once.
        server.Clock.SetUtcNow(midnight.AddHours(-1));
        player = await server.LogIn();
        // 60 GM pay for two purchases at 25 but not for a third, and with ST at 0 the later
        // balance is just what was bought.
        await server.Change(player, record => (record.Balances["GM"], record.Balances["ST"]) = (60, 0));
    }

    public ValueTask DisposeAsync() => server.DisposeAsync();

    [Fact]
    public async Task TakeItsOwnPriceOncePerTransaction()
    {
        // Four things are checked at once. The repeated "first" is answered but not charged, so
        // two purchases at 25 take 60 GM down to 10 and bring 2 * 50 = 100 ST. If the server took
        // the price of 1 from the request, 58 GM would be left.
        foreach (string id in (string[])["first", "first", "second"])
            await player.Call(PURCHASE, new { item_id = "steps_50", TransactionId = id, price = 1 });
        Assert.Equal((10, 100), await server.Look(player, record => (record.Balances["GM"], record.Balances["ST"])));

        // The 10 GM that are left don't cover the price of 25. Neither this refusal nor the one
        // for an unknown item may change the balances, which is why they are compared again
        // afterwards.
        Assert.Equal("InsufficientFunds", (await player.Refused(PURCHASE, new { item_id = "steps_50", TransactionId = "third" })).Message);
        await player.Refused(PURCHASE, new { item_id = "nothing", TransactionId = "fourth" });
        Assert.Equal((10, 100), await server.Look(player, record => (record.Balances["GM"], record.Balances["ST"])));
    }

    /// <summary>Yesterday's gift can still be taken for a moment after midnight, which must not bring a second gift on one day.</summary>
    [Fact]
    public async Task GiveOneGiftADay()
    {
        await Take(midnight.AddDays(-1));
        // This request has a new TransactionId, so it is refused because the day's gift is gone,
        // not because the purchase is a repeated one.
        await Refuse(midnight.AddDays(-1));

        server.Clock.SetUtcNow(midnight.AddSeconds(10));
        await Take(midnight);
        // Ten seconds after midnight yesterday's gift can still be had by a player who hasn't
        // taken it, as StillGiveADailyOfferThatWasPressedAtMidnight shows. Here it was taken at
        // 23:00, and the server must still know that.
        await Refuse(midnight.AddDays(-1));
        await Refuse(midnight);
        // Two gifts of 5 GM on top of the first 60; the three refused requests add nothing.
        Assert.Equal(70, await server.Look(player, record => record.Balances["GM"]));
    }

    /// <summary>In an offer without a limit, only the parts that are paid for each time are unlimited.</summary>
    [Fact]
    public async Task LimitTheFreePartsOfAnUnlimitedOffer()
    {
        // The text is matched literally, so the pattern has to keep the spacing that store.json
        // uses.
        await using RunningServer generous = await RunningServer.Start(changeContent: (file, text) => Path.GetFileName(file) == "store.json"
            ? text.Replace("\"bundle_id\": \"daily_gems\"", "\"bundle_id\": \"daily_gems\", \"is_unlimited_offer\": true") : text);
        TestPlayer greedy = await generous.LogIn();
        await greedy.Call(PURCHASE, Request("daily_gems"));
        await greedy.Refused(PURCHASE, Request("daily_gems"));
    }

    /// <summary>Players without an album can't be given cards, and this offer has nothing else for them.</summary>
    [Fact]
    public async Task TakeNoGemsForNothing()
    {
        const string OFFER = """[{ "id": "cards", "type": "pack", "price": { "GM": 25 }, "prize_bundle": { "bundle_id": "pack_1" } }]""";
        await using RunningServer bare = await RunningServer.Start(
            changeContent: (file, text) => file == Path.Combine("news", "store.json") ? OFFER : text);
        TestPlayer early = await bare.LogIn();
        // 100 GM cover the price of 25, so the refusal can't be due to a lack of funds.
        await bare.Change(early, record => record.Balances["GM"] = 100);
        await early.Refused(PURCHASE, Request("cards"));
        await early.Refused(PURCHASE, Request("cards_small"));
        Assert.Equal(100, await bare.Look(early, record => record.Balances["GM"]));
    }

    /// <summary>
    /// The offer can be bought once a day, and the second day's payment must bring coins back like the first. The server itself finds how many, so
    /// the offer needn't name them.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData(""", "virtual_currencies": { "CN": 0 }""")]
    public async Task BringStolenCoinsBackEachTimeThatIsPaid(string coins)
    {
        // The coins text lands in both bundles. It either adds nothing, or names CN with an amount
        // of 0, and in both cases the player must get back what was really stolen.
        string offer = $$"""
            [{ "id": "steal_recover_promotion", "type": "pack", "is_daily": true, "limits": { "availability": 1 }, "price": { "GM": 1 },
               "prize_bundle": { "bundle_id": ""{{coins}} }, "backup_prize_bundle": { "bundle_id": ""{{coins}} } }]
            """;
        await using RunningServer strict = await RunningServer.Start(
            changeContent: (file, text) => file == Path.Combine("news", "store.json") ? offer : text);
        Assert.Empty(strict.Log.Lines);
        TestPlayer robbed = await strict.LogIn();
        for (int day = 0; day < 2; day++)
        {
            // Each round starts from 24,000 CN before the robbery, so a full return ends at
            // exactly 24,000 again, whatever the raider took.
            await strict.Change(robbed, record =>
            {
                (record.Balances["CN"], record.Balances["GM"]) = (24_000, 10);
                strict.Get<Hardships>().Rob(record, new Raider("neighbour_02", "Otto", "", IsPlayer: false), strict.Clock.GetUtcNow());
            });
            await robbed.Call(PURCHASE, Request("steal_recover_promotion"));
            // The second call must succeed too, but bring nothing: if it returned the coins once
            // more, the balance would rise above 24,000.
            await robbed.Call("GrantNewsPromotionPrize");
            await robbed.Call("GrantNewsPromotionPrize");
            Assert.Equal(24_000, await strict.Look(robbed, record => record.Balances["CN"]));
            // The offer's availability of 1 is used up for today. Without the step to the next
            // day, the second round's purchase would be refused.
            strict.Clock.Advance(TimeSpan.FromDays(1));
        }
    }

    /// <summary>Two free sections without a prize open one other each. Whoever takes one of them can't have what is behind the other.</summary>
    [Fact]
    public async Task LetPlayersChooseTheirWay()
    {
        const string START = """ "type": "pack", "multi_offer_id": "ways", "limits": { "availability": 1 }, """;
        // "left" unblocks section 2 with the energy, "right" unblocks section 3 with the gems, and
        // the shared choice_group makes them exclude each other. Only "right" has a price, 5 GM.
        const string OFFER = $$"""
            [{ "id": "left", {{START}} "section_id": 0, "is_blocker": true, "choice_group": "way", "unblock_items": [2] },
             { "id": "right", {{START}} "section_id": 1, "is_blocker": true, "choice_group": "way", "unblock_items": [3], "price": { "GM": 5 } },
             { "id": "energy", {{START}} "section_id": 2, "prize_bundle": { "virtual_currencies": { "ST": 9 } },
               "backup_prize_bundle": { "virtual_currencies": { "ST": 9 } } },
             { "id": "gems", {{START}} "section_id": 3, "prize_bundle": { "virtual_currencies": { "GM": 9 } },
               "backup_prize_bundle": { "virtual_currencies": { "GM": 9 } } }]
            """;
        await using RunningServer open = await RunningServer.Start(
            changeContent: (file, text) => file == Path.Combine("news", "store.json") ? OFFER : text);
        Assert.Empty(open.Log.Lines);
        foreach ((string way, string prize, string other) in ((string, string, string)[])[("left", "energy", "gems"), ("right", "gems", "energy")])
        {
            // A choice binds the player who made it, so each way needs a new one. The 5 GM are
            // exactly the price of "right".
            TestPlayer chooser = await open.LogIn();
            await open.Change(chooser, record => record.Balances["GM"] = 5);
            // The same prize is refused before the way is taken and given after it, so this call
            // has to come first.
            await chooser.Refused(PURCHASE, Request(prize));
            await chooser.Call(PURCHASE, Request(way));
            await chooser.Call(PURCHASE, Request(prize));
            await chooser.Refused(PURCHASE, Request(other));
        }
    }

    [Fact]
    public async Task StillGiveADailyOfferThatWasPressedAtMidnight()
    {
        // Unlike in GiveOneGiftADay, yesterday's gift wasn't taken before midnight. Both days'
        // gifts are therefore due: 60 + 5 + 5 = 70 GM.
        server.Clock.SetUtcNow(midnight.AddSeconds(10));
        await Take(midnight.AddDays(-1));
        await Take(midnight);
        Assert.Equal(70, await server.Look(player, record => record.Balances["GM"]));
    }

    /// <summary>
    /// Goods that have to be earned aren't given for the asking, and a task counts only when its turn has come. Runs on a Friday.
    /// </summary>
    [Fact]
    public async Task GiveEarnedGoodsOnlyAfterTheirTask()
    {
        DateTimeOffset friday = new(2027, 1, 8, 9, 0, 0, TimeSpan.Zero);
        server.Clock.SetUtcNow(friday);
        await server.Change(player, record => record.Level = 6);
        // Played before lucky_1 is taken, so it mustn't count. If it did, the 29 below would make
        // 59 and open lucky_2 too early; as it is, 29 falls short and 29 + 5 = 34 is enough.
        await Play(30);
        await player.Refused(PURCHASE, Request("lucky_2"));

        await player.Call(PURCHASE, Request("lucky_1"));
        await Play(29);
        await player.Refused(PURCHASE, Request("lucky_2"));
        await Play(5);

        // With one and two points, the bar has reached its first stop.
        long steps = await server.Look(player, record => record.Balances["ST"]);
        await player.Call(PURCHASE, Request("lucky_2"));
        // The expected gain is read from the first milestone of lucky_1's first mission, so the
        // test goes on working when the amount in the store changes.
        long stop = (long)server.Get<Server.Shop>().All.Single(goods => goods.Terms.Id == "lucky_1").Copy()
            ["missions"]![0]!["milestones"]![0]!["prize_bundle"]!["virtual_currencies"]!["ST"]!;
        Assert.Equal(steps + stop, await server.Look(player, record => record.Balances["ST"]));
    }

    [Fact]
    public async Task SellTheSecondOfAChainAfterTheFirst()
    {
        // 100 GM pay for both goods, 22 and 42, so the first refusal is about the order and not
        // about funds.
        await server.Change(player, record => (record.Level, record.Balances["GM"]) = (5, 100));
        await player.Refused(PURCHASE, Request("coins_help_more"));
        await player.Call(PURCHASE, Request("coins_help"));
        await player.Call(PURCHASE, Request("coins_help_more"));
        Assert.Equal(100 - 22 - 42, await server.Look(player, record => record.Balances["GM"]));
    }

    /// <summary>The game shows such goods as open, whatever their chain.</summary>
    [Fact]
    public async Task SellSalesWithoutWaitingForTheirChain()
    {
        // Only the type changes. As a pack the same item is refused until coins_help is bought, as
        // the test above shows.
        await using RunningServer other = await RunningServer.Start(changeContent: (file, text) => Path.GetFileName(file) == "store.json"
            ? text.Replace("\"id\": \"coins_help_more\", \"type\": \"pack\"", "\"id\": \"coins_help_more\", \"type\": \"sale\"") : text);
        TestPlayer buyer = await other.LogIn();
        await other.Change(buyer, record => (record.Level, record.Balances["GM"]) = (5, 100));
        await buyer.Call(PURCHASE, Request("coins_help_more"));
    }

    /// <summary>A server for other players must not accept trial receipts, which anybody can make up.</summary>
    [Fact]
    public async Task TakeReceiptsOnTrialOnlyWhereItWasStartedForThem()
    {
        await server.Change(player, record => record.Level = 5);
        // The same receipt goes to both servers, and both players have level 5, so takesTrialMoney
        // decides whether it is accepted.
        object receipt = new { item_id = "merchants_choice", TransactionId = "trial-1", is_from_web_shop = true };
        await player.Refused("GrantStorePurchase", receipt);

        await using RunningServer trial = await RunningServer.Start(takesTrialMoney: true);
        TestPlayer payer = await trial.LogIn();
        await trial.Change(payer, record => (record.Level, record.Balances["GM"], record.Balances["ST"]) = (5, 500, 0));
        // The two ways to buy don't mix: merchants_choice isn't sold for a player's balances, and
        // steps_50, which costs 25 GM, isn't given for a receipt.
        await payer.Refused(PURCHASE, Request("merchants_choice"));
        await payer.Refused("GrantStorePurchase", new { item_id = "steps_50", TransactionId = "trial-2" });

        string granted = await payer.Call("GrantStorePurchase", receipt);
        // Read between the two calls with the same receipt. The second must repeat the first
        // reply, but leave ST as it is here.
        long steps = await trial.Look(payer, record => record.Balances["ST"]);
        Assert.Equal("""{"loyalty_reward":{"loyalty_points":499,"redeem_points":249}}""", granted);
        Assert.Equal(granted, await payer.Call("GrantStorePurchase", receipt));
        Assert.Equal((true, steps, 500L), await trial.Look(payer, record => (steps > 0, record.Balances["ST"], record.Balances["GM"])));
        string[] counted = ["Purchases", "total_purchase", "total_purchase_1", "total_purchase_60", "total_purchase_dtc"];
        // One purchase of 499 is counted, in each of the totals. If the repeated receipt counted
        // too, this would read 2 and 998.
        Assert.Equal("1 499 499 499 499", await trial.Look(payer, record => string.Join(" ", counted.Select(name => record.Statistics[name]))));
    }

    /// <summary>
    /// Reports a turn straight to Actions within a change of the player's record, without calling a
    /// procedure. It works only on the server and player that all tests here start with.
    /// </summary>
    private Task Play(int bet) => server.Change(player, record => server.Get<Actions>().Tell(record, new TurnPlayed(bet, Found: null, Coins: 0)));

    private object Request(string id) => new { item_id = id, TransactionId = $"purchase {++purchases}" };

    private Task<string> Take(DateTimeOffset start) => player.Call(PURCHASE, Gift(start));

    private Task Refuse(DateTimeOffset start) => player.Refused(PURCHASE, Gift(start));

    private object Gift(DateTimeOffset start) =>
        new { item_id = "daily_gems", start_time = ServerTime.Text(start), TransactionId = $"purchase {++purchases}" };
}
