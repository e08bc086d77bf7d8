/*
 * Plays the Android side of the browser for the tests, with one nested class, Named, in the role
 * of all native classes and objects. A call on a Named stores any listeners among its arguments,
 * writes itself to Calls as text, and returns what Answers or a fixed default gives. Report goes
 * the other way and invokes a stored listener, which must have been passed in an earlier call.
 */
using System.Globalization;
using Brumedo.Ludix.Browser.Android;

namespace Kestrane.Services.Tests;

/// <summary>
/// Stands for a phone whose browser plugin only writes down its calls. The plugin's answers are in <see cref="Answers"/>.
/// </summary>
internal sealed class FakeBridge : INativeBridge
{
    /// <summary>
    /// The key is the last part of the interface name, such as BrowserProxyListener. A later
    /// listener with the same name replaces the earlier one.
    /// </summary>
    private readonly Dictionary<string, NativeProxy> listeners = [];

    public List<string> Calls { get; } = [];
    /// <summary>
    /// Takes full names, as FindClass compares them before it cuts off the package.
    /// </summary>
    public HashSet<string> MissingClasses { get; } = [];

    /// <summary>
    /// The key is the method's name alone, whatever object it is called on. An entry here takes
    /// precedence over the defaults in Call.
    /// </summary>
    public Dictionary<string, Func<object?>> Answers { get; } = new()
    {
        ["startBrowserActivity"] = () => true,
        ["attachToActivity"] = () => true,
    };

    public INativeObject CurrentActivity => new Named(this, "activity");

    public INativeClass? FindClass(string name) => MissingClasses.Contains(name) ? null : new Named(this, name[(name.LastIndexOf('.') + 1)..]);

    /// <summary>Reports an event as the plugin does, through the listener that has that method.</summary>
    public object? Report(string listener, string method, params object?[] arguments) => listeners[listener].Invoke(method, arguments);

    private sealed class Named(FakeBridge bridge, string name, params object?[] sides) : INativeClass
    {
        public object? Call(string method, params object?[] arguments)
        {
            // Runs the action at once on the calling thread and leaves no trace in Calls.
            if (method == "runOnUiThread")
                return ((NativeProxy)arguments[0]!).Invoke("run");
            // Reads a side by its position, also without a trace. Width is the last but one, which
            // fits both shapes: 3 in Rectangle(1, 2, 3, 4) and 540 in Size(540, 960).
            if (method.StartsWith("get", StringComparison.Ordinal) && sides.Length > 0)
                return sides[method[3..] switch { "Left" => 0, "Top" => 1, "Width" => sides.Length - 2, _ => sides.Length - 1 }];

            foreach (NativeProxy listener in arguments.OfType<NativeProxy>())
                bridge.listeners[listener.InterfaceName[(listener.InterfaceName.LastIndexOf('.') + 1)..]] = listener;

            // Written down before the answer is asked for, so a call that fails is listed too, and
            // ahead of calls that its answer causes.
            bridge.Calls.Add($"{name}.{method}({string.Join(", ", arguments.Select(Describe))})");
            if (bridge.Answers.TryGetValue(method, out Func<object?>? answer))
                return answer();

            // These values are fixed: getBounds doesn't follow an earlier setBounds.
            return method switch
            {
                "getBrowserDialog" => new Named(bridge, "dialog"),
                "getBounds" => new Named(bridge, "Rectangle", 1, 2, 3, 4),
                "getDisplaySize" => new Named(bridge, "Size", 540, 960),
                _ => null
            };
        }

        /// <summary>
        /// The arguments become the sides, so a new Rectangle shows its numbers when it is passed
        /// to a recorded call.
        /// </summary>
        public INativeObject Create(params object?[] arguments) => new Named(bridge, name, arguments);
        public object? GetField(string field) => new Named(bridge, field);

        public void Dispose()
        {
        }

        public override string ToString() => sides.Length == 0 ? name : $"{name}({string.Join(", ", sides)})";

        /// <summary>The plugin distinguishes floats from integers, so the text has to show the difference.</summary>
        private static string Describe(object? argument) => argument switch
        {
            float number => number.ToString(CultureInfo.InvariantCulture) + "f",
            string text => $"\"{text}\"",
            NativeProxy => "listener",
            _ => argument?.ToString() ?? "null"
        };
    }
}
