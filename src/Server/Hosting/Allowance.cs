namespace Kestrane.Server;

/// <summary>Limits how often something may happen: <paramref name="most"/> times at once, and then once in each <paramref name="pace"/>.</summary>
internal sealed class Allowance(int most, TimeSpan pace, TimeProvider clock)
{
    private readonly Lock gate = new();
    private double left = most;
    private long since = clock.GetTimestamp();

    public bool IsUnused
    {
        get
        {
            lock (gate)
            {
                Refill();
                return left >= most;
            }
        }
    }

    public bool TryTake()
    {
        lock (gate)
        {
            Refill();
            if (left < 1)
                return false;

            left--;
            return true;
        }
    }

    /// <summary>Returns a use that wasn't needed after all.</summary>
    public void GiveBack()
    {
        lock (gate)
            left++;
    }

    private void Refill()
    {
        long now = clock.GetTimestamp();
        left = Math.Min(most, left + Math.Max(0, clock.GetElapsedTime(since, now) / pace));
        since = now;
    }
}
