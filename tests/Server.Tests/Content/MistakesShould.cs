namespace Kestrane.Server.Tests;

/// <summary>Ordinary mistakes in customised content. None stops the server, and each is said at its start with the file and the reason.</summary>
public sealed class MistakesShould
{
    /// <summary>The end of the file's path, a text in it, what it is changed into, and what is said about it.</summary>
    public static TheoryData<string, string, string, string> Mistakes => new()
    {
        // Fields
        { "news/store.json", "\"prize_bundle\": { \"bundle_id\": \"\", \"virtual_currencies\"",
            "\"prize_bundle\": { \"bundle_id\": \"\", \"virtual_curencies\"",
            "news/store.json, steal_recover_promotion, prize_bundle: There is no field \"virtual_curencies\". Is it \"virtual_currencies\"?" },
        { "gae/event.json", "\"milestones\"", "\"mile_stones\"", "\"mile_stones\". Is it \"milestones\"?" },
        { "offers/store.json", "\"has_badge\"", "\"on_board\"", "offers/store.json, crate_1: There is no field \"on_board\"" },
        { "offers/store.json", "\"image_address\"", "\"image_adress\"", "\"image_adress\". Is it \"image_address\"?" },
        { "offers/store.json", "\"limits\": { \"availability\"", "\"limits\": { \"avaliability\"", "limits: There is no field \"avaliability\"" },
        { "dice/event.json", "\"trigger_entry_popup\"", "\"trigger_entry_pop_up\"", "Is it \"trigger_entry_popup\"?" },
        { "wheel/wheel.json", "\"title\"", "\"titel\"", "Is it \"title\"?" },
        { "raids/raids.json", "\"jackpotOneIn\": 3", "\"jackpotOneIn\": 3, \"jackpots\": 3", "raids/raids.json: There is no field \"jackpots\"" },
        { "characters/title-data.json", "\"characters_priority\"", "\"character_priority\"",
            "There is no field \"character_priority\". Is it \"characters_priority\"?" },

        // Names of other things
        { "trail/event.json", "\"Trail/RiverRight\"", "\"Trail/RiverRihgt\"", "There is no view \"Trail/RiverRihgt\". Is it \"Trail/RiverRight\"?" },
        { "offers/store.json", "\"popup_name\": \"cratesPopup\"", "\"popup_name\": \"cratePopup\"",
            "There is no popup for offers \"cratePopup\". Is it \"cratesPopup\"?" },
        { "offers/store.json", "\"popup_name\"", "\"tap_to_collect_popup_name\": \"prizes\", \"popup_name\"",
            "There is no popup for prizes \"prizes\"" },
        { "offers/store.json", "\"Wednesday\"", "\"Wensday\"", "There is no day \"Wensday\". Is it \"Wednesday\"?" },
        { "offers/store.json", "\"badge_tab\": \"store\"", "\"badge_tab\": \"shop\"", "There is no tab \"shop\"" },
        { "characters/catalog.json", "\"Characters/Fox\"", "\"Characters/Foks\"", "There is no view \"Characters/Foks\". Is it \"Characters/Fox\"?" },
        { "characters/catalog.json", "\"Pages/Fox\"", "\"Pages/Dragon\"", "characters/catalog.json, fox: There is no view \"Pages/Dragon\"" },
        { "characters/title-data.json", "\"characters_priority\"", "\"characters_data\": {}, \"characters_priority\"",
            "title-data.json: \"characters_data\" does nothing, because it is made from catalog.json" },
        { "characters/title-data.json", "[\"fox\"", "[\"wolf\"", "There is no character \"wolf\"" },

        { "offers/store.json", "\"Level\": {", "\"Lvel\": {", "There is no field \"Lvel\". Is it \"Level\"?" },
        { "offers/store.json", "\"image_address\": \"raccoon\"", "\"image_address\": \"raccoon\", \"address\": \"Movements/Jump\"",
            "There is no view \"Movements/Jump\"" },
        { "gae/event.json", "\"id\": \"attack\"", "\"id\": \"atack\"", "Nothing brings points as \"atack\". Is it \"attack\"?" },
        { "missions/event.json", "\"ATTACK\"", "\"ATTACKS\"", "missions/event.json" },
        { "offers/store.json", "\"limits\": { \"availability\": 1 }, \"price\": { \"GM\": 22 }",
            "\"limits\": { \"item_id_before_discount\": \"coins_helps\" }, \"price\": { \"GM\": 22 }", "There are no goods \"coins_helps\"" },
        { "offers/store.json", "\"id\": \"crate_1\"", "\"id\": \"crate_1\", \"is_blocker\": true, \"unblock_items\": [17]",
            "crate_1: The section 17, which it opens, doesn't exist" },

        { "neighbours.json", "\"avatar\": \"fox", "\"avatar\": \"foxx", "There is no character \"foxx\". Is it \"fox\"?" },
        { "wheel/catalog.json", "\"wheel_basic\"", "\"wheel_bassic\"", "There is no wheel for the ticket \"wheel_ticket\". Is it \"wheel_basic\"?" },

        { "title-data.json", "\"text\": {",
            "\"groups\": [{ \"id\": \"rich\", \"multipliers\": { \"VCMultipliers\": { \"by_iland\": { \"GM\": { \"-1\": 2 } } } } }], \"text\": {",
            "rich: Nothing has the multipliers \"by_iland\". Is it \"by_island\"?" },

        // Prices and prizes that nobody can pay or get
        { "news/store.json", "\"price\": { \"GM\"", "\"price\": { \"SH\"", "steal_recover_promotion: Nothing can be paid with \"SH\"" },
        { "wheel/wheel.json", "{ \"GM\": 5 }", "{ \"SH\": 5 }", "wheel_basic: \"SH\" can't always be given, and there is no backup" },
        { "calendar/catalog.json", "{ \"GM\": 10 }", "{ \"SH\": 1 }", "Only pillars and buildings bring \"SH\"" },

        // Numbers
        { "new-player.json", "\"GM\": 50", "\"CN\": 500", "begin with the \"CN\" of the tutorial's" },
        { "tournaments/rivals.json", "[1.5, 1.1, 0.8, 0.5]", "[]", "The \"shares\" of \"TournamentB\" hold at least one rival's" },
        { "wheel/wheel.json", "\"chance\": 0.", "\"chance\": 0, \"weight\": 0.", "a chance for some of them" },
        { "wheel/wheel.json", "\"chance\"", "\"weight\"", "wheel" },
        { "tournaments/cup.json", "\"start\": 4", "\"start\": 5", "tournaments/cup.json: The \"tiers\" have a gap or a fault after place 3" },
        { "album/cards.json", "\"cards\": [\"Chick\", \"Carrot\", \"Corn\", \"Milk\", \"Rooster\", \"Piglet\", \"Ram\", \"Tractor\", \"Pony\"]",
            "\"cards\": []", "\"Barnyard\" has no cards" },
        { "album/cards.json", "\"1\": 67, \"2\": 23, \"3\": 6.8, \"4\": 2.9, \"5\": 0.3", "\"1\": 0, \"2\": 0, \"3\": 0, \"4\": 0, \"5\": 0",
            "Some rarity has odds" },
        { "album/cards.json", "\"chaseSets\": 2", "\"chaseSets\": 20", "The chase has some of the sets" },
        { "album/cards.json", "\"onPillars\": 0.5", "\"onPillars\": 50", "\"onPillars\" is 0 to 40" },
        { "title-data.json", "\"text\": {", "\"groups\": [{ \"id\": \"few\", \"from\": 9, \"to\": 3 }], \"text\": {",
            "title-data.json, few: Nobody belongs to this group" },
        { "album/cards.json", "\"days\": 7", "\"days\": 0", "at least one of the \"days\"" },
        { "raids/raids.json", "\"Attack\": 4", "\"Attack\": 44", "more than 40 \"pillars\"" },
        { "partners/event.json", "\"partners_count\": 4", "\"partners_count\": 0", "\"partners_count\" is 1 to" },
        { "missions/event.json", "\"effort\": ", "\"effort\": -", "has no \"effort\"" },
        { "duel/duels.json", "[0.35, 0.35, 0.35, 0.5]", "[35, 35, 35, 50]", "the probabilities in \"strong_rivals\" are 0 to 1" },
        { "liveops/calendar.json", "\"open\": 10", "\"open\": 3", "It is \"open\" from level 3" },
        { "offers/store.json", "\"level\": 30", "\"level\": 300", "Nobody reaches level 300" },
        { "offers/store.json", "\"id\": \"energy_help\"", "\"id\": \"energy_help\", \"end_time\": \"2025-12-31T00:00:00Z\"",
            "energy_help: It ends before it begins" },
        { "offers/store.json", "\"price\": { \"GM\": 22 }", "\"price\": { \"SH\": 1 }", "coins_help: Nothing can be paid with \"SH\"" },
        { "shop/catalog.json", "\"grants\": { \"GM\": 5 }", "\"grants\": { \"SH\": 5 }", "\"daily_gems\" holds \"SH\", which can't be sold" },
        { "offers/store.json", "\"price\": { \"GM\": 22 }", "\"price\": { \"GM\": 22, \"CN\": 5 }", "coins_help: Only the first price counts" },
        { "shop/catalog.json", "\"grants\": { \"ST\": 50 }", "\"grants\": { \"ST\": 50, \"GM\": 26 }",
            "steps_50: It can be bought without end, and brings more \"GM\" than it costs" },
        { "offers/store.json", "\"limits\": { \"availability\": 1 }, \"price\": { \"BS\": 30 }", "\"price\": { \"BS\": 4 }",
            "brings more \"BS\" than it costs" },
        { "multipliers.json", "\"shop_coins_price_multiplier\": { \"CN\": { \"-1\": 1.0 }",
            "\"shop_coins_price_multiplier\": { \"CN\": { \"-1\": 0.5 }",
            "shop_coins_price_multiplier: Prices grow by whole factors from 1 on, so 0.5 counts as 1" },
        { "offers/store.json", "\"limits\": { \"availability\": 1 }, \"price\": { \"GM\": 22 }", "\"price\": { \"GM\": 0 }",
            "coins_help: It costs nothing, and can be had without end" },
        { "market/store.json", "\"price\": { \"MA\"", "\"price\": { \"GM\"", "Nothing is sold for \"MA\", so the market \"MesA\" never opens" },
        { "title-data.json", "\"oldest_version\": \"1.0.0\"", "\"oldest_version\": \"1.0.1\"", "The \"oldest_version\" is 1.0.1, and newer than" },
        { "album/event.json", "\"goal\": 81", "\"goal\": 82", "album/event.json: The bar is full with 82 cards, and the album has 81" },
        { "offers/store.json", "\"Level\": { \"min\": 10,", "\"Level\": { \"min\": 11,",
            "offers/store.json, level_10: The \"min\" of \"Level\" is above its \"max\"" },
        { "offers/store.json", "{ \"id\": \"level_10\",", "{ \"id\": \"level_10\"",
            "A whole file is left out, with all its entries. offers/store.json" },
        { "offers/store.json", "\"id\": \"crate_1\"", "\"id\": \"crate_1\", \"is_blocker\": true, \"unblock_items\": [0]",
            "crate_1: It never opens, because it waits for sections that wait for it" },
        { "offers/store.json", "\"id\": \"coins_help_more\", \"type\": \"pack\"", "\"id\": \"coins_help_more\", \"type\": \"sale\"",
            "coins_help_more: Goods of the type \"sale\" wait for no others" },
        { "offers/store.json", "\"section_id\": 1", "\"section_id\": 0", "Its \"section_id\" is also that of \"crate_1\"" },
        { "offers/store.json", "\"popup_name\": \"luckyCratesPopup\"", "\"popup_name\": \"cratesPopup\"", "Its missions bring nothing" },
        { "configurations/maintenance_data.json", "false,", "false", "The game can't read a file. configurations/maintenance_data.json" },
        { "offers/store.json", "\"price\": { \"GM\": 22 }", "\"price\": { \"RM\": 199 }", "coins_help: Nothing costs money here" },
        { "offers/store.json", "\"timer_seconds\": 600", "\"timer_seconds\": 0", "balloon_7: It is \"time_limited\", and has no \"timer_seconds\"" },
        { "offers/store.json", "\"has_badge\": true, \"badge_tab\": \"sky\"", "\"badge_tab\": \"sky\"",
            "balloon_7: It is \"time_limited\", and its time" },
        { "liveops/calendar.json", "[\"Trail\"], \"days\": [1]", "[\"Trail\"], \"days\": [1, 3]", "\"Trail\" begins again on 2026-01-08, before" },
        { "treasure/chase.json", "\"chance\": 0.4", "\"chance\": 40", "treasure/chase.json: The \"chance\" is 0 to 1" },
        { "treasure/chase.json", "\"chance\": 0.4", "\"chance\": 0.4, \"more_phases\": [{ \"chanse\": 0.5 }]", "Is it \"chance\"?" },
        { "guessing/guessing.json", "\"chance\": 0.95", "\"chance\": 95", "Each \"chance\" is 0 to 1" },
        { "offers/store.json", "\"task_effort\"", "\"effort\"", "Its task has no \"task_effort\"" },
    };

    [Theory]
    [MemberData(nameof(Mistakes))]
    public async Task BeSaidAtTheStart(string file, string old, string changed, string said)
    {
        bool isChanged = false;
        await using RunningServer server = await RunningServer.Start(changeContent: (name, text) =>
        {
            if (name.Replace('\\', '/') != file)
                return text;

            isChanged = text.Contains(old, StringComparison.Ordinal);
            return text.Replace(old, changed, StringComparison.Ordinal);
        });
        Assert.True(isChanged);
        Assert.True(server.Log.Lines.Any(line => line.Replace('\\', '/').Contains(said, StringComparison.Ordinal)),
            $"Said was:\n{string.Join('\n', server.Log.Lines)}");
        await server.LogIn();
    }

    /// <summary>The content chooses some names of fields: goals, levels, and the calendar's slots.</summary>
    [Theory]
    [InlineData("characters/challenge.json", "\"30\": {", "\"7\": {")]
    [InlineData("liveops/calendar.json", "\"slots\": {", "\"slots\": { \"adventures\": { \"lock\": 1, \"open\": 2 },")]
    public async Task NotBeSeenInChosenNames(string file, string old, string changed)
    {
        await using RunningServer server = await RunningServer.Start(changeContent: (name, text) =>
            name.Replace('\\', '/') == file ? text.Replace(old, changed, StringComparison.Ordinal) : text);
        Assert.Empty(server.Log.Lines);
    }

    [Fact]
    public async Task BeSaidWhereNothingReadsAFile()
    {
        await using RunningServer server = await RunningServer.Start(hasOwnContent: true);
        string folder = Directory.CreateDirectory(Path.Combine(server.Folder, "content", "spring")).FullName;
        File.WriteAllText(Path.Combine(folder, "stores.json"), "[]");
        File.WriteAllText(Path.Combine(folder, "catalog.json"), """{ "items": [{ "id": "tulip", "name": "Tulip", "grant": { "GM": 1 } }] }""");
        await server.Restart();
        string[] faults =
        [
            "spring/stores.json: Nothing reads this file. Is it \"store.json\"?",
            "spring/catalog.json, tulip: There is no field \"grant\". Is it \"grants\"?",
        ];
        foreach (string said in faults)
            Assert.Contains(server.Log.Lines, line => line.Contains(said, StringComparison.Ordinal));
    }
}
