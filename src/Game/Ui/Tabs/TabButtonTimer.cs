namespace Kestrane.Ombrix;

/// <summary>The countdowns on a tab. Each calls back once when it ends.</summary>
public sealed class TabButtonTimer : Component
{
    /// <summary>Used for countdowns without a timer of their own.</summary>
    [SceneData] internal Timer? defaultTimer;
    [SceneData] internal Dictionary<string, Timer> timerEntries = [];

    private readonly Dictionary<Timer, Action> timerCallbacks = [];

    public void StartTimer(DateTime endTime, Action? callback) => StartTimer(defaultTimer, endTime, callback);

    public void StartTimer(string key, DateTime endTime, Action? callback) => StartTimer(GetTimerOrDefault(key), endTime, callback);

    public void StartTimer(Timer? timer, DateTime endTime, Action? callback)
    {
        if (!timer.Exists())
            return;

        Forget(timer);
        void Finish()
        {
            // The timer is released first, as the callback may start the next countdown.
            Forget(timer);
            callback?.Invoke();
        }
        timerCallbacks.Add(timer, Finish);
        timer.OnTimerFinish.Add(Finish);
        timer.StartTimer(endTime);
    }

    public void StopTimer() => StopTimer(defaultTimer);

    public void StopTimer(string key) => StopTimer(GetTimerOrDefault(key));

    public void StopTimer(Timer? timer)
    {
        if (!timer.Exists())
            return;

        Forget(timer);
        timer.StopTimer(hideTimer: true);
    }

    private Timer? GetTimerOrDefault(string key) => timerEntries.GetValueOrDefault(key, defaultTimer!);

    private void Forget(Timer timer)
    {
        if (timerCallbacks.Remove(timer, out Action? listener))
            timer.OnTimerFinish.Remove(listener);
    }
}
