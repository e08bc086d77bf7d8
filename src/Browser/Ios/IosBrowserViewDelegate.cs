/*
 * Writes a log line for each report of the web view, and turns most of them into events. The
 * handlers run synchronously, so a report returns only when they are done. Starting a navigation
 * is special: its handlers share one arguments object, through which any of them can stop it, and
 * the result goes back to the web view. Received content, redirects and cookies are only logged.
 */
using Vantry;

namespace Brumedo.Ludix.Browser.Ios;

/// <summary>Logs the reports of the web view, and raises them as events.</summary>
public class IosBrowserViewDelegate : IBrowserViewDelegate
{
    private static readonly Logger log = LogManager.Default.GetLogger(nameof(IosBrowserViewDelegate));

    /// <summary>
    /// Raised when loading has finished, and not already when the first content arrives.
    /// </summary>
    public event Action<string>? Navigated;
    public event Action<string>? StartLoading;
    public event Action<NavigationEventArgs>? Navigating;
    /// <summary>
    /// Raised for failures of loading and of navigation alike. The arguments don't tell which of
    /// the two it was, only the log does.
    /// </summary>
    public event Action<NavigationFailedEventArgs>? NavigationFailed;
    public event Action? FireOnClose;
    public event Action? JsExecutionSuccess;

    /// <summary>Raised with the script and the error.</summary>
    public event Action<string?, string?>? JsExecutionFailure;

    public event Action<string>? ReceiveJavaScriptMessage;

    public void WebViewDidStartLoading(string url)
    {
        // Logged before the event, so that the report is on record even if a handler throws.
        log.Info($"WebViewDidStartLoading - {url}");
        StartLoading?.Invoke(url);
    }

    public bool WebViewDidStartNavigating(string urlValue)
    {
        log.Info($"WebViewDidStartNavigating - {urlValue}");
        // Starts as allowed. All handlers get this same object, so one call of PreventNavigation
        // is enough.
        NavigationEventArgs navigation = new(urlValue);
        // The web view needs an answer, so a handler's exception must not leave this method. It
        // ends the round of handlers, but a decision made before it still counts: if the first
        // handler prevents the navigation and the second throws, the result is false.
        try
        {
            Navigating?.Invoke(navigation);
        }
        catch (Exception error)
        {
            log.Error("Handling of the Navigating event failed", error);
        }

        // The flag is inverted, because the web view asks whether it may continue. Without
        // handlers the flag stays false, and the answer is true.
        return !navigation.IsNavigationPrevented;
    }

    public void WebViewDidReceiveWebContent(string url) => log.Info($"WebViewDidReceiveWebContent - {url}");

    public void WebViewDidFinishLoading(string url)
    {
        log.Info($"WebViewDidFinishLoading - {url}");
        Navigated?.Invoke(url);
    }

    public void WebViewDidReceiveRedirect(string url) => log.Info($"WebViewDidReceiveRedirect - {url}");

    public void WebViewDidFailLoading(string? url, int errorCode, string? errorDescription)
    {
        log.Info($"WebViewDidFailLoading - {url} - {errorCode} - {errorDescription}");
        NavigationFailed?.Invoke(new NavigationFailedEventArgs(url, errorCode, errorDescription));
    }

    public void WebViewDidFailNavigation(string? url, int errorCode, string? errorDescription)
    {
        log.Info($"WebViewDidFailNavigation - {url} - {errorCode} - {errorDescription}");
        // Shares its event with WebViewDidFailLoading, so subscribers need only one handler for
        // both.
        NavigationFailed?.Invoke(new NavigationFailedEventArgs(url, errorCode, errorDescription));
    }

    public void WebViewDidReceiveJavaScriptMessage(string jsData)
    {
        log.Info($"WebViewDidReceiveJavaScriptMessage - {jsData}");
        ReceiveJavaScriptMessage?.Invoke(jsData);
    }

    /// <summary>Only logs that there are cookies, because their content may be secret.</summary>
    public void WebViewCookieName(string cookie) => log.Info("WebViewCookieName - the page has cookies");

    public void JavaScriptExecutionSuccess()
    {
        log.Info("JavaScriptExecutionSuccess");
        JsExecutionSuccess?.Invoke();
    }

    /// <summary>Reports a failed script. The script isn't logged, because it may contain the player's tokens.</summary>
    public void JavaScriptExecutionFailure(string? script, string? errorDescription)
    {
        log.Info($"JavaScriptExecutionFailure - {errorDescription}");
        // Subscribers do get the script, so they have to keep it out of their own logs.
        JsExecutionFailure?.Invoke(script, errorDescription);
    }

    public void OnCloseWindow()
    {
        log.Info("OnCloseWindow");
        FireOnClose?.Invoke();
    }
}
