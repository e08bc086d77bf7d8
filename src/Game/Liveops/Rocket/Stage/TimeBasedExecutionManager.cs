namespace Kestrane.Ombrix;

/// <summary>Starts effects during a flight, each at its second. Those after the end of the flight never start.</summary>
internal sealed class TimeBasedExecutionManager : Component
{
    [SceneData] internal List<TimeBasedExecution> executions = [];

    public void StartRunning()
    {
        foreach (TimeBasedExecution execution in executions)
            StartRoutine(Run(execution));
    }

    /// <summary>Stops starting effects. Those that have started stay as they are.</summary>
    public void StopRunning() => StopRoutines();

    public void Reset() => executions.ForEach(execution => execution.Reset());

    private IEnumerator<Wait> Run(TimeBasedExecution execution)
    {
        yield return Wait.Seconds(execution.SecondsToStart);
        yield return Wait.For(execution.Execute(Clock));
    }
}
