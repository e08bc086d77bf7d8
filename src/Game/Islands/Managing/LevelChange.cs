using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Leads the player from a finished island to the next one. The new level is saved in the background while the island is celebrated. When
/// the player goes on, the board and the new island are prepared for it. A failed step is repeated, never left out.
/// </summary>
public sealed class LevelChange : IDisposable
{
    /// <summary>The seconds after which the map has gone, and the player has seen the new board.</summary>
    private const float SECONDS_TO_ARRIVE = 0.8f;

    private const float SECONDS_BETWEEN_TRIES = 30f;

    private readonly Player player;
    private readonly IslandsManager islandsManager;
    private readonly MapManager mapManager;
    private readonly EnvironmentManager environmentManager;
    private readonly TriggerEventsManager triggers;
    private readonly BetManager betManager;
    private readonly BucketManager bucketManager;
    private readonly PlayerActionObserver playerActionObserver;
    private readonly GameHost host;

    /// <summary>The steps that are still to be done until the new level is saved and known.</summary>
    private readonly Queue<Func<Task>> steps = [];

    private Task loadingNewLevel = Task.CompletedTask;
    private bool isChanging;
    private Router router = null!;
    private GamePlayManager board = null!;

    public LevelChange(
        Player player, IslandsManager islandsManager, MapManager mapManager, EnvironmentManager environmentManager,
        TriggerEventsManager triggers, BetManager betManager, BucketManager bucketManager, PlayerActionObserver playerActionObserver, GameHost host)
    {
        this.player = player;
        this.islandsManager = islandsManager;
        this.mapManager = mapManager;
        this.environmentManager = environmentManager;
        this.triggers = triggers;
        this.betManager = betManager;
        this.bucketManager = bucketManager;
        this.playerActionObserver = playerActionObserver;
        this.host = host;
        islandsManager.OnIslandComplete += IslandCompleted;
        islandsManager.OnContinueBtnClicked += LoadNewLevel;
    }

    /// <summary>Raised when the server has saved a new level.</summary>
    public event Action? OnLevelSaved;

    /// <summary>Completes when the server has saved the level that the player has reached, or has refused it.</summary>
    public async Task WaitUntilSaved() => await loadingNewLevel.WhenOver();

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
                OnLevelSaved.Raise();
                return Task.CompletedTask;
            });
        }

        loadingNewLevel = ReportFailure("IslandCompleted_exception", TakeSteps);
        loadingNewLevel.Forget("Raising the level");
        SaveAgain().Forget("Raising the level again");
    }

    /// <summary>The player may play on at the old board, where the island's prizes are missing until the new level is known.</summary>
    private async Task SaveAgain()
    {
        await WaitUntilSaved();
        while (steps.Count > 0)
        {
            await host.Clock.Delay(SECONDS_BETWEEN_TRIES, router.UntilDestroyed);
            if (!isChanging)
                await (loadingNewLevel = TakeSteps()).WhenOver();
        }
    }

    private async Task TakeSteps()
    {
        while (steps.TryPeek(out Func<Task>? step))
        {
            await step();
            steps.Dequeue();
        }
    }

    private void LoadNewLevel() => ReportFailure("LoadNewLevel_exception", ChangeLevel).Forget("Going on to the next level");

    private async Task ReportFailure(string eventName, Func<Task> work)
    {
        try
        {
            await work();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Scenes.Find<GameManager>()?.SendEvent(eventName, failure.ToString());
            throw;
        }
    }

    private async Task ChangeLevel()
    {
        if (isChanging)
            return;

        isChanging = true;
        try
        {
            bool isReady = false;
            await router.popUps.TryWithLoader(async () =>
            {
                await CatchUp();
                isReady = true;
            });

            // If a step has failed, the player stays on the finished island, and can press again.
            if (isReady)
            {
                await Travel(player.Level);
                await Arrive();
            }
        }
        finally
        {
            isChanging = false;
        }
    }

    private async Task CatchUp()
    {
        await WaitUntilSaved();
        await TakeSteps();

        // The server has added the island's reward when the level rose, and the game when the player took it, so both banks now match.
        await player.LoadVirtualCurrencies();

        // The outcomes are reset only now. If the player first continued on the old board, the treasure of the next pillar would be given twice.
        await bucketManager.Reset();
    }

    /// <summary>Prepares everything for the new level while the player looks at the map. If one part fails, the others still follow.</summary>
    private async Task Travel(int level)
    {
        try
        {
            board.StartLoadingCurrentPillar(level).Forget("Loading the pillars of the new level");
            await Try("Showing the way on the map", () => mapManager.UnlockLevelOnMap(level));
            await Try("Setting up the board of the new level", () => board.SetLevel(level));
            await Task.WhenAll(
                Try("Loading the scenery of the new level", () => environmentManager.LoadNewLevel(level, EnvChangersTypes.CompletedLevel)),
                Try("Loading the new island", islandsManager.LevelChanged));

            // The old island has left much unused memory. Little moves on the map now, so a short pause is hardly noticeable.
            await host.Clock.NextFrame();
            host.FreeMemory();
        }
        finally
        {
            // All rewards have reached the counters by now.
            router.ShowBalances(player);
            mapManager.Close();
        }
    }

    private async Task Try(string what, Func<Task> step)
    {
        try
        {
            await step();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Report(what, failure);
            host.Scenes.Find<GameManager>()?.SendEvent("LoadNewLevel_exception", failure.ToString());
        }
    }

    private async Task Arrive()
    {
        await islandsManager.LevelChangeComplete();
        if (islandsManager.StayOnIslandSceneAfterCompletion)
        {
            await triggers.TryActivateLevelAchieved();
            return;
        }

        // A new level has more popups than any other return to the board, so they are opened here.
        router.menuTabs.OnTabSelected.Remove(triggers.OnTabSelected);
        router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!.Select(dummyClick: true);
        router.menuTabs.OnTabSelected.Add(triggers.OnTabSelected);
        board.Resume();
        await host.Clock.Delay(SECONDS_TO_ARRIVE);
        await triggers.OnGameTabSelectedWithLevelUp();
    }
}
