namespace Brumedo.Ludix.Browser.Android;

/// <summary>Implements an interface of the platform, whose methods are called by their names.</summary>
public abstract class NativeProxy(string interfaceName)
{
    public string InterfaceName { get; } = interfaceName;

    /// <summary>Called by the platform, on any thread.</summary>
    public abstract object? Invoke(string method, params object?[] arguments);

    protected InvalidOperationException Unknown(string method) => new($"{InterfaceName} has no method {method}.");
}

/// <summary>Something to be run on a thread of the platform.</summary>
public sealed class NativeRunnable(Action action) : NativeProxy("java.lang.Runnable")
{
    public override object? Invoke(string method, params object?[] arguments)
    {
        action();
        return null;
    }
}

/// <summary>An object that pages may know, and that can do nothing.</summary>
public class JavaObject() : NativeProxy("java.lang.Object")
{
    public override object? Invoke(string method, params object?[] arguments) => throw Unknown(method);
}
