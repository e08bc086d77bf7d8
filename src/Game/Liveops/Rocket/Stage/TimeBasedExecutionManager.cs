namespace Kestrane.Ombrix;

/// <summary>Lets things happen during a flight, each at its second. What comes later than the flight's end never happens.</summary>
internal sealed class TimeBasedExecutionManager : Component
{
    [SceneData] internal List<TimeBasedExecution> executions = [];

    public void StartRunning()
    {
        foreach (TimeBasedExecution execution in executions)
            StartRoutine(Run(execution));
    }

    /// <summary>All stay as they are.</summary>
    public void StopRunning() => StopRoutines();

    public void Reset() => executions.ForEach(execution => execution.Reset());

    private IEnumerator<Wait> Run(TimeBasedExecution execution)
    {
        yield return Wait.Seconds(execution.SecondsToStart);
        yield return Wait.For(execution.Execute(Clock));
    }
}
