namespace Kestrane.Stage;

/// <summary>The faults that a simulated player may meet.</summary>
[Flags]
public enum Trouble
{
    None = 0,

    /// <summary>A call doesn't reach the server.</summary>
    LostRequests = 1,

    /// <summary>The server has carried out a call, but its answer is lost.</summary>
    LostAnswers = 2,

    /// <summary>The server answers with an error, and has changed nothing.</summary>
    Errors = 4,

    /// <summary>The server refuses an action that the game has already shown, and a retry doesn't help.</summary>
    Refusals = 8,

    /// <summary>The server has carried out a call, but the game can't read the answer.</summary>
    GarbledAnswers = 16,

    /// <summary>The game is killed in the middle of a call.</summary>
    KilledGame = 32,

    /// <summary>The player closes the game, and starts it again for the next visit.</summary>
    ClosedGame = 64,

    /// <summary>The server is killed in the middle of a call, and restarts at once.</summary>
    KilledServer = 128,

    BadLine = LostRequests | LostAnswers | Errors | Refusals | GarbledAnswers,
    All = BadLine | KilledGame | ClosedGame | KilledServer,
}
