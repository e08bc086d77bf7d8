using Kestrane.Ombrix;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Stage;

/// <summary>The board without the rest of the game. Its clock only advances when the test runs it.</summary>
public sealed class PlayedSampleBoard : HeadlessGame
{
    private const float GROWTH_SECONDS = 1.75f;
    private const float FIRST_LENGTH = 1.2f;

    /// <summary>The greatest length of a bridge beyond the gap.</summary>
    private const float EXCESS = 0.75f;

    /// <param name="treasures">The names of the treasures on the pillars. The list repeats.</param>
    public PlayedSampleBoard(params string[] treasures) : base(typeof(Client).Assembly)
    {
        Turns = new SampleTurns(Host, treasures.Length > 0 ? treasures : [""]);
        Task<GamePlayManager> opening = SampleBoard.Open(Host, Turns);
        RunUntil(() => opening.IsCompleted);
        Board = opening.GetAwaiter().GetResult();
    }

    public SampleTurns Turns { get; }
    public GamePlayManager Board { get; }

    /// <summary>The distance from the character's pillar to the next one.</summary>
    public float Gap
    {
        get
        {
            float[] ways = [.. Host.Scenes.FindAll<PillarScript>()
                .Select(pillar => pillar.Transform.Position.X + pillar.Transform.Position.Z).Order()];
            return ways[^1] - ways[^2];
        }
    }

    /// <summary>Runs until the next turn can begin.</summary>
    public void RunToEndOfTurn() => RunUntil(() => !Board.IsTurnInProgress);

    /// <summary>Holds the button until the bridge has about this length, and waits for the turn's end.</summary>
    public void Build(float length)
    {
        Board.StartBridge(isAutoBet: false, isBuildPerfect: false, 1f);
        RunFrame();
        Run((length - FIRST_LENGTH) / (Gap + EXCESS - FIRST_LENGTH) * GROWTH_SECONDS / Host.Clock.Scale);
        Board.ReleaseBridge();
        RunToEndOfTurn();
    }

    /// <summary>Builds a perfect bridge, as auto-play does.</summary>
    public void BuildPerfect()
    {
        Board.StartBridge(isAutoBet: true, isBuildPerfect: true, 1f);
        RunToEndOfTurn();
    }
}
