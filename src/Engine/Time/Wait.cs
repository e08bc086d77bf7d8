namespace Kestrane.Engine;

/// <summary>What a timed routine yields between two steps.</summary>
public readonly struct Wait
{
    private Wait(float seconds = 0f, IEnumerator<Wait>? steps = null, Routine? routine = null)
    {
        Time = seconds;
        Steps = steps;
        Routine = routine;
    }

    public static Wait Frame => default;

    internal float Time { get; }
    internal IEnumerator<Wait>? Steps { get; }
    internal Routine? Routine { get; }

    /// <summary>Game time; at least until the next frame.</summary>
    public static Wait Seconds(float seconds) => new(seconds);

    /// <summary>Runs other steps to their end first.</summary>
    public static Wait For(IEnumerator<Wait> steps) => new(steps: steps);

    /// <summary>Until a routine that runs already has ended or was stopped.</summary>
    public static Wait For(Routine routine) => new(routine: routine);
}
