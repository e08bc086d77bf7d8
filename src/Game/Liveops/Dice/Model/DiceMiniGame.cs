namespace Kestrane.Tolvik;

/// <summary>The match behind a visit: the server throws the dice, and decides about the tiles.</summary>
public sealed class DiceMiniGame(Client client, string matchId, DiceConfig diceConfig)
    : SocialGame(client, matchId, DiceEvent.SOCIAL_GAME_ID)
{
    private const long THROW = 1, QUIT = 2;

    public bool IsGoldenBoard { get; private set; }

    public int CurrentLocation { get; private set; }
    public BoardConfig BoardConfig { get; private set; } = new();

    /// <summary>The score on the board's bar when the match was joined.</summary>
    public int Score { get; private set; }

    public async Task Join()
    {
        DiceJoinMatchState state = await JoinMatch<DiceJoinMatchState>();
        (CurrentLocation, IsGoldenBoard, BoardConfig) = (state.location, state.is_golden_board, state.board_config);
        Score = state.gae_scores.GetValueOrDefault(Currencies.DICE_BERRIES);
    }

    /// <summary>
    /// Throws the dice. When this completes the board, the match is already on the golden one, and only the result describes the old one.
    /// </summary>
    public async Task<DiceRollResult> RollDice(int bet)
    {
        DiceRollMatchState state = await Ask<DiceRollMatchState>(THROW, ("bet", bet));
        int length = diceConfig.trail_length, steps = (state.location + length - CurrentLocation) % length;
        (BoardConfig, CurrentLocation) = state.board_completed
            ? (diceConfig.golden_board_config!, 0)
            : (state.board_config, state.location);
        return new DiceRollResult(steps, state.location, state.reward, state.board_completed);
    }

    public void OnRollComplete(bool isBoardCompleted) => IsGoldenBoard |= isBoardCompleted;

    public Task QuitGame() => QuitGame<object>(QUIT);
}
