namespace Kestrane.Tolvik;

/// <summary>
/// The match behind a game of guesses. The server's answer to a guess arrives before the player sees it. Its prize isn't safe until then, so
/// there are two banks: what the player has without the guess, and what they have after it.
/// </summary>
public class GuessingGame(Client client, string matchId, string gameId, Catalog catalog) : SocialGame(client, matchId, gameId)
{
    private readonly List<CatalogItem> nextBank = [];

    /// <summary>Raised with an explanation when a prize can't be added to the bank. The game goes on without it.</summary>
    public event Action<string>? OnUpdatePrizeFailed;

    /// <summary>The banks lack a prize that the server will pay.</summary>
    public bool IsBankIncomplete { get; private set; }

    public GuessingConfiguration Config { get; private set; } = new();
    public int CurrentLevelIndex { get; private set; }
    public Level CurrentLevel => Config.levels[Math.Clamp(CurrentLevelIndex, 0, Config.levels.Count - 1)];

    /// <summary>Wrong guesses at this level before the match was joined.</summary>
    public int RetryCount { get; private set; }

    /// <summary>The result of the current guess; null until it is requested.</summary>
    public Choice? NextPrize { get; private set; }

    /// <summary>The prizes that the player keeps without the guess in progress.</summary>
    public IReadOnlyList<CatalogItem> CurrentBank { get; private set; } = [];

    /// <summary>The prizes after the guess in progress, including the grand prize after the last one.</summary>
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

    /// <summary>Moves on to the next level, when the player has seen that the guess was right. Its prizes are safe from then on.</summary>
    public void GoOn()
    {
        if (NextPrize?.IsWin() != true || IsOnLastLevel)
            return;

        CurrentLevelIndex++;
        (NextPrize, CurrentBank) = (null, [.. nextBank]);
    }

    /// <summary>Requests the result of a guess; null when all levels are completed. A failed call changes nothing.</summary>
    /// <param name="state">The next turn, or one of the two ways to retry after a wrong guess.</param>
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

    /// <summary>Returns the prize of a choice, as the player would get it now.</summary>
    public CatalogItem FindPrize(Choice choice) => Find(choice.prize_bundle, choice.backup_prize_bundle, out _);

    /// <summary>Returns the prize for a right guess at a level.</summary>
    public CatalogItem FindPrize(Level level) => FindPrize(level.choices.Find(choice => choice.IsWin()) ?? new Choice());

    /// <param name="isCompleted">The last guess was right, so its prizes count too.</param>
    public Task Quit(bool isCompleted) => QuitGame<object>((long)GuessingState.Quit, ("miniGameCompleted", isCompleted));

    /// <summary>Leaves the match without prizes.</summary>
    public Task LoseItAll() => QuitGame<object>((long)GuessingState.LoseItAll);

    private void Save(PrizeBundle prize, PrizeBundle backup)
    {
        nextBank.Add(Find(prize, backup, out string? problem));
        if (problem == null)
            return;

        IsBankIncomplete = true;
        OnUpdatePrizeFailed?.Invoke(problem);
    }

    /// <summary>Returns the prize. If it is unknown or names a currency twice, returns an empty one, and sets <paramref name="problem"/>.</summary>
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
