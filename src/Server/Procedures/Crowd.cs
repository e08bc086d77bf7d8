namespace Kestrane.Server;

/// <summary>
/// Limits the number of calls that wait for the database. A call that would wait too long is refused at once. The game retries it later;
/// without the refusal, it would repeat all calls whose answers come too late. Players whose calls take long are refused first.
/// </summary>
internal sealed class Crowd(TimeProvider clock)
{
    /// <summary>The limit of waiting calls for each player. A game makes up to ten calls at once.</summary>
    private const int MOST_OF_PLAYER = 50;

    /// <summary>The average duration of a call is taken over about this many calls.</summary>
    private const int MEASURED = 50;

    /// <summary>Up to this many waiting calls are never refused, however slow one of them was.</summary>
    private const int FEW = 20;

    /// <summary>
    /// Calls that would wait longer than the first value are refused. The second one limits how much a single call changes the average: after
    /// the machine has slept, a call seems to have taken hours.
    /// </summary>
    private static readonly TimeSpan longestWait = TimeSpan.FromSeconds(3), longestCall = TimeSpan.FromSeconds(1);

    /// <summary>What a player has taken counts half after the first time. Less than the second is forgotten.</summary>
    private static readonly TimeSpan halfLife = TimeSpan.FromSeconds(10), tooLittle = TimeSpan.FromMilliseconds(1);

    private readonly Lock gate = new();
    private readonly Dictionary<string, int> byPlayer = [];
    private readonly Dictionary<string, TimeSpan> taken = [];
    private TimeSpan takenByAll;
    private long lastHalving = clock.GetTimestamp();
    private int waiting;
    private long lastEnd;
    private TimeSpan pace;

    /// <exception cref="Refusal">Too many calls wait, of all players or of this one.</exception>
    public async Task<T> Join<T>(string player, Func<Task<T>> call)
    {
        long start = clock.GetTimestamp();
        lock (gate)
        {
            int own = byPlayer.GetValueOrDefault(player);
            if (own >= MOST_OF_PLAYER || (waiting > FEW && waiting * pace > (TakesLittle(player) ? 2 * longestWait : longestWait)))
                throw Refusal.Busy();

            byPlayer[player] = own + 1;
            waiting++;
        }

        try
        {
            return await call();
        }
        finally
        {
            Leave(player, start);
        }
    }

    /// <summary>Runs the call itself, and counts the time that it takes from all players.</summary>
    public T Measure<T>(string player, Func<T> call)
    {
        long start = clock.GetTimestamp();
        try
        {
            return call();
        }
        finally
        {
            lock (gate)
            {
                HalveTaken();
                TimeSpan time = clock.GetElapsedTime(start);
                taken[player] = taken.GetValueOrDefault(player) + time;
                takenByAll += time;
            }
        }
    }

    /// <summary>Whether the player has lately taken less time than others.</summary>
    private bool TakesLittle(string player) => taken.GetValueOrDefault(player) * taken.Count < takenByAll;

    private void HalveTaken()
    {
        if (clock.GetElapsedTime(lastHalving) < halfLife)
            return;

        lastHalving = clock.GetTimestamp();
        takenByAll = TimeSpan.Zero;
        foreach ((string player, TimeSpan time) in taken)
        {
            if (time < tooLittle)
                taken.Remove(player);
            else
                takenByAll += taken[player] = time / 2;
        }
    }

    private void Leave(string player, long start)
    {
        lock (gate)
        {
            // The calls run one after another, so each has taken the time since the last one's end.
            long end = clock.GetTimestamp();
            double seconds = Math.Clamp(clock.GetElapsedTime(Math.Max(start, lastEnd), end).TotalSeconds, 0, longestCall.TotalSeconds);
            pace += (TimeSpan.FromSeconds(seconds) - pace) / MEASURED;
            lastEnd = end;
            waiting--;
            if (--byPlayer[player] == 0)
                byPlayer.Remove(player);
        }
    }
}
