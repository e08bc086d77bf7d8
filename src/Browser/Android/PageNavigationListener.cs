using Vantry;

namespace Brumedo.Ludix.Browser.Android;

public abstract class PageNavigationListener() : NativeProxy("com.brumedo.ludix.browser.listeners.PageNavigationListener")
{
    public override object? Invoke(string method, params object?[] arguments)
    {
        switch (method)
        {
            case "onPageNavigationStarted":
                return OnPageNavigationStarted((string?)arguments[0]);
            case "onPageNavigationSuccess":
                OnPageNavigationSuccess((string?)arguments[0]);
                return null;
            case "onPageNavigationFailed":
                OnPageNavigationFailed((string?)arguments[0], (int)arguments[1]!, (string?)arguments[2]);
                return null;
            default:
                throw Unknown(method);
        }
    }

    /// <summary>Returns whether the navigation may continue.</summary>
    protected virtual bool OnPageNavigationStarted(string? url) => true;

    protected virtual void OnPageNavigationSuccess(string? url)
    {
    }

    protected virtual void OnPageNavigationFailed(string? url, int errorCode, string? description)
    {
    }
}

public class AndroidPageNavigationListener(
    Action<NavigationEventArgs> onPageNavigationStarted, Action<NavigationFailedEventArgs> onPageNavigationFailed,
    Action<string?> onPageNavigationSuccess) : PageNavigationListener
{
    private static readonly Logger log = LogManager.Default.GetLogger(nameof(AndroidPageNavigationListener));

    protected override bool OnPageNavigationStarted(string? url)
    {
        NavigationEventArgs navigation = new(url);
        try
        {
            onPageNavigationStarted(navigation);
        }
        catch (Exception error)
        {
            log.Error("Error during OnPageNavigationStarted execution", error);
        }

        return !navigation.IsNavigationPrevented;
    }

    protected override void OnPageNavigationSuccess(string? url) => onPageNavigationSuccess(url);
    protected override void OnPageNavigationFailed(string? url, int errorCode, string? description) =>
        onPageNavigationFailed(new NavigationFailedEventArgs(url, errorCode, description));
}
