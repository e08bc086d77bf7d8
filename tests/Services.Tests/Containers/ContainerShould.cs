/*
 * Checks the dependency container: how often factories run, how decorators wrap a service, what
 * gets disposed, and how an unknown type is reported. Each test registers services with a
 * ContainerBuilder, builds the container and then resolves from it.
 */
using Jorn.Containers;

namespace Kestrane.Services.Tests;

public class ContainerShould
{
    [Theory]
    [InlineData(Lifetime.Singleton, 1)]
    [InlineData(Lifetime.Transient, 2)]
    public void CreateAndDecorateServices(Lifetime lifetime, int made)
    {
        int count = 0;
        ContainerBuilder builder = new();
        // Each run of the factory gives the next number, so the text shows which instance was
        // resolved: a singleton stays 1, a transient service becomes 2.
        builder.Register(_ => $"{++count}", lifetime);
        builder.RegisterDecorator<string>((_, text) => $"({text})");
        // Decorators apply in the order of registration, the last one outermost: 1, (1), [(1)].
        builder.RegisterDecorator<string>((_, text) => $"[{text}]");
        using IContainer container = builder.Build();

        Assert.Equal("[(1)]", container.Resolve<string>());
        Assert.Equal($"[({made})]", container.Resolve<string>());
        Assert.Equal(made, count);
    }

    [Fact]
    public void DisposeTheServicesThatItHasCreated()
    {
        List<string> disposed = [];
        ContainerBuilder builder = new();
        // Registered under the same type as the next one, yet the container must still dispose it.
        builder.Register(new Resource("replaced", disposed));
        builder.Register(new Resource("instance", disposed));
        builder.Register<IDisposable>(_ => new Resource("singleton", disposed), Lifetime.Singleton);
        // Throws if it is ever run, which proves that neither Build nor Dispose creates a
        // singleton that nobody resolved.
        builder.Register<IComparable>(_ => throw new InvalidOperationException("Nobody asked."), Lifetime.Singleton);
        IContainer container = builder.Build();
        container.Resolve<IDisposable>();
        container.Dispose();
        // A second Dispose must not dispose anything again, or names would appear twice in the
        // list.
        container.Dispose();
        // Sorted, so the test doesn't depend on the order of disposal.
        Assert.Equal(["instance", "replaced", "singleton"], disposed.Order());
    }

    [Fact]
    public void NameAnUnknownService()
    {
        using IContainer container = new ContainerBuilder().Build();
        Assert.Equal("Cannot resolve instance of type: System.Uri",
            Assert.Throws<InvalidOperationException>(() => container.Resolve<Uri>()).Message);
    }

    private sealed class Resource(string name, List<string> disposed) : IDisposable
    {
        public void Dispose() => disposed.Add(name);
    }
}
