using Kestrane.Ombrix;

namespace Kestrane.Tarnhold;

/// <summary>Shows the steps and their countdown over the board, for the manager that regenerates them.</summary>
public sealed class StepsDisplay : IStepsDisplay
{
    private readonly Router router;

    public StepsDisplay(Router router)
    {
        this.router = router;
        router.stepsTimer.OnTimerFinish.Add(() => OnTimerFinish.Raise());
    }

    public event Action? OnTimerFinish;

    public bool IsTimerActive => router.stepsTimer.active;
    public float SecondsLeft => router.stepsTimer.GetTimer();

    public void StartTimer(int seconds) => router.stepsTimer.StartTimer(seconds);
    public void StopTimer() => router.stepsTimer.StopTimer(hideTimer: true);
    public void IncreaseValue(long amount) => router.steps.IncreaseValue(amount, 1);
    public void IncreaseValueInstantly(long amount) => router.steps.IncreaseValueInstantly(amount);
}
