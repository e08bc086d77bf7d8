/*
 * Runs the host program as a child process several times on one folder, kills it after it has
 * reported enough numbers as saved, and lets the last life end by itself. What the endpoint
 * received is then compared with what was reported.
 */
using System.Diagnostics;
using System.Globalization;
using Kestrane.EventHost;

namespace Kestrane.Services.Tests;

public class KilledHostShould
{
    private static readonly int kills = Length.Of(brief: 4, full: 8);
    private const int EVENTS_PER_LIFE = 2000;
    private const int EVENTS_OF_LAST_LIFE = 100;

    /// <summary>The program may be killed while events are written, renamed or sent, and the server's answers may get lost.</summary>
    [Fact]
    public async Task DeliverEverySavedEventOnce()
    {
        using TestFolder folder = new();
        await using EventEndpoint endpoint = await EventEndpoint.Start();
        endpoint.LoseReply = () => endpoint.Requests % 10 == 0;
        List<int> saved = [];
        int first = 0;
        // Each life starts 200,000 higher, so its numbers stay apart from those of earlier lives
        // and in rising order. The kill comes 37 numbers later each time, to strike at different
        // moments.
        for (int life = 0; life < kills; life++, first += EVENTS_PER_LIFE * 100)
            saved.AddRange(await Run(endpoint.Url, folder, first, int.MaxValue / 2, killAfter: EVENTS_PER_LIFE + (life * 37)));
        saved.AddRange(await Run(endpoint.Url, folder, first, EVENTS_OF_LAST_LIFE, killAfter: null));

        int[] arrived = RunningStream.Read(endpoint.Lines);
        Assert.True(saved.Count > kills * EVENTS_PER_LIFE);
        Assert.True(endpoint.Repeats > 0);
        // Compared in this direction alone, because a number may be stored and sent although the
        // kill came before its report.
        Assert.Empty(saved.Except(arrived));
        Assert.Equal(arrived.Distinct().Count(), arrived.Length);
        Assert.Equal(arrived.Order(), arrived);
    }

    /// <returns>The numbers that the program has reported as safe.</returns>
    private static async Task<List<int>> Run(string url, string folder, int first, int count, int? killAfter)
    {
        var start = new ProcessStartInfo("dotnet", [typeof(HostedStream).Assembly.Location, url, folder, $"{first}", $"{count}"])
        {
            RedirectStandardOutput = true
        };
        using Process process = Process.Start(start)!;
        List<int> saved = [];
        while (await process.StandardOutput.ReadLineAsync() is { } line)
        {
            saved.Add(int.Parse(line, CultureInfo.InvariantCulture));
            // Without a killAfter this is never true, and the loop reads until the output ends.
            if (saved.Count == killAfter)
            {
                process.Kill();
                break;
            }
        }
        // The next life needs the folder, so this one must be gone first.
        await process.WaitForExitAsync();
        return saved;
    }
}
