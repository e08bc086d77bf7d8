/*
 * Registers what delivery needs whatever the type of the events: the HTTP APIs, the senders, the
 * storage, the trackers and the observer. A derived module overrides Load, calls this one first,
 * and then adds what depends on its event type, using RegisterProcessors and
 * RegisterExistenceTracker. Parts registered with a function are created on demand and fetch their
 * own dependencies, so their order in Load is free: the storage is registered before the state
 * tracker that it resolves. Parts registered as objects, processors among them, already exist when
 * Load ends.
 */
using Jorn.Containers;
using Jorn.Events.Batching;
using Jorn.Events.Observer;
using Jorn.Events.Processing;
using Jorn.Events.Sending;
using Jorn.Events.Storage;
using Jorn.FileSystem;
using Jorn.Threading;

namespace Jorn.Events.Containers;

/// <summary>The common parts of both kinds of streams, with and without typed events.</summary>
public abstract class EventStreamModule : IModule
{
    protected EventStreamModule(EventStreamConfig config)
    {
        // Fails here, where the caller is still visible, and not later inside a factory of the
        // container.
        ArgumentNullException.ThrowIfNull(config);
        Config = config;
    }

    /// <summary>
    /// The factories read this object when they run, not when they are registered. A change after
    /// Load would therefore reach some parts and miss those already created.
    /// </summary>
    protected EventStreamConfig Config { get; }
    /// <summary>
    /// One instance serves both the container and the parts built directly in Load, which need it
    /// before anything can be resolved.
    /// </summary>
    protected LoggerFactory LoggerFactory { get; } = new();

    public virtual void Load(IContainerBuilder builder)
    {
        builder.Register<ILoggerFactory>(LoggerFactory);
        builder.Register(Config.BinaryContentCreator ?? new OctetStreamBinaryContentCreator());
        builder.Register(container => new AuthenticatedEventStreamApi(Config.BaseUrl, container.Resolve<IHttpBinaryContentCreator>(),
            Config.AuthHttpService, Config.DtoFormatter, Config.RequestIdHeaderName, Config.AuthApiPath), Lifetime.Singleton);
        builder.Register(container => new NonAuthenticatedEventStreamApi(Config.BaseUrl, container.Resolve<IHttpBinaryContentCreator>(),
            Config.HttpService, Config.DtoFormatter, Config.RequestIdHeaderName, Config.NonAuthApiPath), Lifetime.Singleton);
        // If the host supplies a sender, this module doesn't ask for the two APIs, and the HTTP
        // settings go unused.
        builder.Register(container => Config.EventSender ?? new HttpEventSender(
            container.Resolve<AuthenticatedEventStreamApi>(), container.Resolve<NonAuthenticatedEventStreamApi>()), Lifetime.Singleton);
        builder.Register<IUserIdProvider>(new UserIdProvider(Config.UserIdSource));
        builder.Register<IAuthorizedFlagProvider>(new AuthorizedFlagProvider(Config.AuthorizedFlagSource));
        // The built-in storage, the stream observer and the state observers of the derived modules
        // all get this one instance, which is how they are connected.
        builder.Register<IEventStorageObserver>(new EventStorageObserver());
        // The size limits, the file system and the cleanup parameters are read only for the
        // built-in storage. A storage supplied by the host has to apply its own.
        builder.Register(container => Config.EventStorage ?? new UserEventStorage(Config.StorageBaseDir,
            Config.CumulativeStorageFileSizeLimitInBytes, Config.StorageSizeLimitInBytes, Config.EventSizeLimitInBytes,
            Config.FileSystem ?? new NetFrameworkFileSystem(), Config.DtoFormatter, container.Resolve<IEventStorageObserver>(),
            container.Resolve<IInternalEventStateTracker>(), LoggerFactory,
            Config.EventStorageCleanupParams ?? new EventStorageCleanupParams()), Lifetime.Singleton);
        // The null version lets the streams call the tracker for each event without checking
        // whether tracking is enabled.
        builder.Register<IInternalEventStateTracker>(_ => Config.EnableEventStateTracking
            ? new InternalEventStateTracker()
            : new NullInternalEventStateTracker(), Lifetime.Singleton);
        builder.Register<IBrokenBatchHandler>(_ => new BrokenBatchHandler(
            Config.EnableBrokenBatchesHandling, Config.BrokenBatchErrorCodes, Config.BrokenBatchSendRetries), Lifetime.Singleton);
        // A batch sender supplied by the host gets neither the broken batch handler nor
        // ProcessLastBatchSentFlag.
        builder.Register(container => Config.BatchSender ?? new BatchSender(container.Resolve<IUserEventStorage>(),
            container.Resolve<IJornEventSender>(), container.Resolve<IUserIdProvider>(), container.Resolve<IAuthorizedFlagProvider>(),
            container.Resolve<IInternalEventStateTracker>(), container.Resolve<IBrokenBatchHandler>(), LoggerFactory,
            Config.ProcessLastBatchSentFlag), Lifetime.Singleton);
        builder.Register<IObjectEventStream>(container => new ObjectEventStream(container.Resolve<IUserEventStorage>(),
            container.Resolve<IBatchSender>(), container.Resolve<IInternalEventStateTracker>(), Config.BatchSenderWakeupPeriod,
            LoggerFactory, PlatformThreading.CreateTimer), Lifetime.Singleton);
        builder.Register<IJornEventStreamObserver>(container => new JornEventStreamObserver(container.Resolve<IBatchSender>(),
            container.Resolve<IUserEventStorage>(), container.Resolve<IUserIdProvider>(), Config.DtoFormatter,
            container.Resolve<IEventStorageObserver>(), LoggerFactory), Lifetime.Singleton);
    }

    /// <summary>
    /// Both flags are needed, because the real trackers work with a state observer built on the
    /// internal state tracker, which is the null version when state tracking is off. With only
    /// EnableEventExistenceTracking set, the result is a NullEventExistenceTracker.
    /// </summary>
    protected void RegisterExistenceTracker(IContainerBuilder builder, Func<IContainer, IEventExistenceTracker> create) =>
        builder.Register(container => Config.EnableEventExistenceTracking && Config.EnableEventStateTracking
            ? create(container)
            : new NullEventExistenceTracker(), Lifetime.Singleton);

    /// <summary>Registers the chain of processors. Those that a host may want to change at run time are also registered separately.</summary>
    protected void RegisterProcessors<T>(IContainerBuilder builder, IBlackListFilter<T> blackListFilter,
        Func<IRateLimiter<T>> createRateLimiter, IEnumerable<IEventProcessor<T>> others)
    {
        // The list gives the order of processing: black list, rate limit, then the others. Keep
        // the additions in this order.
        List<IEventProcessor<T>> processors = [];
        if (Config.BlackListEnabled)
        {
            // Registered only when enabled, so a host can't count on resolving the filter
            // otherwise.
            builder.Register(blackListFilter);
            processors.Add(blackListFilter);
        }

        if (Config.RateLimitEnabled)
        {
            // The limiter comes as a function, so that none is created when limiting is off.
            IRateLimiter<T> rateLimiter = createRateLimiter();
            builder.Register(rateLimiter);
            processors.Add(rateLimiter);
        }

        // If the others come from an iterator, it runs here, once. Later changes to its source
        // have no effect on the chain.
        processors.AddRange(others);
        builder.Register<IEventProcessor<T>>(new CompositeEventProcessor<T>(processors));
    }
}
