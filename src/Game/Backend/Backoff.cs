namespace Kestrane.Tolvik;

/// <summary>How long to wait between attempts.</summary>
public static class Backoff
{
    /// <summary>Milliseconds after the attempt with this index: doubled each time, plus up to as much again by chance.</summary>
    public static int GetExpoBackOff(int count, Random random, int retryDelay, bool withJitter = true)
    {
        int delay = retryDelay << count;
        return withJitter ? delay + (int)Math.Round(random.NextDouble() * delay) : delay;
    }
}
