using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// The second tutorial: the first outcomes on the ordinary board follow a script of the server. It has no view of its own. Players
/// who fail reach its raids sooner.
/// </summary>
internal sealed class ValidatedTutorial : IFeature, IOutcomeScript, IDisposable
{
    private const string INDEX_KEY = "ValidatedTutorialIndex";

    /// <summary>The player whose step the device remembers.</summary>
    private const string PLAYER_KEY = "ValidatedTutorialPlayer";

    /// <summary>Parts of the ids of small treasures.</summary>
    private static readonly string[] skippable = ["sog", "mog"];

    private readonly Client client;
    private readonly Player player;
    private readonly Collectables collectables;
    private readonly CollectableManager treasures;
    private readonly SocialManager raids;
    private readonly GameHost host;
    private TutorialScript script = new();
    private int failCount, nextIndex;
    private GamePlayManager? board;

    /// <summary>The outcome that lies on the next pillar.</summary>
    private IBucketItem? offered;

    /// <summary>The last turn with a treasure. Its call must reach the server before the tutorial's end does.</summary>
    private Task turn = Task.CompletedTask;

    public ValidatedTutorial(
        Client client, Player player, Collectables collectables, CollectableManager treasures, SocialManager raids, GameHost host)
    {
        (this.client, this.player, this.collectables) = (client, player, collectables);
        (this.treasures, this.raids, this.host) = (treasures, raids, host);
        treasures.OnCollectableGranted += TreasureFound;
        player.OnLevelChanged.Add(CheckEnd);
    }

    private bool IsRunning => player is { IsInValidatedTutorial: true, IsInTutorial: false };

    /// <summary>The next step to play.</summary>
    private int Index
    {
        get => host.Preferences.GetInt(INDEX_KEY, -1);
        set => host.Preferences.SetInt(INDEX_KEY, value);
    }

    string IFeature.LoadPhase => "validatedTutorial.Init";

    public async Task Load()
    {
        try
        {
            Task<TutorialScript?> config = client.GetValidatedTutorialConfig();
            Task<ValidatedTutorialStatus?> status = client.GetValidatedTutorialStatus();
            script = await config ?? new TutorialScript();

            string id = player.GetPlayFabId();
            if (host.Preferences.GetText(PLAYER_KEY, id) != id)
                Index = -1;
            host.Preferences.SetText(PLAYER_KEY, id);

            // The device is ahead while a turn's call is pending; the server is ahead if the game ended before it showed the step.
            ValidatedTutorialStatus known = await status ?? new ValidatedTutorialStatus(false, 0);
            Index = known.IsActive ? Math.Max(Index, known.Index) : known.Index;
            player.ValidatedTutorialStatusChanged(known.IsActive);
            CheckEnd();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Report("The second tutorial can't be loaded, so the board goes on without it", failure);
        }
    }

    public void OnSceneLoaded(Router router)
    {
        board = router.board;
        board.OnFail.Add(() => failCount += IsRunning ? 1 : 0);
    }

    public void Dispose()
    {
        treasures.OnCollectableGranted -= TreasureFound;
        player.OnLevelChanged.Remove(CheckEnd);
    }

    /// <summary>Starts after the first tutorial.</summary>
    public async Task Start()
    {
        (Index, failCount) = (0, 0);
        player.ValidatedTutorialStatusChanged(isRunning: true);
        await client.UpdateValidatedTutorialStatus(isActive: true);
    }

    public IBucketItem? GetNextItem()
    {
        offered = null;
        for (int step = Math.Max(0, Index); IsRunning && step < script.states.Count && offered == null; step++)
        {
            nextIndex = step + 1;
            offered = script.states[step].stateList.Where(outcome => !IsSkipped(outcome, step))
                .Select(outcome => script.Make(step, outcome, collectables, Play, host.Clock.Provider))
                .FirstOrDefault(item => item?.IsAvailable() == true);
        }

        // The remaining outcomes may be treasures of an event that is over.
        if (IsRunning && offered == null)
        {
            Index = script.states.Count;
            CheckEnd();
        }

        return offered;
    }

    /// <summary>
    /// Decides whether an outcome is skipped. Each failed bridge skips one small treasure, so that raids come sooner. The
    /// last step is never skipped.
    /// </summary>
    private bool IsSkipped(State outcome, int step)
    {
        bool isSkipped = failCount > 0 && step < script.states.Count - 1
            && skippable.Any(part => outcome.id.Contains(part, StringComparison.Ordinal));
        if (isSkipped)
            failCount--;
        return isSkipped;
    }

    private TutorialRaid Play(Raid raid) =>
        new(raid, raids, introduce: _ => Task.CompletedTask, end: StepCompleted);

    private void TreasureFound(string id, Task<ProcessTurnResult>? turn)
    {
        this.turn = turn ?? Task.CompletedTask;
        if (offered?.Id == id)
            StepCompleted();
    }

    private void StepCompleted()
    {
        if (!IsRunning)
            return;

        Index = nextIndex;
        CheckEnd();
    }

    private void CheckEnd()
    {
        bool isPlayed = Index >= script.states.Count;
        if (!player.IsInValidatedTutorial || (!isPlayed && player.Level <= script.maxLevel))
            return;

        Finish().Forget("Ending the second tutorial");

        // At the old board, the player would still meet what the script has put on the next pillar, which the server doesn't pay any more.
        if (!isPlayed && board.Exists() && !board.IsTurnInProgress)
            board.RenewTarget();
    }

    /// <summary>Ends the tutorial after the last step's turn, which still counts for it.</summary>
    private async Task Finish()
    {
        player.ValidatedTutorialStatusChanged(isRunning: false);
        await turn.WhenOver();
        await client.UpdateValidatedTutorialStatus(isActive: false);
    }
}
