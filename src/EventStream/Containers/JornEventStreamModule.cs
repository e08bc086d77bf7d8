/*
 * Wires a stream for events that consist of a name and a dictionary of fields. Load adds to the
 * common parts the ambient context, the settings, the processors, the flow and two front ends, one
 * of which returns tasks. The processors are created during Load around the same context and
 * settings that are registered, so a host can resolve these and change them while the stream runs.
 * The flow and the front ends are singletons created on demand, and CreateFlow picks the flow.
 */
using Jorn.Containers;
using Jorn.Events.Batching;
using Jorn.Events.Observer;
using Jorn.Events.Processing;
using Jorn.Events.Sending;
using Jorn.Events.Storage;

namespace Jorn.Events.Containers;

/// <summary>The stream for events without classes.</summary>
public sealed class JornEventStreamModule(EventStreamConfig config) : EventStreamModule(config)
{
    private const string EXCEPTION_FIELD = "Exception";
    private const int MAX_EXCEPTION_LENGTH = 32768;
    private const int MAX_STACK_TRACES_LENGTH = 16384;

    public override void Load(IContainerBuilder builder)
    {
        // Must run as well, since the factories below resolve the storage, the batch sender and
        // the trackers registered there.
        base.Load(builder);
        // A new context has a UserSeed of 0 until the host sets one. As 0 % 100 is 0, IsSentBy
        // then holds for each event whose Percent is above 0.
        IAmbientContext ambientContext = Config.AmbientContext ?? new AmbientContext();
        EventStreamSettings settings = new();
        builder.Register(Config.EventsConfiguration);
        builder.Register(ambientContext);
        builder.Register(settings);
        RegisterProcessors(builder, new EventBlackListFilter(Config.BlackList), () => new EventRateLimiter(Config.RateLimitPerSecond,
            Config.RateLimitMovingAvgSecondsCount, Config.RateLimitShortCircuitWaitTime, Config.CustomRateLimits, LoggerFactory),
            CreateEventProcessors(ambientContext, settings));

        builder.Register<IUntypedEventStateObserver>(container => new UntypedEventStateObserver(
            container.Resolve<IInternalEventStateTracker>(), container.Resolve<IEventStorageObserver>(), Config.DtoFormatter, LoggerFactory),
            Lifetime.Singleton);
        // The service type is taken from the return type of CreateFlow. The front ends and the
        // life cycle controller resolve exactly ISendAsyncFlow<Event>, so narrowing that return
        // type would break them.
        builder.Register(CreateFlow, Lifetime.Singleton);
        builder.Register<IJornEventStream>(container => new JornEventStream(container.Resolve<ISendAsyncFlow<Event>>(),
            container.Resolve<IEventProcessor<Event>>(), container.Resolve<IJornEventStreamObserver>(),
            container.Resolve<IInternalEventStateTracker>(), LoggerFactory), Lifetime.Singleton);
        // Meant as an alternative to the stream above: both use the same flow, processors and
        // observer, and if both are resolved, each sends its own reports.
        builder.Register<IJornEventStreamAsync>(container => new JornEventStreamAsync(container.Resolve<ISendAsyncFlow<Event>>(),
            container.Resolve<IEventProcessor<Event>>(), container.Resolve<IJornEventStreamObserver>(),
            container.Resolve<IInternalEventStateTracker>(), LoggerFactory), Lifetime.Singleton);
        builder.Register<IEventStreamLifeCycleController>(container =>
            new EventStreamLifeCycleController(container.Resolve<ISendAsyncFlow<Event>>()), Lifetime.Singleton);
        // The tracker is told which field holds an event's type. The default, event_type, is also
        // the field that NewEvent fills in the stream's own reports.
        RegisterExistenceTracker(builder, container => new UntypedEventExistenceTracker(container.Resolve<IUserEventStorage>(),
            container.Resolve<IUntypedEventStateObserver>(), Config.UntypedEventTypeFieldName, Config.DtoFormatter, LoggerFactory));
    }

    /// <summary>
    /// The send-first flow works on the storage and the senders itself, and so needs the wakeup
    /// period. The other flow leaves this to IObjectEventStream, which got the period in the base
    /// module.
    /// </summary>
    private ISendAsyncFlow<Event> CreateFlow(IContainer container) => Config.UseSendFirstFlow
        ? new SendFirstAsyncFlow(container.Resolve<IUserEventStorage>(), container.Resolve<IBatchSender>(),
            container.Resolve<IJornEventSender>(), container.Resolve<IUserIdProvider>(), container.Resolve<IAuthorizedFlagProvider>(),
            Config.BatchSenderWakeupPeriod, Config.UserIdMaxLength, LoggerFactory)
        : new SendAsyncFlow(
            container.Resolve<IObjectEventStream>(), container.Resolve<IUserIdProvider>(), Config.UserIdMaxLength, LoggerFactory);

    /// <summary>
    /// This iterator does nothing until RegisterProcessors copies its results into the chain, and
    /// the order of the yields becomes the order of processing.
    /// </summary>
    private IEnumerable<IEventProcessor<Event>> CreateEventProcessors(IAmbientContext ambientContext, EventStreamSettings settings)
    {
        // Without a catalogue there is nothing to select or add, and no processor created here
        // gets the settings.
        if (Config.EventsConfiguration is { } catalogue)
        {
            yield return new EligibilityFilter(ambientContext, settings, catalogue);
            yield return new EnrichEventProcessor(ambientContext, catalogue, LoggerFactory);
        }
        if (Config.NameOfNameField is { } nameOfNameField)
            yield return new EventNameEventProcessor(nameOfNameField);
        if (Config.UseEventIdGeneration)
            yield return new EventIdEventProcessor();
        if (Config.ExceptionTransformerEnabled)
        {
            yield return new ExceptionTransformerEventProcessor(
                Config.DtoFormatter, EXCEPTION_FIELD, MAX_EXCEPTION_LENGTH, MAX_STACK_TRACES_LENGTH);
        }
        // Read once during Load, so processors that the host adds to its collection afterwards
        // aren't picked up. Null counts as no processors.
        foreach (IEventProcessor<Event> processor in Config.EventProcessors ?? [])
            yield return processor;
    }
}
