/*
 * Runs a whole stream against a local endpoint and breaks one thing at a time: the server's
 * answers, the files left by an earlier start, the disk or the room for events. RunningStream
 * sends numbered events and returns once they are stored; the numbers that reach the endpoint are
 * then compared with those sent. Interfere lets a test answer a request itself by returning true,
 * or leave it to the endpoint by returning false. FullDisk makes writes fail halfway.
 */
using System.Text;
using Brumedo.Http;
using Jorn.Events.Observer;
using Jorn.Events.Storage;
using Jorn.FileSystem;
using Kestrane.EventHost;
using Microsoft.AspNetCore.Http;

namespace Kestrane.Services.Tests;

/// <summary>Events that were stored must arrive once and in order, whatever fails around the stream.</summary>
public sealed class StreamInTroubleShould : IDisposable
{
    private const int COUNT = 40;
    private const int FAILURES = 3;

    private static readonly int[] all = [.. Enumerable.Range(0, COUNT)];

    private readonly TestFolder folder = new();

    public void Dispose() => folder.Dispose();

    /// <summary>
    /// A success status is not enough: 201, or 200 with an empty body or a foreign page, as a login
    /// network may give, must not count as delivery, or the batch would be removed and lost.
    /// </summary>
    [Theory]
    [InlineData(500, "")]
    [InlineData(413, "")]
    [InlineData(404, "")]
    [InlineData(201, "{}")]
    [InlineData(200, "")]
    [InlineData(200, "<html>Welcome to our network</html>")]
    public async Task DeliverEventsThatTheServerRefusedAtFirst(int status, string answer)
    {
        await using EventEndpoint endpoint = await EventEndpoint.Start();
        endpoint.Interfere = async context =>
        {
            if (endpoint.Requests > FAILURES)
                return false;

            context.Response.StatusCode = status;
            await context.Response.WriteAsync(answer);
            return true;
        };
        using RunningStream stream = new(endpoint.Url, folder, config => config.CumulativeStorageFileSizeLimitInBytes = 500);

        await stream.Send(all);

        Assert.Equal(all, await RunningStream.WaitFor(endpoint, COUNT));
    }

    [Fact]
    public async Task GoOnWhenTheServerNeverAnswers()
    {
        await using EventEndpoint endpoint = await EventEndpoint.Start();
        endpoint.Interfere = async context =>
        {
            if (endpoint.Requests > 1)
                return false;

            // Says nothing until the client hangs up. The short LongestSilence makes it do so
            // after 300 ms, and the events must then be sent again.
            await Task.Delay(Timeout.InfiniteTimeSpan, TimeProvider.System, context.RequestAborted);
            return true;
        };
        using RunningStream stream = new(endpoint.Url, folder, config => config.AuthHttpService =
            new UwrHttpServiceBuilder { LongestSilence = TimeSpan.FromMilliseconds(300) }.Build());

        await stream.Send(all);

        Assert.Equal(all, await RunningStream.WaitFor(endpoint, COUNT));
    }

    [Fact]
    public async Task ShareItsFolderWithAnotherProgram()
    {
        await using EventEndpoint endpoint = await EventEndpoint.Start();
        using (RunningStream first = new(endpoint.Url, folder), second = new(endpoint.Url, folder))
            await Task.WhenAll(first.Send(all.Where(number => number % 2 == 0)), second.Send(all.Where(number => number % 2 == 1)));

        // Neither of the two programs had to send anything: the next one finds the events that the second one has left.
        using RunningStream next = new(endpoint.Url, folder);
        await next.SendAll();

        // Sorted first, because the even and the odd numbers were stored by different streams and
        // arrive list by list.
        Assert.Equal(all, (await RunningStream.WaitFor(endpoint, COUNT)).Order());
    }

    [Fact]
    public async Task LoseOnlyDamagedLines()
    {
        await using EventEndpoint endpoint = await EventEndpoint.Start();
        // The folder is filled before the stream exists, as if an earlier start had left it.
        string user = Directory.CreateDirectory(Path.Combine(folder, "es0", HostedStream.USER)).FullName;
        // The closed batch has a good line, one that is cut off and has bytes that are no valid
        // UTF-8, and a good line without a line break. The current time in its name keeps it from
        // being deleted as too old.
        await File.WriteAllBytesAsync(Path.Combine(user, $"batch_{Guid.NewGuid()}_{TimeProvider.System.GetUtcNow().ToFileTime()}"),
            [.. "{\"number\":0}\n{\"num"u8, 0xFF, 0x00, 0xC3, .. "\n{\"number\":1}"u8]);
        // The open file ends in the middle of an event, as after a crash. Numbers 0 to 2 must
        // survive and arrive before the new 3 and 4.
        await File.WriteAllTextAsync(Path.Combine(user, $"current_{Guid.NewGuid()}"), "{\"number\":2}\n{\"number\":");

        using RunningStream stream = new(endpoint.Url, folder);
        await stream.Send(3, 4);

        Assert.Equal(all[..5], await RunningStream.WaitFor(endpoint, 5));
    }

    /// <summary>
    /// A single failed write is made good by another attempt; three outlast the attempts, and
    /// number 1 is lost.
    /// </summary>
    [Theory]
    [InlineData(1, new[] { 0, 1, 2 })]
    [InlineData(3, new[] { 0, 2 })]
    public async Task ReportWhatWasLostOnAFullDisk(int failures, int[] arriving)
    {
        await using EventEndpoint endpoint = await EventEndpoint.Start();
        FullDisk disk = new();
        using RunningStream stream = new(endpoint.Url, folder, config =>
        {
            config.FileSystem = disk;
            config.EnableEventStateTracking = true;
            // Keeps the sender from waking during the test, so that the batch goes out with
            // SendAll, after the failures.
            config.BatchSenderWakeupPeriod = TimeSpan.FromHours(1);
        });
        int lost = 0, reported = 0;
        stream.Get<IUntypedEventStateObserver>().SavingFail += (_, _, _) => lost++;
        stream.Get<IJornEventStreamObserver>().WriteError += (_, _, _) => reported++;

        await stream.Send(0);
        // Set after number 0 is stored, so that the failures hit number 1 and not the opening of
        // the storage.
        disk.Failures = failures;
        // Sending may throw when the number is lost. The test goes on, because number 2 must still
        // be stored.
        await Record.ExceptionAsync(() => stream.Send(1));
        await stream.Send(2);
        await stream.SendAll();

        Assert.Equal(arriving, await RunningStream.WaitFor(endpoint, arriving.Length));
        // Compares two things at once: the missing numbers with the lost ones, and the lost ones
        // with the reported errors.
        Assert.Equal((3 - arriving.Length, lost), (lost, reported));
        // The half that was written before a failure must not arrive as a line of its own.
        Assert.Equal(arriving.Length, endpoint.Lines.Count);
    }

    [Fact]
    public async Task DropTheOldestWhenThereIsNoRoom()
    {
        await using EventEndpoint endpoint = await EventEndpoint.Start();
        // Refuses each request, so that the events pile up beyond the 2000 bytes allowed.
        endpoint.Interfere = context =>
        {
            context.Response.StatusCode = 500;
            return Task.FromResult(true);
        };
        using RunningStream stream = new(endpoint.Url, folder, config =>
        {
            config.CumulativeStorageFileSizeLimitInBytes = 600;
            config.StorageSizeLimitInBytes = 2000;
        });
        await stream.Send(all);
        endpoint.Interfere = null;
        await stream.SendAll();

        // Events that were being sent when they were dropped may still arrive.
        int[] arrived = RunningStream.Read(endpoint.Lines);
        int[] dropped = [.. all.Except(arrived)];
        Assert.Equal(arrived.Order(), arrived);
        Assert.InRange(dropped.Length, 5, COUNT - 5);
        // The dropped numbers must be one run without gaps: if 3 and 9 are its ends, 4 to 8 are
        // dropped too.
        Assert.Equal(all[dropped[0]..(dropped[^1] + 1)], dropped);
        // The loss is itself reported to the server, as an event.
        Assert.Contains(endpoint.Lines, line => line.Contains("events_batch_eviction"));
    }

    [Fact]
    public async Task NotFillItsRoomWithReportsOfDroppedEvents()
    {
        using RunningStream stream = new("http://127.0.0.1:1", folder, config =>
        {
            config.CumulativeStorageFileSizeLimitInBytes = 100;
            config.StorageSizeLimitInBytes = 1000;
        });
        int dropped = 0;
        stream.Get<IJornEventStreamObserver>().BatchEviction += (_, _) => dropped++;

        Task sending = stream.Send(all);
        // Each drop is reported by an event that needs room as well. If those reports caused drops
        // of their own without end, the sending might never finish, so the wait also ends at more
        // than 400 drops, and the range check then fails.
        await RealTime.Until(() => sending.IsCompleted || dropped > 10 * COUNT);

        Assert.InRange(dropped, 1, 10 * COUNT);
    }

    /// <summary>Writes half of a text and then fails, for a given number of times.</summary>
    private sealed class FullDisk : DelegatingFileSystem
    {
        public int Failures { get; set; }

        public override async Task WriteAllBytesAsync(string path, byte[] data, FileWriteMode mode, CancellationToken cancellation = default)
        {
            // The count falls with each write, also below zero, so a test sets it just before the
            // writes that shall fail.
            if (Failures-- <= 0)
            {
                await base.WriteAllBytesAsync(path, data, mode, cancellation);
                return;
            }

            // Leaves a torn text behind, as a full disk does, so the storage must cope with the
            // remains and not just with the exception.
            await base.WriteAllBytesAsync(path, data[..(data.Length / 2)], mode, cancellation);
            throw new FileSystemIOException("There is no space left on the device.");
        }
    }
}
