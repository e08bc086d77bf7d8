namespace Jorn.Containers;

/// <summary>Returns the object of a registration.</summary>
internal interface ITypeResolver
{
    Lifetime Lifetime { get; }
    object? Resolve();
}

internal sealed class InstanceTypeResolver(object? instance) : ITypeResolver
{
    public Lifetime Lifetime => Lifetime.Singleton;
    public object? Resolve() => instance;
}

internal sealed class SingletonTypeResolver(Func<object?> builder, Action<object?>? createCallback = null) : ITypeResolver
{
    private object? instance;

    public Lifetime Lifetime => Lifetime.Singleton;

    public object? Resolve()
    {
        if (instance is null)
        {
            instance = builder();
            createCallback?.Invoke(instance);
        }
        return instance;
    }
}

internal sealed class TransientTypeResolver(Func<object?> builder) : ITypeResolver
{
    public Lifetime Lifetime => Lifetime.Transient;
    public object? Resolve() => builder();
}
