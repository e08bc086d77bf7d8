namespace Kestrane.Ombrix;

/// <summary>An action that takes place at a certain second of a flight.</summary>
internal sealed class TimeBasedEvent(float secondsToStart, Action happen, Action undo) : TimeBasedExecution(secondsToStart)
{
    public override IEnumerator<Wait> Execute(Clock clock)
    {
        happen();
        yield return Wait.Frame;
    }

    public override void Reset() => undo();
}
