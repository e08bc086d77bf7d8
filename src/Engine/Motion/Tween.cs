namespace Kestrane.Engine;

/// <summary>
/// One movement, begun with the call that made it; it goes on while its object is hidden.
/// <c>await</c> it: that ends when the movement has, was stopped, or lost its object.
/// </summary>
public sealed class Tween
{
    public bool IsRunning { get; }

    /// <summary>Goes on while game time stands still.</summary>
    public Tween InRealTime() => throw null!;

    /// <summary>Called after every step, the last one too.</summary>
    public Tween OnStep(Action step) => throw null!;

    /// <summary>Leaves everything where it is now.</summary>
    public void Stop() { }
    public TaskAwaiter GetAwaiter() => throw null!;
}
