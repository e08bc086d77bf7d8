namespace Kestrane.Engine;

/// <summary>All timed routines that run now, in the order in which they were started.</summary>
internal sealed class Routines
{
    private readonly List<Routine> running = [];

    /// <summary>Runs its first steps here and now.</summary>
    public void Start(Routine routine)
    {
        if (routine.IsRunning)
            return;

        if (!running.Contains(routine))
            running.Add(routine);

        routine.Start();
    }

    public void Step()
    {
        // The list grows while it is gone through, when one of them starts others.
        for (int i = 0; i < running.Count; i++)
            running[i].Step();

        running.RemoveAll(static routine => !routine.IsRunning);
    }
}
