using System.Net.Http;
using System.Runtime.CompilerServices;
using System.Text;

namespace Vantry;

public interface IPelloryTarget
{
    /// <summary>Sets a parameter. It is sent once, with the next message.</summary>
    void SetParameter(string name, string value);
}

/// <summary>Sends log entries to a collector, in batches. Entries that weren't sent when the program ends are lost.</summary>
public sealed class PelloryTarget : Target, IPelloryTarget
{
    private const int MAX_UNSENT_BATCHES = 100;

    private static readonly TimeSpan requestTimeout = TimeSpan.FromSeconds(5);

    private readonly IJsonFormatter jsonFormatter;
    private readonly ICategoryFormatter categoryFormatter;
    private readonly BufferingDispatcher<Entry> dispatcher;
    private readonly string uri;
    private readonly string guid = Guid.NewGuid().ToString();
    private readonly SocketsHttpHandler httpClientHandler = new();

    // The numbers of failed batches, which are sent again with them. The numbers of dropped batches disappear by themselves.
    private readonly ConditionalWeakTable<IReadOnlyList<Entry>, object> unsentIdMap = [];
    private readonly Dictionary<string, string> newParameters = [];
    private int sequenceNumber;

    public PelloryTarget(IJsonFormatter jsonFormatter, ICategoryFormatter categoryFormatter, Settings settings)
    {
        this.jsonFormatter = jsonFormatter;
        this.categoryFormatter = categoryFormatter;
        uri = settings.Uri;
        dispatcher = new BufferingDispatcher<Entry>(new StoringSenderProxy<Entry>(SendAsync, capacity: MAX_UNSENT_BATCHES).SendEvents)
        {
            FlushDelay = settings.ForceFlushInterval,
            MaxQueueSize = settings.ForceFlushCountThreshold
        };
    }

    public override void Write(Entry entry, IFormatter formatter) => dispatcher.Dispatch(entry);
    public override void Write(string content) => throw new NotImplementedException("A text alone has no level and no tag.");

    public void SetParameter(string name, string value)
    {
        lock (newParameters)
            newParameters[name] = value;
    }

    public async void SendAsync(IReadOnlyList<Entry> items, Action<bool> callback)
    {
        bool isSent = false;
        int number = unsentIdMap.TryGetValue(items, out object? known) ? (int)known : Interlocked.Increment(ref sequenceNumber);
        try
        {
            using HttpClient client = new(httpClientHandler, disposeHandler: false) { Timeout = requestTimeout };
            using StringContent content = new(jsonFormatter.Serialize(ToMessage(items, number)), Encoding.UTF8, "application/json");
            using HttpResponseMessage response = await client.PostAsync(uri, content).ConfigureAwait(false);
            isSent = response.IsSuccessStatusCode;
        }
        catch (Exception)
        {
            // The failure isn't logged, because that would only add entries that can't be sent. The batch waits for the next attempt.
        }

        if (!isSent)
            unsentIdMap.AddOrUpdate(items, number);
        callback(isSent);
    }

    private PelloryMessageDto ToMessage(IReadOnlyList<Entry> items, int number) => new()
    {
        session_id = guid,
        seq_number = number,
        additional_parameters = TakeParameters(),
        logs = [.. items.Select(entry => new PelloryEntryDto
        {
            timestamp = new DateTimeOffset(entry.TimeStamp).ToUnixTimeMilliseconds(),
            thread = LogEnvironment.CurrentManagedThreadId,
            level = LogLevels.Levels[(int)entry.Level],
            tag = entry.Tag,
            message = entry.Message,
            categories = categoryFormatter.GetAsStringArray(entry.Category)
        })]
    };

    private Dictionary<string, string>? TakeParameters()
    {
        lock (newParameters)
        {
            Dictionary<string, string>? taken = newParameters.Count > 0 ? new(newParameters) : null;
            newParameters.Clear();
            return taken;
        }
    }

    public sealed class Settings
    {
        public required string Uri { get; init; }
        public TimeSpan ForceFlushInterval { get; init; } = TimeSpan.FromSeconds(5);
        public int ForceFlushCountThreshold { get; init; } = 50;
    }
}
