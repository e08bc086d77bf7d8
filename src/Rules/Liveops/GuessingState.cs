namespace Kestrane.Tolvik;

/// <summary>What a game of guesses asks its match. The numbers are sent: never reorder them.</summary>
public enum GuessingState
{
    Join = 0,

    /// <summary>What comes of a guess. It says, too, that the last one was right.</summary>
    GetNextTurn,

    /// <summary>After a wrong guess: another one at the same place.</summary>
    RetryWithAd,
    RetryWithVC,
    Quit,

    /// <summary>The player leaves everything there.</summary>
    LoseItAll
}
