/*
 * Turns delegates into an object with the INativeClass interface, so that desktop code can stand
 * where callers expect a native class or object.
 */
using Brumedo.Ludix.Browser.Android;

namespace Brumedo.Ludix.Browser.Desktop;

/// <summary>A class or an object whose methods are called by name.</summary>
internal sealed class NativeCalls(
    Func<string, object?[], object?> call, Func<object?[], INativeObject>? create = null, Func<string, object?>? getField = null)
    : INativeClass
{
    /// <summary>
    /// Fits the call parameter, for a class that has no methods to call.
    /// </summary>
    public static object? None(string method, object?[] arguments) => throw Unknown(method);
    public static InvalidOperationException Unknown(string method) => new($"There is no method {method}.");

    public object? Call(string method, params object?[] arguments) => call(method, arguments);
    /// <summary>
    /// Throws if there is no create delegate, and also if it returns null.
    /// </summary>
    public INativeObject Create(params object?[] arguments) => create?.Invoke(arguments) ?? throw Unknown("new");
    /// <summary>
    /// Unlike the other two, a missing delegate gives null and no exception.
    /// </summary>
    public object? GetField(string name) => getField?.Invoke(name);

    public void Dispose()
    {
        // There is nothing to release.
    }
}
