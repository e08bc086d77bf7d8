using Kestrane.Tarnhold;

namespace Kestrane.Stage;

/// <summary>Plays the board up to a certain moment, and pauses it there.</summary>
internal sealed class BoardMoment : Component, ITakesItsTime
{
    /// <summary>Plays until the moment.</summary>
    [SceneData] internal Func<GamePlayManager, Task> play = null!;
    [SceneData] internal int level = 1;

    /// <summary>Whether the board isn't paused, because the moment contains an animation.</summary>
    [SceneData] internal bool goesOn;

    public async Task GetReady()
    {
        var turns = new SampleTurns(Host, "Single Gold", "Pile Of Gold", "Steps", "", "Gems", "Shield", "Pack Of Gold");
        GamePlayManager board = await SampleBoard.Open(Host, turns, level);
        await Clock.GameDelay(1.2f);
        await play(board);
        Clock.Scale = goesOn ? 1f : 0f;
        await Clock.NextFrame();
    }

    public override void Destroyed()
    {
        base.Destroyed();
        Clock.Scale = 1f;
        Host.Scenes.Unload("Game").Forget("Leaving the board");
    }
}
