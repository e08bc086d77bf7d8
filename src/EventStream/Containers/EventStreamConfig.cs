using Brumedo.Http;
using Jorn.Events.Processing;
using Jorn.Events.Sending;
using Jorn.Events.Storage;
using Jorn.FileSystem;
using Jorn.Serialization;

namespace Jorn.Events.Containers;

/// <summary>
/// Everything a host can say about its stream. It must bring a formatter, the two HTTP services, the two callbacks and a folder,
/// and may not change anything after it handed this over.
/// </summary>
public sealed class EventStreamConfig
{
    public IDtoFormatter DtoFormatter = null!;

    /// <summary>With a catalogue, events get the fields that it defines for them, and only the users that it selects send them.</summary>
    public EventsConfiguration? EventsConfiguration;
    public string BaseUrl = "";
    public double DispatchFlushDelayInSeconds = 10;
    public int DispatchMaxQueueSize = 1;
    public IHttpBinaryContentCreator? BinaryContentCreator;
    public IHttpService HttpService = null!;
    public string AuthApiPath = "/client-event-stream/authenticated/events";
    public string NonAuthApiPath = "/client-event-stream/non-authenticated/events";
    public IHttpService AuthHttpService = null!;
    public Func<string?> UserIdSource = null!;
    public Func<bool> AuthorizedFlagSource = null!;
    public string StorageBaseDir = null!;

    /// <summary>The limit for all users together. Beyond it, the oldest batches are removed.</summary>
    public long StorageSizeLimitInBytes = 32 * 1024 * 1024;
    public TimeSpan BatchSenderWakeupPeriod = TimeSpan.FromSeconds(10);

    /// <summary>The field that gets the event's name.</summary>
    public string? NameOfNameField;
    public IJornEventSender? EventSender;
    public IUserEventStorage? EventStorage;
    public IBatchSender? BatchSender;
    public IFileSystem? FileSystem;
    public bool RateLimitEnabled;

    /// <summary>Applies to each event name separately.</summary>
    public double RateLimitPerSecond = 10;
    public int RateLimitMovingAvgSecondsCount = 5;

    /// <summary>After an event name has exceeded its rate, its events are dropped for at least this long.</summary>
    public TimeSpan RateLimitShortCircuitWaitTime = TimeSpan.FromSeconds(2);
    public IReadOnlyDictionary<string, double>? CustomRateLimits;
    public string RequestIdHeaderName = "Request_Id";

    /// <summary>A batch is closed at about this size.</summary>
    public long CumulativeStorageFileSizeLimitInBytes = 64 * 1024;
    public int UserIdMaxLength = 64;
    public IAmbientContext? AmbientContext;
    public bool BlackListEnabled;
    public ICollection<string>? BlackList;

    /// <summary>Sends events at once, and stores only what couldn't be sent.</summary>
    public bool UseSendFirstFlow;

    /// <summary>These processors run after all others.</summary>
    public IEnumerable<IEventProcessor<Event>>? EventProcessors;
    public bool UseEventIdGeneration = true;
    public bool ProcessLastBatchSentFlag = true;
    public bool EnableEventStateTracking;

    /// <summary>0 for no limit.</summary>
    public int EventSizeLimitInBytes;
    public bool EnableBrokenBatchesHandling;
    public int[] BrokenBatchErrorCodes = [400];
    public int BrokenBatchSendRetries = 3;

    /// <summary>Needs <see cref="EnableEventStateTracking"/>.</summary>
    public bool EnableEventExistenceTracking;
    public string UntypedEventTypeFieldName = "event_type";
    public bool ExceptionTransformerEnabled;
    public EventStorageCleanupParams? EventStorageCleanupParams;
}
