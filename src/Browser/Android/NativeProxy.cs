namespace Brumedo.Ludix.Browser.Android;

/// <summary>Implements an interface of the platform. The platform calls its methods by their names.</summary>
public abstract class NativeProxy(string interfaceName)
{
    public string InterfaceName { get; } = interfaceName;

    /// <summary>Called by the platform, on any thread.</summary>
    public abstract object? Invoke(string method, params object?[] arguments);

    protected InvalidOperationException Unknown(string method) => new($"{InterfaceName} has no method {method}.");
}

/// <summary>An action that runs on a thread of the platform.</summary>
public sealed class NativeRunnable(Action action) : NativeProxy("java.lang.Runnable")
{
    public override object? Invoke(string method, params object?[] arguments)
    {
        action();
        return null;
    }
}

/// <summary>An object without methods that can be passed to pages.</summary>
public class JavaObject() : NativeProxy("java.lang.Object")
{
    public override object? Invoke(string method, params object?[] arguments) => throw Unknown(method);
}
