using Jorn.Containers;

namespace Jorn.Events.Containers;

/// <summary>
/// Builds a container for the <see cref="IJornEventStream"/>. Nothing runs until the stream is resolved; disposing the container ends it.
/// </summary>
public sealed class JornEventStreamContainerBuilderFactory
{
    public IContainerBuilder CreateContainerBuilder(EventStreamConfig config)
    {
        ContainerBuilder builder = new();
        builder.RegisterModule(new JornEventStreamModule(config));
        return builder;
    }
}

/// <summary>Builds a container for the <see cref="ITypedJornEventStream"/>.</summary>
public sealed class TypedJornEventStreamContainerBuilderFactory
{
    public IContainerBuilder CreateContainerBuilder(EventStreamConfig config)
    {
        ContainerBuilder builder = new();
        builder.RegisterModule(new TypedJornEventStreamModule(config));
        return builder;
    }
}
