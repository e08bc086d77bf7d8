namespace Brumedo.Ludix.Browser.Android;

/// <summary>Hears whether the browser has come up.</summary>
public class BrowserProxyListener() : NativeProxy("com.brumedo.ludix.browser.listeners.BrowserProxyListener")
{
    private volatile bool isActivityStarted;

    public event Action? ActivityStarted;

    /// <summary>With the reason, in a sentence. Not every platform tells.</summary>
    public event Action<string>? ActivityFailed;

    public bool IsActivityStarted => isActivityStarted;

    public override object? Invoke(string method, params object?[] arguments)
    {
        switch (method)
        {
            case "activityStarted":
                // First, so that whoever looks at it before listening misses nothing.
                isActivityStarted = true;
                ActivityStarted?.Invoke();
                return null;
            case "activityFailed":
                ActivityFailed?.Invoke((string)arguments[0]!);
                return null;
            default:
                throw Unknown(method);
        }
    }
}
