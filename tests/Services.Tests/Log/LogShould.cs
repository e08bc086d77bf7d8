using System.Collections.Concurrent;
using System.Text;
using Kestrane.EventHost;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Vantry;

namespace Kestrane.Services.Tests;

public sealed class LogShould : IDisposable
{
    private readonly TestFolder folder = new();
    private readonly List<string> written = [];

    public void Dispose() => folder.Dispose();

    /// <summary>
    /// With nulls, the range given to AddTarget, Warn to Error, decides alone. Otherwise the target
    /// accepts Trace to Fatal and Configure must narrow that to Info and Warn.
    /// </summary>
    [Theory]
    [InlineData(null, null, "Warn Error")]
    [InlineData(LogLevel.Info, LogLevel.Warn, "Info Warn")]
    public void WriteTheLevelsThatAreWanted(LogLevel? min, LogLevel? max, string expected)
    {
        LogConfig config = NewConfig(min is null ? LogLevel.Warn : LogLevel.Trace, min is null ? LogLevel.Error : LogLevel.Fatal);
        if (min is not null)
            config.Configure(min.Value, max!.Value);
        Logger log = LogManager.Default.GetLogger("tag", config);
        // GetValues returns the levels sorted by value, so the expected text also depends on the
        // order of the enum.
        foreach (LogLevel level in Enum.GetValues<LogLevel>())
            log.Log(level, $"{level}");
        Assert.Equal(expected, string.Join(' ', written));
    }

    [Fact]
    public void FilterByTagAndCategory()
    {
        LogConfig config = NewConfig(LogLevel.Trace, LogLevel.Fatal);
        long net = config.CategoryRegistrar.Register("net"), ui = config.CategoryRegistrar.Register("ui");
        // Both filters hold back Info and let the named level through, even Debug for the tag
        // "loud", so don't read them as a plain minimum with Debug below Info. The category
        // "unknown" was never registered and must not make the update fail.
        config.UpdateFilters(null, new Dictionary<string, LogLevel> { ["loud"] = LogLevel.Debug },
            new Dictionary<string, LogLevel> { ["net"] = LogLevel.Error, ["unknown"] = LogLevel.Error }, null);
        Logger loud = LogManager.Default.GetLogger("loud", config), other = LogManager.Default.GetLogger("other", config);
        loud.Info("loud info");
        loud.Debug("loud debug");
        other.Info(net, "net info");
        other.Error(net, "net error");
        other.InfoFormat(ui, "{0} info", "ui");
        // This value has just the highest bit set, and the entry must be dropped, whereas "ui",
        // which is registered but has no filter, passes.
        other.Info(long.MinValue, "no category");
        Assert.Equal(["loud debug", "net error", "ui info"], written);
        // Registered categories can be combined with a bitwise or, and the formatter then names
        // both between dashes.
        Assert.Equal("-net-ui-", new DefaultCategoryFormatter(config.CategoryRegistrar).GetString(net | ui));
    }

    [Fact]
    public void AllocateNothingWithoutATarget()
    {
        Logger log = LogManager.Default.GetLogger("tag");
        // The counter stays 0 only if the logger skips the interpolated expressions when the level
        // is disabled. Arguments with side effects therefore can't be relied on to run.
        int asked = 0;
        log.Trace($"{++asked}");
        log.ErrorFormat("{1}", "only one");
        Assert.False(log.IsErrorEnabled);
        Assert.Equal(0, asked);
        // Proves that the same kind of faulty format does throw once a target wants the entry, so
        // the silent ErrorFormat above shows that no formatting took place.
        Assert.Throws<FormatException>(() =>
            LogManager.Default.GetLogger("tag", NewConfig(LogLevel.Trace, LogLevel.Fatal)).ErrorFormat("{1}", "one"));
    }

    [Fact]
    public void ReachTheOtherTargetsWhenOneFails()
    {
        // The failing target is added first on purpose: in the other order, the test could pass
        // even if the exception stopped the loop over the targets.
        LogConfig config = new(new Plain());
        config.AddTarget(LogLevel.Trace, LogLevel.Fatal, new DelegateTarget(_ => throw new IOException()));
        config.AddTarget(LogLevel.Trace, LogLevel.Fatal, new DelegateTarget(written.Add));
        LogManager.Default.GetLogger("tag", config).Info("a");
        Assert.Equal(["a"], written);
    }

    /// <summary>
    /// Pairs each formatter with its text for the one entry that FormatEntries builds. TT and T
    /// mark where the thread's number goes, as that isn't known beforehand. The quotes in the
    /// message show the escaping: TeamCity puts a bar before the apostrophe, and JSON a backslash
    /// before the double quotes.
    /// </summary>
    public static TheoryData<IFormatter, string> Formats => new()
    {
        { new LineFormatter(null, false, LineEnding.CRLF), "09:05:07:042|ERROR|TT|tag|it's \"a\" --> System.FormatException: b\r\n" },
        { new SlowLineFormatter(new DefaultCategoryFormatter(new LogCategoryRegistrar()), false),
            "09:05:07:042|ERROR|T|tag|-|it's \"a\" --> System.FormatException: b" },
        { new SyslogFormatter("host", "app", null, false),
            "<22>1 2026-12-22T09:05:07 host app - - - ERROR|T|tag|it's \"a\" --> System.FormatException: b\n" },
        { new LogmaticFormatter("app", "host", "key"),
            "key {\"message\":\"it's \\\"a\\\"\",\"application\":\"app\",\"hostname\":\"host\",\"level\":\"Error\",\"date\":\"12/22/2026 09:05:07\","
                + "\"tag\":\"tag\"}\n" },
        { new TeamCityLogFormatter(null, false),
            "##teamcity[message text='it|'s \"a\"' timestamp='2026-12-22T09:05:07.042+0000' errorDetails='System.FormatException: b' "
                + "status='ERROR']" }
    };

    /// <summary>
    /// Discovery enumeration is off because the formatters are live objects that the test runner
    /// can't serialize into separate cases.
    /// </summary>
    [Theory]
    [MemberData(nameof(Formats), DisableDiscoveryEnumeration = true)]
    public void FormatEntries(IFormatter formatter, string expected)
    {
        // The expected texts hold a fixed time, so the clock has to be replaced before Format
        // reads it.
        FakeClock.Start();
        string thread = $"{LogEnvironment.CurrentManagedThreadId}";
        // TT is the thread's number in exactly two characters: 7 becomes " 7" and 123 becomes
        // "23". T is the whole number. Math.Min keeps the range valid for a number with one digit.
        expected = expected.Replace("|TT|", $"|{thread[^Math.Min(2, thread.Length)..].PadLeft(2)}|").Replace("|T|", $"|{thread}|");
        Assert.Equal(expected, formatter.Format(new Entry(LogLevel.Error, "tag", "it's \"a\"", 0, new FormatException("b"))));
    }

    [Fact]
    public void CleanStackTraces()
    {
        // The message contains "in" and a colon with a number, which must survive although file
        // locations are cut. The path has a space in it, one frame belongs to the await machinery
        // and vanishes, and the last frame loses its offset. Line ends become plain line feeds.
        const string TRACE =
            "System.Exception: nobody in the house, not even at localhost:8080\r\n   at My.Code() in /home/me/my code.cs:line 12\r\n" +
            "   at System.Runtime.CompilerServices.TaskAwaiter.GetResult()\r\n   at Main() + 0x1f\r\n";
        Assert.Equal(
            "System.Exception: nobody in the house, not even at localhost:8080\n   at My.Code()\n   at Main()\n",
            ExceptionUtil.CleanStackTrace(TRACE));
    }

    [Theory]
    [InlineData("123456", "abcdef", "3456abcdef")]
    [InlineData("123", "abc", "123abc")]
    [InlineData("123", "0123456789abc", "3456789abc")]
    public void KeepTheEndInMemory(string first, string second, string expected)
    {
        // The buffer holds ten characters: 6 + 6 loses the first two, 3 + 3 fits, and a second
        // text of 13 pushes out the first one and its own first three.
        InMemoryBufferTarget target = new(10);
        target.Write(first);
        target.Write(second);
        Assert.Equal(expected, target.GetContents());
        // The limit of 3 applies to bytes, which equals three characters here because the texts
        // are ASCII.
        Assert.Equal(expected[^3..], Encoding.UTF8.GetString(target.GetLastLogs(1, 3)[0]!));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WriteFiles(bool isFast)
    {
        // Nothing in this test creates the "logs" directory, so the target has to do it.
        string path = Path.Combine(folder, "logs", "log");
        Target target = isFast ? new FastFileTarget(null, path) : new SyncFileTarget(path);
        target.Write("a\n");
        target.Write("b\n");
        target.Flush();
        Assert.Equal("a\nb\n", File.ReadAllText(path));
        // Five logs are requested but one comes back, cut to its last two bytes.
        Assert.Equal("b\n"u8, ((ILogsLimitedStorage)target).GetLastLogs(5, 2).Single()!);
        Assert.Single(Directory.GetFiles(Path.GetDirectoryName(path)!));
    }

    [Fact]
    public async Task SendEntriesInOrderAndWithTheirNumbers()
    {
        ConcurrentQueue<string> messages = [];
        await using WebApplication server = LocalServer.Create();
        server.MapPost("/", async context =>
        {
            using StreamReader reader = new(context.Request.Body);
            // The message is queued before it is counted, so the count includes the current one:
            // the second request gets a 500 and the others a 200.
            messages.Enqueue(await reader.ReadToEndAsync());
            context.Response.StatusCode = messages.Count == 2 ? 500 : 200;
        });
        await server.StartAsync();
        PelloryTarget target = new(new PlainJson(), new DefaultCategoryFormatter(new LogCategoryRegistrar()),
            new PelloryTarget.Settings { Uri = server.Urls.Single(), ForceFlushCountThreshold = 1 });
        target.SetParameter("a", "1");

        // Waiting for each arrival keeps the two messages in separate requests, which the checks
        // by index below depend on.
        for (int count = 1; count <= 2; count++)
        {
            Write(count);
            await RealTime.Until(() => messages.Count >= count);
        }

        // The target sends again only when a message comes after it has read the refusal.
        for (int count = 3; messages.Count < 4; count++)
        {
            // Ends the test with a failure instead of looping for ever if the repeated request
            // never comes.
            Assert.InRange(count, 3, 99);
            Write(count);
            // The pause grows by 0.1 with each round, from 0.1 for message 3 to 0.2 for message 4.
            await RealTime.Pass(0.1 * (count - 2), "The target reads an answer from the network");
        }

        string[] all = [.. messages];
        Assert.Contains("\"additional_parameters\":{\"a\":\"1\"},\"seq_number\":1", all[0]);
        Assert.Contains("\"level\":\"INFO \"", all[0]);
        // The refused request is repeated under its old number 2, and the next one gets 3. The
        // parameter went out with the first request and isn't sent again.
        Assert.All([all[1], all[2]], message => Assert.Contains("\"additional_parameters\":null,\"seq_number\":2", message));
        Assert.Contains("message 2", all[2]);
        Assert.Contains("\"seq_number\":3", all[3]);

        void Write(int count) => target.Write(new Entry(LogLevel.Info, "tag", $"message {count}", 0, null), new Plain());
    }

    private LogConfig NewConfig(LogLevel min, LogLevel max)
    {
        LogConfig config = new(new Plain());
        config.AddTarget(min, max, new DelegateTarget(written.Add));
        return config;
    }

    /// <summary>
    /// Leaves out level, tag and time, so that tests can compare bare messages.
    /// </summary>
    private sealed class Plain : IFormatter
    {
        public string Format(Entry entry) => entry.Message;
    }

    private sealed class PlainJson : IJsonFormatter
    {
        private readonly JsonFormatter formatter = new();

        public string Serialize(object value) => formatter.Serialize(value);
        public T Deserialize<T>(string value) => formatter.Deserialize<T>(value);
    }
}
