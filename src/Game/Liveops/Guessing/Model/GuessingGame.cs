namespace Kestrane.Tolvik;

/// <summary>
/// The match behind a game of guesses. The server says what comes of a guess before it is made. Until then it is not the player's, so
/// there are two banks: what she takes home if she goes now, and what she has after the guess.
/// </summary>
public class GuessingGame(Client client, string matchId, string gameId, Catalog catalog) : SocialGame(client, matchId, gameId)
{
    private readonly List<CatalogItem> nextBank = [];

    /// <summary>A prize can't be counted here, and the game goes on without it. Says what is wrong.</summary>
    public event Action<string>? OnUpdatePrizeFailed;

    /// <summary>The banks lack something that the server pays.</summary>
    public bool IsBankIncomplete { get; private set; }

    public GuessingConfiguration Config { get; private set; } = new();
    public int CurrentLevelIndex { get; private set; }
    public Level CurrentLevel => Config.levels[Math.Clamp(CurrentLevelIndex, 0, Config.levels.Count - 1)];

    /// <summary>Wrong guesses at this level before the match was joined.</summary>
    public int RetryCount { get; private set; }

    /// <summary>What comes of the next guess.</summary>
    public Choice? NextPrize { get; private set; }

    /// <summary>The player's, whatever comes of the next guess.</summary>
    public IReadOnlyList<CatalogItem> CurrentBank { get; private set; } = [];

    /// <summary>The same after the next guess, and with the grand prize after the last one.</summary>
    public IReadOnlyList<CatalogItem> NextBank => nextBank;

    public bool IsCompleted => CurrentLevelIndex >= Config.levels.Count;
    public bool IsOnLastLevel => CurrentLevelIndex == Config.levels.Count - 1;

    public async Task FillMatch()
    {
        GuessingRootStructure state = await JoinMatch<GuessingRootStructure>();
        (Config, CurrentLevelIndex, RetryCount) = (state.configuration, state.current_level, state.retry_count);
        if (Config.levels.Count == 0)
            throw new InvalidDataException($"{Id} has no levels.");
    }

    /// <summary>The player has seen that the last guess was right: what it has brought is safe, and the next level begins.</summary>
    public void GoOn()
    {
        if (NextPrize?.IsWin() != true || IsOnLastLevel)
            return;

        CurrentLevelIndex++;
        (NextPrize, CurrentBank) = (null, [.. nextBank]);
    }

    /// <summary>Nothing when all is guessed. When it fails, everything is as it was.</summary>
    /// <param name="state">The next turn, or one of the two ways to guess once more after a wrong guess.</param>
    public async Task<Choice?> GetNextTurn(GuessingState state = GuessingState.GetNextTurn)
    {
        if (IsCompleted)
            return null;

        bool goesOn = NextPrize?.IsWin() == true && !IsOnLastLevel;
        Choice outcome = await Ask<Choice>((long)state);
        if (goesOn)
            CurrentLevelIndex++;

        NextPrize = outcome;
        CurrentBank = [.. nextBank];
        if (!outcome.prize_bundle.IsEmpty())
            Save(outcome.prize_bundle, outcome.backup_prize_bundle);
        if (IsOnLastLevel && outcome.IsWin())
            Save(Config.grand_prize_bundle_v2, Config.grand_prize_backup_bundle_v2);
        return outcome;
    }

    public CatalogItem GrandPrize => Find(Config.grand_prize_bundle_v2, Config.grand_prize_backup_bundle_v2, out _);

    /// <summary>What the player gets of it now.</summary>
    public CatalogItem FindPrize(Choice choice) => Find(choice.prize_bundle, choice.backup_prize_bundle, out _);

    /// <summary>What a right guess brings at that level.</summary>
    public CatalogItem FindPrize(Level level) => FindPrize(level.choices.Find(choice => choice.IsWin()) ?? new Choice());

    /// <param name="isCompleted">The last guess was right, and what it has brought counts too.</param>
    public Task Quit(bool isCompleted) => QuitGame<object>((long)GuessingState.Quit, ("miniGameCompleted", isCompleted));

    /// <summary>Without anything.</summary>
    public Task LoseItAll() => QuitGame<object>((long)GuessingState.LoseItAll);

    private void Save(PrizeBundle prize, PrizeBundle backup)
    {
        nextBank.Add(Find(prize, backup, out string? problem));
        if (problem == null)
            return;

        IsBankIncomplete = true;
        OnUpdatePrizeFailed?.Invoke(problem);
    }

    /// <summary>Nothing, with a problem, where the prize is unknown or names a currency twice.</summary>
    private CatalogItem Find(PrizeBundle prize, PrizeBundle backup, out string? problem)
    {
        problem = null;
        try
        {
            CatalogItem found = catalog.GetValidPrize(prize, backup);
            if (!found.HasContent() && !prize.IsEmpty())
                problem = $"There is no prize {prize}";
            return found;
        }
        catch (ArgumentException failure)
        {
            problem = failure.ToString();
            return catalog.NewCatalogItemFromBundle(default);
        }
    }
}
