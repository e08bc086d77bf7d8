using Jorn.Containers;
using Jorn.Events.Batching;
using Jorn.Events.Observer;
using Jorn.Events.Processing;

namespace Jorn.Events.Containers;

/// <summary>All parts of a stream at once, for hosts that don't want to deal with a container.</summary>
public abstract class DefaultContainerBase
{
    protected DefaultContainerBase(EventStreamConfig config)
    {
        IContainer parts = new JornEventStreamContainerBuilderFactory().CreateContainerBuilder(config).Build();
        LoggerFactory = parts.Resolve<ILoggerFactory>();
        EventProcessor = parts.Resolve<IEventProcessor<Event>>();
        SendAsyncFlow = parts.Resolve<ISendAsyncFlow<Event>>();
        Observer = parts.Resolve<IJornEventStreamObserver>();
        InternalEventStateTracker = parts.Resolve<IInternalEventStateTracker>();
        LifeCycleController = parts.Resolve<IEventStreamLifeCycleController>();
        EventExistenceTracker = parts.Resolve<IEventExistenceTracker>();
    }

    public IEventStreamLifeCycleController LifeCycleController { get; }
    public IEventExistenceTracker EventExistenceTracker { get; }

    protected ILoggerFactory LoggerFactory { get; }
    protected IEventProcessor<Event> EventProcessor { get; }
    protected ISendAsyncFlow<Event> SendAsyncFlow { get; }
    protected IJornEventStreamObserver Observer { get; }
    protected IInternalEventStateTracker InternalEventStateTracker { get; }
}

public sealed class DefaultContainer(EventStreamConfig config) : DefaultContainerBase(config)
{
    /// <summary>A new way in each time, over the same parts.</summary>
    public IJornEventStream Resolve() =>
        new JornEventStream(SendAsyncFlow, EventProcessor, Observer, InternalEventStateTracker, LoggerFactory);
}

public sealed class JornEventStreamAsyncContainer(EventStreamConfig config) : DefaultContainerBase(config)
{
    /// <summary>A new way in each time, over the same parts.</summary>
    public IJornEventStreamAsync Resolve() =>
        new JornEventStreamAsync(SendAsyncFlow, EventProcessor, Observer, InternalEventStateTracker, LoggerFactory);
}
