using System.Diagnostics;
using System.Globalization;
using Kestrane.Server;

namespace Kestrane.Bench;

/// <summary>
/// Measures how soon a returning player sees the first picture, and can play. Uses the program that ./play builds, with its server.
/// </summary>
internal static class StartRun
{
    private const int STARTS = 5;
    private const int LEVEL = 12;
    private const string PICTURE = "The first picture is seen", BOARD = "The board takes presses", PHASES = "Phases of the start";

    /// <summary>Accepts the privacy policy in advance, as no player is there to press the button.</summary>
    private const string PREFERENCES = """{"privacy_policy_accepted":1,"updated_privacy_policy_accepted_2":1}""";

    public static void Run()
    {
        string root = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(root, "play")))
            root = Path.GetDirectoryName(root) ?? throw new InvalidOperationException("This isn't run where the game is built.");

        string folder = Directory.CreateTempSubdirectory("furrowmint-bench-").FullName;
        File.WriteAllText(Path.Combine(folder, "preferences.json"), PREFERENCES);

        // The first start builds the game if needed, and creates the player.
        _ = Start(Path.Combine(root, "play"), folder);
        MakeIsland(folder).GetAwaiter().GetResult();
        string[][] logs = [.. Enumerable.Range(0, STARTS).Select(_ => Start(Path.Combine(root, "artifacts", "game", "furrowmint"), folder))];
        Directory.Delete(folder, recursive: true);

        Figures.Print("picture", Median(logs, PICTURE));
        Figures.Print("board", Median(logs, BOARD));
        Console.WriteLine(string.Join('\n', logs[^1].SkipWhile(line => !line.Contains(PHASES))));
    }

    /// <summary>Gives the player a level and a half-built island.</summary>
    private static async Task MakeIsland(string folder)
    {
        await using ServerHost server = await ServerHost.Start(new ServerOptions { DataFolder = folder });
        IslandStore island = server.Features.Get<IslandStores>()[LEVEL];
        DateTimeOffset now = TimeProvider.System.GetUtcNow();
        await server.Database.Run(store =>
        {
            string id = store.Value<string>("SELECT id FROM players") ?? throw new InvalidOperationException("The game has made no player.");
            new PlayerSession(store, id) { Level = LEVEL }.Write(
                PlayerIsland.DOCUMENT, island.Id,
                island.Items.Take(island.Items.Count / 2).ToDictionary(item => item.Id, _ => new Building(now, IsBuilt: true)));
            return true;
        });
    }

    /// <summary>Starts the game and returns its log up to the end of the last phase; the first line is the time of the start.</summary>
    private static string[] Start(string program, string folder)
    {
        string log = Path.Combine(folder, "log.txt");
        File.Delete(log);
        string start = TimeProvider.System.GetLocalNow().ToString("yyyy-MM-dd HH:mm:ss.fff", CultureInfo.InvariantCulture);
        using Process game = Process.Start(new ProcessStartInfo(program, ["--data", folder, "--size", "540x960"]) { RedirectStandardError = true })!;
        game.ErrorDataReceived += static (_, _) => { };
        game.BeginErrorReadLine();

        string written = "";
        while (!written.Contains(PHASES))
        {
            if (game.HasExited)
                throw new InvalidOperationException($"The game has ended.\n{written}");

            using var pause = new ManualResetEventSlim();
            pause.Wait(TimeSpan.FromMilliseconds(20));
            if (File.Exists(log))
                written = new StreamReader(new FileStream(log, FileMode.Open, FileAccess.Read, FileShare.ReadWrite)).ReadToEnd();
        }

        game.Kill();
        game.WaitForExit();
        return [start, .. written.Split('\n')];
    }

    private static double Median(string[][] logs, string what) =>
        logs.Select(log => (Time(log.First(line => line.Contains(what))) - Time(log[0])).TotalMilliseconds).Order().ElementAt(logs.Length / 2);

    private static DateTime Time(string line) =>
        DateTime.ParseExact(line[..23], "yyyy-MM-dd HH:mm:ss.fff", CultureInfo.InvariantCulture);
}
