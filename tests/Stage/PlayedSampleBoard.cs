using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Stage;

/// <summary>The board alone on a clock that only moves when told to.</summary>
public sealed class PlayedSampleBoard : HeadlessGame
{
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

    /// <summary>Until the next one can begin.</summary>
    public void RunToEndOfTurn() => RunUntil(() => !Board.IsTurnInProgress);
}
