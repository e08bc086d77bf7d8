using Kestrane.Rules;
using Kestrane.Tolvik;
using static Kestrane.Currencies;

namespace Kestrane.Tarnhold;

/// <summary>
/// Simulates the dice event without a server, for developers' tools: the event's record, its currencies and bets, and a board with the rules of the
/// real one. The game itself never uses it.
/// </summary>
/// <param name="luck">Decides the throws and the new prizes.</param>
public sealed partial class DiceMockService(Preferences preferences, TimeProvider clock, Random luck)
{
    private const string DICE_EVENT_NAME = "Dice", CATALOG_ITEM_CLASS = "PackBundle", CURRENT_LOCATION_KEY = "dice_current_location";
    private const string BET_KEY = "dice_bet_per_level";
    private const int CATALOG_USAGE_PERIOD = 3, LEAST_STEPS = 2, MOST_STEPS = 12;

    private static readonly string[] mockBuckets = ["dice_collectable_small", "dice_collectable_medium", "dice_collectable_large"];
    private static readonly string[] patternCodes = [COINS, STEPS, GEMS, DICE_BERRIES, DICE_THROWS];
    private static readonly uint[] patternAmounts = [5, 10, 20, 40];

    private BoardConfig currentBoardConfig = GetBoardConfig();

    /// <summary>Set by <see cref="GetDiceStructure"/>. Before that, any throw completes the board.</summary>
    private int needGaeSceneScore;

    /// <summary>Settings for tools; this class doesn't read them.</summary>
    public bool MocksActive { get; set; }
    public bool MockSpinResult { get; set; }
    public bool MockMatch { get; set; }
    public bool MockRollResult { get; set; }

    /// <summary>Each setting enables one of the operations below.</summary>
    public bool MockLiveopsEvent { get; set; }
    public bool MockVirtualCurrencies { get; set; }
    public bool MockTitleData { get; set; }
    public bool MockCollectables { get; set; }

    public int InitialSpinTokens { get; set; }
    public int InitialDicePoints { get; set; }
    public int InitialDiceGems { get; set; }
    public uint SpinTokensFromGae { get; set; } = 5;
    public bool ShowIntroductionFlow { get; set; } = true;
    public bool HideCloseButton { get; set; } = true;
    public bool HideCloseButtonGolden { get; set; } = true;
    public bool EntryPopupShowProgressBar { get; set; }
    public bool EntryPopupShowProgressBarGolden { get; set; }
    public bool EntryPopupShowGrandPrize { get; set; } = true;
    public bool EntryPopupShowGrandPrizeGolden { get; set; } = true;
    public bool TriggerEntryPopup { get; set; } = true;
    public bool TriggerEntryPopupGolden { get; set; } = true;
    public int LevelLock { get; set; } = 1;
    public int LevelAvailable { get; set; } = 5;
    public int TrailLength { get; set; } = 28;
    public bool IsGoldenBoard { get; set; }
    public bool SimulateGoldenBoardTransition { get; set; } = true;
    public int CurrentLocation { get; set; }

    /// <summary>Keeps the location for the next start.</summary>
    public bool SaveCurrentLocation { get; set; } = true;

    /// <summary>The score of the first board.</summary>
    public int ActiveGaeScore { get; set; }

    public void CreateDiceLiveops(Dictionary<string, UserLiveopEvent> events)
    {
        if (!MockLiveopsEvent)
            return;

        events[DICE_EVENT_NAME] = new UserLiveopEvent
        {
            status = (int)LiveopsStatus.InProgress,
            server_time = Dates.WriteServerDate(clock.GetUtcNow()),
            active_event = Json.Write(GetDiceStructure()),
            custom_data = Json.Write(new DiceCustomData
            {
                is_golden_board = IsGoldenBoard,
                gae_scene_scores = new() { ["regular"] = ActiveGaeScore, ["golden"] = ActiveGaeScore }
            }),
        };
    }

    public string CreateMatchId() => "dice_mocked_match_id";

    public int GetInitialLocation()
    {
        if (SaveCurrentLocation)
            CurrentLocation = preferences.GetInt(CURRENT_LOCATION_KEY);
        return CurrentLocation;
    }

    public DiceJoinMatchState JoinMatch() => new()
    {
        location = CurrentLocation,
        is_golden_board = IsGoldenBoard,
        gae_scores = new() { [DICE_BERRIES] = ActiveGaeScore },
        board_config = currentBoardConfig
    };

    /// <summary>Throws the dice. All numbers of steps are equally likely. A prize that was won is replaced by a new one.</summary>
    public DiceRollMatchState RollDice(int bet)
    {
        BoardConfig played = currentBoardConfig;
        DiceThrow thrown = new DiceBoard(CurrentLocation, IsGoldenBoard, ActiveGaeScore).Walk(
            luck.Next(LEAST_STEPS, MOST_STEPS + 1), TrailLength, played, SimulateGoldenBoardTransition ? needGaeSceneScore : int.MaxValue,
            found => Amounts.Times(found.prize_bundle.virtual_currencies!.GetValueOrDefault(DICE_BERRIES), bet));
        if (thrown.Reward != null)
            played.rewards[thrown.Tile] = One(patternCodes[luck.Next(patternCodes.Length)], patternAmounts[luck.Next(patternAmounts.Length)]);

        // The golden board has no score.
        (CurrentLocation, ActiveGaeScore) = (thrown.After.Location, IsGoldenBoard ? ActiveGaeScore : thrown.After.Score);
        if (thrown.IsCompleted)
            (currentBoardConfig, IsGoldenBoard) = (GetGoldenBoardConfig(), true);
        if (SaveCurrentLocation)
            preferences.SetInt(CURRENT_LOCATION_KEY, CurrentLocation);

        return new DiceRollMatchState { location = thrown.Tile, reward = thrown.Reward, board_config = played, board_completed = thrown.IsCompleted };
    }

    /// <summary>The result of a turn on the main board that wins dice throws.</summary>
    public ProcessTurnResult GetSpinResult() => new(
        [new BucketResult(mockBuckets[luck.Next(mockBuckets.Length)], CATALOG_ITEM_CLASS)], [],
        new() { [DICE_EVENT_NAME] = new SocialGameReward { is_granted = true, bundles = [Bundle((DICE_THROWS, SpinTokensFromGae))] } });

    /// <summary>Returns null, because only the real server knows what islands hold.</summary>
    public List<BucketResult>? GetIslandBucketResults() => null;

    public void CreateVirtualCurrency(Dictionary<string, long> virtualCurrency)
    {
        if (!MockVirtualCurrencies)
            return;

        virtualCurrency[DICE_POINTS] = InitialDicePoints;
        virtualCurrency[DICE_THROWS] = InitialSpinTokens;
        virtualCurrency[DICE_BERRIES] = InitialDiceGems;
    }

    /// <exception cref="ArgumentException">The bets are there already.</exception>
    public void CreateTitleData(Dictionary<string, string> titleData)
    {
        if (MockTitleData)
            titleData.Add(
                BET_KEY, Json.Write(new { levelUnlockBets = 1, levelGroupBets = new[] { new { startLevel = 0, possibleBets = DescribeBets() } } }));
    }

    public void AddFakeColletables(List<CatalogRecord> items)
    {
        if (!MockCollectables)
            return;

        foreach ((string id, uint points) in mockBuckets.Zip([1u, 3u, 5u]))
        {
            items.Add(new CatalogRecord
            {
                ItemId = id,
                DisplayName = id,
                ItemClass = CATALOG_ITEM_CLASS,
                Tags = ["Collectable", "Pillar"],
                Consumable = new CatalogRecordUsage { UsagePeriod = CATALOG_USAGE_PERIOD },
                Bundle = new CatalogRecordBundle { BundledVirtualCurrencies = new() { [DICE_POINTS] = points } }
            });
        }
    }
}
