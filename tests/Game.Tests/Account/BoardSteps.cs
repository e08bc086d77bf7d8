using Kestrane.Tarnhold;
using Timer = Kestrane.Ombrix.Timer;

namespace Kestrane.Tests.Account;

/// <summary>Shows the steps as the board does, with the real countdown.</summary>
internal sealed class BoardSteps : IStepsDisplay
{
    private readonly Timer timer;

    public BoardSteps(GameHost host)
    {
        timer = host.Scenes.Active.AddCanvas("Steps").With<Timer>();
        timer.OnTimerFinish.Add(() => OnTimerFinish?.Invoke());
    }

    public event Action? OnTimerFinish;

    /// <summary>The steps that were added to the number on the screen.</summary>
    public long Gained { get; private set; }
    public bool IsTimerActive => timer.active;
    public float SecondsLeft => timer.GetTimer();

    public void StartTimer(int seconds) => timer.StartTimer(seconds);
    public void StopTimer() => timer.StopTimer(hideTimer: true);
    public void IncreaseValue(long amount) => Gained += amount;
    public void IncreaseValueInstantly(long amount) => Gained += amount;
}
