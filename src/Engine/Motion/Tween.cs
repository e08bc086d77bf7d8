namespace Kestrane.Engine;

/// <summary>
/// One movement, begun with the call that made it; it goes on while its object is hidden.
/// <c>await</c> it: that ends when the movement has, was stopped, or lost its object.
/// </summary>
public sealed class Tween
{
    private readonly Component owner;
    private readonly Curve curve;
    private readonly float seconds;
    private readonly long gameStart;
    private readonly long realStart;
    private readonly Action<float> pose;
    private Action? onStep;
    private TaskCompletionSource? end;
    private bool isRealTime;

    internal Tween(Component owner, TweenKind kind, float seconds, Curve curve, Action<float> pose)
    {
        this.owner = owner;
        this.seconds = seconds;
        this.curve = curve;
        this.pose = pose;
        Kind = kind;
        gameStart = owner.Clock.GameTicks;
        realStart = owner.Clock.RealTicks;
        IsRunning = true;
    }

    public bool IsRunning { get; private set; }

    internal TweenKind Kind { get; }
    internal bool TakesTime => seconds > 0f;

    /// <summary>Goes on while game time stands still.</summary>
    public Tween InRealTime()
    {
        isRealTime = true;
        return this;
    }

    /// <summary>Called after every step, including the last.</summary>
    public Tween OnStep(Action step)
    {
        onStep += step;

        // A tween without a duration has made its only step before this listener could be added.
        if (!IsRunning && !TakesTime)
            step();

        return this;
    }

    /// <summary>Ends the tween and leaves everything where it is now.</summary>
    public void Stop()
    {
        IsRunning = false;
        end?.TrySetResult();
    }

    public TaskAwaiter GetAwaiter()
    {
        if (!IsRunning)
            return Task.CompletedTask.GetAwaiter();

        end ??= new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        return end.Task.GetAwaiter();
    }

    /// <summary>For error messages.</summary>
    internal string OwnerName => owner.SceneObject.Name;

    internal bool Moves(Component what, TweenKind kind) => Kind == kind && owner == what;

    internal void Step()
    {
        if (!owner.Exists())
        {
            Stop();
            return;
        }

        long ticks = isRealTime ? owner.Clock.RealTicks - realStart : owner.Clock.GameTicks - gameStart;
        float elapsed = (float)ticks / TimeSpan.TicksPerSecond;
        bool isLast = elapsed >= seconds;
        pose(curve.At(isLast ? 1f : elapsed / seconds));
        onStep?.Invoke();

        if (isLast)
            Stop();
    }
}
