namespace Kestrane.Stage;

/// <summary>What can go wrong while somebody plays.</summary>
[Flags]
public enum Trouble
{
    None = 0,

    /// <summary>A call doesn't reach the server.</summary>
    LostRequests = 1,

    /// <summary>The server has carried a call out, and the game never hears of it.</summary>
    LostAnswers = 2,

    /// <summary>The server answers with an error, and has done nothing.</summary>
    Errors = 4,

    /// <summary>The server refuses what the player has done already, and asking again won't help.</summary>
    Refusals = 8,

    /// <summary>The server has carried a call out, and the game can't make sense of what it answers.</summary>
    GarbledAnswers = 16,

    /// <summary>The game ends in the middle of a call.</summary>
    KilledGame = 32,

    /// <summary>The player closes the game, and starts it again for the next visit.</summary>
    ClosedGame = 64,

    /// <summary>The server ends in the middle of a call, and is there again at once.</summary>
    KilledServer = 128,

    BadLine = LostRequests | LostAnswers | Errors | Refusals | GarbledAnswers,
    All = BadLine | KilledGame | ClosedGame | KilledServer,
}
