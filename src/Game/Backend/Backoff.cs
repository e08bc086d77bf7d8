namespace Kestrane.Tolvik;

/// <summary>Computes the delays between attempts.</summary>
public static class Backoff
{
    /// <summary>Milliseconds to wait after the attempt with this index: doubled each time, plus up to 100% at random.</summary>
    public static int GetExpoBackOff(int count, Random random, int retryDelay, bool withJitter = true)
    {
        int delay = retryDelay << count;
        return withJitter ? delay + (int)Math.Round(random.NextDouble() * delay) : delay;
    }
}
