namespace Brumedo.Ludix.Browser.Android;

/// <summary>
/// Calls the platform's classes by their names. Strings, integers, floats and booleans are passed as they are. For a callback interface, pass
/// a <see cref="NativeProxy"/>.
/// </summary>
public interface INativeBridge
{
    INativeObject CurrentActivity { get; }

    /// <summary>Returns the class or interface; null if the platform has none of that name.</summary>
    INativeClass? FindClass(string name);
}

public interface INativeObject : IDisposable
{
    object? Call(string method, params object?[] arguments);
}

/// <summary>A class of the platform. Calls go to its static methods.</summary>
public interface INativeClass : INativeObject
{
    INativeObject Create(params object?[] arguments);
    object? GetField(string name);
}

public static class NativeBridgeExtensions
{
    public static INativeClass GetClass(this INativeBridge bridge, string name) =>
        bridge.FindClass(name) ?? throw new BrowserInitializationException($"{name} class not found.");
}
