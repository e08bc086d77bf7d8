namespace Brumedo.Ludix.Browser.Android;

/// <summary>
/// Reaches the platform's own classes by their names. Texts, whole numbers, floats and booleans go as they are; where a class
/// expects something that it can call back, it gets a <see cref="NativeProxy"/>.
/// </summary>
public interface INativeBridge
{
    INativeObject CurrentActivity { get; }

    /// <summary>Null when the platform has no class or interface of that name.</summary>
    INativeClass? FindClass(string name);
}

public interface INativeObject : IDisposable
{
    object? Call(string method, params object?[] arguments);
}

/// <summary>Calls go to its static methods.</summary>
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
