using Kestrane.Tolvik;
using static Kestrane.Currencies;

namespace Kestrane.Tarnhold;

/// <summary>The prizes of the simulated dice event.</summary>
public sealed partial class DiceMockService
{
    private const string START_TIME = "2025-05-06T08:43:00Z", END_TIME = "2025-10-30T08:43:00Z", MULTIPLIER = "dice_multiplier";
    private const string ART = "DiceEvent/Default/", IMAGES_URL = "https://images.furrowmint.test/",
        BADGE_URL = IMAGES_URL + "gae/trail/badge_circle.png";
    private const int LOBBY_MISSIONS = 20, LOBBY_STEP = 10;
    private const uint BACKUP_COINS = 10_000;

    private static readonly (int Tile, string Code, uint Amount)[] regularTiles =
    [
        (1, DICE_BERRIES, 100), (3, DICE_THROWS, 10), (5, DICE_BERRIES, 5), (8, DICE_BERRIES, 15), (10, DICE_THROWS, 10), (13, DICE_BERRIES, 30),
        (15, DICE_THROWS, 15), (18, DICE_BERRIES, 30), (21, DICE_BERRIES, 15), (22, DICE_BERRIES, 10), (23, DICE_THROWS, 15),
        (25, DICE_BERRIES, 300), (27, DICE_THROWS, 10),
    ];

    private static readonly (int Tile, string Code, uint Amount)[] goldenTiles =
    [
        (1, COINS, 100_000), (2, DICE_BERRIES, 50), (3, DICE_THROWS, 20), (5, DICE_BERRIES, 5), (7, COINS, 200_000), (8, GEMS, 15),
        (10, DICE_THROWS, 50), (13, DICE_BERRIES, 30), (15, DICE_THROWS, 15), (18, COINS, 300_000), (19, DICE_BERRIES, 100), (21, STEPS, 15),
        (22, DICE_BERRIES, 20), (23, DICE_THROWS, 80), (25, GEMS, 300), (27, DICE_THROWS, 10),
    ];

    private static readonly (string Id, string Name)[] images =
    [
        ("collectable_sprite", "Icon"), ("currency_sprite", "Collectable"), ("dice_collectable_gem", "CollectableGem"),
        ("circle_frame_image", "Badge_Circle"), ("dice_collectable_small", "Icon"), ("dice_collectable_medium", "Icon2"),
        ("dice_collectable_large", "Icon3"), ("entry_popup", "Entry"), ("entry_popup_golden", "EntryGolden"), ("info_popup", "Info"),
        ("info_popup_golden", "InfoGolden"), ("locked_popup", "Unlock"), ("bg_content", "Unlock"), ("logo", "Logo"),
        ("transition_bg", "TransitionBg"), ("transition_gold_bg", "TransitionGoldBg"), ("transition_title", "TransitionTitle"),
        ("gb_unlocked", "GbUnlocked"), ("button_panel_regular", "Button_Panel_Regular"), ("button_panel_gold", "Button_Panel_Gold"),
        ("bg_regular", "BG_Regular"), ("bg_gold", "BG_Gold"), ("avatar", "Avatar"), ("milestone_inactive", "Milestone_Inactive"),
        ("milestone_active", "Milestone_Active"), ("milestone_completed", "Milestone_Completed"),
        ("milestone_stage_active", "Milestone_Stage_Active"), ("milestone_stage_inactive", "Milestone_Stage_Inactive"),
        ("grand_prize_bg", "Grand_Prize_BG"), ("button_icon", "Button_Icon"),
    ];

    private static readonly (int Bet, int Opens, int Type)[] bets =
        [(1, 0, 0), (2, 0, 1), (3, 0, 1), (5, 5, 1), (10, 10, 1), (15, 30, 1), (25, 60, 1), (50, 100, 1), (100, 500, 1), (250, 1500, 2)];

    public static BoardConfig GetBoardConfig() => Lay(regularTiles);

    public static BoardConfig GetGoldenBoardConfig() => Lay(goldenTiles);

    public static PrizeBundle CreateGrandPrize() => Bundle((COINS, 1000), (STEPS, 500), (GEMS, 200));

    /// <summary>The event's configuration, created anew by each call.</summary>
    public DiceStructure GetDiceStructure()
    {
        GaeBaseServerData regular = Bar("dice_gae_scene_01", isEndless: false, MakeRegularMissions());
        needGaeSceneScore = regular.missions!.Sum(mission => mission.goal);
        return new DiceStructure
        {
            vcmultipliers_id = "test_id",
            schedule = new EventSchedule { start_time = START_TIME, client_end_time = END_TIME },
            art = new EventArt
            {
                id = "dice_art_01",
                trail_addressable = ART + "Trail_28",
                images = [.. images.Select(image => Image(image.Id, image.Name))],
            },
            config = new DiceConfig
            {
                id = "DICE_EVENT_01",
                title = "Dice Event",
                start_time = START_TIME,
                client_end_time = END_TIME,
                starting_level_lock = LevelLock,
                starting_level_available = LevelAvailable,
                timer_text_color = "#814c2c",
                unlock_popup_button_label = "Great!",
                trail_length = TrailLength,
                show_introduction_flow = ShowIntroductionFlow,
                hide_close_button = HideCloseButton,
                hide_golden_close_button = HideCloseButtonGolden,
                entry_popup_show_progress_bar = EntryPopupShowProgressBar,
                golden_entry_popup_show_progress_bar = EntryPopupShowProgressBarGolden,
                entry_popup_show_grand_prize = EntryPopupShowGrandPrize,
                golden_entry_popup_show_grand_prize = EntryPopupShowGrandPrizeGolden,
                trigger_entry_popup = TriggerEntryPopup,
                trigger_golden_entry_popup = TriggerEntryPopupGolden,
                board_config = currentBoardConfig,
                golden_board_config = GetGoldenBoardConfig(),
                grand_prize_bundle = CreateGrandPrize(),
                backup_grand_prize_bundle = CreateGrandPrize()
            },
            gae_lobby = MakeLobby(),
            gae_scene = new()
            {
                ["regular"] = regular,
                ["golden"] = Bar("dice_gae_scene_01", isEndless: true,
                [
                    Goal(1000, [(STEPS, 1000)]), Goal(1500, [(GEMS, 1000)]), Goal(2000, [(COINS, 1_000_000)]),
                    Goal(3000, [(GEMS, 1000)]), Goal(3000, [(STEPS, 1000)]), Goal(3000, [(COINS, 1_000_000)]),
                ])
            }
        };
    }

    private static List<Mission> MakeRegularMissions() =>
    [
        Goal(10, [(DICE_THROWS, 10)], Goal(3, [(COINS, 500)])),
        Goal(25, [(COINS, 300_000)], Goal(5, [(STEPS, 50)]), Goal(15, [(DICE_THROWS, 10)])),
        Goal(45, [(STEPS, 100), (COINS, 10_000)]),
        Goal(60, [(GEMS, 1000), (DICE_THROWS, 10), (STEPS, 5)]),
        Goal(100, [(COINS, 1_000_000)]),
        Goal(150, [(DICE_THROWS, 20), (GEMS, 50)]),
        Goal(250, [(GEMS, 5000)]),
        Goal(400, [(STEPS, 1000)]),
        Goal(600, [(GEMS, 500), (STEPS, 500)]),
        Goal(1000, [(STEPS, 1000)]),
    ];

    private GaeBaseServerData MakeLobby()
    {
        GaeBaseServerData bar = Bar("dice_gae_01", isEndless: true,
            [.. Enumerable.Range(1, LOBBY_MISSIONS).Select(number => Goal(number * LOBBY_STEP, [(DICE_THROWS, SpinTokensFromGae)]))]);
        bar.rewards = [.. mockBuckets.Zip([2, 3, 5], (id, value) => new GaeReward { id = id, value = value })];
        bar.possible_rewards = [.. mockBuckets.Zip(["s", "m", "l"], (id, size) => new Dictionary<string, object?>
        {
            ["section"] = $"collectable_{size}",
            ["title"] = "Collect symbol",
            ["id"] = id,
            ["section_image_url"] = "",
            ["image_url"] = "",
        })];
        return bar;
    }

    private static GaeBaseServerData Bar(string id, bool isEndless, List<Mission> missions) => new()
    {
        id = id,
        vcmultipliers_id = MULTIPLIER,
        loopLastMission = isEndless,
        missions = missions,
        possible_prizes = [Prize(COINS, "Coins"), Prize(STEPS, "Energy"), Prize(GEMS, "Gems")],
    };

    private static Dictionary<string, object?> Prize(string code, string name) => new()
    {
        ["type"] = "vc",
        ["id"] = code,
        ["image_url"] = $"{IMAGES_URL}Prize-{name}.png",
        ["image_address"] = code,
    };

    private static Mission Goal(int goal, (string Code, uint Amount)[] prizes, params List<Mission> milestones) => new()
    {
        goal = goal,
        prize_bundle = Bundle(prizes),
        backup_prize_bundle = Bundle((COINS, BACKUP_COINS)),
        milestones = milestones
    };

    private static BoardConfig Lay((int Tile, string Code, uint Amount)[] tiles) =>
        new() { rewards = tiles.ToDictionary(tile => tile.Tile, tile => One(tile.Code, tile.Amount)) };

    private static BundleSet One(string code, uint amount) => new() { prize_bundle = Bundle((code, amount)) };

    private static PrizeBundle Bundle(params (string Code, uint Amount)[] amounts) =>
        new() { bundle_id = "", virtual_currencies = amounts.ToDictionary(entry => entry.Code, entry => entry.Amount) };

    private static Dictionary<string, object?> Image(string id, string name) => new()
    {
        ["id"] = id,
        ["image_url"] = id == "circle_frame_image" ? BADGE_URL : "",
        ["image_address"] = ART + name,
    };

    private static object[] DescribeBets() => [.. bets.Select(bet => new { betNumber = bet.Bet, stepOpens = bet.Opens, type = bet.Type })];
}
