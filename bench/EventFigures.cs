/*
 * Compares two ways of sending the same number of events to a small web server in this process.
 * Measure starts the server and lets RunLoop and RunStream take turns, each wrapped in Run, which
 * takes the time, processor time and allocated bytes. The server's handler, Count, counts line
 * breaks into the shared field arrived; RunStream waits on that field, and Run resets it
 * beforehand and checks it afterwards. Runs must therefore follow one another and never overlap.
 * The medians of the counted rounds are printed as figures.
 */
using System.Buffers;
using System.Diagnostics;
using Jorn.Containers;
using Jorn.Events;
using Jorn.Metronome;
using Kestrane.EventHost;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.Logging;

namespace Kestrane.Bench;

/// <summary>
/// Measures what an event costs on its way through the event stream to a server on this machine. For comparison, a plain loop makes the
/// same lines, writes them to a file and posts them.
/// </summary>
internal static class EventFigures
{
    private const int EVENTS = 50_000;
    private const int WARM_UPS = 8;
    private const int ROUNDS = 7;
    private const int BATCH_SIZE = 64 * 1024;

    /// <summary>
    /// Request handlers add to it on other threads while RunStream reads it, hence the Interlocked
    /// and Volatile calls.
    /// </summary>
    private static int arrived;

    public static async Task Measure()
    {
        WebApplicationBuilder builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        await using WebApplication server = builder.Build();
        // Port 0 lets the system choose a free port. Urls holds the real address only after
        // StartAsync, so the rounds read it from there.
        server.Urls.Add("http://127.0.0.1:0");
        server.MapPost("/events/file", Count);
        await server.StartAsync();

        // Stream and loop take turns, so that other load on the machine affects both alike. The first rounds don't count, because the
        // runtime is still compiling the code.
        List<Cost> streams = [], loops = [];
        // Makes 8 + 7 = 15 rounds, of which the slices below drop the first 8.
        for (int round = 0; round < WARM_UPS + ROUNDS; round++)
        {
            loops.Add(await Run(folder => RunLoop(server.Urls.Single(), folder)));
            streams.Add(await Run(folder => RunStream(server.Urls.Single(), folder)));
        }

        (Cost stream, Cost loop) = (Cost.Median(streams[WARM_UPS..]), Cost.Median(loops[WARM_UPS..]));
        // The first four figures are absolute values for one second or one event. The last three
        // divide the stream's cost by the loop's, so 2 means twice as much.
        Figures.Print("perSecond", EVENTS / stream.Seconds);
        Figures.Print("loopPerSecond", EVENTS / loop.Seconds);
        Figures.Print("bytes", stream.Bytes / EVENTS);
        Figures.Print("loopBytes", loop.Bytes / EVENTS);
        Figures.Print("time", stream.Seconds / loop.Seconds);
        Figures.Print("processor", stream.ProcessorSeconds / loop.ProcessorSeconds);
        Figures.Print("memory", stream.Bytes / loop.Bytes);
    }

    private static async Task RunStream(string url, string folder)
    {
        using IContainer container = HostedStream.Build(url, folder);
        IMetronome metronome = HostedStream.NewMetronome(container);
        for (int number = 0; number < EVENTS; number++)
            metronome.Publish(new Counted(number));

        // Publishing doesn't wait for delivery, so the run may end only when the server has
        // counted all events. Otherwise the cost of sending would be missing.
        while (Volatile.Read(ref arrived) < EVENTS)
        {
            // Nothing is left on the disk, so the remaining events are still being stored.
            if (await container.Resolve<IJornEventStreamAsync>().FlushAsync())
                await Task.Delay(TimeSpan.FromMilliseconds(5), TimeProvider.System);
        }
    }

    private static async Task RunLoop(string url, string folder)
    {
        using HttpClient client = new();
        await using FileStream file = File.Create(Path.Combine(folder, "events"));
        JsonFormatter formatter = new();
        MemoryStream batch = new();
        // Without AutoFlush, lines would linger in the writer's own buffer, and the batch's
        // length, which decides when to send, would lag behind.
        await using StreamWriter writer = new(batch) { AutoFlush = true };
        for (int number = 0; number < EVENTS; number++)
        {
            writer.Write(formatter.Serialize(new Line(number)) + "\n");
            // Collects lines until the batch has 64 KiB. The last event always gets past this, so
            // that a batch that isn't full is sent too.
            if (batch.Length < BATCH_SIZE && number < EVENTS - 1)
                continue;

            // GetBuffer returns the whole array without copying it, including unused room at its
            // end, so the length has to go with it.
            await file.WriteAsync(batch.GetBuffer().AsMemory(0, (int)batch.Length));
            using ByteArrayContent content = new(batch.GetBuffer(), 0, (int)batch.Length);
            using HttpResponseMessage response = await client.PostAsync($"{url}/events/file", content);
            response.EnsureSuccessStatusCode();
            // Empties the batch but keeps its array for the next one. This must wait until the
            // post is over, because the content reads from the same array.
            batch.SetLength(0);
        }
    }

    private static async Task<Cost> Run(Func<string, Task> way)
    {
        string folder = Directory.CreateTempSubdirectory("furrowmint-bench-").FullName;
        arrived = 0;
        // Clears away the garbage of the previous run, so that this one doesn't pay for collecting
        // it.
        GC.Collect();
        using Process process = Process.GetCurrentProcess();
        (long start, long bytes, TimeSpan work) = (Stopwatch.GetTimestamp(), GC.GetTotalAllocatedBytes(true), process.TotalProcessorTime);
        await way(folder);
        // Drops whatever the process object has cached, so that the second reading of the
        // processor time is current.
        process.Refresh();
        Cost cost = new(Stopwatch.GetElapsedTime(start).TotalSeconds, (process.TotalProcessorTime - work).TotalSeconds,
            GC.GetTotalAllocatedBytes(true) - bytes);
        Directory.Delete(folder, recursive: true);
        // The count has to match exactly: events that arrive twice spoil the run just as lost ones
        // do.
        return arrived == EVENTS ? cost : throw new InvalidOperationException($"{arrived} of {EVENTS} events arrived.");
    }

    private static async Task Count(HttpContext context)
    {
        // A body comes in pieces that may split a line anywhere. Counting still works, since each
        // line break lies in exactly one piece.
        while (true)
        {
            var part = await context.Request.BodyReader.ReadAsync();
            foreach (ReadOnlyMemory<byte> piece in part.Buffer)
                Interlocked.Add(ref arrived, piece.Span.Count((byte)'\n'));
            // Marks all that was read as used up. Nothing has to be kept for the next read,
            // because no line is put together here.
            context.Request.BodyReader.AdvanceTo(part.Buffer.End);
            if (part.IsCompleted)
                break;
        }
        await context.Response.WriteAsync("""{"Result":"OK"}""");
    }

    private sealed record Cost(double Seconds, double ProcessorSeconds, double Bytes)
    {
        /// <summary>
        /// Each value gets its own median, so the result can combine different rounds.
        /// </summary>
        public static Cost Median(List<Cost> costs) => new(Middle(costs, cost => cost.Seconds),
            Middle(costs, cost => cost.ProcessorSeconds), Middle(costs, cost => cost.Bytes));

        /// <summary>
        /// Of seven sorted values this takes index 3, the fourth. An even count would give the
        /// upper of the two in the middle.
        /// </summary>
        private static double Middle(List<Cost> costs, Func<Cost, double> value) => costs.Select(value).Order().ElementAt(costs.Count / 2);
    }

#pragma warning disable IDE1006 // The names are those of the sent fields.
    /// <summary>
    /// Each line makes a new id and reads the clock, so that this work is part of the loop's cost.
    /// </summary>
    private sealed class Line(int number)
    {
        public readonly string event_id = Guid.NewGuid().ToString();
        public readonly long timestamp_client = TimeProvider.System.GetUtcNow().ToUnixTimeMilliseconds();
        public readonly long timestamp_sync = 0;
        public readonly string device_name = "PC", os_name = "Linux", os_version = "6";
        public readonly string game_client_name = "host", game_client_version = "1.0";
        public readonly int number = number;
        public readonly string event_type = "counted", sdk_name = "Host", sdk_version = "1.0";
    }
#pragma warning restore IDE1006
}
