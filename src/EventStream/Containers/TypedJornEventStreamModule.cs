/*
 * Wires a stream for events that are instances of ITypedEvent classes. Load adds to the common
 * parts a processor chain with enrichment, the state observer, the flow, the front end and the
 * existence tracker. The catalogue, the ambient context and the host's own EventProcessors in the
 * configuration aren't used here.
 */
using Jorn.Containers;
using Jorn.Events.Batching;
using Jorn.Events.Observer;
using Jorn.Events.Processing;
using Jorn.Events.Storage;

namespace Jorn.Events.Containers;

/// <summary>The stream for events with their own classes.</summary>
public sealed class TypedJornEventStreamModule(EventStreamConfig config) : EventStreamModule(config)
{
    public override void Load(IContainerBuilder builder)
    {
        base.Load(builder);
        // The container and the processor share this instance, so what a host changes on the
        // resolved context applies to the events that follow.
        EnrichmentContext enrichment = new();
        builder.Register<IEnrichmentContext>(enrichment);
        // The type argument is inferred as ITypedEvent, and the stream below resolves the chain
        // under IEventProcessor<ITypedEvent>.
        RegisterProcessors(builder, new TypedEventBlackListFilter(Config.BlackList), () => new TypedEventRateLimiter(
            Config.RateLimitPerSecond, Config.RateLimitMovingAvgSecondsCount, Config.RateLimitShortCircuitWaitTime,
            Config.CustomRateLimits, LoggerFactory), [new EnrichTypedEventProcessor(enrichment)]);

        builder.Register<ITypedEventStateObserver>(container => new TypedEventStateObserver(
            container.Resolve<IInternalEventStateTracker>(), container.Resolve<IEventStorageObserver>(), Config.DtoFormatter, LoggerFactory),
            Lifetime.Singleton);
        // UseSendFirstFlow isn't read here: typed events go through IObjectEventStream in either
        // case.
        builder.Register<ISendAsyncFlow<ITypedEvent>>(container => new TypedSendAsyncFlow(
            container.Resolve<IObjectEventStream>(), container.Resolve<IUserIdProvider>(), Config.UserIdMaxLength, LoggerFactory),
            Lifetime.Singleton);
        builder.Register<ITypedJornEventStream>(container => new TypedJornEventStream(container.Resolve<ISendAsyncFlow<ITypedEvent>>(),
            container.Resolve<IEventProcessor<ITypedEvent>>(), container.Resolve<IJornEventStreamObserver>(),
            container.Resolve<IInternalEventStateTracker>(), LoggerFactory), Lifetime.Singleton);
        builder.Register<IEventStreamLifeCycleController>(container =>
            new EventStreamLifeCycleController(container.Resolve<ISendAsyncFlow<ITypedEvent>>()), Lifetime.Singleton);
        RegisterExistenceTracker(builder, container => new TypedEventExistenceTracker(
            container.Resolve<IUserEventStorage>(), container.Resolve<ITypedEventStateObserver>(), Config.DtoFormatter, LoggerFactory));
    }
}
