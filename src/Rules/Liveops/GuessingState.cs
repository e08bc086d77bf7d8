namespace Kestrane.Tolvik;

/// <summary>The operations of a game of guesses. The numbers are sent: never reorder them.</summary>
public enum GuessingState
{
    Join = 0,

    /// <summary>Asks for the result of a guess. It also confirms that the last one was right.</summary>
    GetNextTurn,

    /// <summary>Asks for another guess at the same place after a wrong one.</summary>
    RetryWithAd,
    RetryWithVC,
    Quit,

    LoseItAll
}
