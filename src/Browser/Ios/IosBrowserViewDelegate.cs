using Vantry;

namespace Brumedo.Ludix.Browser.Ios;

/// <summary>Logs the reports of the web view, and raises them as events.</summary>
public class IosBrowserViewDelegate : IBrowserViewDelegate
{
    private static readonly Logger LOG = LogManager.Default.GetLogger(nameof(IosBrowserViewDelegate));

    public event Action<string>? Navigated;
    public event Action<string>? StartLoading;
    public event Action<NavigationEventArgs>? Navigating;
    public event Action<NavigationFailedEventArgs>? NavigationFailed;
    public event Action? FireOnClose;
    public event Action? JsExecutionSuccess;

    /// <summary>Raised with the script and the error.</summary>
    public event Action<string?, string?>? JsExecutionFailure;

    public event Action<string>? ReceiveJavaScriptMessage;

    public void WebViewDidStartLoading(string url)
    {
        LOG.Info($"WebViewDidStartLoading - {url}");
        StartLoading?.Invoke(url);
    }

    public bool WebViewDidStartNavigating(string urlValue)
    {
        LOG.Info($"WebViewDidStartNavigating - {urlValue}");
        NavigationEventArgs navigation = new(urlValue);
        try
        {
            Navigating?.Invoke(navigation);
        }
        catch (Exception error)
        {
            LOG.Error("Handling of the Navigating event failed", error);
        }

        return !navigation.IsNavigationPrevented;
    }

    public void WebViewDidReceiveWebContent(string url) => LOG.Info($"WebViewDidReceiveWebContent - {url}");

    public void WebViewDidFinishLoading(string url)
    {
        LOG.Info($"WebViewDidFinishLoading - {url}");
        Navigated?.Invoke(url);
    }

    public void WebViewDidReceiveRedirect(string url) => LOG.Info($"WebViewDidReceiveRedirect - {url}");

    public void WebViewDidFailLoading(string? url, int errorCode, string? errorDescription)
    {
        LOG.Info($"WebViewDidFailLoading - {url} - {errorCode} - {errorDescription}");
        NavigationFailed?.Invoke(new NavigationFailedEventArgs(url, errorCode, errorDescription));
    }

    public void WebViewDidFailNavigation(string? url, int errorCode, string? errorDescription)
    {
        LOG.Info($"WebViewDidFailNavigation - {url} - {errorCode} - {errorDescription}");
        NavigationFailed?.Invoke(new NavigationFailedEventArgs(url, errorCode, errorDescription));
    }

    public void WebViewDidReceiveJavaScriptMessage(string jsData)
    {
        LOG.Info($"WebViewDidReceiveJavaScriptMessage - {jsData}");
        ReceiveJavaScriptMessage?.Invoke(jsData);
    }

    /// <summary>Only logs that there are cookies, because their content may be secret.</summary>
    public void WebViewCookieName(string cookie) => LOG.Info("WebViewCookieName - the page has cookies");

    public void JavaScriptExecutionSuccess()
    {
        LOG.Info("JavaScriptExecutionSuccess");
        JsExecutionSuccess?.Invoke();
    }

    /// <summary>Reports a failed script. The script isn't logged, because it may contain the player's tokens.</summary>
    public void JavaScriptExecutionFailure(string? script, string? errorDescription)
    {
        LOG.Info($"JavaScriptExecutionFailure - {errorDescription}");
        JsExecutionFailure?.Invoke(script, errorDescription);
    }

    public void OnCloseWindow()
    {
        LOG.Info("OnCloseWindow");
        FireOnClose?.Invoke();
    }
}
