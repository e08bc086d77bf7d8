/*
 * Gives hosts a stream for events without classes, together with its parts as plain properties.
 * The base constructor builds the container of JornEventStreamModule, resolves the parts at once
 * and keeps them. The two sealed classes differ only in the front end that Resolve creates over
 * these parts, one returning nothing to the caller and one returning tasks.
 */
using Jorn.Containers;
using Jorn.Events.Batching;
using Jorn.Events.Observer;
using Jorn.Events.Processing;
using Jorn.Events.Sending;
using Jorn.Events.Storage;

namespace Jorn.Events.Containers;

/// <summary>Creates all parts of a stream, for hosts that don't use a container.</summary>
public abstract class DefaultContainerBase
{
    protected DefaultContainerBase(EventStreamConfig config)
    {
        // The container's own IJornEventStream isn't resolved below. It would subscribe to the
        // same observer as a stream from Resolve, and each report about a batch would be sent
        // twice.
        IContainer parts = new JornEventStreamContainerBuilderFactory().CreateContainerBuilder(config).Build();
        LoggerFactory = parts.Resolve<ILoggerFactory>();
        // Read from the configuration, since the catalogue is optional and may be null.
        EventsConfiguration = config.EventsConfiguration;
        AmbientContext = parts.Resolve<IAmbientContext>();
        EventSender = parts.Resolve<IJornEventSender>();
        UserIdProvider = parts.Resolve<IUserIdProvider>();
        AuthorizedFlagProvider = parts.Resolve<IAuthorizedFlagProvider>();
        BatchSender = parts.Resolve<IBatchSender>();
        EventStorageObserver = parts.Resolve<IEventStorageObserver>();
        EventStorage = parts.Resolve<IUserEventStorage>();
        EventStreamSettings = parts.Resolve<EventStreamSettings>();
        EventProcessor = parts.Resolve<IEventProcessor<Event>>();
        // The registration is a factory that runs on demand, and CreateFlow asks for this part
        // only in the other mode. Without the condition, this line alone would create it.
        ObjectEventStream = config.UseSendFirstFlow ? null : parts.Resolve<IObjectEventStream>();
        SendAsyncFlow = parts.Resolve<ISendAsyncFlow<Event>>();
        Observer = parts.Resolve<IJornEventStreamObserver>();
        InternalEventStateTracker = parts.Resolve<IInternalEventStateTracker>();
        EventStateObserver = parts.Resolve<IUntypedEventStateObserver>();
        LifeCycleController = parts.Resolve<IEventStreamLifeCycleController>();
        BrokenBatchHandler = parts.Resolve<IBrokenBatchHandler>();
        // This is a NullEventExistenceTracker unless both existence tracking and state tracking
        // are enabled.
        EventExistenceTracker = parts.Resolve<IEventExistenceTracker>();
    }

    public ILoggerFactory LoggerFactory { get; }
    public EventsConfiguration? EventsConfiguration { get; }
    public IAmbientContext AmbientContext { get; }
    public IJornEventSender EventSender { get; }
    public IUserIdProvider UserIdProvider { get; }
    public IAuthorizedFlagProvider AuthorizedFlagProvider { get; }
    public IBatchSender BatchSender { get; }
    public IEventStorageObserver EventStorageObserver { get; }
    public IUserEventStorage EventStorage { get; }
    /// <summary>
    /// The same instance is held by the EligibilityFilter, so changes made here reach the running
    /// stream.
    /// </summary>
    public EventStreamSettings EventStreamSettings { get; }
    public IEventProcessor<Event> EventProcessor { get; }

    /// <summary>Null when events are sent first, because it isn't used then.</summary>
    public IObjectEventStream? ObjectEventStream { get; }

    public ISendAsyncFlow<Event> SendAsyncFlow { get; }
    public IJornEventStreamObserver Observer { get; }
    public IInternalEventStateTracker InternalEventStateTracker { get; }
    public IUntypedEventStateObserver EventStateObserver { get; }
    public IEventStreamLifeCycleController LifeCycleController { get; }
    public IBrokenBatchHandler BrokenBatchHandler { get; }
    public IEventExistenceTracker EventExistenceTracker { get; }
}

/// <summary>
/// Streams from several Resolve calls share one flow, one chain of processors and one observer.
/// Disposing any of them disposes these parts for the others too, so a host should keep a single
/// stream and dispose it last.
/// </summary>
public sealed class DefaultContainer(EventStreamConfig config) : DefaultContainerBase(config)
{
    /// <summary>Returns a new stream that uses the same parts.</summary>
    public IJornEventStream Resolve() =>
        new JornEventStream(SendAsyncFlow, EventProcessor, Observer, InternalEventStateTracker, LoggerFactory);
}

public sealed class JornEventStreamAsyncContainer(EventStreamConfig config) : DefaultContainerBase(config)
{
    /// <summary>Returns a new stream that uses the same parts.</summary>
    public IJornEventStreamAsync Resolve() =>
        new JornEventStreamAsync(SendAsyncFlow, EventProcessor, Observer, InternalEventStateTracker, LoggerFactory);
}
