namespace Kestrane.Ombrix;

/// <summary>
/// Leads from one scene to another behind a canvas, and tells every step of it. When a scene can't be entered, the player is
/// back in the game's own.
/// </summary>
public sealed class TransitionManager : Component
{
    public const string GAME_SCENE_ID = "Game";

    /// <summary>Scenes that stay when they are left.</summary>
    [SceneData] internal List<string> _neverUnloadScenes = [GAME_SCENE_ID];

    /// <summary>For events that time their own waits by it.</summary>
    [SceneData] internal float transitionTime = 2f;
    [SceneData] internal TransitionCanvasContainer transitionCanvasContainer = null!;

    /// <summary>A scene that was there already is shown again, or a new one is there.</summary>
    public readonly SceneEvent OnSceneOpened = new(), OnSceneClosed = new();

    public event Action<string>? OnBeginUseExistingScene, OnEndUseExistingScene;
    public event Action<string>? OnBeginSceneLoad, OnEndSceneLoad, OnBeginSceneUnload, OnEndSceneUnload;

    /// <summary>With what went wrong. The canvas is gone soon after.</summary>
    public event Action<string>? OnSceneLoadFail;

    public float TransitionTime => transitionTime;

    public bool IsGameSceneActive() => Host.Scenes.Active.Name == GAME_SCENE_ID;

    public bool IsSceneExist(string sceneId) => Host.Scenes.Loaded.Any(scene => scene.Name == sceneId);

    public TransitionCanvas GetTransitionCanvas(string sceneId) => transitionCanvasContainer.GetTransitionCanvas(sceneId);

    /// <summary>Puts an event's pictures on the canvas that leads to its scene.</summary>
    public Task UpdateTransitionCanvasGraphics(ISceneManager sceneToLoad, IReadOnlyList<Dictionary<string, object?>>? dynamicImages) =>
        GetTransitionCanvas(sceneToLoad.SceneId).SetGraphics(dynamicImages);

    /// <summary>
    /// Done when a scene that was loaded already is seen, or when the loading of a new one has begun:
    /// <see cref="OnEndSceneLoad"/> tells its end.
    /// </summary>
    public async Task TranslateToScene(ISceneManager sceneToLoad)
    {
        string left = Host.Scenes.Active.Name;
        string wanted = sceneToLoad.SceneId;

        // An event's own canvas covers the way in and the way back.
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
            // Left loaded, it would be taken for a good one the next time.
            OnBeginSceneUnload.Raise(wanted);
            UnloadScene(wanted).Forget("Unloading a scene");
            await GiveUp(canvas, $"complete_fail_{error}", error);
        }
    }

    /// <summary>Nobody may be left behind a canvas that nothing opens any more.</summary>
    private async Task GiveUp(TransitionCanvas canvas, string failure, Exception error)
    {
        Host.Report("Changing the scene failed", error);
        if (IsSceneExist(GAME_SCENE_ID))
            Host.Scenes.SetActive(GAME_SCENE_ID);

        OnSceneLoadFail.Raise(failure);
        await canvas.Close();
    }
}
