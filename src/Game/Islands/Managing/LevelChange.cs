using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Leads the player from a finished island to the next one: the level rises in the background while the island is celebrated;
/// when the player goes on, the board and the new island are made for it. A step that fails is done again, never left out.
/// </summary>
public sealed class LevelChange : IDisposable
{
    private readonly Player player;
    private readonly IslandsManager islandsManager;
    private readonly EnvironmentManager environmentManager;
    private readonly TriggerEventsManager triggers;
    private readonly BetManager betManager;
    private readonly BucketManager bucketManager;
    private readonly PlayerActionObserver playerActionObserver;
    private readonly GameHost host;

    /// <summary>What is still to be done before the player can go on.</summary>
    private readonly Queue<Func<Task>> steps = [];

    private Task loadingNewLevel = Task.CompletedTask;
    private bool isChanging;
    private Router router = null!;
    private GamePlayManager board = null!;

    public LevelChange(
        Player player, IslandsManager islandsManager, EnvironmentManager environmentManager, TriggerEventsManager triggers,
        BetManager betManager, BucketManager bucketManager, PlayerActionObserver playerActionObserver, GameHost host)
    {
        this.player = player;
        this.islandsManager = islandsManager;
        this.environmentManager = environmentManager;
        this.triggers = triggers;
        this.betManager = betManager;
        this.bucketManager = bucketManager;
        this.playerActionObserver = playerActionObserver;
        this.host = host;
        islandsManager.OnIslandComplete += IslandCompleted;
        islandsManager.OnContinueBtnClicked += LoadNewLevel;
    }

    public void OnSceneLoaded(Router router, GamePlayManager board) => (this.router, this.board) = (router, board);

    public void Dispose()
    {
        islandsManager.OnIslandComplete -= IslandCompleted;
        islandsManager.OnContinueBtnClicked -= LoadNewLevel;
    }

    private void IslandCompleted()
    {
        int newLevel = player.Level + 1;
        if (newLevel <= islandsManager.MaxLevel)
        {
            steps.Enqueue(() => player.SetLevel(newLevel));
            steps.Enqueue(player.LoadLevel);
            steps.Enqueue(() =>
            {
                playerActionObserver.DispatchAction(new PlayerActionData(PlayerActionType.COMPLETE_ISLANDS, 1));
                betManager.LevelChanged();
                return Task.CompletedTask;
            });
        }

        steps.Enqueue(bucketManager.Reset);
        loadingNewLevel = TakeSteps();
        loadingNewLevel.Forget("Raising the level");
    }

    private async Task TakeSteps()
    {
        while (steps.TryPeek(out Func<Task>? step))
        {
            await step();
            steps.Dequeue();
        }
    }

    private void LoadNewLevel() => ChangeLevel().Forget("Going on to the next level");

    private async Task ChangeLevel()
    {
        if (isChanging)
            return;

        isChanging = true;
        try
        {
            // The island's reward is in the server's bank since the level rose, and in the game's since it was taken.
            steps.Enqueue(player.LoadVirtualCurrencies);
            await router.popUps.WithLoader(Prepare, 0f);

            // The player stays on the finished island, and can press again.
            if (steps.Count == 0)
                await Show();
        }
        finally
        {
            isChanging = false;
        }
    }

    private async Task Prepare()
    {
        await loadingNewLevel.ConfigureAwait(
            ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);
        await TakeSteps();

        router.topPanel.Init(player.virtualCurrency);
        await board.SetLevel(player.Level);
        await Task.WhenAll(environmentManager.LoadNewLevel(player.Level, EnvChangersTypes.CompletedLevel), islandsManager.LevelChanged());
    }

    private async Task Show()
    {
        await islandsManager.LevelChangeComplete();
        if (islandsManager.StayOnIslandSceneAfterCompletion)
        {
            await triggers.TryActivateLevelAchieved();
            return;
        }

        // On a new level there is more to say than on any other return to the board.
        router.menuTabs.OnTabSelected.Remove(triggers.OnTabSelected);
        router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!.Select(dummyClick: true);
        router.menuTabs.OnTabSelected.Add(triggers.OnTabSelected);
        board.Resume();
        await triggers.OnGameTabSelectedWithLevelUp();
    }
}
