namespace Kestrane.Ombrix;

/// <summary>Happens in a moment.</summary>
internal sealed class TimeBasedEvent(float secondsToStart, Action happen, Action? undo = null) : TimeBasedExecution(secondsToStart)
{
    public override IEnumerator<Wait> Execute()
    {
        happen();
        yield return Wait.Frame;
    }

    public override void Reset() => undo?.Invoke();
}
