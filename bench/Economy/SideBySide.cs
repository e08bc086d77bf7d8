namespace Kestrane.Bench.Economy;

/// <summary>Lets players of several kinds play at the same time, and shows their results side by side in columns.</summary>
internal static class SideBySide
{
    private const int FIRST_COLUMN = 34;

    /// <summary>The data folders are kept in memory. They aren't needed afterwards, and a disk would take a third of the time.</summary>
    private const string MEMORY = "/dev/shm";

    public static Task<T[]> Play<TPlayer, T>(IEnumerable<TPlayer> players, Func<TPlayer, T> play)
    {
        if (Directory.Exists(MEMORY))
            Environment.SetEnvironmentVariable("TMPDIR", MEMORY);

        // Each player has a separate thread, because a game needs its own.
        return Task.WhenAll(players.Select(player => Task.Factory.StartNew(
            () => play(player), default, TaskCreationOptions.LongRunning, TaskScheduler.Default)));
    }

    public static void Write(string row, IEnumerable<string> cells, int width) =>
        Console.WriteLine($"{row.PadLeft(FIRST_COLUMN)} | {string.Join(" | ", cells.Select(cell => cell.PadLeft(width)))}");
}
