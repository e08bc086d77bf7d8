namespace Kestrane.Engine;

/// <summary>
/// Returns unused memory to the system once a minute. On its own, the runtime keeps the objects of ended scenes for many minutes, and
/// the C library keeps free blocks that lie between used ones.
/// </summary>
internal sealed class Tidying
{
    private const double SECONDS_BETWEEN = 60;

    private double next = SECONDS_BETWEEN;

    /// <summary>Call it once a frame. The work runs on another thread.</summary>
    public void Step(double time)
    {
        if (time < next)
            return;

        next = time + SECONDS_BETWEEN;
        ThreadPool.UnsafeQueueUserWorkItem(static _ => Tidy(), null);
    }

    private static void Tidy()
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
        NativeHeap.Trim();
    }
}
