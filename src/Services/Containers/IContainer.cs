namespace Jorn.Containers;

/// <summary>Resolves registered types. Disposing the container also disposes its singletons and registered instances.</summary>
public interface IContainer : IDisposable
{
    object? Resolve(Type serviceType);
}

public static class ContainerExt
{
    public static T Resolve<T>(this IContainer container) => (T)container.Resolve(typeof(T))!;
}
