using System.Text.Json;

namespace Kestrane.Tolvik;

/// <summary>One run of the picnic: a board that is walked by the dice, and after it a golden one.</summary>
public sealed class DiceEvent : BarLiveopsEvent<DiceEvent>
{
    /// <summary>Throws of the dice.</summary>
    public const string CURRENCY_ID = Currencies.DICE_THROWS;
    public const string SOCIAL_GAME_ID = "Dice";

    private const string DICE_TICKET_ID = "dice_event", REGULAR = "regular", GOLDEN = "golden";
    private const string REGULAR_BET_CONFIG_KEY = "dice_bet_per_level", GOLDEN_BET_CONFIG_KEY = "golden_dice_bet_per_level";

    private Client client = null!;
    private DiceStructure eventData = null!;
    private bool isGoldenBoard;

    /// <summary>The match of the present visit.</summary>
    public DiceMiniGame? DiceMiniGame { get; private set; }

    /// <summary>The bar of the present board.</summary>
    public MissionHandler EventSceneGae { get; private set; } = null!;
    public DiceConfig Config => eventData.config!;
    public bool IsCompleted { get; private set; }
    public bool IsGoldenBoard => DiceMiniGame?.IsGoldenBoard ?? isGoldenBoard;
    public string VCMultipliersId => eventData.vcmultipliers_id_trail;

    /// <summary>The asset that is the board.</summary>
    public string TrailAddressable { get; private set; } = "";
    public string BetConfigKey => IsGoldenBoard ? GOLDEN_BET_CONFIG_KEY : REGULAR_BET_CONFIG_KEY;
    public IReadOnlyList<Mission> SceneMissions => SceneBar.missions ?? [];
    public IPrizeBundleSet GrandPrize =>
        new BundleSet { prize_bundle = Config.grand_prize_bundle, backup_prize_bundle = Config.backup_grand_prize_bundle };

    private GaeBaseServerData SceneBar => eventData.gae_scene[IsGoldenBoard ? GOLDEN : REGULAR];

    /// <summary>Opens a match and joins it. The board's bar begins with what the server knows.</summary>
    public async Task<DiceMiniGame> CreateDiceMiniGame()
    {
        DiceMiniGame?.LeaveMatch();
        var match = new DiceMiniGame(client, await client.CreateMinigame(DICE_TICKET_ID), Config);
        await match.Join();
        DiceMiniGame = match;
        isGoldenBoard |= match.IsGoldenBoard;
        await InitSceneGae(match.Score);
        return match;
    }

    public Task<DiceRollResult> RollDice(int bet) =>
        DiceMiniGame?.RollDice(bet) ?? throw new InvalidOperationException("There is no match to throw the dice in.");

    /// <summary>The move of a throw has been seen.</summary>
    public void OnRollComplete(bool isBoardComplete)
    {
        DiceMiniGame?.OnRollComplete(isBoardComplete);
        isGoldenBoard |= isBoardComplete;
    }

    /// <summary>Ends when the server knows of it, or doesn't answer. Without a match it does nothing.</summary>
    public Task QuitMiniGame()
    {
        DiceMiniGame? match = DiceMiniGame;
        DiceMiniGame = null;
        return match?.QuitGame() ?? Task.CompletedTask;
    }

    /// <summary>The bar of the golden board, from its beginning.</summary>
    public Task RefreshEventSceneGae() => InitSceneGae(score: 0);

    protected override async Task<DateTime?> Init(Client client, string res, Catalog catalog, LiveopsConfig config)
    {
        this.client = client;
        eventData = Json.Read<DiceStructure>(res)!;
        Take(eventData, config);
        TrailAddressable = Json.Read<Decoration>(res)!.art.trail_addressable;
        DiceCustomData player = config.ReadCustomData<DiceCustomData>() ?? throw new JsonException("Nothing is said of the player's board");
        (IsCompleted, isGoldenBoard) = (config.isComplete ?? false, player.is_golden_board);
        await TakeBar(eventData.gae_lobby, config);
        await InitSceneGae(player.gae_scene_scores.GetValueOrDefault(isGoldenBoard ? GOLDEN : REGULAR));
        return config.serverTime;
    }

    private Task InitSceneGae(int score)
    {
        EventSceneGae = new MissionHandler(SceneBar, score);
        return EventSceneGae.InitMissionBase();
    }

    private sealed class Decoration
    {
        public BoardArt art { get; set; } = new();
    }

    private sealed class BoardArt
    {
        public string trail_addressable { get; set; } = "";
    }
}
