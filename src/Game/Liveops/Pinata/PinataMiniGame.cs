namespace Kestrane.Tolvik;

/// <summary>
/// The match behind a visit. Hits are counted here, and reported when a toy opens or the player leaves. Hits that the server hasn't received
/// are reported again the next time.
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

    /// <summary>The prizes of this visit, in their order.</summary>
    public IReadOnlyList<CatalogItem> BundlePrizeBank => bank;

    /// <summary>The hits that the server hasn't confirmed yet.</summary>
    public int Untold { get; private set; }

    /// <summary>A report wasn't answered, so the server may or may not have counted it.</summary>
    public bool IsInDoubt { get; private set; }

    /// <returns>The toy that the hit has opened; null for none.</returns>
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

    /// <summary>Reports the remaining hits, and leaves the match.</summary>
    public async Task Quit()
    {
        await telling;
        int told = Untold;
        bool wasInDoubt = IsInDoubt;
        IsInDoubt = true;
        await QuitGame<Dictionary<string, object?>>(QUIT, ("hits", told));
        Untold -= told;
        IsInDoubt = wasInDoubt || (IsClosed && told > 0);
    }

    internal async Task Join() => pinata.Total = (await JoinMatch<State>()).totalScore;

    private async Task Tell(long operation, Task before)
    {
        await before;
        int told = Untold;
        Task<MatchState> answer = Ask(operation, ("hits", told));
        answer.Forget($"Reporting the hits in {Id}");
        await Task.WhenAny(answer);
        if (answer.IsCompletedSuccessfully)
            Untold -= told;
        else
            IsInDoubt = true;
    }

    private sealed record State(int totalScore);
}
