namespace Kestrane.Ombrix;

/// <summary>
/// Changes between scenes behind a canvas, and raises an event for each step. If a scene can't be loaded, the player returns to the game's
/// main scene.
/// </summary>
public sealed class TransitionManager : Component
{
    public const string GAME_SCENE_ID = "Game";

    /// <summary>Scenes that stay loaded when the player leaves them.</summary>
    [SceneData] internal List<string> _neverUnloadScenes = [GAME_SCENE_ID];

    /// <summary>Events use it to time their own delays.</summary>
    [SceneData] internal float transitionTime = 2f;
    [SceneData] internal TransitionCanvasContainer transitionCanvasContainer = null!;

    /// <summary>Raised when a loaded scene is shown again, and when a new one has been loaded.</summary>
    public readonly SceneEvent OnSceneOpened = new(), OnSceneClosed = new();

    public event Action<string>? OnBeginUseExistingScene, OnEndUseExistingScene;
    public event Action<string>? OnBeginSceneLoad, OnEndSceneLoad, OnBeginSceneUnload, OnEndSceneUnload;

    /// <summary>Raised with the error message. The canvas closes soon after.</summary>
    public event Action<string>? OnSceneLoadFail;

    public float TransitionTime => transitionTime;

    public bool IsGameSceneActive() => Host.Scenes.Active.Name == GAME_SCENE_ID;

    public bool IsSceneExist(string sceneId) => Host.Scenes.Loaded.Any(scene => scene.Name == sceneId);

    public TransitionCanvas GetTransitionCanvas(string sceneId) => transitionCanvasContainer.GetTransitionCanvas(sceneId);

    /// <summary>Shows an event's pictures on the canvas that leads to its scene.</summary>
    public Task UpdateTransitionCanvasGraphics(ISceneManager sceneToLoad, IReadOnlyList<Dictionary<string, object?>>? dynamicImages) =>
        GetTransitionCanvas(sceneToLoad.SceneId).SetGraphics(dynamicImages);

    /// <summary>
    /// Completes when a scene that was already loaded is visible, or when the loading of a new one has begun. <see cref="OnEndSceneLoad"/>
    /// tells when it is done.
    /// </summary>
    public async Task TranslateToScene(ISceneManager sceneToLoad)
    {
        string left = Host.Scenes.Active.Name;
        string wanted = sceneToLoad.SceneId;

        // An event's own canvas is used for the way there and back.
        TransitionCanvas canvas = GetTransitionCanvas(left == GAME_SCENE_ID ? wanted : left);
        try
        {
            if (!_neverUnloadScenes.Contains(left))
            {
                OnBeginSceneUnload.Raise(left);
                await canvas.Open();
                UnloadScene(left).Forget("Unloading a scene");
            }

            if (IsSceneExist(wanted))
            {
                OnSceneOpened.Raise();
                OnBeginUseExistingScene.Raise(wanted);
                Host.Scenes.SetActive(wanted);
                await canvas.Close();
                OnEndUseExistingScene.Raise(wanted);
                return;
            }

            OnBeginSceneLoad.Raise(wanted);
            await canvas.Open();
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            await GiveUp(canvas, $"{error}", error);
            return;
        }
        Enter(sceneToLoad, canvas).Forget("Entering a scene");
    }

    private async Task UnloadScene(string sceneId)
    {
        await Host.Scenes.Unload(sceneId);
        OnEndSceneUnload.Raise(sceneId);

        // The canvas still covers everything.
        Host.FreeMemory();
    }

    private async Task Enter(ISceneManager sceneToLoad, TransitionCanvas canvas)
    {
        string wanted = sceneToLoad.SceneId;
        try
        {
            await Host.Scenes.Load(wanted);
        }
        catch (Exception error)
        {
            await GiveUp(canvas, $"scene_load_Failed: {error}", error);
            return;
        }

        try
        {
            OnSceneClosed.Raise();
            Host.Scenes.SetActive(wanted);
            await sceneToLoad.OnSceneEnter();
            await canvas.Close();
            OnEndSceneLoad.Raise(wanted);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            // If the scene stayed loaded, the next attempt would reuse it in its broken state.
            OnBeginSceneUnload.Raise(wanted);
            UnloadScene(wanted).Forget("Unloading a scene");
            await GiveUp(canvas, $"complete_fail_{error}", error);
        }
    }

    /// <summary>Returns to the main scene and closes the canvas, so that the player isn't stuck behind it.</summary>
    private async Task GiveUp(TransitionCanvas canvas, string failure, Exception error)
    {
        Host.Report("Changing the scene failed", error);
        if (IsSceneExist(GAME_SCENE_ID))
            Host.Scenes.SetActive(GAME_SCENE_ID);

        OnSceneLoadFail.Raise(failure);
        await canvas.Close();
    }
}
