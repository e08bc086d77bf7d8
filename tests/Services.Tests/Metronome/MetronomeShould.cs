/*
 * Checks how reports become events: the naming of fields, the common fields that
 * EventStreamMetronome adds, the short history kept for late listeners, and the filters by
 * service. Small report classes at the end stand for the kinds of report, and Info supplies the
 * data about game and device. Events end up in a RecordedStream, while filtered reports end up as
 * names in a list.
 */
#pragma warning disable IDE1006 // The names are those of the sent fields.
using Brumedo.Http;
using Jorn.Events;
using Jorn.Metronome;

namespace Kestrane.Services.Tests;

public class MetronomeShould
{
    /// <summary>
    /// Added to every event, so the expected names are these plus the report's own. Both sides are
    /// sorted, since the order of fields does not matter.
    /// </summary>
    private const string COMMON = "event_id timestamp_client timestamp_sync device_name os_name os_version game_client_name game_client_version";

    private readonly RecordedStream stream = new();

    /// <summary>
    /// A run of capitals is one word, and its last capital starts the next if a small letter
    /// follows: HTTPCall gives http_call. A capital after a digit starts a word too, but no second
    /// underscore is put after an existing one.
    /// </summary>
    [Theory]
    [InlineData("HttpCall", "http_call")]
    [InlineData("HTTPCall", "http_call")]
    [InlineData("EventIDValue", "event_id_value")]
    [InlineData("ABC", "abc")]
    [InlineData("A1B", "a1_b")]
    [InlineData("already_lower", "already_lower")]
    [InlineData("a_B", "a_b")]
    [InlineData("", "")]
    public void RenameMembers(string name, string expected) => Assert.Equal(expected, CaseConverter.ToSnakeCase(name));

    /// <summary>
    /// Named takes its event name from the attribute and has SdkName sent as sdk_name. Current
    /// names itself through event_type and keeps its member names, so Points stays as it is, while
    /// its SdkName and SdkVersion are not sent.
    /// </summary>
    public static TheoryData<IMetronomeEvent, string, string> Reports => new()
    {
        { new HttpCall("u", new DateTime(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc), 5, 200), "http_call",
            "status_code sdk_name sdk_version url start_time_utc latency_ms event_type" },
        { new Named(), "given_name", "sdk_name sdk_version event_type" },
        { new Current(), "current", "Points event_type sdk_name sdk_version" }
    };

    [Theory]
    [MemberData(nameof(Reports), DisableDiscoveryEnumeration = true)]
    public void MakeAnEventOfEachReport(IMetronomeEvent report, string name, string fields)
    {
        FakeClock.Start();
        Info info = new();
        new EventStreamMetronome(stream, info, info).Publish(report);
        Event e = Assert.Single(stream.Events);
        Assert.Equal((name, (object?)name), (e.Name, e.Fields["event_type"]));
        Assert.Equal($"{COMMON} {fields}".Split(' ').Order(), e.Fields.Keys.Order());
        // The fake clock makes the client's time exact, and without a synchronized time 0 is sent.
        // The fields are boxed, so the values must be longs to be equal.
        Assert.Equal((1797930307042L, 0L), (e.Fields["timestamp_client"], e.Fields["timestamp_sync"]));
    }

    [Fact]
    public void RefuseAReportThatHidesACommonField()
    {
        Info info = new();
        // Clashing has a device_name of its own. The report is refused as a whole, and nothing
        // reaches the stream.
        Assert.Throws<ArgumentException>(() => new EventStreamMetronome(stream, info, info).Publish(new Clashing()));
        Assert.Empty(stream.Events);
    }

    [Fact]
    public void KeepTheNewestUntilAListenerComes()
    {
        HistoryEventsMetronome history = new(3);
        Current[] reports = [new(), new(), new(), new()];
        Array.ForEach(reports, history.Publish);
        // With room for three, the first of four reports is dropped and the others keep their
        // order. Current does not define equality, so these are the very same objects.
        Assert.Equal(reports[1..], history.GetStoredEvents());
    }

    [Fact]
    public void FilterByService()
    {
        List<string> passed = [];
        RecordedMetronome inner = new(passed);
        BlackListDecorator black = new BlackListDecorator(inner).AddSdkToBlackList("Test");
        black.Publish(new Current());
        black.Publish(new Named());
        WhiteListDecorator white = new(inner);
        white.Publish(new Named());
        white.AddSdkToWhiteList("Test").Publish(new Current());
        // Both filters share one list. Named is there only once: the black list lets Other pass,
        // but a white list without it does not. Current comes only through the white list.
        Assert.Equal(["sdk_blacklisted_event", "Named", "sdk_whitelisted_event", "current"], passed);
    }

    private sealed class RecordedMetronome(List<string> passed) : IMetronome
    {
        /// <summary>
        /// Reports without an event_type are noted by the name of their class.
        /// </summary>
        public void Publish(IMetronomeEvent e) => passed.Add((e as IMetronomeEventV2)?.event_type ?? e.GetType().Name);
    }

    private class Current : IMetronomeEventV2
    {
        public readonly int Points = 7;
        public string event_type => "current";
        public string sdk_name => "Test";
        public string sdk_version => "1";
        public string SdkName => sdk_name;
        public string SdkVersion => sdk_version;
    }

    private sealed class Clashing : Current
    {
        public readonly string device_name = "mine";
    }

    [EventName("given_name")]
    private sealed class Named : IMetronomeEvent
    {
        public string SdkName => "Other";
        public string SdkVersion => "1";
    }

    private sealed class Info : IGameInfoProvider, IDeviceInfoProvider
    {
        public string GetGameClientName() => "game";
        public string GetGameClientVersion() => "1";
        public DateTime? GetSynchronizedTime() => null;
        public string GetName() => "PC";
        public string GetOsName() => "os";
        public string GetOsVersion() => "2";
    }
}
