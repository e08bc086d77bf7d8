namespace Kestrane.Engine;

/// <summary>
/// Lets one piece of work begin when the last has ended, in the order in which they came. For the game's thread only: who is next goes on
/// in the next frame, while a <see cref="SemaphoreSlim"/> with a token takes a detour over another thread, which may take longer.
/// </summary>
public sealed class Turnstile
{
    private readonly Queue<Pause> waiting = [];
    private bool isTaken;

    /// <summary>Call <see cref="Leave"/> when the work is over, however it ends; not if this was cancelled.</summary>
    public Task Enter(CancellationToken cancellation = default)
    {
        if (cancellation.IsCancellationRequested)
            return Task.FromCanceled(cancellation);

        if (!isTaken)
        {
            isTaken = true;
            return Task.CompletedTask;
        }

        Pause pause = new(cancellation);
        waiting.Enqueue(pause);
        return pause.Task;
    }

    public void Leave()
    {
        while (waiting.TryDequeue(out Pause? next))
        {
            if (next.End())
                return;
        }

        isTaken = false;
    }
}
