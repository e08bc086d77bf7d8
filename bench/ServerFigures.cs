using System.Diagnostics;
using Kestrane.Server;
using Microsoft.Data.Sqlite;

namespace Kestrane.Bench;

/// <summary>Measures what a call to the game server costs, alone and with many players, and how long the server takes to start.</summary>
internal static class ServerFigures
{
    private const int WARM_UP = 8000;
    private const int TURNS = 2000;
    private const int PLAYERS = 200;
    private const int SECONDS = 10;
    private const int STARTS = 10;

    private static readonly TimeSpan betweenTurns = TimeSpan.FromMilliseconds(500);

    public static async Task Measure()
    {
        string folder = Directory.CreateTempSubdirectory("furrowmint-bench-").FullName;
        try
        {
            await using (ServerHost server = await ServerHost.Start(new ServerOptions { DataFolder = folder }))
            {
                await DurableCall(server, folder);
                Figures.Print("crowd", Percentile(await PlayTogether(server, PLAYERS), 99));
            }
            await Start(folder);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>
    /// Measures how long players wait for the answers to their turns when this many play at once: the median, and the slowest hundredth.
    /// </summary>
    public static async Task MeasureCrowd(int players)
    {
        string folder = Directory.CreateTempSubdirectory("furrowmint-bench-").FullName;
        try
        {
            await using ServerHost server = await ServerHost.Start(new ServerOptions { DataFolder = folder });
            List<double> times = await PlayTogether(server, players);
            Console.WriteLine($"{players} players: {Percentile(times, 50):0} ms, {Percentile(times, 99):0} ms");
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>
    /// Compares a call with a plain write to a database. Both take turns, so that other load on disk and processor affects them alike. The
    /// first rounds don't count, because the runtime is still compiling the code.
    /// </summary>
    private static async Task DurableCall(ServerHost server, string folder)
    {
        using var connection = new SqliteConnection($"Data Source={Path.Combine(folder, "bare.db")};Pooling=False");
        connection.Open();
        using SqliteCommand insert = connection.CreateCommand();
        insert.CommandText = "PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL; CREATE TABLE rows (value INTEGER)";
        insert.ExecuteNonQuery();
        insert.CommandText = "INSERT INTO rows VALUES (1)";
        using TurnPlayer player = await TurnPlayer.LogIn(server);

        List<double> bare = [], turns = [];
        for (int i = 0; i < WARM_UP + TURNS; i++)
        {
            bare.Add(await Time(() => Task.FromResult(insert.ExecuteNonQuery())));
            turns.Add(await Time(player.PlayTurn));
        }

        Figures.Print("commit", Percentile(bare[WARM_UP..], 50));
        Figures.Print("turn", Percentile(turns[WARM_UP..], 50));

        List<double> pulls = [];
        for (int i = 0; i < TURNS; i++)
            pulls.Add(await Time(player.PullEvents));
        Figures.Print("pull", Percentile(pulls[(TURNS / 2)..], 50));
    }

    private static async Task<List<double>> PlayTogether(ServerHost server, int players)
    {
        // The players log in and fetch their events before the measurement: a login costs many times as much as a turn, and the server
        // counts a turn for events only if the player has fetched them.
        TurnPlayer[] all = await Task.WhenAll(Enumerable.Range(0, players).Select(async _ =>
        {
            TurnPlayer player = await TurnPlayer.LogIn(server);
            await player.PullEvents();
            return player;
        }));
        double[][] times = await Task.WhenAll(all.Select(async (own, number) =>
        {
            using TurnPlayer player = own;

            // The players' turns are spread over the interval, as they are with real players.
            await Task.Delay(betweenTurns * number / players, TimeProvider.System);
            long start = Stopwatch.GetTimestamp();
            double[] waited = new double[(int)(SECONDS / betweenTurns.TotalSeconds)];
            for (int turn = 0; turn < waited.Length; turn++)
            {
                // Players don't wait until the server has time. If one call is delayed, the next ones are due all the same, and their
                // waiting time counts too.
                TimeSpan due = betweenTurns * turn, early = due - Stopwatch.GetElapsedTime(start);
                if (early > TimeSpan.Zero)
                    await Task.Delay(early, TimeProvider.System);
                await player.PlayTurn();
                waited[turn] = (Stopwatch.GetElapsedTime(start) - due).TotalMilliseconds;
            }

            return waited;
        }));

        return [.. times.SelectMany(own => own)];
    }

    private static async Task Start(string folder)
    {
        List<double> times = [];
        using HttpClient web = new(new SocketsHttpHandler { UseProxy = false });
        for (int i = 0; i < STARTS; i++)
        {
            var start = new ProcessStartInfo("dotnet", [typeof(ServerHost).Assembly.Location, "--data", folder]) { RedirectStandardOutput = true };
            using var process = new Process { StartInfo = start };
            times.Add(await Time(async () =>
            {
                process.Start();
                string? address = (await process.StandardOutput.ReadLineAsync())?.Split(' ')[^1];
                using HttpResponseMessage answer = await web.GetAsync(
                    new Uri(address ?? throw new InvalidOperationException("The server doesn't start.")));
            }));
            process.Kill();
            await process.WaitForExitAsync();
        }

        Figures.Print("ready", Percentile(times, 50));
    }

    private static async Task<double> Time(Func<Task> action)
    {
        long start = Stopwatch.GetTimestamp();
        await action();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    private static double Percentile(List<double> times, int percent) => times.Order().ElementAt((times.Count - 1) * percent / 100);
}
