using Kestrane.Ombrix;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Stage;

/// <summary>The board alone on a clock that only moves when told to.</summary>
public sealed class PlayedSampleBoard : HeadlessGame
{
    private const float GROWTH_SECONDS = 1.6f;

    /// <summary>How much longer than the gap a bridge can get.</summary>
    private const float EXCESS = 0.75f;

    /// <param name="treasures">On the pillars ahead, by name and again from the start.</param>
    public PlayedSampleBoard(params string[] treasures) : base(typeof(Client).Assembly)
    {
        Turns = new SampleTurns(Host, treasures.Length > 0 ? treasures : [""]);
        Task<GamePlayManager> opening = SampleBoard.Open(Host, Turns);
        RunUntil(() => opening.IsCompleted);
        Board = opening.GetAwaiter().GetResult();
    }

    public SampleTurns Turns { get; }
    public GamePlayManager Board { get; }

    /// <summary>From the character's pillar to the next one.</summary>
    public float Gap
    {
        get
        {
            float[] ways = [.. Host.Scenes.FindAll<PillarScript>().Select(pillar => pillar.Transform.Position.X + pillar.Transform.Position.Z).Order()];
            return ways[^1] - ways[^2];
        }
    }

    /// <summary>Until the next turn can begin.</summary>
    public void RunToEndOfTurn() => RunUntil(() => !Board.IsTurnInProgress);

    /// <summary>Holds the button until the bridge is about so long.</summary>
    public void Build(float length)
    {
        Board.StartBridge(isAutoBet: false, isBuildPerfect: false, 1f);
        RunFrame();
        Run(length / (Gap + EXCESS) * GROWTH_SECONDS / Host.Clock.Scale);
        Board.ReleaseBridge();
        RunToEndOfTurn();
    }

    /// <summary>As auto-play does.</summary>
    public void BuildPerfect()
    {
        Board.StartBridge(isAutoBet: true, isBuildPerfect: true, 1f);
        RunToEndOfTurn();
    }
}
