namespace Kestrane.Tarnhold;

/// <summary>Where the player sees the steps, and how long until more come.</summary>
public interface IStepsDisplay
{
    /// <summary>Raised while the countdown still counts as running.</summary>
    event Action? OnTimerFinish;

    bool IsTimerActive { get; }
    float SecondsLeft { get; }

    /// <summary>Shows the countdown, anew if it runs.</summary>
    void StartTimer(int seconds);

    /// <summary>Stops and hides it.</summary>
    void StopTimer();

    /// <summary>Counts up to the new number.</summary>
    void IncreaseValue(long amount);
    void IncreaseValueInstantly(long amount);
}
