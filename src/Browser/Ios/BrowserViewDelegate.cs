/*
 * Translates the web view's simple calls into those of IBrowserViewDelegate. Most are forwarded
 * unchanged, while the three kinds of failure arrive as one serialized text and are unpacked into
 * separate arguments first. The delegate can be set and cleared at any point in between, and
 * reports that find none are dropped.
 */
using Jorn.Serialization;

namespace Brumedo.Ludix.Browser.Ios;

/// <summary>
/// Receives calls from the web view, each with a name and at most one text, and passes them on to a delegate. The formatter must be set
/// before the first failure is reported.
/// </summary>
public class BrowserViewDelegate
{
    /// <summary>
    /// Null until it is set and again after ClearDelegates, which is why the calls are forwarded
    /// with a null check.
    /// </summary>
    private IBrowserViewDelegate? browserViewDelegate;
    private IDtoFormatter dtoFormatter = null!;

    public void SetBrowserViewDelegate(IBrowserViewDelegate browserViewDelegate) => this.browserViewDelegate = browserViewDelegate;
    public void SetDtoFormatter(IDtoFormatter dtoFormatter) => this.dtoFormatter = dtoFormatter;
    /// <summary>
    /// Leaves the formatter in place, because the failure methods deserialize their text before
    /// they look for a delegate.
    /// </summary>
    public void ClearDelegates() => browserViewDelegate = null;

    public void WebViewDidStartLoading(string urlValue) => browserViewDelegate?.WebViewDidStartLoading(urlValue);
    /// <summary>
    /// Without a delegate the answer is true, so a missing listener doesn't block the page.
    /// </summary>
    public bool WebViewDidStartNavigating(string urlValue) => browserViewDelegate?.WebViewDidStartNavigating(urlValue) ?? true;
    public void WebViewDidReceiveWebContent(string urlValue) => browserViewDelegate?.WebViewDidReceiveWebContent(urlValue);
    public void WebViewDidFinishLoading(string urlValue) => browserViewDelegate?.WebViewDidFinishLoading(urlValue);
    public void WebViewDidReceiveRedirect(string urlValue) => browserViewDelegate?.WebViewDidReceiveRedirect(urlValue);
    public void WebViewDidReceiveJavaScriptMessage(string jsData) =>
        browserViewDelegate?.WebViewDidReceiveJavaScriptMessage(jsData);
    public void WebViewCookieName(string cookie) => browserViewDelegate?.WebViewCookieName(cookie);
    public void JavaScriptExecutionSuccess() => browserViewDelegate?.JavaScriptExecutionSuccess();
    public void OnCloseWindow() => browserViewDelegate?.OnCloseWindow();

    public void WebViewDidFailLoading(string json)
    {
        // The address, code and description share one text, since the call can carry only one.
        var failure = dtoFormatter.Deserialize<NavigationFailureDto>(json);
        browserViewDelegate?.WebViewDidFailLoading(failure.url, failure.errorCode, failure.errorDescription);
    }

    public void WebViewDidFailNavigation(string json)
    {
        var failure = dtoFormatter.Deserialize<NavigationFailureDto>(json);
        browserViewDelegate?.WebViewDidFailNavigation(failure.url, failure.errorCode, failure.errorDescription);
    }

    /// <summary>
    /// Uses another type than the navigation failures, because a script's failure has the script in
    /// place of an address, and no error code.
    /// </summary>
    public void JavaScriptExecutionFailure(string json)
    {
        var failure = dtoFormatter.Deserialize<JsExecutionFailureDto>(json);
        browserViewDelegate?.JavaScriptExecutionFailure(failure.script, failure.errorDescription);
    }
}
