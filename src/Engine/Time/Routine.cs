namespace Kestrane.Engine;

/// <summary>
/// Steps that a component runs over several frames, after the frame's late updates.
/// Stopping it, or destroying the object, runs its <c>finally</c> blocks. Hiding the object breaks it off: it doesn't go on
/// by itself, but the same steps can be started again and continue where they were.
/// </summary>
public sealed class Routine
{
    private readonly Component owner;

    /// <summary>The steps and, while they wait for others to end first, those on top.</summary>
    private readonly Stack<IEnumerator<Wait>> running = new();
    private long lastFrame;
    private long waitsUntil;
    private Routine? waitsFor;
    private bool isStepping;
    private bool isStopped;

    internal Routine(Component owner, IEnumerator<Wait> steps)
    {
        this.owner = owner;
        Steps = steps;
        running.Push(steps);
    }

    public bool IsRunning { get; private set; }
    internal IEnumerator<Wait> Steps { get; }

    public void Stop()
    {
        if (isStopped)
            return;

        isStopped = true;
        IsRunning = false;
        owner.Forget(this);

        // Called by one of its own steps, that one still runs to its next wait.
        if (!isStepping)
            End();
    }

    internal void Start()
    {
        IsRunning = true;
        waitsFor = null;
        waitsUntil = 0;
        Advance();
    }

    internal void BreakOff() => IsRunning = false;

    /// <summary>Once a frame.</summary>
    internal void Step()
    {
        Clock clock = owner.Clock;
        if (IsRunning && lastFrame < clock.Frame && clock.GameTicks >= waitsUntil && waitsFor is not { IsRunning: true }
            && owner.Exists())
            Advance();
    }

    private void Advance()
    {
        isStepping = true;
        lastFrame = owner.Clock.Frame;
        bool goesOn;
        try
        {
            do
                goesOn = running.Peek().MoveNext() ? StartWait(running.Peek().Current) : EndTop();
            while (goesOn && IsRunning);
        }
        catch (Exception error)
        {
            owner.Report("in a routine", error);
            running.Pop();
            Stop();
        }
        finally
        {
            isStepping = false;
        }

        if (isStopped)
            End();
    }

    /// <summary>True if there is something to do at once.</summary>
    private bool StartWait(Wait wait)
    {
        waitsFor = wait.Routine;
        waitsUntil = wait.Time > 0f ? owner.Clock.GameTicks + Clock.ToTicks(wait.Time) : 0;
        if (wait.Steps == null)
            return false;

        running.Push(wait.Steps);
        return true;
    }

    private bool EndTop()
    {
        running.Pop();
        if (running.Count > 0)
            return true;

        Stop();
        return false;
    }

    /// <summary>Runs the <c>finally</c> blocks, the innermost first.</summary>
    private void End()
    {
        while (running.TryPop(out IEnumerator<Wait>? steps))
        {
            try
            {
                steps.Dispose();
            }
            catch (Exception error)
            {
                owner.Report("ending a routine", error);
            }
        }
    }
}
