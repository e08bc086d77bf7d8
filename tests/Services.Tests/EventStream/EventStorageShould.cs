/*
 * Checks the stores that keep events until they are sent: EventStorage for a single user,
 * UserEventStorage for several users in one folder, and InMemoryUserEventStorage. Events are
 * gathered in an open batch, which is closed when it is full; GetBatchAsync hands out the oldest
 * batch again and again until RemoveAsync takes it away. Open and OpenAll build the stores in a
 * fresh folder with the shared observer, through which refusals and read errors are reported. The
 * nested file systems disturb single operations, and the fake clock gives batches different ages.
 */
using System.Text;
using Jorn.Events;
using Jorn.Events.Observer;
using Jorn.Events.Storage;
using Jorn.FileSystem;
using Kestrane.EventHost;
using Microsoft.Extensions.Time.Testing;
using Newtonsoft.Json.Linq;

namespace Kestrane.Services.Tests;

public sealed class EventStorageShould : IDisposable
{
    private readonly TestFolder folder = new();
    private readonly FakeTimeProvider clock = FakeClock.Start();
    private readonly EventStorageObserver observer = new();

    public void Dispose() => folder.Dispose();

    /// <summary>
    /// Each case has the sizes of the events and of the batches that they must fill. An event is a text in quotes, with a line break at its
    /// end.
    /// </summary>
    [Theory]
    [InlineData(150, new[] { 99, 50 }, new[] { 151 }, 0)]
    [InlineData(150, new[] { 99, 51 }, new[] { 100 }, 52)]
    [InlineData(150, new[] { 20, 300, 10 }, new[] { 21, 301 }, 11)]
    [InlineData(150, new[] { 20, 20 }, new int[0], 42)]
    public async Task CloseABatchWhenItIsFull(int limit, int[] events, int[] batches, int open)
    {
        // The limit leaves out the last line break. With 99 and 50 the batch has 100 + 50 = 150
        // bytes before it, which still fits, and it closes at once with 151. With 99 and 51 it
        // would have 151, so the first event is closed alone with 100 and the second stays open
        // with 52. An event above the limit, such as 300, gets a batch of its own.
        EventStorage storage = await Open(limit);
        List<long> full = [];
        storage.BatchFull += info => full.Add(info!.Size);
        foreach (int size in events)
            await storage.AddEventToBatchAsync(NewText(size));
        Assert.Equal(batches.Select(size => (long)size), full);
        // GetSize counts the closed batches too, as they stay until they are removed; what is left
        // after subtracting them is the open batch.
        Assert.Equal(open, storage.GetSize() - full.Sum());
    }

    [Fact]
    public async Task WriteManyEventsAtOnce()
    {
        EventStorage storage = await Open(1000);
        // The event whose getter throws is left out without harm to its neighbours: three texts of
        // 10 and their line breaks make 33.
        await storage.AddEventsToBatchAsync([NewText(10), new Unwritable(), NewText(10), NewText(10)]);
        Assert.Equal(33, storage.GetSize());
    }

    [Fact]
    public async Task KeepEachEventOnALineWithoutBackslashes()
    {
        EventStorage storage = await Open(1000);
        await storage.AddEventToBatchAsync("say \"a\"\r\nthen ë");
        // The quotes stay without their escapes, the inner line break vanishes and ë is written as
        // itself, so that the one line break left marks the end of the event.
        Assert.Equal("\"say \"a\"then ë\"\n", (await storage.GetBatchAsync())!.Events);
    }

    /// <summary>The server must be able to read the event, whatever the failure's text contains.</summary>
    [Fact]
    public async Task KeepEventsThatCarryAFailure()
    {
        EventStorage storage = await Open(1000);
        var failure = new IOException("No \"file\"\r\nin C:\\home", new TimeoutException("Too late"));
        // Since backslashes are taken out of the written line, an escaped quote in a message would
        // end its text too early. The message therefore gets apostrophes and slashes instead and
        // loses its line break, and Parse can read the result. The inner exception is written as a
        // nested object.
        await storage.AddEventToBatchAsync(new Dictionary<string, object?> { ["error"] = failure });
        JObject written = JObject.Parse((await storage.GetBatchAsync())!.Events);
        Assert.Equal(
            ("System.IO.IOException", "No 'file'in C:/home", "Too late"),
            ((string)written["error"]!["Type"]!, (string)written["error"]!["Message"]!, (string)written["error"]!["InnerException"]!["Message"]!));
    }

    [Fact]
    public async Task RefuseEventsThatAreTooLong()
    {
        EventStorage storage = await Open(1000, eventSizeLimit: 100);
        List<int> refused = [];
        observer.EventSizeOverLimit += (_, _, size, _) => refused.Add(size);
        await storage.AddEventToBatchAsync(NewText(100));
        await storage.AddEventToBatchAsync(NewText(101));
        // The limit counts the quotes but not the line break, so a text of 100 passes. The two
        // equal numbers differ in meaning: the first is the stored text of 100 with its line
        // break, the second the size of the refused one.
        Assert.Equal((101, 101), (storage.GetSize(), refused.Single()));
    }

    [Fact]
    public async Task HandOutTheOldestUntilItIsRemoved()
    {
        EventStorage storage = await Open(10);
        // With its quotes this text has 11 bytes, more than the limit of 10, so it closes its
        // batch by itself.
        await storage.AddEventToBatchAsync("the first");
        // Gives the second batch a later time than the first, so that it is clear which one is the
        // oldest.
        clock.Advance(TimeSpan.FromSeconds(1));
        await storage.AddEventToBatchAsync("the second");
        // The higher limit keeps the last event in an open batch. It must be handed out
        // nevertheless, and as the one batch with IsLast set.
        await storage.SetFileSizeLimitAsync(1000);
        await storage.AddEventToBatchAsync("the last");

        List<string> events = [];
        while (await storage.GetBatchAsync() is { } batch)
        {
            // Asking again without removing must give the same batch, so that a repeated request
            // carries the same id.
            Assert.Equal(batch.RequestId, (await storage.GetBatchAsync())!.RequestId);
            Assert.Equal(batch.Events.Contains("last"), batch.IsLast);
            events.Add(batch.Events);
            Assert.Equal(batch.RequestId, (await storage.RemoveAsync(batch))!.Guid);
        }
        Assert.Equal(["\"the first\"\n", "\"the second\"\n", "\"the last\"\n"], events);
        Assert.Equal(0, storage.GetSize());
    }

    /// <summary>
    /// A batch is kept if its name is "batch_", a Guid that is not empty and a plausible file time,
    /// if it has content and if it is not too old: 89 days pass, 91 don't. The largest long is a
    /// number but lies beyond the last valid file time. A file with another kind of name, such as
    /// "notes", is left alone.
    /// </summary>
    [Theory]
    [InlineData("batch_abc_1", "a", false)]
    [InlineData("batch_5f2c1d9e-0a4b-4c6d-8e7f-112233445566", "a", false)]
    [InlineData("batch_5f2c1d9e-0a4b-4c6d-8e7f-112233445566_NOW_1", "a", false)]
    [InlineData("batch_00000000-0000-0000-0000-000000000000_NOW", "a", false)]
    [InlineData("batch_5f2c1d9e-0a4b-4c6d-8e7f-112233445566_x", "a", false)]
    [InlineData("batch_5f2c1d9e-0a4b-4c6d-8e7f-112233445566_-5", "a", false)]
    [InlineData("batch_5f2c1d9e-0a4b-4c6d-8e7f-112233445566_9223372036854775807", "a", false)]
    [InlineData("batch_5f2c1d9e-0a4b-4c6d-8e7f-112233445566_NOW", "", false)]
    [InlineData("batch_5f2c1d9e-0a4b-4c6d-8e7f-112233445566_OLD", "a", false)]
    [InlineData("batch_5f2c1d9e-0a4b-4c6d-8e7f-112233445566_NOW", "a", true)]
    [InlineData("notes", "a", true)]
    public async Task DeleteRemainsAtItsStart(string name, string content, bool isKept)
    {
        name = name.Replace("NOW", $"{clock.GetUtcNow().AddDays(-89).ToFileTime()}").Replace("OLD", $"{clock.GetUtcNow().AddDays(-91).ToFileTime()}");
        // The file must lie in the folder of the user that Open uses, and before the storage
        // starts, since the clean-up is part of the start.
        string path = Path.Combine(Directory.CreateDirectory(Path.Combine(folder, "user")).FullName, name);
        await File.WriteAllTextAsync(path, content);
        await Open(1000);
        Assert.Equal(isKept, File.Exists(path));
    }

    [Theory]
    [InlineData("")]
    [InlineData("..")]
    [InlineData(".")]
    [InlineData("a/b")]
    [InlineData("a\\b")]
    [InlineData("/tmp")]
    public async Task RefuseUserIdsThatCannotNameAFolder(string userId)
    {
        using UserEventStorage storage = OpenAll();
        // The id becomes the name of a folder, so one that is empty, climbs up or has a separator
        // could lead to another place. The refusal must come before anything is created for the
        // user.
        await Assert.ThrowsAsync<ArgumentException>(() => storage.AddAsync("a", userId));
        Assert.Empty(Directory.GetFileSystemEntries(Path.Combine(folder, "es0")));
    }

    [Fact]
    public async Task MakeRoomByDroppingTheOldestOfAnyUser()
    {
        using UserEventStorage storage = OpenAll(fileSize: 50, storageSize: 250);
        // Each event takes 100 bytes and, being above the file limit of 50, a batch of its own.
        // The third brings the total to 300, over the 250 allowed, so the oldest batch, the first
        // of user a, has to go.
        List<string> dropped = [];
        storage.BatchEviction += (_, batch) => dropped.Add(batch.UserId);
        foreach (string userId in (string[])["a", "b", "a"])
        {
            await storage.AddAsync(NewText(99), userId);
            // Ages are compared across users, so no two batches may have the same time.
            clock.Advance(TimeSpan.FromSeconds(1));
        }
        Assert.Equal(["a"], dropped);
        // The 200 bytes left are cut to 100: the batch of b is older than the second one of a and
        // goes next. A total equal to the limit may stay.
        await storage.SetSizeLimitsAsync(50, 100);
        Assert.Equal(["a", "b"], dropped);
        Assert.Equal((100, 0), (await storage.GetSizeAsync("a"), await storage.GetSizeAsync("b")));
        Assert.Null(await storage.GetBatchAsync("c"));
    }

    [Fact]
    public async Task LeaveItsFolderToTheNextWhenItIsDisposedWhileItOpens()
    {
        SlowDisk disk = new();
        UserEventStorage disposed = OpenAll(files: disk);
        // This stops in SlowDisk while es0 is being created, when the folder is already locked.
        // Dispose must come before Opening is completed, or the storage would be open by then.
        Task adding = disposed.AddAsync("a", "user");
        disposed.Dispose();
        disk.Opening.SetResult();
        await adding;

        using UserEventStorage next = OpenAll();
        await next.AddAsync("b", "user");

        // Had the disposed storage kept its lock, the next one would have had to take another
        // folder beside es0.
        Assert.Equal(["es0"], Directory.GetDirectories(folder).Select(Path.GetFileName));
    }

    /// <summary>A virus scanner, for example, may hold the file of the last start for a moment.</summary>
    [Fact]
    public async Task OpenAFileThatAnotherProgramHolds()
    {
        using (UserEventStorage last = OpenAll())
            await last.AddAsync("a", "user");

        using UserEventStorage storage = OpenAll(files: new HeldFile());
        Task adding = storage.AddAsync("b", "user");
        // The storage waits between its attempts, and the fake clock does not move by itself, so a
        // plain await could hang. The await that follows brings out an exception of the adding.
        await clock.RunUntil(adding);
        await adding;
        // Both events in one batch show that the file of the last start was continued and not
        // replaced.
        Assert.Equal("\"a\"\n\"b\"\n", (await storage.GetBatchAsync("user"))!.Events);
    }

    [Fact]
    public async Task OpenAlsoWhenTheSizeOfAFileCannotBeRead()
    {
        // Each text is above the limit of 10, which leaves two closed batches behind. Unmeasured
        // then fails for both, hence two reports, and the new event is still stored and handed
        // out.
        using (UserEventStorage last = OpenAll(fileSize: 10))
            await last.AddManyAsync([NewText(20), NewText(20)], "user");
        List<string> reported = [];
        observer.ReadError += (_, path, _) => reported.Add(path);

        using UserEventStorage storage = OpenAll(files: new Unmeasured());
        await storage.AddAsync("b", "user");
        Assert.Equal(2, reported.Count);
        Assert.Equal("\"b\"\n", (await storage.GetBatchAsync("user"))!.Events);
    }

    [Fact]
    public async Task KeepTheSameOrderInMemory()
    {
        using InMemoryUserEventStorage storage = new(
            0, 100, new JsonFormatter(), () => new LoggerFactory(), () => observer, () => new NullInternalEventStateTracker());
        // The limit is 100: two events make 82, the text of 101 is dropped, and the last one with
        // its 31 would make 113, so it starts a second batch.
        await storage.AddManyAsync([NewText(40), NewText(40), NewText(101), NewText(30)], "a");
        JsonLineEventsBatch first = (await storage.GetBatchAsync("a"))!;
        Assert.Equal((82, false), (first.Events.Length, first.IsLast));
        await storage.RemoveAsync(first);
        JsonLineEventsBatch last = (await storage.GetBatchAsync("a"))!;
        // 31 and 21 would fit into one batch, so handing a batch out must also end it. Removing it
        // then takes the 31 bytes and leaves the 21.
        await storage.AddAsync(NewText(20), "a");
        await storage.RemoveAsync(last);

        // Events that came after the last batch was handed out must still be there.
        Assert.Equal(21, await storage.GetSizeAsync("a"));
    }

    [Fact]
    public async Task DropWhatIsNoEventOrFitsIntoNoBatchInMemory()
    {
        using InMemoryUserEventStorage storage = new(
            0, 100, new JsonFormatter(), () => new LoggerFactory(), () => observer, () => new NullInternalEventStateTracker());
        await storage.AddAsync(null!, "a");
        await storage.AddAsync(NewText(101), "a");
        Assert.Null(await storage.GetBatchAsync("a"));
        // In a list, too, the text that is too long is dropped alone, and the other is kept with
        // its 11 bytes.
        await storage.AddManyAsync([NewText(101), NewText(10)], "a");
        Assert.Equal(11, (await storage.GetBatchAsync("a"))!.Events.Length);
    }

    /// <summary>
    /// The size includes the two quotes that the formatter adds, but not the line break of the
    /// stored line. It must be at least 2.
    /// </summary>
    private static string NewText(int size) => new('a', size - 2);

    /// <summary>
    /// Returns after the storage has been initialised, so a test can add events or look at the
    /// folder right away. An event limit of 0 sets no bound: the text of 300 passes with it.
    /// </summary>
    private async Task<EventStorage> Open(long fileSize, int eventSizeLimit = 0)
    {
        EventStorage storage = new(folder, "user", fileSize, eventSizeLimit, new NetFrameworkFileSystem(), new JsonFormatter(), observer,
            new LoggerFactory(), new EventStorageCleanupParams());
        await storage.InitStorageAsync();
        return storage;
    }

    private UserEventStorage OpenAll(long fileSize = 1000, long storageSize = 10_000, IFileSystem? files = null) => new(
        folder, fileSize, storageSize, 0, files ?? new NetFrameworkFileSystem(), new JsonFormatter(), observer,
        new NullInternalEventStateTracker(), new LoggerFactory(), new EventStorageCleanupParams());

    /// <summary>Makes the storage wait after it has locked its folder.</summary>
    private sealed class SlowDisk : DelegatingFileSystem
    {
        /// <summary>
        /// The test must complete this, or the opening never ends.
        /// </summary>
        public TaskCompletionSource Opening { get; } = new();

        public override async Task CreateDirectoryAsync(string path, CancellationToken cancellation = default)
        {
            // Folders with other names, such as those of users, are created without a wait.
            if (Path.GetFileName(path) == "es0")
                await Opening.Task;
            await base.CreateDirectoryAsync(path, cancellation);
        }
    }

    /// <summary>Refuses to open the file with the latest events, twice.</summary>
    private sealed class HeldFile : DelegatingFileSystem
    {
        private int refusals = 2;

        public override Stream OpenStream(string path, FileWriteMode mode, FileAccess access, FileShare share) =>
            Path.GetFileName(path).StartsWith("current", StringComparison.Ordinal) && refusals-- > 0
                ? throw new FileSystemIOException("Another program uses the file.") : base.OpenStream(path, mode, access, share);
    }

    private sealed class Unmeasured : DelegatingFileSystem, IFileSystem
    {
        /// <summary>
        /// Naming IFileSystem again lets this replace the inherited method for callers that use the
        /// interface. The plain FileSize call is the inherited one and does not come back here.
        /// </summary>
        long IFileSystem.FileSize(string path) => Path.GetFileName(path).StartsWith("batch", StringComparison.Ordinal)
            ? throw new FileSystemIOException("The file has no size.") : FileSize(path);
    }

    private sealed class Unwritable
    {
        /// <summary>
        /// Throws when the formatter reads the property, that is, in the middle of writing the
        /// event.
        /// </summary>
        public string Text => throw new InvalidOperationException();
    }
}
