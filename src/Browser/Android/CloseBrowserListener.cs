using Vantry;

namespace Brumedo.Ludix.Browser.Android;

public abstract class CloseBrowserListener() : NativeProxy("com.brumedo.ludix.browser.listeners.CloseBrowserListener")
{
    public override object? Invoke(string method, params object?[] arguments)
    {
        switch (method)
        {
            case "onClosingBrowser":
                return OnClosingBrowser();
            case "onBrowserClosed":
                OnBrowserClosed();
                return null;
            default:
                throw Unknown(method);
        }
    }

    /// <summary>Returns whether the browser may close.</summary>
    protected virtual bool OnClosingBrowser() => true;

    protected virtual void OnBrowserClosed()
    {
    }
}

public class AndroidCloseBrowserListener(Action<ClosingEventArgs> onClosingAction, Action? onClosedAction) : CloseBrowserListener
{
    private static readonly Logger log = LogManager.Default.GetLogger(nameof(AndroidCloseBrowserListener));

    protected override bool OnClosingBrowser()
    {
        ClosingEventArgs closing = new();
        try
        {
            onClosingAction(closing);
        }
        catch (Exception error)
        {
            log.Error("Error during OnClosingBrowser execution", error);
        }

        return !closing.IsClosingPrevented;
    }

    protected override void OnBrowserClosed() => onClosedAction?.Invoke();
}
