using System.Globalization;
using System.Text.RegularExpressions;
using Jorn.Containers;
using Jorn.Events;
using Jorn.Events.Containers;
using Kestrane.EventHost;

namespace Kestrane.Services.Tests;

/// <summary>A stream that reports numbers, and what has become of them.</summary>
internal sealed partial class RunningStream : IDisposable
{
    private readonly IContainer container;

    public RunningStream(string url, string folder, Action<EventStreamConfig>? change = null) =>
        container = HostedStream.Build(url, folder, change);

    public T Get<T>() => container.Resolve<T>();

    /// <summary>Waits until they are stored: one by one, as the work that one event joins may have passed it.</summary>
    public async Task Send(params IEnumerable<int> numbers)
    {
        foreach (int number in numbers)
            await Get<IJornEventStreamAsync>().SendAsync(NewEvent(number));
    }

    public async Task SendAll()
    {
        while (!await Get<IJornEventStreamAsync>().FlushAsync())
            await Task.Delay(TimeSpan.FromMilliseconds(10), TimeProvider.System);
    }

    public void Dispose() => container.Dispose();

    public static Event NewEvent(int number) => new("counted", [new("number", number)]);

    /// <summary>The numbers that the endpoint has, in the order they came, once it has so many.</summary>
    public static async Task<int[]> WaitFor(EventEndpoint endpoint, int count)
    {
        await RealTime.Until(() => Read(endpoint.Lines).Length >= count);
        return Read(endpoint.Lines);
    }

    public static int[] Read(IEnumerable<string> lines) => [.. lines.Select(line => NUMBER.Match(line)).Where(match => match.Success)
        .Select(match => int.Parse(match.Groups[1].Value, CultureInfo.InvariantCulture))];

    [GeneratedRegex("\"number\":(\\d+)")]
    private static partial Regex NUMBER { get; }
}
