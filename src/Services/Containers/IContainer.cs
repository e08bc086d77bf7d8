namespace Jorn.Containers;

/// <summary>Hands out what was registered, and disposes the singletons and instances with itself.</summary>
public interface IContainer : IDisposable
{
    object? Resolve(Type serviceType);
}

public static class ContainerExt
{
    public static T Resolve<T>(this IContainer container) => (T)container.Resolve(typeof(T))!;
}
