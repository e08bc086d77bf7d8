namespace Jorn.Containers;

/// <summary>Registers types for a container. A later registration of a contract replaces the earlier one.</summary>
public interface IContainerBuilder
{
    void Register(Type contract, object? instance);
    void Register<T>(Type contract, Func<IContainer, T> builder, Lifetime lifetime);

    /// <summary>Wraps the resolved object of the contract. The decorator that was registered first is the innermost.</summary>
    void RegisterDecorator<T>(Func<IContainer, T, T> decorator);
    void RegisterModule(IModule module);
    void RegisterBuildCallback(Action<IContainer> callback);
    IContainer Build();
}

public static class ContainerBuilderExt
{
    public static void Register<T>(this IContainerBuilder builder, T instance) => builder.Register(typeof(T), instance);
    public static void Register(this IContainerBuilder builder, object instance) =>
        builder.Register(instance.GetType(), instance);

    public static void Register<T>(this IContainerBuilder builder, Func<IContainer, T> create, Lifetime lifetime) =>
        builder.Register(typeof(T), create, lifetime);
}
