using System.Collections.Concurrent;
using Jorn.Containers;
using Jorn.Events;
using Jorn.Events.Containers;
using Jorn.Events.Observer;
using Jorn.Events.Processing;
using Kestrane.EventHost;
using Newtonsoft.Json.Linq;

namespace Kestrane.Services.Tests;

/// <summary>Tests the whole stream as a game sets it up.</summary>
public sealed class StreamShould : IAsyncLifetime
{
    private readonly TestFolder folder = new();
    private EventEndpoint endpoint = null!;

    public async ValueTask InitializeAsync() => endpoint = await EventEndpoint.Start();

    public async ValueTask DisposeAsync()
    {
        await endpoint.DisposeAsync();
        folder.Dispose();
    }

    [Fact]
    public async Task FileEventsUnderTheirUsers()
    {
        string? user = "a";
        using RunningStream stream = new(endpoint.Url, folder, config =>
        {
            config.UserIdSource = () => user;
            config.AuthorizedFlagSource = () => false;
            config.BatchSenderWakeupPeriod = TimeSpan.FromHours(1);
        });
        IJornEventStreamAsync events = stream.Get<IJornEventStreamAsync>();
        await events.SendAsync(RunningStream.NewEvent(1));
        await events.SendUnauthorizedAsync(RunningStream.NewEvent(2));
        user = " ";
        await events.SendAsync(RunningStream.NewEvent(3));
        await Assert.ThrowsAsync<InvalidOperationException>(() => events.SendAuthorizedAsync(RunningStream.NewEvent(4)));
        user = new string('u', 65);
        Assert.Throws<InvalidOperationException>(() => stream.Get<IJornEventStream>().SendAsync(RunningStream.NewEvent(5)));
        Assert.Throws<ArgumentException>(() => stream.Get<IJornEventStream>().SendAsync(default));

        var content = (await stream.Get<IJornEventStreamObserver>().GetStorageContentAsync())!;
        Assert.Equal(["_NULL: 2 3", "a: 1"], content.OrderBy(one => one.Key, StringComparer.Ordinal)
            .Select(one => $"{one.Key}: {string.Join(' ', RunningStream.Read(string.Concat(one.Value.Values).Split('\n')))}"));
    }

    /// <summary>The processors must run in their fixed order, whatever the order in the settings.</summary>
    [Fact]
    public void PutItsProcessorsInOrder()
    {
        List<string> seen = [];
        using RunningStream stream = new(endpoint.Url, folder, config =>
        {
            config.BlackListEnabled = config.RateLimitEnabled = true;
            config.BlackList = ["bad"];
            config.RateLimitPerSecond = 0.4;
            config.NameOfNameField = "name";
            config.EventProcessors = [new FuncEventProcessor(e =>
            {
                seen.Add(string.Join(' ', e.Fields.Keys));
                return e;
            })];
        });
        IEventProcessor<Event> chain = stream.Get<IEventProcessor<Event>>();
        for (int i = 0; i < 3; i++)
            Assert.Equal(i == 2, chain.Process(new Event("good", [])).StopProcessing);
        Assert.True(chain.Process(new Event("bad", [])).StopProcessing);
        stream.Get<IBlackListFilter<Event>>().SetBlackList([]);
        Assert.False(chain.Process(new Event("bad", [])).StopProcessing);
        Assert.Equal(["name event_id", "name event_id", "name event_id"], seen);
    }

    [Fact]
    public async Task ReportItsOwnWorkInEvents()
    {
        using RunningStream stream = new(endpoint.Url, folder, config => config.EventSizeLimitInBytes = 300);
        await stream.Get<IJornEventStreamAsync>().SendAsync(new Event("long", [new("text", new string('x', 400))]));
        await RealTime.Until(() => endpoint.Lines.Count > 0);
        JObject report = JObject.Parse(endpoint.Lines.Single());
        Assert.Equal(("event_size_over_limit", 300), ((string)report["event_type"]!, (int)report["limit"]!));
        Assert.StartsWith("{'text':'xxx", (string)report["first64"]!);
    }

    [Fact]
    public async Task NotReportReportsThatAreTooLongThemselves()
    {
        using RunningStream stream = new(endpoint.Url, folder, config => config.EventSizeLimitInBytes = 100);
        int refused = 0;
        stream.Get<IJornEventStreamObserver>().EventSizeOverLimit += (_, _, _, _) => refused++;
        stream.Get<IJornEventStream>().SendAsync(new Event("long", [new("text", new string('x', 400))]));
        await RealTime.Until(() => refused > 1);
        stream.Get<IJornEventStream>().SendAsync(RunningStream.NewEvent(1));
        await RunningStream.WaitFor(endpoint, 1);
        Assert.Equal(2, refused);
    }

    [Fact]
    public async Task SendNothingWhileItIsPaused()
    {
        using RunningStream stream = new(endpoint.Url, folder);
        stream.Get<IEventStreamLifeCycleController>().Pause();
        await stream.Send(1);
        Assert.False(await stream.Get<IJornEventStreamAsync>().FlushAsync());
        Assert.Equal(0, endpoint.Requests);
        stream.Get<IEventStreamLifeCycleController>().Resume();
        Assert.Equal(1, (await RunningStream.WaitFor(endpoint, 1)).Single());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task SendFirstWhenItShouldAndStoreTheRest(bool isRefused)
    {
        endpoint.Interfere = context =>
        {
            bool isFault = isRefused && endpoint.Requests == 1;
            context.Response.StatusCode = isFault ? 500 : 200;
            return Task.FromResult(isFault);
        };
        using RunningStream stream = new(endpoint.Url, folder, config => config.UseSendFirstFlow = true);
        await stream.Send(1);
        Assert.Equal(1, (await RunningStream.WaitFor(endpoint, 1)).Single());
        Assert.Equal(isRefused, Directory.Exists(Path.Combine(folder, "es0", HostedStream.USER)));
    }

    [Fact]
    public async Task StoreEventsWhileTheLoginIsUnknown()
    {
        using RunningStream stream = new(endpoint.Url, folder, config =>
        {
            config.UseSendFirstFlow = true;
            config.AuthorizedFlagSource = () => throw new InvalidOperationException("The session is being renewed.");
        });
        await stream.Send(1);
        Assert.NotEmpty(Directory.GetFiles(Path.Combine(folder, "es0", HostedStream.USER)));
    }

    [Fact]
    public async Task CountWaitingEvents()
    {
        void Configure(EventStreamConfig config)
        {
            config.EnableEventStateTracking = config.EnableEventExistenceTracking = true;
            config.BatchSenderWakeupPeriod = TimeSpan.FromHours(1);
        }
        static Event NewEvent(string type) => new("", [new("event_type", type)]);
        using (RunningStream earlier = new(endpoint.Url, folder, Configure))
            await earlier.Get<IJornEventStreamAsync>().SendAsync(NewEvent("old"));

        using RunningStream stream = new(endpoint.Url, folder, Configure);
        IEventExistenceTracker tracker = stream.Get<IEventExistenceTracker>();
        Assert.True(await tracker.ContainsAsync(HostedStream.USER, "old"));
        await stream.Get<IJornEventStreamAsync>().SendAsync(NewEvent("new"));
        Assert.True(await tracker.ContainsAsync(HostedStream.USER, "new"));
        Assert.False(await tracker.ContainsAsync(null, "new"));
        await stream.SendAll();
        Assert.False(await tracker.ContainsAsync(HostedStream.USER, "old"));
    }

    [Fact]
    public async Task CarryTypedEventsWhole()
    {
        using IContainer container = new TypedJornEventStreamContainerBuilderFactory()
            .CreateContainerBuilder(HostedStream.NewConfig(endpoint.Url, folder)).Build();
        await container.Resolve<ITypedJornEventStream>().SendAsync(new BrokenBatchEvent("a", "b"));
        await RealTime.Until(() => endpoint.Lines.Count > 0);
        Assert.Contains("\"reason\":\"b\"", endpoint.Lines.Single());
        Assert.Contains("\"event_type\":\"broken_batch\"", endpoint.Lines.Single());
    }

    [Fact]
    public async Task WorkWithoutAContainer()
    {
        EventStreamConfig config = HostedStream.NewConfig(endpoint.Url, folder);
        config.EnableEventStateTracking = true;
        DefaultContainer parts = new(config);
        ConcurrentQueue<object?> seen = [];
        parts.EventStateObserver.BeforeSending += (e, _, _) => seen.Enqueue(e["number"]);
        using IJornEventStream first = parts.Resolve(), second = parts.Resolve();
        Assert.NotSame(first, second);
        second.SendAsync(RunningStream.NewEvent(1));
        Assert.Equal(1, (await RunningStream.WaitFor(endpoint, 1)).Single());
        Assert.Equal("1", $"{Assert.Single(seen)}");
    }
}
