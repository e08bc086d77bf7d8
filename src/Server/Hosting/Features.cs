using System.Reflection;
using Microsoft.Extensions.DependencyInjection;

namespace Kestrane.Server;

/// <summary>
/// Builds the server's classes. Each exists once, and gets the others that its constructor asks for; nothing has to be
/// registered.
/// </summary>
internal sealed class Features
{
    private readonly Lock gate = new();
    private readonly Dictionary<Type, object?> built = [];
    private readonly IServiceProvider platform;
    private readonly Assembly[] assemblies;

    /// <summary>The platform supplies what isn't a class of the assemblies, such as loggers.</summary>
    public Features(IServiceProvider platform, params Assembly[] assemblies)
    {
        this.platform = platform;
        this.assemblies = assemblies;
        Classes = [.. assemblies.SelectMany(assembly => assembly.GetTypes()).Where(type => type is { IsClass: true, IsAbstract: false })];
        Add(this);
    }

    public IReadOnlyList<Type> Classes { get; }

    public void Add<T>(T instance) where T : class => built.Add(typeof(T), instance);

    public T Get<T>() => (T)Get(typeof(T));

    /// <summary>One of each class that can be used as T.</summary>
    public T[] All<T>() => [.. Classes.Where(type => type.IsAssignableTo(typeof(T))).Select(type => (T)Get(type))];

    public object Get(Type type)
    {
        lock (gate)
            return Find(type);
    }

    private object Build(Type type)
    {
        ConstructorInfo constructor = type.GetConstructors(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).Single();
        object[] arguments = [.. constructor.GetParameters().Select(parameter => Find(parameter.ParameterType))];
        return constructor.Invoke(BindingFlags.DoNotWrapExceptions, null, arguments, null);
    }

    private object Find(Type type)
    {
        if (built.TryGetValue(type, out object? instance))
            return instance ?? throw new InvalidOperationException($"{type.Name} needs itself to be built");
        if (!assemblies.Contains(type.Assembly))
            return platform.GetRequiredService(type);

        built.Add(type, null);
        try
        {
            return built[type] = Build(type);
        }
        catch
        {
            // The next one who asks should hear the reason too.
            built.Remove(type);
            throw;
        }
    }
}
