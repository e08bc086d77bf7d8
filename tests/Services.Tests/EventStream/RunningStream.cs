using System.Globalization;
using System.Text.RegularExpressions;
using Jorn.Containers;
using Jorn.Events;
using Jorn.Events.Containers;
using Kestrane.EventHost;

namespace Kestrane.Services.Tests;

/// <summary>A stream that reports numbers, and lists which of them were stored, sent or lost.</summary>
internal sealed partial class RunningStream : IDisposable
{
    private readonly IContainer container;

    public RunningStream(string url, string folder, Action<EventStreamConfig>? change = null) =>
        container = HostedStream.Build(url, folder, change);

    public T Get<T>() => container.Resolve<T>();

    /// <summary>
    /// Sends the numbers and waits until each is stored. They are sent one by one, because a later event could be stored before an earlier
    /// one.
    /// </summary>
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

    /// <summary>Waits until the endpoint has received this many numbers, and returns them in the order of their arrival.</summary>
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
