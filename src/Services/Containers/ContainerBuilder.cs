namespace Jorn.Containers;

public sealed class ContainerBuilder : IContainerBuilder
{
    private readonly Container container = new();
    private readonly List<(Type Contract, Func<object?, object?> Decorate)> typeDecorators = [];
    private Action<IContainer>? buildCallback;

    public void Register(Type contract, object? instance)
    {
        container.SetResolver(contract, new InstanceTypeResolver(instance));
        container.Track(instance);
    }

    public void Register<T>(Type contract, Func<IContainer, T> builder, Lifetime lifetime)
    {
        object? Create() => builder(container);
        container.SetResolver(contract, lifetime == Lifetime.Singleton
            ? new SingletonTypeResolver(Create, container.Track)
            : new TransientTypeResolver(Create));
    }

    public void RegisterDecorator<T>(Func<IContainer, T, T> decorator) =>
        typeDecorators.Add((typeof(T), instance => decorator(container, (T)instance!)));

    public void RegisterModule(IModule module) => module.Load(this);
    public void RegisterBuildCallback(Action<IContainer> callback) => buildCallback += callback;

    public IContainer Build()
    {
        foreach ((Type contract, Func<object?, object?> decorate) in typeDecorators)
        {
            ITypeResolver decorated = container.GetResolver(contract);
            object? Create() => decorate(decorated.Resolve());
            container.SetResolver(contract, decorated.Lifetime == Lifetime.Singleton
                ? new SingletonTypeResolver(Create)
                : new TransientTypeResolver(Create));
        }

        buildCallback?.Invoke(container);
        return container;
    }
}
