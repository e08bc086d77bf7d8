/*
 * Divides the web view's reports into navigation, window and script, and joins them again in
 * IBrowserViewDelegate. BrowserViewDelegate makes the calls and IosBrowserViewDelegate receives
 * them. Only WebViewDidStartNavigating expects an answer.
 */
namespace Brumedo.Ludix.Browser.Ios;

public interface IBrowserNavigationDelegate
{
    void WebViewDidStartLoading(string urlValue);

    /// <summary>Returns whether the navigation may continue.</summary>
    bool WebViewDidStartNavigating(string urlValue);

    void WebViewDidReceiveWebContent(string urlValue);
    void WebViewDidFinishLoading(string urlValue);
    void WebViewDidReceiveRedirect(string urlValue);
    /// <summary>
    /// The address and description may be null, as they come from fields that a report can leave
    /// unset.
    /// </summary>
    void WebViewDidFailLoading(string? url, int errorCode, string? errorDescription);
    void WebViewDidFailNavigation(string? url, int errorCode, string? errorDescription);
    void WebViewDidReceiveJavaScriptMessage(string jsData);
    /// <summary>
    /// The text may be secret, so an implementation shouldn't log it.
    /// </summary>
    void WebViewCookieName(string cookie);
}

public interface IBrowserDialogDelegate
{
    void OnCloseWindow();
}

public interface IJavaScriptExecutionDelegate
{
    /// <summary>
    /// Doesn't say which script succeeded.
    /// </summary>
    void JavaScriptExecutionSuccess();
    void JavaScriptExecutionFailure(string? script, string? errorDescription);
}

/// <summary>Receives all reports of the platform's web view.</summary>
public interface IBrowserViewDelegate : IBrowserNavigationDelegate, IBrowserDialogDelegate, IJavaScriptExecutionDelegate;
