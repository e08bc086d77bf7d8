/*
 * Holds the state of one event run and chooses everything that differs between the two boards,
 * such as the bar, the missions and the bet table, by IsGoldenBoard. Init reads the server's data
 * first; then CreateDiceMiniGame opens a match, RollDice and OnRollComplete alternate, and
 * QuitMiniGame ends it. While there is a match, its own flag tells the board; the field
 * isGoldenBoard keeps the answer for the time without one.
 */
using System.Text.Json;

namespace Kestrane.Tolvik;

/// <summary>A run of the picnic: a board on which the dice move the player, followed by a golden one.</summary>
public sealed class DiceEvent : BarLiveopsEvent<DiceEvent>
{
    public const string CURRENCY_ID = Currencies.DICE_THROWS;
    public const string SOCIAL_GAME_ID = "Dice";

    /// <summary>
    /// REGULAR and GOLDEN are keys in the server's data, for the bars as well as for the saved
    /// scores.
    /// </summary>
    private const string DICE_TICKET_ID = "dice_event", REGULAR = "regular", GOLDEN = "golden";
    private const string REGULAR_BET_CONFIG_KEY = "dice_bet_per_level", GOLDEN_BET_CONFIG_KEY = "golden_dice_bet_per_level";

    private Client client = null!;
    private DiceStructure eventData = null!;
    private bool isGoldenBoard;

    public DiceMiniGame? DiceMiniGame { get; private set; }

    /// <summary>The bar of the current board.</summary>
    public MissionHandler EventSceneGae { get; private set; } = null!;
    public DiceConfig Config => eventData.config!;
    public bool IsCompleted { get; private set; }
    /// <summary>
    /// After a throw that completes the board this still says false, although the match has the
    /// golden tiles already. It turns true in OnRollComplete, so the views keep the old board until
    /// the move has been seen.
    /// </summary>
    public bool IsGoldenBoard => DiceMiniGame?.IsGoldenBoard ?? isGoldenBoard;
    public string VCMultipliersId => eventData.vcmultipliers_id_trail;

    public string TrailAddressable { get; private set; } = "";
    public string BetConfigKey => IsGoldenBoard ? GOLDEN_BET_CONFIG_KEY : REGULAR_BET_CONFIG_KEY;
    public IReadOnlyList<Mission> SceneMissions => SceneBar.missions ?? [];
    public IPrizeBundleSet GrandPrize =>
        new BundleSet { prize_bundle = Config.grand_prize_bundle, backup_prize_bundle = Config.backup_grand_prize_bundle };

    private GaeBaseServerData SceneBar => eventData.gae_scene[IsGoldenBoard ? GOLDEN : REGULAR];

    /// <summary>Opens a match and joins it. The board's bar starts with the server's score.</summary>
    public async Task<DiceMiniGame> CreateDiceMiniGame()
    {
        DiceMiniGame?.LeaveMatch();
        var match = new DiceMiniGame(client, await client.CreateMinigame(DICE_TICKET_ID), Config);
        await match.Join();
        // The match has to be joined and stored before InitSceneGae, which picks the bar through
        // IsGoldenBoard.
        DiceMiniGame = match;
        isGoldenBoard |= match.IsGoldenBoard;
        await InitSceneGae(match.Score);
        return match;
    }

    public Task<DiceRollResult> RollDice(int bet) =>
        DiceMiniGame?.RollDice(bet) ?? throw new InvalidOperationException("There is no match to throw the dice in.");

    /// <summary>Called when the player has seen the move of a throw.</summary>
    public void OnRollComplete(bool isBoardComplete)
    {
        // Both flags are set, so the answer stays the same once the match is gone. The bar is
        // still the old board's until RefreshEventSceneGae is called.
        DiceMiniGame?.OnRollComplete(isBoardComplete);
        isGoldenBoard |= isBoardComplete;
    }

    /// <summary>Leaves the match. Ends when the server has confirmed it, or doesn't answer.</summary>
    public Task QuitMiniGame()
    {
        DiceMiniGame? match = DiceMiniGame;
        // Cleared before the server answers, so a second call finds no match and ends at once.
        DiceMiniGame = null;
        return match?.QuitGame() ?? Task.CompletedTask;
    }

    /// <summary>Resets the bar for the golden board.</summary>
    public Task RefreshEventSceneGae() => InitSceneGae(score: 0);

    protected override async Task<DateTime?> Init(Client client, string res, Catalog catalog, LiveopsConfig config)
    {
        this.client = client;
        eventData = Json.Read<DiceStructure>(res)!;
        Take(eventData, config);
        TrailAddressable = Json.Read<Decoration>(res)!.art.trail_addressable;
        DiceCustomData player = config.ReadCustomData<DiceCustomData>() ?? throw new JsonException("The player's progress on the board is missing");
        (IsCompleted, isGoldenBoard) = (config.isComplete ?? false, player.is_golden_board);
        await TakeBar(eventData.gae_lobby, config);
        // Relies on isGoldenBoard being set just above. A golden player with only a "regular"
        // score of 120 starts the golden bar at 0.
        await InitSceneGae(player.gae_scene_scores.GetValueOrDefault(isGoldenBoard ? GOLDEN : REGULAR));
        return config.serverTime;
    }

    private Task InitSceneGae(int score)
    {
        // Makes a new handler each time, so a reference taken from EventSceneGae earlier still
        // shows the old bar.
        EventSceneGae = new MissionHandler(SceneBar, score);
        return EventSceneGae.InitMissionBase();
    }

    /// <summary>
    /// Picks the board's art out of the same text as the event's data. If the keys are missing, the
    /// defaults leave an empty address.
    /// </summary>
    private sealed class Decoration
    {
        public BoardArt art { get; set; } = new();
    }

    private sealed class BoardArt
    {
        public string trail_addressable { get; set; } = "";
    }
}
