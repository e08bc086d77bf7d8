using System.Diagnostics;
using System.Globalization;
using Kestrane.Stage;

namespace Kestrane.Bench;

/// <summary>
/// Measures the memory of the game and its server while a simulated player plays without a break and every frame is drawn. The game's clock
/// runs as fast as the machine can draw. Players get a game that is compiled ahead, which needs less memory than a plain build:
/// <c>dotnet publish bench -c Release --use-current-runtime --no-self-contained -p:PublishReadyToRun=true -o artifacts/bench</c>.
/// </summary>
internal static class HourRun
{
    private const int PLENTY = 1_000_000;

    /// <param name="arguments"><c>minutes=60 every=5 level=9 width=540 height=960</c></param>
    public static void Run(string[] arguments)
    {
        // The game limits its heap as its first step. Here the server starts before the game, so the limit has to be set first.
        NativeHeap.KeepSmall();
        RunOptions options = new(arguments);
        float minutes = options.GetNumber("minutes", 60f), every = options.GetNumber("every", 5f), next = 0f;
        using SimulatedPlayer player = new(
            skill: new Skill(LongestVisit: minutes), at: "2026-01-10T08:00:00Z",
            prepare: session =>
            {
                session.Level = (int)options.GetNumber("level", 9f);
                session.Balances.Add("ST", PLENTY);
            })
        {
            // Comparing balances would add memory that the game itself never needs.
            HasEqualBooks = false
        };

        // The server of the tests collects reports in memory, which the players' server doesn't.
        player.Server.KeepsReports = false;
        DateTimeOffset start = player.Now;
        player.Game.Host.App.WindowSize = new Vector2(options.GetNumber("width", 540f), options.GetNumber("height", 960f));
        player.Game.IsSeen = true;
        player.OnActed += _ =>
        {
            player.Game.Events.Clear();
            double played = (player.Now - start).TotalMinutes;
            if (played < next)
                return;

            next += every;
            Print(played);
        };
        player.PlayUntil(start.AddMinutes(minutes));
        Print((player.Now - start).TotalMinutes);
    }

    private static void Print(double played)
    {
        using Process process = Process.GetCurrentProcess();
        GCMemoryInfo heap = GC.GetGCMemoryInfo(GCKind.Any);
        Console.WriteLine(
            $"After {played:0.0} min: {process.WorkingSet64 >> 20} MB, at most {process.PeakWorkingSet64 >> 20} MB{ReadPrivate()}; "
            + $"managed {heap.HeapSizeBytes >> 20} MB, with room {heap.TotalCommittedBytes >> 20} MB");
    }

    /// <summary>The memory of this process alone, without programs and libraries that several processes share.</summary>
    private static string ReadPrivate()
    {
        const string SUMS = "/proc/self/smaps_rollup";
        if (!File.Exists(SUMS))
            return "";

        int kilobytes = File.ReadLines(SUMS)
            .Where(line => line.StartsWith("Anonymous:", StringComparison.Ordinal) || line.StartsWith("Pss_Shmem:", StringComparison.Ordinal))
            .Sum(line => int.Parse(line.Split(' ', StringSplitOptions.RemoveEmptyEntries)[1], CultureInfo.InvariantCulture));
        return $", {kilobytes >> 10} MB without files";
    }
}
