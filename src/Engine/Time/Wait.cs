namespace Kestrane.Engine;

/// <summary>What a timed routine yields between two steps.</summary>
public readonly struct Wait
{
    public static Wait Frame => throw null!;

    /// <summary>Game time; at least until the next frame.</summary>
    public static Wait Seconds(float seconds) => throw null!;

    /// <summary>Runs other steps to their end first.</summary>
    public static Wait For(IEnumerator<Wait> steps) => throw null!;

    /// <summary>Until a routine that runs already has ended or was stopped.</summary>
    public static Wait For(Routine routine) => throw null!;
}
