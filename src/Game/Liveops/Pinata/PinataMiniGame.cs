namespace Kestrane.Tolvik;

/// <summary>
/// The match behind a visit. Hits are counted here, and told when something has opened or the player leaves; what the server didn't
/// hear, it is told the next time.
/// </summary>
public sealed class PinataMiniGame : SocialGame
{
    private const long LAST_OPENED = 3, QUIT = 5, OPENED = 6;

    private readonly Pinata pinata;
    private readonly Catalog catalog;
    private readonly List<CatalogItem> bank = [];
    private Task telling = Task.CompletedTask;

    internal PinataMiniGame(Client client, string matchId, string liveopsId, Pinata pinata, Catalog catalog) : base(client, matchId, liveopsId) =>
        (this.pinata, this.catalog) = (pinata, catalog);

    /// <summary>What has come out in this visit, in that order.</summary>
    public IReadOnlyList<CatalogItem> BundlePrizeBank => bank;

    /// <summary>Hits that the server has yet to answer.</summary>
    public int Untold { get; private set; }

    /// <summary>An answer has never come, so the server may know more or less than it was told.</summary>
    public bool IsInDoubt { get; private set; }

    /// <summary>Counts one hit.</summary>
    /// <returns>What it has opened, if anything.</returns>
    public Mission? Hit()
    {
        if (pinata.IsCompleted)
            return null;

        Mission current = pinata.Missions[pinata.CurrentMission];
        int goal = pinata.LastGoal - pinata.LastScore;
        pinata.Total++;
        Untold++;
        if (goal > 1)
            return null;

        bank.Add(catalog.GetValidPrize(current));
        telling = Tell(pinata.IsCompleted ? LAST_OPENED : OPENED, telling);
        return current;
    }

    /// <summary>Tells the rest, and leaves the match.</summary>
    public async Task Quit()
    {
        await telling;
        int told = Untold;
        bool wasInDoubt = IsInDoubt;
        IsInDoubt = true;
        await QuitGame<Dictionary<string, object?>>(QUIT, ("hits", told));
        Untold -= told;
        IsInDoubt = wasInDoubt;
    }

    internal async Task Join() => pinata.Total = (await JoinMatch<State>()).totalScore;

    private async Task Tell(long operation, Task before)
    {
        await before;
        int told = Untold;
        Task<MatchState> answer = Ask(operation, ("hits", told));
        answer.Forget($"Telling how often {Id} was hit");
        await Task.WhenAny(answer);
        if (answer.IsCompletedSuccessfully)
            Untold -= told;
        else
            IsInDoubt = true;
    }

    private sealed record State(int totalScore);
}
