using System.Diagnostics;
using Kestrane.Server;
using Microsoft.Data.Sqlite;

namespace Kestrane.Bench;

/// <summary>What a call to the game server costs, alone and with many players, and how soon it's there.</summary>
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

    /// <summary>How long so many players wait for their turns: half of them, and the slowest one in a hundred.</summary>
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
    /// Both take turns, one by one, so that whatever else the disk and the processor do hits them alike. They count from when
    /// the runtime has compiled what runs often.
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
        // A login costs many times as much as a turn, and events count turns only for those who know of them.
        TurnPlayer[] all = await Task.WhenAll(Enumerable.Range(0, players).Select(async _ =>
        {
            TurnPlayer player = await TurnPlayer.LogIn(server);
            await player.PullEvents();
            return player;
        }));
        double[][] times = await Task.WhenAll(all.Select(async (own, number) =>
        {
            using TurnPlayer player = own;

            // Spread over the interval, as real players are.
            await Task.Delay(betweenTurns * number / players, TimeProvider.System);
            long start = Stopwatch.GetTimestamp();
            double[] waited = new double[(int)(SECONDS / betweenTurns.TotalSeconds)];
            for (int turn = 0; turn < waited.Length; turn++)
            {
                // Players don't wait with their turns until the server has time: what one call holds up counts for the next ones too.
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
                using HttpResponseMessage answer = await web.GetAsync(new Uri(address ?? throw new InvalidOperationException("The server doesn't start.")));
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
