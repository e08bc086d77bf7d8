/*
 * Checks the processors that an event passes before it is sent: the chain, the name filter, the
 * rate limiter, sampling, enrichment and the shortening of exceptions. A processor returns a
 * result with the event, perhaps changed, and StopProcessing, which ends the way of the event. The
 * catalogue from NewCatalogue decides about sampling and added fields, the fake clock about limits
 * and time stamps.
 */
using Jorn.Events;
using Jorn.Events.Processing;
using Kestrane.EventHost;
using Microsoft.Extensions.Time.Testing;

namespace Kestrane.Services.Tests;

public class ProcessorsShould
{
    private static readonly LoggerFactory logs = new();

    [Fact]
    public void PassEventsOnUntilOneStopsThem()
    {
        List<string> seen = [];
        IEventProcessor<Event> See(string name) => new FuncEventProcessor(e =>
        {
            seen.Add(name);
            return e.With(name, 1);
        });
        using CompositeEventProcessor<Event> chain = new([See("a"), new EventBlackListFilter(["bad"]), See("b")]);

        Assert.True(chain.Process(NewEvent("bad")).StopProcessing);
        EventProcessorResult<Event> result = chain.Process(NewEvent("good"));

        Assert.False(result.StopProcessing);
        // The bad event is seen by a and stopped by the filter before b; the good one is seen by
        // both. Its two fields show that each processor gets the event that the one before it has
        // returned.
        Assert.Equal(["a", "a", "b"], seen);
        Assert.Equal(["a", "b"], result.Event.Fields.Keys);
    }

    /// <summary>Ten events a second are sent, over five seconds.</summary>
    [Fact]
    public void StopAnEventThatIsSentTooOften()
    {
        FakeTimeProvider clock = FakeClock.Start();
        using EventRateLimiter limiter = new(10, 5, TimeSpan.FromSeconds(2), new Dictionary<string, double> { ["rare"] = 0.2 }, logs);
        List<Event> told = [];
        limiter.ServiceEvent += told.Add;
        int Pass(string name, int count) => Enumerable.Range(0, count).Count(_ => !limiter.Process(NewEvent(name)).StopProcessing);

        // 10 a second over 5 seconds allow 50 events of a name. The rate of 0.2 for "rare" allows
        // 0.2 * 5 = 1. Names are counted apart, so b passes although a is blocked.
        Assert.Equal(50, Pass("a", 60));
        Assert.Equal(1, Pass("rare", 3));
        Assert.Equal(3, Pass("b", 3));
        clock.Advance(TimeSpan.FromSeconds(1.5));
        Assert.Equal(0, Pass("a", 1));
        // 1.5 + 6 seconds after a was blocked it passes again, which gives the 7500 ms in the
        // report. The other two reports are the blocks of a and rare; b never reached its limit.
        clock.Advance(TimeSpan.FromSeconds(6));
        Assert.Equal(1, Pass("a", 1));

        Assert.Equal(["event_type_circuit_open", "event_type_circuit_open", "event_type_circuit_closed"], told.Select(e => e.Fields["eventType"]));
        Assert.Equal(("a", 7500d), (told[2].Fields["shortCircuitedEvent"], told[2].Fields["circuitOpenDurationMs"]));
        Assert.Throws<ArgumentOutOfRangeException>(() => new EventRateLimiter(10, 0, TimeSpan.Zero, null, logs));
    }

    [Fact]
    public void LetANamePassAgainWhenTheClockWasSetBack()
    {
        FakeTimeProvider clock = FakeClock.Start();
        using EventRateLimiter limiter = new(1, 1, TimeSpan.FromSeconds(2), null, logs);
        limiter.Process(NewEvent("a"));
        Assert.True(limiter.Process(NewEvent("a")).StopProcessing);

        // AdjustTime can go back, which Advance refuses. A block that simply waited for its end
        // time would now last an hour longer.
        clock.AdjustTime(clock.GetUtcNow().AddHours(-1));

        Assert.False(limiter.Process(NewEvent("a")).StopProcessing);
    }

    /// <summary>
    /// The results fit the rule seed % 100 &lt; percent. 250 gives 50, which is not below 50, and
    /// so is not sent; -5 keeps its sign and is below 0, and so is sent even at 0 percent.
    /// </summary>
    [Theory]
    [InlineData(100, 99, true)]
    [InlineData(0, 0, false)]
    [InlineData(0, -5, true)]
    [InlineData(50, 250, false)]
    public void SendOnlyEventsThatTheUserIsSampledFor(double percent, int seed, bool isSent)
    {
        EventsConfiguration catalogue = NewCatalogue(percent);
        AmbientContext context = new() { UserSeed = seed };
        EventStreamSettings settings = new();
        EligibilityFilter filter = new(context, settings, catalogue);
        Assert.Equal(isSent, !filter.Process(NewEvent("known")).StopProcessing);
        Assert.Throws<ArgumentException>(() => filter.Process(NewEvent("unknown")));
        // Without sampling the catalogue is not asked, so an unknown name passes instead of
        // throwing. The filter reads the settings at each call, so changes after its construction
        // count.
        settings.IsSamplingEnabled = false;
        Assert.False(filter.Process(NewEvent("unknown")).StopProcessing);
        settings.IsEnabled = false;
        Assert.True(filter.Process(NewEvent("known")).StopProcessing);
    }

    [Fact]
    public void AddTheFieldsOfTheCatalogue()
    {
        AmbientContext context = new();
        context.SetValue("level", 3);
        // The set value goes before the function, so enrichment finds 3. Clear removes that value
        // alone, and the function then gives 4.
        context.SetValueFunc("level", () => 4);
        EnrichEventProcessor processor = new(context, NewCatalogue(100), logs);
        Event sent = NewEvent("known").With("own", 1).With("nothing", null).With("fixed", "mine");
        IDictionary<string, object?> fields = processor.Process(sent).Event.Fields;
        // The event's own "fixed" wins over the catalogue's "given". The null field is dropped,
        // "missing" is left out because the context has no value for it, and "level" appears under
        // the name of its reference.
        Assert.Equal(["fixed=mine", "own=1", "user_level=3"], fields.Select(field => $"{field.Key}={field.Value}").Order());

        Assert.True(context.Clear("level"));
        Assert.Equal(4, context.GetValue("level"));
    }

    [Fact]
    public void ShortenTheStackTracesOfLongExceptions()
    {
        Exception inner = new Traced("inner", null), outer = new Traced("outer", inner);
        // The 600 is shared by the whole chain of exceptions: the outer trace takes its 500
        // characters and leaves 100 for the inner one. An exception that is short enough stays the
        // object it was, while a long one becomes a dictionary.
        ExceptionTransformerEventProcessor processor = new(new JsonFormatter(), "Exception", 1000, 600);
        var members = (Dictionary<string, object?>)processor.Process(NewEvent("a").With("Exception", outer)).Event.Fields["Exception"]!;
        var innerMembers = (Dictionary<string, object?>)members["InnerException"]!;
        Assert.Equal((500, 100), (((string)members["StackTrace"]!).Length, ((string)innerMembers["StackTrace"]!).Length));

        Event small = NewEvent("a").With("Exception", new FormatException());
        Assert.IsType<FormatException>(processor.Process(small).Event.Fields["Exception"]);
    }

    [Fact]
    public void FillInOnlyTheEmptyFieldsOfATypedEvent()
    {
        // The clock is not kept, as its start time is enough to fix timestamp_client.
        FakeClock.Start();
        EnrichTypedEventProcessor processor = new(new EnrichmentContext("PC", osName: "os"));
        // A text of blanks counts as empty and is filled in, while "mine" stays.
        DynamicTypedEvent e = new() { ["event_id"] = "mine", ["os_name"] = " " };
        processor.Process(e);
        Assert.Equal(("PC", "mine", "os", 1797930307042L), (e.device_name, e.event_id, e.os_name, e.timestamp_client));
        // A field that was not set reads as an empty text, one with a value of another type as
        // null.
        Assert.Equal("", new DynamicTypedEvent().event_type);
        Assert.Null(new DynamicTypedEvent { ["event_type"] = 5 }.event_type);
    }

    private static Event NewEvent(string name) => new(name, []);

    private static EventsConfiguration NewCatalogue(double percent) => new(new Dictionary<string, EventDefinition>
    {
        ["known"] = new(new Dictionary<string, IFieldDefinition>
        {
            ["a"] = new ReferenceFieldDefinition("user_level", new DynamicFieldDefinition("level", ConfigFieldType.Int)),
            ["b"] = new StaticFieldDefinition("fixed", "given"),
            ["c"] = new ReferenceFieldDefinition("missing", new EvaluatedFieldDefinition("other", ConfigFieldType.Int))
        }, percent, "known")
    }, new Dictionary<string, IFieldDefinition>());

    private sealed class Traced(string message, Exception? inner) : Exception(message, inner)
    {
        /// <summary>
        /// An exception that was never thrown has no stack trace, so this supplies one of known
        /// length.
        /// </summary>
        public override string StackTrace => new('x', 500);
    }
}
