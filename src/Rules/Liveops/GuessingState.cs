namespace Kestrane.Tolvik;

/// <summary>The operations of a guessing game. The numbers are sent: never reorder them.</summary>
public enum GuessingState
{
    Join = 0,

    /// <summary>Asks for the result of a guess. After a right guess, it starts the next level.</summary>
    GetNextTurn,

    /// <summary>Asks for another guess on the same level, after a wrong one.</summary>
    RetryWithAd,
    RetryWithVC,
    Quit,

    LoseItAll
}
