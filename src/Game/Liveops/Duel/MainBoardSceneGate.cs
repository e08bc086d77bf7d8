using Kestrane.Ombrix;

namespace Kestrane.Tarnhold;

/// <summary>Lets a ceremony wait until the player is back on the board.</summary>
internal sealed class MainBoardSceneGate(TransitionManager transitions)
{
    /// <summary>Seconds to wait for a scene change after the action. If none has started by then, none will come.</summary>
    private const float SECONDS_TO_LEAVE = 2f;

    public bool IsOnMainBoard => transitions.IsGameSceneActive();

    public async Task WaitForMainBoard()
    {
        if (!IsOnMainBoard)
            await Listen(returned => returned.Task);
    }

    /// <summary>Runs an action that can lead to another scene, such as a game, and ends when the player is back.</summary>
    public Task RunAndWaitForSceneReturn(Func<Task> action) => Listen(async returned =>
    {
        var left = new TaskCompletionSource();
        void Leave(string scene) => left.TrySetResult();
        transitions.OnBeginSceneLoad += Leave;
        transitions.OnSceneLoadFail += Leave;
        try
        {
            await action();
            if (await Task.WhenAny(left.Task, transitions.Clock.Delay(SECONDS_TO_LEAVE, transitions.UntilDestroyed)) == left.Task)
                await returned.Task;
        }
        finally
        {
            transitions.OnBeginSceneLoad -= Leave;
            transitions.OnSceneLoadFail -= Leave;
        }
    });

    /// <summary>Waits for the return to the board. A scene that fails to open counts as a return, too.</summary>
    private async Task Listen(Func<TaskCompletionSource, Task> wait)
    {
        var returned = new TaskCompletionSource();
        void Return(string scene)
        {
            if (scene == TransitionManager.GAME_SCENE_ID)
                returned.TrySetResult();
        }
        void Fail(string failure) => returned.TrySetResult();
        transitions.OnEndUseExistingScene += Return;
        transitions.OnSceneLoadFail += Fail;
        try
        {
            await wait(returned);
        }
        finally
        {
            transitions.OnEndUseExistingScene -= Return;
            transitions.OnSceneLoadFail -= Fail;
        }
    }
}
