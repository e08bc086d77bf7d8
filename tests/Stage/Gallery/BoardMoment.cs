using Kestrane.Tarnhold;

namespace Kestrane.Stage;

/// <summary>Plays the board up to a moment, and holds it there.</summary>
internal sealed class BoardMoment : Component, ITakesItsTime
{
    /// <summary>Leads to the moment.</summary>
    [SceneData] internal Func<GamePlayManager, Task> play = null!;
    [SceneData] internal int level = 1;

    /// <summary>For moments in which something moves.</summary>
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
