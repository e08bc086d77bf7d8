namespace Kestrane.Tarnhold;

/// <summary>Shows the player's steps, and the countdown to the next ones.</summary>
public interface IStepsDisplay
{
    /// <summary>Raised when the countdown ends, while <see cref="IsTimerActive"/> is still true.</summary>
    event Action? OnTimerFinish;

    bool IsTimerActive { get; }
    float SecondsLeft { get; }

    /// <summary>Starts the countdown, or restarts it.</summary>
    void StartTimer(int seconds);

    void StopTimer();

    /// <summary>Counts up to the new number of steps.</summary>
    void IncreaseValue(long amount);
    void IncreaseValueInstantly(long amount);
}
