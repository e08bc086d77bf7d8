namespace Kestrane.Ombrix;

/// <summary>Something that starts at a certain second of a flight, and is undone for the next one.</summary>
internal abstract class TimeBasedExecution(float secondsToStart)
{
    public float SecondsToStart => secondsToStart;

    public abstract IEnumerator<Wait> Execute(Clock clock);
    public abstract void Reset();
}
