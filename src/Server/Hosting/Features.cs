using System.Reflection;

namespace Kestrane.Server;

/// <summary>
/// Builds the server's classes. Each exists once, and gets the others that its constructor asks for; nothing has to be
/// registered.
/// </summary>
internal sealed class Features
{
    private readonly Dictionary<Type, object?> built = [];

    public Features(params ReadOnlySpan<object> given)
    {
        foreach (object instance in given)
            Add(instance.GetType(), instance);
    }

    public void Add(Type type, object instance) => built.Add(type, instance);

    public T Get<T>() => (T)Get(typeof(T));

    /// <summary>One of each class in the server that can be used as T.</summary>
    public T[] All<T>() =>
    [
        .. typeof(Features).Assembly.GetTypes()
            .Where(type => type is { IsClass: true, IsAbstract: false } && type.IsAssignableTo(typeof(T)))
            .Select(type => (T)Get(type)),
    ];

    public object Get(Type type)
    {
        if (built.TryGetValue(type, out object? instance))
            return instance ?? throw new InvalidOperationException($"{type.Name} needs itself to be built");
        if (!type.IsClass || type.IsAbstract || type.Assembly != typeof(Features).Assembly)
            throw new InvalidOperationException($"Nothing supplies {type.Name}");

        built.Add(type, null);
        ConstructorInfo constructor = type.GetConstructors(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).Single();
        object[] arguments = [.. constructor.GetParameters().Select(parameter => Get(parameter.ParameterType))];
        built[type] = instance = constructor.Invoke(BindingFlags.DoNotWrapExceptions, null, arguments, null);
        return instance;
    }
}
