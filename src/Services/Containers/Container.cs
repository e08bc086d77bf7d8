namespace Jorn.Containers;

internal sealed class Container : IContainer
{
    private readonly Dictionary<Type, ITypeResolver> typeResolvers = [];
    private readonly HashSet<IDisposable> disposableInstances = new(ReferenceEqualityComparer.Instance);

    public object? Resolve(Type serviceType) => GetResolver(serviceType).Resolve();

    public ITypeResolver GetResolver(Type contract) => typeResolvers.GetValueOrDefault(contract) ??
        throw new InvalidOperationException($"Cannot resolve instance of type: {contract.FullName}");

    public void SetResolver(Type contract, ITypeResolver resolver) => typeResolvers[contract] = resolver;

    /// <summary>Disposes the instance together with the container, if it is disposable.</summary>
    public void Track(object? instance)
    {
        if (instance is IDisposable disposable)
            disposableInstances.Add(disposable);
    }

    public void Dispose()
    {
        foreach (IDisposable instance in disposableInstances)
            instance.Dispose();
        disposableInstances.Clear();
    }
}
