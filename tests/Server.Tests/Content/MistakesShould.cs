namespace Kestrane.Server.Tests;

/// <summary>Ordinary mistakes in customised content. None stops the server, and each is said at its start with the file and the reason.</summary>
public sealed class MistakesShould
{
    private const string GROUP =
        "\"groups\": [{ \"id\": \"rich\", \"multipliers\": { \"VCMultipliers\": { \"by_levels\": { \"GM\": { \"-1\": 2 } } } } }], \"text\": {";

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
        { "offers/store.json", "\"Level\": { \"min\": 10,", "\"level\": { \"min\": 10,", "There is no field \"level\". Is it \"Level\"?" },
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

        { "offers/store.json", "\"id\": \"crates_prize\", \"multi_offer_id\": \"crates\"", "\"id\": \"crates_prize\", \"multi_offer_id\": \"crate\"",
            "crates_prize: No other section has the \"multi_offer_id\" \"crate\". Is it \"crates\"?" },
        { "offers/store.json", "\"id\": \"crates_prize\", \"multi_offer_id\": \"crates\"", "\"id\": \"crates_prize\", \"multi_offer_id\": \"gifts\"",
            "crates_prize: No other section has the \"multi_offer_id\" \"gifts\", so it is given away" },
        { "offers/store.json", "\"chain_id\": \"coins_help\", \"chain_index\": 1", "\"chain_id\": \"coin_help\", \"chain_index\": 1",
            "coins_help_more: Nothing else has the \"chain_id\" \"coin_help\". Is it \"coins_help\"?" },
        { "new-player.json", "\"GM\": 50", "\"GEMS\": 50", "new-player.json: There is no currency \"GEMS\"" },
        { "album/cards.json", "\"1\": { \"XP\": 1 }", "\"1\": { \"XPP\": 1 }", "cards.json: There is no currency \"XPP\"" },
        { "album/event.json", "\"1\": {\"prize_bundle\"", "\"0\": {\"prize_bundle\"", "There is no set 0" },
        { "invites/links.json", "\"links\": [",
            "\"links\": [{ \"id\": \"welcome\", \"token\": \"hello\", \"destination\": \"reward\", \"prize\": \"gift_1\" },",
            "links.json, welcome: Players get only one of the presents" },
        { "invites/links.json", "\"token\"", "\"start\": \"2026-02-01T00:00:00Z\", \"end\": \"2026-01-01T00:00:00Z\", \"token\"",
            "welcome: It ends before it begins" },

        // Prices and prizes that nobody can pay or get
        { "news/store.json", "\"price\": { \"GM\"", "\"price\": { \"SH\"", "steal_recover_promotion: Nothing can be paid with \"SH\"" },
        { "wheel/wheel.json", "{ \"GM\": 5 }", "{ \"SH\": 5 }", "wheel_basic: \"SH\" can't always be given, and there is no backup" },
        { "calendar/catalog.json", "{ \"GM\": 10 }", "{ \"SH\": 1 }", "Only pillars and buildings bring \"SH\"" },
        { "market/store.json", "\"price\": { \"MA\": 20 }", "\"price\": { \"MB\": 20 }", "mes_a_4: Players have no \"MB\" in \"MesA\"" },
        { "catalog.json", "\"grants\": { \"ST\": 30, \"GM\": 10 }", "\"contains\": [\"pack_1\"]",
            "gift_1_content: Players don't get what is in \"pack_1\". Does it contain \"ticket_pack_1\" itself?" },
        { "shop/catalog.json", "\"contains\": [\"wheel_ticket\"]", "\"contains\": [\"wheel_ticket_bundle\"]",
            "An entry is left out. store.json, daily_ticket: It has no prize" },
        { "catalog.json", "\"grants\": { \"GM\": 1 }", "\"grants\": { \"GM\": -1 }", "catalog.json, gems: It brings -1 \"GM\"" },
        { "calendar/catalog.json", "{ \"GM\": 15 }", "{ \"GM\": -15 }", "calendar/catalog.json, entry 6: It brings -15 \"GM\"" },
        { "gae/event.json", "\"GM\": 3 }", "\"GM\": 0 }", "gae/event.json: The goal 400 brings 0 \"GM\"" },

        // Prices that are missing, or in another currency than meant
        { "pass/store.json", "\"price\": { \"GM\": 400 }, \"money\"", "\"money\"", "season_pass_gold: Without a \"price\", it is free" },
        { "album/store.json", "\"price\": { \"GM\": 30 },", "", "cards_small: Without a \"price\", it is free" },
        { "shop/store.json", "\"price\": { \"GM\": 25 }", "\"price\": { \"CN\": 25 }", "steps_50: It costs less than a tenth of its worth" },
        { "album/store.json", "\"price\": { \"GM\": 30 }", "\"price\": { \"ST\": 3 }", "cards_small: It costs less than a tenth of its worth" },
        { "shop/store.json", "\"price\": { \"GM\": 45 }, \"vcmultipliers_id\": \"by_purchase\"", "\"price\": { \"GM\": 45 }",
            "coins_1000: It brings 1000 coins on every level" },
        { "shop/store.json", "\"price\": { \"GM\": 55 },\n    \"is_daily\": true, \"weekdays\": [\"Saturday\"]",
            "\"price\": { \"GM\": 99 },\n    \"is_daily\": true, \"weekdays\": [\"Saturday\"]",
            "steps_150: It is said to be cheaper than \"steps_120\", and costs more" },
        { "shop/store.json", "\"price\": { \"GM\": 25 }", "\"price\": { \"GM\": 25 }, \"price\": { \"GM\": 2 }",
            "An entry is left out. shop/store.json, steps_50: \"price\" is written twice" },
        { "shop/store.json", "\"price\": { \"GM\": 25 }", "\"price\": { \"GM\": 2.5 }", "steps_50: \"price.GM\" has to be a whole number" },

        // Numbers
        { "title-data.json", "\"max_energy\": 100", "\"max_energy\": 1", "On level 10, the smallest bet" },
        { "islands/title-data.json", "\"island_item_fix_price_ratio\": 0.", "\"island_item_fix_price_ratio\": 3.", "times as much as the building" },
        { "boosters/boosters.json", "\"Discount\": 25", "\"Discount\": 0.25", "The \"Discount\" is a percentage" },
        { "multipliers.json", "\"Max\": 99999, \"Round\": 100 }", "\"Max\": 99999, \"Round\": 100000 }", "rounded up to 100000, more than" },
        { "islands/islands.json", "\"growth\": 1.2", "\"growth\": 0.12", "From level 16 on, islands get cheaper" },
        { "treasure/chase.json", "\"levels\": [", "\"levels\": [{ \"price\": 0, \"prize_bundle\": { \"virtual_currencies\": { \"ST\": 5 } } },",
            "treasure/chase.json: On some level, a \"price\" of 0" },
        { "offers/store.json", "\"Level\": { \"min\": 10,", "\"Level\": { \"min\": \"ten\",",
            "level_10: The \"min\" and \"max\" of \"Level\" are whole numbers" },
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
        { "configurations/maintenance_data.json", "false,", "false, // Not now", "The game can't read a file. configurations/maintenance_data.json" },
        { "offers/store.json", "\"price\": { \"GM\": 22 }", "\"price\": { \"RM\": 199 }", "coins_help: Nothing costs money here" },
        { "offers/store.json", "\"timer_seconds\": 600", "\"timer_seconds\": 0", "balloon_7: It is \"time_limited\", and has no \"timer_seconds\"" },
        { "offers/store.json", "\"has_badge\": true, \"badge_tab\": \"sky\"", "\"badge_tab\": \"sky\"",
            "balloon_7: It is \"time_limited\", and its time" },
        { "liveops/calendar.json", "[\"Trail\"], \"days\": [1]", "[\"Trail\"], \"days\": [1, 3]", "\"Trail\" begins again on 2026-01-08, before" },
        { "treasure/chase.json", "\"chance\": 0.4", "\"chance\": 40", "treasure/chase.json: The \"chance\" is 0 to 1" },
        { "treasure/chase.json", "\"chance\": 0.4", "\"chance\": 0.4, \"more_phases\": [{ \"chanse\": 0.5 }]", "Is it \"chance\"?" },
        { "guessing/guessing.json", "\"chance\": 0.95", "\"chance\": 95", "Each \"chance\" is 0 to 1" },
        { "offers/store.json", "\"task_effort\"", "\"effort\"", "Its task has no \"task_effort\"" },
        { "offers/store.json", "\"task_type\": \"BET\"", "\"task_type\": \"BETS\"",
            "\"limits.task_type\" has to be one of these: STEAL, ATTACK, BUILD, BET," },
        { "offers/store.json", "\"id\": \"crate_1\"", "\"id\": \"crate_1\", \"choice_group\": \"first\"",
            "crate_1: Players can also have the others of its \"choice_group\"" },
        { "offers/store.json", "\"id\": \"crate_1\"", "\"id\": \"crate_1\", \"unblock_items\": [1]",
            "crate_1: The sections in its \"unblock_items\" are open from the start" },
        { "wheel/wheel.json", "\"chance\": 0.04", "\"chance\": 4", "81 of 100 turns end on the \"chance\" 4. Is it 0.04?" },
        { "wheel/wheel.json", "\"type\": \"wheel_of_fortune\"", "\"type\": \"wheel\"",
            "wheel_basic: The \"type\" for the ticket \"wheel_ticket\" is \"wheel_of_fortune\"" },
        { "catalog.json", "\"name\": \"Gems\"", "\"name\": \"Gem\"", "gems: No pillar has a picture for the name \"Gem\". Is it \"Gems\"?" },
        { "islands/islands.json", "\"islandCoins\": 0.1", "\"islandCoins\": 10", "Each island brings 10 times its price" },
        { "islands/islands.json", "\"15\": 0.75", "\"15\": 75", "Prizes are counted from 75 times an island's price" },
        { "islands/islands.json", "[3, 3, 4, 4, 5]", "[3000000, 3000000]", "A building takes 34 days" },
        { "liveops/calendar.json", "\"runs\": [", "\"runs\": [{ \"slot\": \"rush\", \"ids\": [\"MesA\"], \"days\": [5], \"lasts\": 2 },",
            "begins again on 2026-01-10, before it has ended" },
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

    /// <summary>Content that is right, and comes close to a mistake.</summary>
    [Theory]
    // Names of fields that the content chooses: goals, levels, and the calendar's slots
    [InlineData("characters/challenge.json", "\"30\": {", "\"7\": {")]
    [InlineData("liveops/calendar.json", "\"slots\": {", "\"slots\": { \"adventures\": { \"lock\": 1, \"open\": 2 },")]
    // What the game reads
    [InlineData("offers/store.json", "\"Level\": { \"min\": 10, \"max\": 10 }", "\"Level\": { \"min\": \"10\", \"max\": \"10\" }")]
    [InlineData("configurations/maintenance_data.json", "\"text\": \"\"", "\"text\": \"\",")]
    [InlineData("islands/islands.json", "\"Space Port\"] }", "\"Space Port\",] },",
        "offers/store.json", "\"priority\": 1 }] }\n]", "\"priority\": 1, }] },\n]")]
    // What players can have only once after each mishap, so that it may be free
    [InlineData("duel/store.json", "\"price\": { \"GM\": 20 }", "\"price\": { \"GM\": 0 }")]
    [InlineData("news/store.json", "\"price\": { \"GM\": 1 }", "\"price\": { \"GM\": 0 }")]
    // Gifts, bargains and dear goods
    [InlineData("offers/store.json", "\"price\": { \"GM\": 45 }", "\"price\": { \"GM\": 1 }")]
    [InlineData("shop/store.json", "\"price\": { \"GM\": 25 }", "\"price\": { \"CN\": 10000 }")]
    [InlineData("album/store.json", "\"price\": { \"GM\": 30 }", "\"price\": { \"ST\": 30 }")]
    [InlineData("shop/store.json", "\"price\": { \"GM\": 10 }, \"vcmultipliers_id\": \"by_purchase\"", "\"price\": { \"GM\": 10 }",
        "shop/catalog.json", "\"grants\": { \"CN\": 200 }", "\"grants\": { \"CN\": 20000 }")]
    [InlineData("shop/store.json", "\"id\": \"steps_150\"", "\"id\": \"steps_150\", \"backup_bundle_id\": \"steps_120\"")]
    // Offers with a single section, and chains with one link, beside others with a similar name
    [InlineData("offers/store.json", "\"id\": \"merchants_choice\"", "\"id\": \"merchants_choice\", \"multi_offer_id\": \"crate\"")]
    [InlineData("offers/store.json", "\"id\": \"merchants_choice\"", "\"id\": \"merchants_choice\", \"chain_id\": \"coin_help\"")]
    // One of an offer's sections has the badge, and shows the time of all
    [InlineData("offers/store.json", "\"multi_offer_id\": \"star_exchange\"",
        "\"time_limited\": true, \"timer_seconds\": 600, \"multi_offer_id\": \"star_exchange\"",
        "offers/store.json", "\"has_badge\": true, \"badge_tab\": \"collection\", \"show_timer\": true, \"show_counter\": true, \"is_daily\": true, "
            + "\"limits\": { \"availability\": 1 }, \"price\": { \"BS\": 60 }", "\"limits\": { \"availability\": 1 }, \"price\": { \"BS\": 60 }")]
    // An offer's bar ends with its last goal, which may be small
    [InlineData("offers/store.json", "\"goal\": 13", "\"goal\": 6")]
    // Multipliers that only a wheel or a game has
    [InlineData("title-data.json", "\"text\": {", GROUP,
        "wheel/wheel.json", "\"multipliersId\": \"by_purchase\"", "\"multipliersId\": \"by_levels\"")]
    [InlineData("title-data.json", "\"text\": {", GROUP, "guessing/guessing.json", "\"worth\"", "\"multipliers\": \"by_levels\", \"worth\"")]
    // Two links to one present, of which players get one
    [InlineData("invites/links.json", "\"links\": [",
        "\"links\": [{ \"id\": \"welcome\", \"token\": \"hello\", \"destination\": \"reward\", \"prize\": \"link_welcome\" },")]
    [InlineData("raids/peace.json", "\"stolenPart\": 0.05", "\"stolenPart\": 1")]
    [InlineData("islands/islands.json", "\"growth\": 1.2", "\"growth\": 0.95")]
    [InlineData("islands/islands.json", "\"prizeParts\": { \"15\": 0.75, \"21\": 1 }", "\"prizeParts\": {}")]
    public async Task NotBeSeenInRightContent(
        string file, string old, string changed, string otherFile = "", string otherOld = "-", string otherChanged = "")
    {
        int changes = 0;
        await using RunningServer server = await RunningServer.Start(changeContent: (name, text) =>
            Change(name, Change(name, text, file, old, changed), otherFile, otherOld, otherChanged));
        Assert.Equal(otherFile.Length > 0 ? 2 : 1, changes);
        Assert.Empty(server.Log.Lines);

        string Change(string name, string text, string wanted, string from, string to)
        {
            if (name.Replace('\\', '/') != wanted)
                return text;

            changes += text.Contains(from, StringComparison.Ordinal) ? 1 : 0;
            return text.Replace(from, to, StringComparison.Ordinal);
        }
    }

    /// <summary>Players see the page that the publisher has written, also if it names no odds.</summary>
    [Fact]
    public async Task BeSaidOfPagesThatAreShownNevertheless()
    {
        await using RunningServer server = await RunningServer.Start(
            changeContent: (name, text) => Path.GetFileName(name) == "odds.html" ? "<p>Alles ist möglich.</p>" : text);
        Assert.Contains(server.Log.Lines, line => line.Contains("pages/odds.html: Players see no odds", StringComparison.Ordinal));
        Assert.Equal("<p>Alles ist möglich.</p>", await server.Http.GetStringAsync("pages/odds.html", TestContext.Current.CancellationToken));
    }

    [Fact]
    public async Task BeSaidOfAChoiceThatHasLostTheOthers()
    {
        await using RunningServer server = await RunningServer.Start(changeContent: (_, text) => text
            .Replace("\"id\": \"crate_1\"", "\"id\": \"crate_1\", \"is_blocker\": true, \"choice_group\": \"frist\"", StringComparison.Ordinal)
            .Replace("\"id\": \"crate_2\"", "\"id\": \"crate_2\", \"is_blocker\": true, \"choice_group\": \"first\"", StringComparison.Ordinal));
        Assert.Contains(server.Log.Lines, line =>
            line.Contains("crate_1: Nothing else has the \"choice_group\" \"frist\". Is it \"first\"?", StringComparison.Ordinal));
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
