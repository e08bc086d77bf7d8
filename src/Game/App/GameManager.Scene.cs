using Kestrane.Ombrix;

namespace Kestrane.Tarnhold;

/// <summary>From the loading screen to the board.</summary>
public sealed partial class GameManager
{
    private const string GAME_SCENE = "Game";

    private IEnumerator<Wait> LoadScene()
    {
        Task<Scene> loading = Host.Scenes.Load(GAME_SCENE);
        while (!loading.IsCompleted || !loadingCompleted)
            yield return Wait.Frame;

        Host.Scenes.SetActive(GAME_SCENE);
        if (Host.Scenes.Find<Router>() is { } router && Host.Scenes.Find<GamePlayManager>() is { } board)
            managers!.Bind(router, board);

        yield return Wait.Frame;
        Host.Scenes.Unload(FIRST_SCENE).Forget("Unloading the first scene");
    }
}
