namespace Kestrane.Engine.Tests;

internal static class Allocation
{
    /// <summary>
    /// The bytes that a hundred such steps cost on this thread. Now and then the runtime itself takes some while it improves the
    /// code, so the best of a few rounds counts.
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
