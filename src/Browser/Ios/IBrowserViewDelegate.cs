namespace Brumedo.Ludix.Browser.Ios;

public interface IBrowserNavigationDelegate
{
    void WebViewDidStartLoading(string urlValue);

    /// <summary>True lets the navigation proceed.</summary>
    bool WebViewDidStartNavigating(string urlValue);

    void WebViewDidReceiveWebContent(string urlValue);
    void WebViewDidFinishLoading(string urlValue);
    void WebViewDidReceiveRedirect(string urlValue);
    void WebViewDidFailLoading(string? url, int errorCode, string? errorDescription);
    void WebViewDidFailNavigation(string? url, int errorCode, string? errorDescription);
    void WebViewDidReceiveJavaScriptMessage(string jsData);
    void WebViewCookieName(string cookie);
}

public interface IBrowserDialogDelegate
{
    void OnCloseWindow();
}

public interface IJavaScriptExecutionDelegate
{
    void JavaScriptExecutionSuccess();
    void JavaScriptExecutionFailure(string? script, string? errorDescription);
}

/// <summary>Everything that the platform's web view reports.</summary>
public interface IBrowserViewDelegate : IBrowserNavigationDelegate, IBrowserDialogDelegate, IJavaScriptExecutionDelegate;
