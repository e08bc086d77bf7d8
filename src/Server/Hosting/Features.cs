using System.Reflection;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.DependencyInjection.Extensions;

namespace Kestrane.Server;

/// <summary>
/// The server's classes. Each exists once, and gets the others that its constructor asks for; nothing has to be registered.
/// </summary>
internal sealed class Features(IServiceProvider services, IReadOnlyList<Type> classes)
{
    public IReadOnlyList<Type> Classes { get; } = classes;

    /// <summary>Adds all classes of the assemblies, but for those that are there already.</summary>
    public static void AddTo(IServiceCollection services, params Assembly[] assemblies)
    {
        Type[] classes =
        [
            .. assemblies.SelectMany(assembly => assembly.GetTypes())
                .Where(type => type is { IsClass: true, IsAbstract: false, ContainsGenericParameters: false }),
        ];
        foreach (Type type in classes)
            services.TryAddSingleton(type);
        services.AddSingleton(typeof(Every<>));
        services.Replace(ServiceDescriptor.Singleton(provider => new Features(provider, classes)));
    }

    public T Get<T>() => (T)Get(typeof(T));

    public object Get(Type type) => services.GetRequiredService(type);
}
