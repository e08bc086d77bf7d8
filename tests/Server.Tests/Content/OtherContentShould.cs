using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Kestrane.Tolvik;

namespace Kestrane.Server.Tests;

public sealed class OtherContentShould
{
    /// <summary>The start of a level with one prize.</summary>
    private const string PLACE = "{ \"prize_bundle\": {";

    /// <summary>Replacements for the server's content files, by the end of the file's path.</summary>
    private static readonly Dictionary<string, string> faults = new()
    {
        ["dice/catalog.json"] = "{",
        ["trail/title-data.json"] = """{ "json": 3 }""",
        ["missions/event.json"] = "{ \"config\": ",
        ["rush/event.json"] = """{ "config": { "prize_bundle_ids": [{}] }, "art": {} }""",
        ["pass/event.json"] = """{ "config": { "prize_bundle": { "bundle_id": "a castle" } }, "GaeBase": {}, "art": {} }""",
        ["wheel/wheel.json"] = "[]",
        ["dice/store.json"] = "[",
        ["news/store.json"] = """
            [
                { "id": "odd", "event": "Regatta" }, { "id": "foreign", "bundle_id": "pack_1", "price": { "XX": 3 } },
                { "id": "dear", "price": "much" },
                { "id": "unpaid", "type": "pack", "prize_bundle": { "bundle_id": "", "virtual_currencies": { "GN": 1 } } },
                { "id": "safe", "type": "pack", "price": { "GM": 5 }, "prize_bundle": { "virtual_currencies": { "SH": 1 } } },
                { "id": "nothing", "type": "pack", "price": { "GM": 25 }, "prize_bundle": { "virtual_currencies": { "ST": 0 } } },
                { "id": "twice", "type": "pack", "prize_bundle": { "bundle_id": "steps_50", "virtual_currencies": { "GM": 1, "ST": 5 } } },
                { "id": "empty", "bundle_id": "a castle" }, { "bundle_id": "pack_1" },
                { "id": "fine", "bundle_id": "pack_1", "triggers": [{ "id": "SetComplete" }, { "id": "SetCompleted" }] }
            ]
            """
    };

    /// <summary>A bar without its points is left out, and players go on without it.</summary>
    [Theory]
    [InlineData("gae/event.json")]
    [InlineData("gae/tutorial.json")]
    public async Task CountTurnsWhileABarIsLeftOut(string file)
    {
        await using RunningServer server = await RunningServer.Start(changeContent: (name, text) =>
            name.Replace('\\', '/') == file ? text.Replace("\"GaeBase\"", "\"GaeBse\"") : text);
        TestPlayer player = await server.LogIn();
        await player.Call("ProcessTurn", new { transaction_id = "1", bet = 1, collectables = new[] { new { itemId = "empty_collectable" } } });
    }

    [Fact]
    public async Task LeaveOutOnlyBrokenRecords()
    {
        await using RunningServer server = await RunningServer.Start(changeContent: (file, text) =>
            faults.GetValueOrDefault(file.Replace('\\', '/'), text));
        foreach (string problem in (string[])[
            "folder dice are left out. dice/catalog.json", "folder trail are left out. trail/title-data.json",
            "missions/event.json", "rush/event.json: There is no \"base_config\"", "pass/event.json", "wheel.json", "dice/store.json",
            "odd: There is no event \"Regatta\"", "foreign: There is no currency \"XX\"", "news/store.json, dear: ",
            "empty: There is no item \"a castle\"",
            "unpaid: There is no currency \"GN\"", "safe: \"SH\" can't always be given",
            "nothing: It has no prize", "twice: \"ST\" is in \"steps_50\" and named beside it",
            "There is no id", "fine: The moment \"SetCompleted\" never comes"])
            Assert.Contains(server.Log.Lines, line => line.Replace('\\', '/').Contains(problem, StringComparison.Ordinal));

        TestPlayer player = await server.LogIn();
        await server.Change(player, session => session.Level = 20);
        Assert.Equal(
            ["DailyMissionsGae", "SeasonalAlbums"],
            (await player.Pull(
                ["Dice", "Trail", "DailyMissions", "DailyMissionsGae", "IslandRush", "SeasonPass", "SeasonalAlbums"], "AppLoad")).Keys.Order());

        Assert.False(server.Get<EventFrame>().Content.IsLeftOut("market/event"), "Markets are left out for other events' offers");

        string[] sold = await player.Call<string[]>("FetchStoreItemIds");
        Assert.Contains("fine", sold);
        Assert.Empty(sold.Intersect(["odd", "foreign", "dear", "empty", "unpaid", "safe", "nothing", "twice"]));
    }

    /// <summary>Many events have packs of cards among their prizes, each with a backup for players without an album.</summary>
    [Fact]
    public async Task LoseOnlyWhatNeedsCardsWithoutThem()
    {
        await using RunningServer server = await RunningServer.Start(hasOwnContent: true);
        await server.RestartAfter(() => Directory.Delete(Path.Combine(server.Folder, "content", "album"), recursive: true));
        Assert.Equal(
            ["SeasonalAlbums", "MidChase"],
            server.Get<TimedEvents>().All.Where(known => server.Get<EventFrame>().Content.IsLeftOut(known.File)).Select(known => known.Id));

        TestPlayer player = await server.LogIn();
        var prize = new BundleSet { prize_bundle = new() { bundle_id = "pack_1" }, backup_prize_bundle = new() { bundle_id = "gift_1" } };
        Assert.Equal("gift_1", await server.Look(player, record => server.Get<EventPrizes>().For(record).GetValidPrizeBundle(prize).bundle_id));
    }

    /// <summary>Players may have paid for it.</summary>
    [Fact]
    public async Task FillAPackThatTheCardsDontDescribe()
    {
        await using RunningServer server = await RunningServer.Start(changeContent: (file, text) =>
            Path.GetFileName(file) == "cards.json" ? text.Replace("\"pack_2\": 5, ", "", StringComparison.Ordinal) : text);
        Assert.Contains(server.Log.Lines, line =>
            line.Contains("cards.json: There is no pack for the ticket \"ticket_pack_2\"", StringComparison.Ordinal));

        TestPlayer player = await server.LogIn();
        await server.Change(player, session => session.Level = 20);
        await player.Pull(["SeasonalAlbums"], "AppLoad");
        await player.Call("GetCollection");
        await server.Change(player, session => server.Get<Prizes>().Give(session, "pack_2"));
        Assert.Equal(5, (await player.Call<string[]>("GrantCardPack", new { pack_id = "pack_2", transaction_id = "first" })).Length);
    }

    /// <summary>Players would find these faults only in the middle of the event, and be stuck there.</summary>
    [Theory]
    [InlineData("Trail", "\"type\": \"double\"", "\"type\": \"triple\"", "no places of the type \"triple\"")]
    [InlineData("Trail", "\"5\": { \"type\": \"double\"", "\"5\": { \"prize_bundle\": { \"virtual_currencies\": { \"ST\": 1 } }",
        "can't hold a prize")]
    [InlineData("SeasonPass", "\"pass_row_2\"", "\"pass_row_1\"", "an item of its own")]
    [InlineData("SeasonPass", "\"SB\": \"GM\"", "\"SB\": \"GEMS\"", "no currency \"GEMS\"")]
    [InlineData("DailyMissions", "\"ATTACK\"", "\"BET\"", "Several missions have the id REGULAR_BET")]
    [InlineData("DailyMissions", "\"ATTACK\"", "\"INVITE\"", "Invitations don't count")]
    [InlineData("DailyMissions", "\"ATTACK\"", "\"PURCHASE\"", "nothing costs money here")]
    [InlineData("Duel", "\"BET\"", "\"INVITE\"", "Invitations don't count")]
    [InlineData("DailyMissions", "\"ATTACK\"", "\"SPEND\"", "no currency \"\"")]
    [InlineData("TournamentA", "\"bucket_capacity\"", "\"capacity\"", "bucket_capacity")]
    [InlineData("TournamentA", "\"bucket_capacity\": ", "\"bucket_capacity\": -", "at least 2")]
    [InlineData("SeasonalAlbums", "\"bundle_id\": \"pack_2\", \"virtual_currencies\": {\"CN\": ",
        "\"bundle_id\": \"pack_2\", \"virtual_currencies\": {\"CN\": -", "\"prize_bundle\" is no prize")]
    [InlineData("Dice", "\"trail_length\": 28", "\"trail_length\": 24", "28 tiles")]
    [InlineData("Dice", "\"goal\": 30, \"prize_bundle\": { \"bundle_id\": \"\", \"virtual_currencies\": { \"ST\"",
        "\"goal\": 30, \"prize_bundle\": { \"bundle_id\": \"\", \"virtual_currencies\": { \"DG\"", "\"DG\" can lie on tiles")]
    [InlineData("Dice", "\"goal\": 30, \"prize_bundle\": { \"bundle_id\": \"\", \"virtual_currencies\": { \"ST\"",
        "\"goal\": 30, \"backup_prize_bundle\": { \"virtual_currencies\": { \"DG\": 1 } }, "
            + "\"prize_bundle\": { \"bundle_id\": \"\", \"virtual_currencies\": { \"ST\"", "\"DG\" can lie on tiles")]
    [InlineData("Dice", "\"vcmultipliers_id_trail\": \"by_island\"", "\"vcmultipliers_id_trail\": \"by_isle\"", "no multipliers \"by_isle\"")]
    [InlineData("Dice", "\"trigger_entry_popup\": true", "\"trigger_entry_popup\": \"yes\"", "has to be true or false")]
    [InlineData("Trail", "\"phases\": [", "\"phases\": [], \"parts\": [", "outside the bounds")]
    [InlineData("Duel", "\"task_pool\"", "\"tasks\"", "needs tasks")]
    [InlineData("Duel", "\"grand_prizes\"", "\"prizes\"", "grand_prizes")]
    [InlineData("TournamentA", "\"start\": 1, ", "\"start\": 1, \"prize\": \"a castle\", ", "no item \"a castle\"")]
    [InlineData("Pinata", "\"missions\": [", "\"missions\": [{ \"goal\": 0 }, ", "is open already")]
    [InlineData("Pinata", "Minigame-Pinata", "Minigame-Piñata", "no scene")]
    [InlineData("FortuneChase", "\"levels\": [", "\"levels\": [{}, ", "without anything to be found")]
    [InlineData("FortuneChase", PLACE, "{ \"places\": 0, \"prize_bundle\": {", "at least one of the \"places\"")]
    [InlineData("FortuneChase", PLACE, "{ \"price\": -1, \"prize_bundle\": {", "No \"price\" is below 0")]
    [InlineData("FortuneChase", "\"chance\": 0.4", "\"chance\": 0.4, \"more_phases\": [{ \"GaeBase\": { \"rewards\": [] } }]", "different sources")]
    [InlineData("FortuneChase", "poppin_craze", "popping", "no board \"popping\"")]
    [InlineData("FortuneChase", "\"title\": \"Balloon fair\"", "\"prize_bundle\": {}", "of its own")]
    [InlineData("FortuneChase", "\"fair\": {", "\"fair\": { \"GaeBase\": { \"missions\": [] },", "of its own")]
    [InlineData("ZezezeRovudiriz", "\"grand_prize_vc_multipliers_id\": \"by_island\"", "\"grand_prize_vc_multipliers_id\": \"by_land\"",
        "no multipliers \"by_land\"")]
    [InlineData("Rocket", "\"max_prizes\": { \"CN\"", "\"max_prizes\": { \"C\"", "no currency \"C\"")]
    [InlineData("IslandRush", "\"prize_bundle_ids\"", "\"prizes\"", "needs \"prize_bundle_ids\"")]
    [InlineData("SeasonalAlbums", "\"completion_prize\"", "\"prizes\"", "needs a \"completion_prize\"")]
    [InlineData("SeasonalAlbums", "\"pre_release_duration\": 0", "\"pre_release_duration\": \"none\"", "has to be a whole number")]
    [InlineData("SeasonalAlbums", "\"gaeBase\"", "\"bar\"", "needs a \"completion_prize\"")]
    [InlineData("AnimalChallenge", "\"challenge_steps\": [", "\"challenge_steps\": [{ \"challenge_substeps\": [] }, ", "at least one part")]
    [InlineData("AnimalChallenge", "\"animals\": [\"pig\"", "\"animals\": [\"pug\"", "no character \"pug\"")]
    public async Task LeaveOutAnEventThatCantBePlayedToItsEnd(string id, string old, string changed, string problem)
    {
        await using RunningServer server = await RunningServer.Start(changeContent: (file, text) =>
            Path.GetFileName(file) is "event.json" or "cup.json" or "duels.json" or "donkey.json" or "chase.json" or "mine.json" or "challenge.json"
                ? text.Replace(old, changed, StringComparison.Ordinal) : text);
        Assert.Contains(server.Log.Lines, line => line.Contains(problem, StringComparison.OrdinalIgnoreCase));
        Assert.True(server.Get<EventFrame>().Content.IsLeftOut(server.Get<TimedEvents>().All.Single(known => known.Id == id).File));
    }

    /// <summary>Berries fill the bar whose goal this is. They would be found only when the player opens the gift.</summary>
    [Fact]
    public async Task LeaveOutAPicnicWithBerriesInAGoalsGift()
    {
        await using RunningServer server = await RunningServer.Start(changeContent: (_, text) => text
            .Replace("\"grants\": { \"ST\": 30, \"GM\": 10 }", "\"grants\": { \"DG\": 30 }", StringComparison.Ordinal)
            .Replace("\"goal\": 30, \"prize_bundle\": { \"bundle_id\": \"\", \"virtual_currencies\": { \"ST\": 5 }",
                "\"goal\": 30, \"prize_bundle\": { \"bundle_id\": \"gift_1\"", StringComparison.Ordinal));
        Assert.Contains(server.Log.Lines, line => line.Contains("\"DG\" can lie on tiles", StringComparison.Ordinal));
    }

    /// <summary>The server would start with each of these faults, and players would meet them only when the prize is due.</summary>
    [Theory]
    [InlineData("wheel.json", "{ \"gives\": { \"ST\": 10 }, \"chance\": 0.14 },", "", "needs 12 slices")]
    [InlineData("wheel.json", "\"wheel_basic\"", "\"wheel_large\"", "no wheel for the ticket \"wheel_ticket\"")]
    [InlineData("wheel.json", "{ \"gives\": { \"ST\": 10 }", "{ \"item\": \"a castle\", \"gives\": {}", "no item \"a castle\"")]
    [InlineData("wheel.json", "{ \"gives\": { \"ST\": 10 }", "{ \"item\": \"steps_50\", \"gives\": { \"ST\": 10 }",
        "\"ST\" is in \"steps_50\" and named beside it")]
    [InlineData("wheel.json", "{ \"gives\": { \"ST\": 10 }", "{ \"gives\": { \"STEPS\": 10 }", "no currency \"STEPS\"")]
    [InlineData("validated-tutorial.json", "\"id\": \"steps\"", "\"id\": \"Steal\"", "name 2 times \"Steal\"")]
    [InlineData("validated-tutorial.json", "\"success_prize\"", "\"prize\"", "validated-tutorial.json")]
    [InlineData("calendar.json", "\"ids\": [\"Trail\"]", "\"ids\": [\"Trial\"]", "no event \"Trial\"")]
    [InlineData("calendar.json", "\"slot\": \"bar\", \"ids\"", "\"slot\": \"bra\", \"ids\"", "runs, entry 1: There is no slot \"bra\"")]
    [InlineData("calendar.json", "\"days\": [1], \"lasts\"", "\"days\": [1], \"last\"", "runs, entry 2")]
    [InlineData("calendar.json", "\"active\": 10", "\"active\": 13", "for longer than it lasts")]
    [InlineData("title-data.json", "\"stepOpens\": 200, \"type\": 3", "\"stepOpens\": \"many\"",
        "\"dice_bet_per_level\" is missing or has the wrong type")]
    [InlineData("peace.json", "\"stolenPart\": 0.05", "\"stolenPart\": 5", "\"stolenPart\" is 0 to 1")]
    [InlineData("peace.json", "\"mostStolen\": ", "\"mostStolen\": -", "\"mostStolen\" isn't below 0")]
    [InlineData("raids.json", "\"mostBoxes\": 6", "\"mostBoxes\": 0", "at least two boxes")]
    [InlineData("raids.json", "\"Steal\": 3", "\"Stela\": 3", "no raid \"Stela\"")]
    [InlineData("neighbours.json", "\"id\": \"neighbour_02\"", "\"id\": \"neighbour_01\"", "There is another neighbour \"neighbour_01\"")]
    [InlineData("neighbours.json", "\"level\": 2,", "\"level\": 0,", "It lives on no island")]
    [InlineData("catalog.json", "\"tournament_a_collectable\"", "\"tournament_collectable\"", "no \"tournament_a_collectable\"")]
    [InlineData("store.json", "\"price\": { \"GM\": ", "\"price\": { \"GM\": -", "No \"price\" is below 0")]
    [InlineData("store.json", "\"goal\": ", "\"goal\": -", "A bar can't work")]
    [InlineData("cards.json", "\"pack_3\": ", "\"pack_3\": -", "holds a card")]
    [InlineData("company.json", "\"longestThought\": 120", "\"longestThought\": 20", "shorter than")]
    [InlineData("catalog.json", "\"tags\": [\"steps\"]", "\"tags\": [\"step\"]", "has to be one of the store's")]
    [InlineData("invites.json", "\"size\": 5", "\"size\": 9", "no reward for friend 9")]
    [InlineData("cards.json", "\"rarities\": [1, 1, 1, 1, 1, 1, 1, 1, 2]", "\"rarities\": [1, 1]", "\"Barnyard\" needs a rarity")]
    [InlineData("cards.json", "\"rarities\": [1, 1, 1, 1, 1, 1, 1, 1, 2]", "\"rarities\": [1, 1, 1, 1, 1, 1, 1, 1, 6]", "rarity 6 needs odds")]
    [InlineData("cards.json", "\"pack_3\": 0", "\"pack_4\": 0", "\"pack_3\" isn't among")]
    [InlineData("links.json", "\"link_welcome\"", "\"a castle\"", "welcome: There is no item \"a castle\"")]
    [InlineData("links.json", "\"good-morning\"", "\"good morning\"", "welcome: The token")]
    [InlineData("extra.json", "\"every\": 3", "\"every\": 0", "at least 1")]
    [InlineData("extra.json", "\"prize_bundle\": { ", "\"prize_bundle\": { \"bundle_id\": \"gems\", ", "\"GM\" is in \"gems\" and named beside it")]
    [InlineData("boosters.json", "\"Discount\": 25", "\"Discount\": 100", "can't have the \"Discount\" 100")]
    [InlineData("boosters.json", "\"type\": \"Discount\"", "\"type\": \"Multiplier\"", "of the type \"Discount\"")]
    [InlineData("boosters.json", "\"Multiplier\": 2", "\"Factor\": 2", "BarBreaker has no \"Multiplier\"")]
    [InlineData("boosters.json", "\"bet_mania\"", "\"bets\"", "BetMania has no setting \"bets\"")]
    [InlineData("loyalty.json", "\"credits\": 0", "\"credits\": 10", "loyalty.json: The tiers don't rise")]
    [InlineData("guessing.json", "\"flip_basic\"", "\"flip\"", "flip_ticket\" opens no game")]
    [InlineData("guessing.json", "\"flipacoin\"", "\"cards\"", "no game of the type \"cards\"")]
    [InlineData("guessing.json", "\"gives\": { \"ST\"", "\"gives\": { \"STEPS\"", "no currency \"STEPS\"")]
    [InlineData("guessing.json", "\"again\": { \"GM\"", "\"again\": { \"CN\"", "cost gems")]
    [InlineData("guessing.json", "\"again\": { \"GM\": ", "\"again\": { \"GM\": -", "cost gems")]
    [InlineData("guessing.json", "\"grand\": {", "\"grandPrize\": { \"prize_bundle\": { \"bundle_id\": \"a castle\" } }, \"grand\": {",
        "no item \"a castle\"")]
    public async Task LeaveOutPrizesThatCantBeGiven(string file, string old, string changed, string problem)
    {
        await using RunningServer server = await RunningServer.Start(changeContent: (name, text) =>
            Path.GetFileName(name) == file ? text.Replace(old, changed, StringComparison.Ordinal) : text);
        Assert.Contains(server.Log.Lines, line => line.Contains(problem, StringComparison.Ordinal));
    }

    /// <summary>Members would pay points for these rewards and get nothing, or even gain points.</summary>
    [Fact]
    public async Task SellNoFaultyRewardsForPoints()
    {
        await using RunningServer server = await RunningServer.Start(changeContent: (file, text) => Path.GetFileName(file) != "loyalty.json"
            ? text
            : text.Replace("\"prize\": \"loyalty_energy\"", "\"prize\": \"a castle\"", StringComparison.Ordinal)
                .Replace("\"price\": 250", "\"price\": -250", StringComparison.Ordinal));
        Assert.Equal(["pack"], server.Get<LoyaltyRewards>().All.Select(reward => reward.Id));
        foreach (string problem in (string[])["energy: There is no item \"a castle\"", "gems: It costs nothing"])
            Assert.Contains(server.Log.Lines, line => line.Contains($"loyalty.json, {problem}", StringComparison.Ordinal));
    }

    [Fact]
    public async Task FindNoFaultInTheServersOwnContent()
    {
        await using RunningServer server = await RunningServer.Start();
        Assert.Empty(server.Log.Lines);
    }

    [Theory]
    [InlineData("islands/islands.json", "{", "islands.json")]
    [InlineData("catalog.json", """{ "items": 3 }""", "catalog")]
    [InlineData("shop/catalog.json", "{", "shop")]
    [InlineData("characters/catalog.json", "{", "characters")]
    [InlineData("liveops/calendar.json", "{}", "calendar")]
    [InlineData("unlocks/catalog.json", """{ "items": [{ "id": "basket", "name": "Basket", "contains": ["a castle"] }] }""", "a castle")]
    [InlineData("unlocks/catalog.json", """
        { "items": [{ "id": "basket", "name": "Basket", "class": "Gift", "data": { "Id": "Gift", "ItemId": "a tower" } }] }
        """, "a tower")]
    [InlineData("unlocks/catalog.json", """
        { "items": [{ "id": "basket", "name": "Basket", "class": "PackTicket",
          "data": { "Id": "PackTicket", "PackId": "pack_1" }, "grants": { "GM": 3 } }] }
        """, "basket")]
    [InlineData("new-player.json", """
        { "tutorial": false, "asksAge": false, "canWithdraw": false, "balances": {}, "characters": ["fox"], "currencies": ["ST"] }
        """, "new-player.json: The currency")]
    [InlineData("multipliers.json", """{ "VCMultipliers": { "mine": { "CN": { "1": 2 } } } }""", "mine")]
    // Others are missing then, such as the wheel's prizes. The file with the mistake comes first.
    [InlineData("shop/catalog.json", """{ "items": [{ "id": "steps_50", "name": "Steps", "grants": { "ST": "50" } }] }""",
        "can't be used. shop/catalog.json: steps_50: \"grants.ST\" has to be a whole number")]
    public async Task NotStartWithoutTheFilesThatEveryPlayerNeeds(string file, string text, string named)
    {
        string message = (await Assert.ThrowsAsync<BrokenContentException>(
            () => RunningServer.Start(changeContent: (name, old) => name.Replace('\\', '/') == file ? text : old))).Message;
        Assert.Contains(named, message, StringComparison.Ordinal);
    }

    /// <summary>Each of these items holds the next one twice. The first one would be given a million million times.</summary>
    [Fact]
    public async Task NotStartWithAnItemThatNeverEnds()
    {
        string items = string.Join(",", Enumerable.Range(0, 40).Select(item =>
            $$"""{ "id": "doll_{{item}}", "name": "Doll", "contains": [{{(item == 39 ? "" : $"\"doll_{item + 1}\", \"doll_{item + 1}\"")}}] }"""));
        string message = (await Assert.ThrowsAsync<BrokenContentException>(() => RunningServer.Start(changeContent: (name, old) =>
            name == Path.Combine("unlocks", "catalog.json") ? $$"""{ "items": [{{items}}] }""" : old))).Message;
        Assert.Contains("holds more than 1000 things", message, StringComparison.Ordinal);
    }

    /// <summary>A treasure that the catalog lacks would keep every player on the loading screen, or in the tutorial.</summary>
    [Theory]
    [InlineData("outcomes.json", "\"first\": [\"sog\"")]
    [InlineData("tutorial/title-data.json", "\"id\": \"mog\"")]
    public async Task RefuseTreasuresThatTheCatalogLacks(string file, string place)
    {
        string unknown = place.Replace("og\"", "ogg\"", StringComparison.Ordinal);
        string message = (await Assert.ThrowsAsync<BrokenContentException>(() => RunningServer.Start(
            changeContent: (name, text) => name.Replace('\\', '/') == file ? text.Replace(place, unknown, StringComparison.Ordinal) : text))).Message;
        Assert.Contains(Path.GetFileName(file), message, StringComparison.Ordinal);
        Assert.Contains("There is no item", message, StringComparison.Ordinal);
    }

    [Theory]
    [InlineData("\"energy_regeneration_time\": 600", "\"energy_regeneration_time\": 0", "energy_regeneration_time")]
    [InlineData("\"quiet\": {", "\"groups\": [{ \"id\": \"half\", \"percent\": 0.5 }], \"quiet\": {",
        "can't be used. title-data.json, half: \"percent\" has to be a whole number")]
    [InlineData("\"max_energy\": 100", "\"max_energy\": 1.5", "title-data")]
    [InlineData("\"startLevel\": 0,", "\"startLevel\": 0, \"possibleBets\": [] }, { \"startLevel\": 3,", "has no bets")]
    [InlineData("\"betNumber\": 1,", "\"betNumber\": -1,", "or one below 1")]
    [InlineData("\"SpeedArr\": [1,", "\"SpeedArr\": [0,", "gameplay_challenges")]
    [InlineData("\"slow_spin_ratio\"", "\"slow_ratio\"", "slow_spin_ratio")]
    [InlineData("\"vrell_version\": \"1.0.0\"", "\"vrell_version\": \"3\"", "update_application")]
    [InlineData("\"regex\": \"^[", "\"regex\": \"^([", "pattern")]
    [InlineData("\"island_item_finish_now_price\": ", "\"island_item_finish_now_price\": -", "is below 0")]
    public async Task NotStartWithSettingsThatCantWork(string old, string text, string named)
    {
        string message = (await Assert.ThrowsAsync<BrokenContentException>(() => RunningServer.Start(changeContent: Change))).Message;
        Assert.Contains(named, message, StringComparison.Ordinal);

        string Change(string file, string was) =>
            Path.GetFileName(file) == "title-data.json" ? was.Replace(old, text, StringComparison.Ordinal) : was;
    }

    /// <summary>A setting can differ between groups of players, except for those that the server itself counts with.</summary>
    [Fact]
    public async Task GiveGroupsOfPlayersTheirOwnSettings()
    {
        const string GROUPS = """
            { "groups": [
                { "id": "half", "percent": 50, "json": {
                    "rate_us_config": { "levelTriggers": [7] }, "max_energy": 500, "rate_us_confg": {}, "social_pages": 3,
                    "island_rush_configuration": {} } },
                { "id": "broken", "multipliers": { "VCMultipliers": { "by_level": { "CN": { "1": 2 } } } } },
                { "id": "advanced", "from": 5, "to": 9, "json": { "continues_play_configuration": { "enabled": false } } }
            ],
            """;
        await using RunningServer server = await RunningServer.Start(changeContent: (file, text) =>
            file == "title-data.json" ? GROUPS + text[1..].Replace("\"groups\":", "\"real_groups\":", StringComparison.Ordinal) : text);
        foreach (string setting in (string[])["max_energy", "rate_us_confg", "social_pages", "island_rush_configuration"])
            Assert.Contains(server.Log.Lines, line => line.Contains($"title-data.json, half: \"{setting}\"", StringComparison.Ordinal));
        Assert.Contains(server.Log.Lines, line =>
            line.Contains("title-data.json, broken, multipliers: \"by_level\" has no factor", StringComparison.Ordinal));

        List<string> seen = [];
        for (int i = 0; i < 40; i++)
        {
            TestPlayer player = await server.LogIn();
            await server.Change(player, session => session.Level = i % 2 == 0 ? 4 : 5);
            var own = (await player.Call<JsonObject>("GetMetadataOverrides"))["title_data"]!.AsObject();
            Assert.Equal(i % 2 == 0 ? null : """{"enabled":false}""", (string?)own["continues_play_configuration"]);
            seen.AddRange(own.Select(setting => setting.Key));
            Assert.Equal(own.ToJsonString(), (await player.Call<JsonObject>("GetMetadataOverrides"))["title_data"]!.ToJsonString());
        }

        Assert.InRange(seen.Count(setting => setting == "rate_us_config"), 1, 39);
        Assert.Equal(["continues_play_configuration", "rate_us_config"], seen.Distinct().Order());
    }

    [Fact]
    public async Task FillInMissingSettingsOnlyWhereTheGameNeedsThem()
    {
        await using RunningServer server = await RunningServer.Start(changeContent: (file, text) => file == "title-data.json"
            ? text.Replace("\"disable_facebook\"", "\"disable_fb\"", StringComparison.Ordinal)
                .Replace("\"rate_us_config\"", "\"off\"", StringComparison.Ordinal)
                .Replace("\"slot\": {", "\"slot\": 3, \"slots\": {", StringComparison.Ordinal)
            : file == Path.Combine("boosters", "title-data.json") ? text.Replace("\"bet_mania\"", "\"mania\"", StringComparison.Ordinal) : text);
        foreach (string setting in (string[])["disable_facebook", "slot", "bet_mania"])
        {
            Assert.Contains(server.Log.Lines, line => line.Contains($"\"{setting}\" is missing or has the wrong type", StringComparison.Ordinal));
            Assert.Equal(new TitleData(new Content(ServerOptions.OwnContent)).Texts[setting], server.Get<TitleData>().Texts[setting]);
        }

        Assert.DoesNotContain("rate_us_config", server.Get<TitleData>().Texts);
    }

    [Fact]
    public async Task NameAFolderThatIsMissing()
    {
        await using RunningServer server = await RunningServer.Start(hasOwnContent: true);
        Directory.Delete(Path.Combine(server.Folder, "content", "shop"), recursive: true);
        await server.Restart();
        Assert.Contains(server.Log.Lines, line => line.Contains("There is no \"shop\"", StringComparison.Ordinal));
    }

    /// <summary>A copy of the content may be older than the names.</summary>
    [Fact]
    public async Task KeepMarketsWhoseCurrenciesHaveNoNames()
    {
        await using RunningServer server = await RunningServer.Start(changeContent: (file, text) => file == Path.Combine("market", "event.json")
            ? """{ "config": { "title": "Weekend market" }, "art": { "id": "market", "images": [] }, "variant": "A" }""" : text);
        Assert.False(server.Get<EventFrame>().Content.IsLeftOut("market/event"));
    }

    /// <summary>The rest of the rule stays, such as which letters a name may have.</summary>
    [Theory]
    [InlineData("\"price\": 100, \"currencyCode\": \"XP\"")]
    [InlineData("\"price\": -100, \"currencyCode\": \"GM\"")]
    public async Task TakeTheUsualPriceForANameThatNobodyCouldPay(string price)
    {
        await using RunningServer server = await RunningServer.Start(changeContent: (file, text) =>
            file == Path.Combine("characters", "title-data.json")
                ? text.Replace("\"price\": 100, \"currencyCode\": \"GM\"", price, StringComparison.Ordinal).Replace("^[", "^x[", StringComparison.Ordinal)
                : text);
        Assert.Contains(server.Log.Lines, line => line.Contains("The price of a name is taken from", StringComparison.Ordinal));
        ProfileRules rules = Profiles.ReadRules(server.Get<TitleData>());
        Assert.Equal((100, "GM"), (rules.Price, rules.CurrencyCode));
        Assert.StartsWith("^x[", rules.Regex, StringComparison.Ordinal);
    }

    /// <summary>The game has got a new island since the content was copied, and others on later levels by that.</summary>
    [Fact]
    public async Task BeAcceptedWithOneIslandLess()
    {
        await using RunningServer server = await RunningServer.Start(changeContent: (_, text) =>
            Regex.Replace(text, ",\\s*{ \"name\": \"Star Base\".*", ""));
        await server.LogIn();
    }

    /// <summary>Players would wait for such an item for ever, and couldn't finish such an island.</summary>
    [Theory]
    [InlineData("\"ItemId\": \"gift_1_content\"", "\"ItemId\": \"gift_9\"", "\"gift_1\" contains \"gift_9\"")]
    [InlineData("\"ItemId\": \"gift_1_content\"", "\"ItemId\": \"gift_1\"", "\"gift_1\" contains itself")]
    [InlineData("\"contains\": [\"wheel_ticket\"]", "\"contains\": [\"wheel\"]", "contains \"wheel\"")]
    [InlineData("\"characters\": [\"fox\"", "\"characters\": [\"fax\"", "There is no item \"fax\"")]
    [InlineData("\"characters\": [\"fox\", \"bear\"]", "\"characters\": []", "and there are none")]
    [InlineData("\"DY\", \"SB\"", "\"DY\"", "\"SB\" is missing")]
    [InlineData("\"Id\": \"PackTicket\"", "\"Id\": \"Pack\"", "\"PackTicket\"")]
    [InlineData("\"Tent\", ", "", "level 1 has 4 buildings")]
    [InlineData("\"maxLevel\": 30", "\"maxLevel\": 3000", "1 to 500")]
    [InlineData("\"prices\": [", "\"prices\": [5200, ", "its \"completed_items\" cost")]
    [InlineData("\"start_vc\": { \"ST\": 40", "\"start_vc\": { \"ST\": 0", "has no energy for a bridge")]
    [InlineData("\"completed_items\": [", "\"completed_items\": [\"island_1_item_2\", ", "each once, and not all")]
    [InlineData("\"repairRewards\": { \"XP\"", "\"repairRewards\": { \"XX\"", "\"XX\"")]
    [InlineData("\"growth\": ", "\"growth\": -", "a price below 1")]
    [InlineData("\"growth\": 1.2", "\"growth\": 120", "islands.json: The island of level 19 costs more")]
    [InlineData("\"15\": 0.75", "\"15\": 0", "islands.json: Each of the \"prizeParts\" is above 0")]
    [InlineData("\"AddedDuration\": ", "\"AddedDuration\": -", "adds no time")]
    [InlineData("\"islandSteps\": 0", "\"islandSteps\": -1", "a reward below 0")]
    [InlineData("\"usual\": {", "\"usual\": {}, \"usually\": {", "A pack holds something")]
    [InlineData("\"grant_vc\": { \"ST\"", "\"grant_vc\": { \"GM\"", "\"ST\" of its end")]
    [InlineData("\"grant_vc\": { \"ST\": ", "\"grant_vc\": { \"ST\": -", "\"grant_vc\" of")]
    [InlineData("\"number\": 6", "\"number\": 7", "There are two items \"daily_w1_7\"")]
    public async Task NotStartWithContentThatNoGameCanUse(string old, string changed, string problem)
    {
        string message = (await Assert.ThrowsAsync<BrokenContentException>(
            () => RunningServer.Start(changeContent: (_, text) => text.Replace(old, changed, StringComparison.Ordinal)))).Message;
        Assert.Contains(problem, message, StringComparison.Ordinal);
    }

    [Fact]
    public async Task LeaveOutLevelPrizesThatDontExist()
    {
        await using RunningServer server = await RunningServer.Start(changeContent: (_, text) => text
            .Replace("\"prizeBundleId\": \"pig_bundle\"", "\"prizeBundleId\": \"pgi\"", StringComparison.Ordinal));
        Assert.Contains(server.Log.Lines, line =>
            line.Contains("What a level brings is left out. There is no item \"pgi\"", StringComparison.Ordinal));
    }
}
