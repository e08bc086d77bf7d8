using Jorn.Containers;

namespace Jorn.Events.Containers;

/// <summary>
/// Builds a container that hands out the <see cref="IJornEventStream"/>. Nothing runs before somebody asks for it; disposing the
/// container ends it.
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

/// <summary>The same for the <see cref="ITypedJornEventStream"/>.</summary>
public sealed class TypedJornEventStreamContainerBuilderFactory
{
    public IContainerBuilder CreateContainerBuilder(EventStreamConfig config)
    {
        ContainerBuilder builder = new();
        builder.RegisterModule(new TypedJornEventStreamModule(config));
        return builder;
    }
}
