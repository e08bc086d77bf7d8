namespace Kestrane.Engine.Tests;

internal static class Allocation
{
    /// <summary>
    /// The bytes that a hundred steps allocate on this thread. The runtime itself sometimes allocates while it optimises the code, so the
    /// lowest of several rounds counts.
    /// </summary>
    public static long Of(Action step)
    {
        long least = long.MaxValue;
        for (int round = 0; round < 5 && least > 0; round++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            for (int i = 0; i < 100; i++)
                step();

            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }

        return least;
    }
}
