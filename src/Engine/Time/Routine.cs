namespace Kestrane.Engine;

/// <summary>
/// Steps that a component runs over several frames, after the frame's late updates.
/// Stopping it, or destroying the object, runs its <c>finally</c> blocks. Hiding the object breaks it off: it doesn't go on
/// by itself, but the same steps can be started again and continue where they were.
/// </summary>
public sealed class Routine
{
    public bool IsRunning { get; }
    public void Stop() { }
}
