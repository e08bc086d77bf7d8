namespace Kestrane.Engine;

/// <summary>
/// Returns unused memory to the system once a minute. On its own, the runtime keeps the objects of ended scenes for many minutes,
/// the C library keeps free blocks that lie between used ones, and the graphics driver all that it needs to compile shaders: 6 MB.
/// </summary>
internal sealed unsafe class Tidying
{
    private const double SECONDS_BETWEEN = 60;

    private double next = SECONDS_BETWEEN;

    /// <summary>Call it once a frame, on the thread that draws. What takes long runs on another one.</summary>
    public void Step(double time)
    {
        if (time < next)
            return;

        next = time + SECONDS_BETWEEN;
        ReleaseShaderCompiler();
        ThreadPool.UnsafeQueueUserWorkItem(static _ => Tidy(), null);
    }

    /// <summary>
    /// Also compacts the memory, large blocks too, and returns all that is free. Other collections don't, and leave a quarter of the memory
    /// empty. The game stands still meanwhile, for about 50 ms.
    /// </summary>
    public static void TidyNow() => GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);

    /// <summary>Frees the shader compiler. The driver loads it again for the next new shader.</summary>
    private static void ReleaseShaderCompiler()
    {
        var release = (delegate* unmanaged<void>)SdlEvents.FindGraphicsFunction("glReleaseShaderCompiler");
        if (release is not null)
            release();
    }

    private static void Tidy()
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
        NativeHeap.Trim();
    }
}
