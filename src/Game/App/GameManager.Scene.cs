using Kestrane.Ombrix;
using Kestrane.Telemetry;

namespace Kestrane.Tarnhold;

/// <summary>Loads and shows the board. The scene is created while the game still loads data, and bound when both are done.</summary>
public sealed partial class GameManager : ISceneManager
{
    private const float LOADING_SCENE_TIMEOUT_IN_SECONDS = 90f;

    private bool loadingCompleted, isSceneBound;

    public event Action<string>? OnSceneLoadingFailed, OnSceneLoadingTimeout;
    public event Action? OnSceneLoadingCompleted;

    /// <summary>Raised before the board is shown, and before its popups open.</summary>
    public event Action? OnStartGameScene, OnFinishStartGameScene;

    public string SceneId => GAME_SCENE;

    public Task OnSceneEnter() => Task.CompletedTask;

    /// <param name="startTime">The time of the login.</param>
    private IEnumerator<Wait> LoadScene(double startTime)
    {
        using TelemetrySpan loadScene = tracer.StartSpan(bootstrap, "LoadScene");
        Task<Scene> load = Host.Scenes.Load(SceneId);
        bool hasTimedOut = false;

        using (tracer.StartSpan(loadScene, "LoadScene.Load"))
        {
            while (!load.IsCompleted)
            {
                hasTimedOut = hasTimedOut || CheckTimeout(startTime, load);
                yield return Wait.Frame;
            }
        }

        if (load.Exception?.InnerException is { } failure)
        {
            ReportFailure($"Failed to load {SceneId} - {failure.Message}", failure);
            OpenBeforeReload(START_FAILED_POPUP).Forget("Telling that the game can't start");
            yield break;
        }

        using (tracer.StartSpan(loadScene, "LoadScene.WaitCompletion"))
        {
            while (!loadingCompleted)
            {
                hasTimedOut = hasTimedOut || CheckTimeout(startTime, load);
                yield return Wait.Frame;
            }
        }

        using (TelemetrySpan activation = tracer.StartSpan(loadScene, "LoadScene.Activation"))
            Try(activation, () => Host.Scenes.SetActive(SceneId), $"SetActiveScene ${SceneId} failed");

        Task binding = BindScene(startTime, loadScene);
        while (!binding.IsCompleted)
            yield return Wait.Frame;

        if (!isSceneBound)
            yield break;

        yield return Wait.For(loadingScreen.Leave());
        using (TelemetrySpan unloading = tracer.StartSpan(loadScene, "LoadScene.Unload"))
            Try(unloading, () => Host.Scenes.Unload(FIRST_SCENE).Forget("Unloading the first scene"), $"Failed to unload {FIRST_SCENE}");

        using (TelemetrySpan start = tracer.StartSpan(loadScene, "LoadScene.StartGameScene"))
            yield return Wait.For(StartGameScene(start));

        loadScene.End();
        tracer.Reset();
    }

    /// <summary>Runs a step that the board can do without: a failure is only reported.</summary>
    private void Try(TelemetrySpan span, Action step, string failureText)
    {
        try
        {
            step();
        }
        catch (Exception failure)
        {
            span.EndError(failure);
            ReportFailure($"{failureText} - {failure.Message}", failure);
        }
    }

    /// <summary>Reports when loading takes too long. True when it has done so.</summary>
    private bool CheckTimeout(double startTime, Task sceneLoad)
    {
        if (Clock.RealTime - startTime <= LOADING_SCENE_TIMEOUT_IN_SECONDS)
            return false;

        string message = $"{LOADING_SCENE_TIMEOUT_IN_SECONDS} seconds passed"
            + (loadingCompleted ? "" : " StartLoading is not done.")
            + (sceneLoad.IsCompleted ? "" : " LoadSceneAsync is not done");
        SendEvent("scene_loading_timeout", message);
        OnSceneLoadingTimeout.Raise(message);
        return true;
    }

    /// <summary>Binds the managers to the scene. After a failure, the board would only work in part, so the player is asked to restart.</summary>
    private async Task BindScene(double startTime, TelemetrySpan loadScene)
    {
        using TelemetrySpan span = tracer.StartSpan(loadScene, "OnGameSceneLoaded");
        try
        {
            router = Find<Router>();
            TransitionManager transitions = Find<TransitionManager>();
            await Managers!.Bind(router, Find<GamePlayManager>(), transitions, Find<CharacterManager>());
            FollowTransitions(transitions);
            FollowPopups();

            // Whoever watches auto-play is there, too.
            router.board.OnTurnEnded.Add(() => lastPress = Clock.Provider.GetUtcNow());
            router.buildButton.OnButtonDownNotInteractable.Add(() => SendEvent("button_pressed_not_interactable"));
            isSceneBound = true;
        }
        catch (Exception failure)
        {
            span.EndError(failure);
            ReportFailure($"OnGameSceneLoaded failed - {failure.Message}", failure);
            OpenBeforeReload(START_FAILED_POPUP).Forget("Telling that the game can't start");
            return;
        }

        SendEvent("scene_loading_completed", elapsedTime: (Clock.RealTime - startTime) * 1000);
        OnSceneLoadingCompleted.Raise();
    }

    private IEnumerator<Wait> StartGameScene(TelemetrySpan span)
    {
        UiEventManager uiEvents = Managers!.UiEvents;
        uiEvents.AddBlocker(this);
        try
        {
            OnStartGameScene.Raise();
            GamePlayManager board = Find<GamePlayManager>();
            Try(span, () => board.OnSceneLoaded(router!), "StartGameScene failed");
            if (!Models.Player.IsInTutorial)
                router!.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!.Select(dummyClick: false);
            yield return Wait.Seconds(board.gameStartDelay);
        }
        finally
        {
            uiEvents.RemoveBlocker(this);
        }

        Host.Note("The board takes presses");
        OnFinishStartGameScene.Raise();
        if (Models.Player.IsInTutorial)
        {
            Managers!.Features.Get<TutorialManager>().Start(failure => ReportFailure($"StartTutorial failed - {failure.Message}", failure));
            yield break;
        }

        Managers!.Triggers.AppLoad().Forget("Showing the popups of the start");
    }

    private void FollowTransitions(TransitionManager transitions)
    {
        transitions.OnBeginSceneLoad += scene => SendEvent("begin_scene_load", sceneId: scene);
        transitions.OnEndSceneLoad += scene => SendEvent("end_scene_load", sceneId: scene);
        transitions.OnBeginSceneUnload += scene => SendEvent("begin_scene_unload", sceneId: scene);
        transitions.OnEndSceneUnload += scene => SendEvent("end_scene_unload", sceneId: scene);
        transitions.OnBeginUseExistingScene += scene => SendEvent("begin_existing_scene_reuse", sceneId: scene);
        transitions.OnEndUseExistingScene += scene => SendEvent("end_existing_scene_reuse", sceneId: scene);
        transitions.OnSceneLoadFail += failure => SendEvent("scene_load_fail", failure);
    }

    private void ReportFailure(string message, Exception failure)
    {
        Host.Report(message, failure);
        SendEvent("scene_loading_failed", $"{message}\n{failure.StackTrace}");
        OnSceneLoadingFailed.Raise(message);
    }

    private T Find<T>() where T : Component =>
        Host.Scenes.Find<T>(includeHidden: true) ?? throw new InvalidOperationException($"The scene has no {typeof(T).Name}.");
}
