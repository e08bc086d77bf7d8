using Brumedo.Http;
using Jorn.Events.Processing;
using Jorn.Events.Sending;
using Jorn.Events.Storage;
using Jorn.FileSystem;
using Jorn.Serialization;

namespace Jorn.Events.Containers;

/// <summary>
/// The configuration of a stream. The host must set a formatter, the two HTTP services, the two callbacks and a folder, and may not change
/// anything after passing it on.
/// </summary>
public sealed class EventStreamConfig
{
    public IDtoFormatter DtoFormatter = null!;

    /// <summary>
    /// The catalogue of events. It adds fields to events, and selects the users who send them. Without it, all events are sent as they are.
    /// </summary>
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

    /// <summary>The limit for all users together. If it is exceeded, the oldest batches are deleted.</summary>
    public long StorageSizeLimitInBytes = 32 * 1024 * 1024;
    public TimeSpan BatchSenderWakeupPeriod = TimeSpan.FromSeconds(10);

    /// <summary>The name of the field that gets the event's name.</summary>
    public string? NameOfNameField;
    public IJornEventSender? EventSender;
    public IUserEventStorage? EventStorage;
    public IBatchSender? BatchSender;
    public IFileSystem? FileSystem;
    public bool RateLimitEnabled;

    /// <summary>The limit for each event name.</summary>
    public double RateLimitPerSecond = 10;
    public int RateLimitMovingAvgSecondsCount = 5;

    /// <summary>After an event name has exceeded its rate, its events are dropped for at least this long.</summary>
    public TimeSpan RateLimitShortCircuitWaitTime = TimeSpan.FromSeconds(2);
    public IReadOnlyDictionary<string, double>? CustomRateLimits;
    public string RequestIdHeaderName = "Request_Id";

    /// <summary>The size at which a batch is closed.</summary>
    public long CumulativeStorageFileSizeLimitInBytes = 64 * 1024;
    public int UserIdMaxLength = 64;
    public IAmbientContext? AmbientContext;
    public bool BlackListEnabled;
    public ICollection<string>? BlackList;

    /// <summary>Whether events are sent at once, and stored only if that fails.</summary>
    public bool UseSendFirstFlow;

    /// <summary>Processors of the host. They run after all others.</summary>
    public IEnumerable<IEventProcessor<Event>>? EventProcessors;
    public bool UseEventIdGeneration = true;
    public bool ProcessLastBatchSentFlag = true;
    public bool EnableEventStateTracking;

    /// <summary>The largest size of an event; 0 for no limit.</summary>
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
