using System.Reflection;
using System.Runtime.CompilerServices;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.DependencyInjection.Extensions;

namespace Kestrane.Server;

/// <summary>
/// Creates the server's classes. Each has one instance, whose constructor gets the others that it asks for; nothing has to be registered.
/// </summary>
internal sealed class Features(IServiceProvider services, IReadOnlyList<Type> classes)
{
    public IReadOnlyList<Type> Classes { get; } = classes;

    /// <summary>Adds all classes of the assemblies, except those that are registered already.</summary>
    public static void AddTo(IServiceCollection services, params Assembly[] assemblies)
    {
        Type[] classes = [.. assemblies.SelectMany(assembly => assembly.GetTypes()).Where(IsFeature)];
        foreach (Type type in classes)
            services.TryAddSingleton(type);
        services.AddSingleton(typeof(Every<>));
        services.Replace(ServiceDescriptor.Singleton(provider => new Features(provider, classes)));
    }

    public T Get<T>() => (T)Get(typeof(T));

    public object Get(Type type) => services.GetRequiredService(type);

    /// <summary>Records hold data. An empty one in a constructor would hide that something is missing.</summary>
    private static bool IsFeature(Type type) =>
        type is { IsClass: true, IsAbstract: false, ContainsGenericParameters: false } && type.GetMethod("<Clone>$") == null
            && !type.IsDefined(typeof(CompilerGeneratedAttribute), inherit: false);
}
