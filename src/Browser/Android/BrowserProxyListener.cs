namespace Brumedo.Ludix.Browser.Android;

/// <summary>Receives the result of the browser's start.</summary>
public class BrowserProxyListener() : NativeProxy("com.brumedo.ludix.browser.listeners.BrowserProxyListener")
{
    private volatile bool isActivityStarted;

    public event Action? ActivityStarted;

    /// <summary>Raised with the reason as a sentence. Some platforms don't report failures.</summary>
    public event Action<string>? ActivityFailed;

    public bool IsActivityStarted => isActivityStarted;

    public override object? Invoke(string method, params object?[] arguments)
    {
        switch (method)
        {
            case "activityStarted":
                // Set before the event, so that a caller who checks the flag and then subscribes misses nothing.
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
