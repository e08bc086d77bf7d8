namespace Brumedo.Ludix.Browser.Android;

/// <summary>The platform's dialog. Its methods run on the platform's UI thread, in the order of the calls.</summary>
public sealed class AndroidDialog(INativeObject currentActivityObject, INativeClass browserActivityClass) : IDisposable
{
    private readonly INativeObject browserDialogObject = (INativeObject)browserActivityClass.Call("getBrowserDialog")!;

    public void InitializeBrowserDialog() => RunOnUiThread("initializeBrowserDialog");
    public void SetTextZoom(int zoom) => RunOnUiThread("setTextZoom", zoom);
    public void SetPageNavigationListener(PageNavigationListener listener) => RunOnUiThread("setPageNavigationListener", listener);
    public void SetCloseBrowserListener(CloseBrowserListener listener) => RunOnUiThread("setCloseBrowserListener", listener);
    public void SetJsObjectFrameListener(JsObjectFrameListener listener) => RunOnUiThread("setJsObjectFrameListener", listener);
    public void OpenUrl(string url) => RunOnUiThread("openUrl", url);
    public void SetDim(float dim) => RunOnUiThread("setDim", dim);
    public void SetActivationBackgroundColor(string? backgroundColorHex) =>
        RunOnUiThread("setActivationBackgroundColor", backgroundColorHex);
    public void SetOrientation(int orientation) => RunOnUiThread("setOrientation", orientation);
    public void SetBounds(AndroidRectangle bounds) => RunOnUiThread("setBounds", bounds.GetJavaObject());
    public void ShowBrowser() => RunOnUiThread("showBrowser");
    public void CloseBrowser() => RunOnUiThread("closeBrowser");
    public void ShowCloseButton() => RunOnUiThread("showCloseButton");
    public void HideCloseButton() => RunOnUiThread("hideCloseButton");
    public void ClearRamCache() => RunOnUiThread("clearRamCache");
    public void ClearAllCache() => RunOnUiThread("clearAllCache");
    public void ExecuteJavaScript(string javaScriptCode, JavaScriptExecutionListener executionListener) =>
        RunOnUiThread("executeJavaScript", javaScriptCode, executionListener);
    public void LoadHtml(string html) => RunOnUiThread("loadHtml", html);
    public void SetInitialUrl(string url) => RunOnUiThread("setInitialUrl", url);
    public void SetJavaScriptListener(JavaScriptListener javaScriptListener) =>
        RunOnUiThread("setJavaScriptListener", javaScriptListener);
    public void SetJavaScriptEventListener(JavaScriptEventListener javaScriptEventListener, string javaScriptInterfaceName) =>
        RunOnUiThread("setJavaScriptEventListener", javaScriptEventListener, javaScriptInterfaceName);
    public void AddJavaScriptInterface(JavaObject javaScriptInterfaceObject, string javaScriptInterfaceName) =>
        RunOnUiThread("addJavaScriptInterface", javaScriptInterfaceObject, javaScriptInterfaceName);

    /// <summary>
    /// Returns the dialog's bounds. This is the only call that waits for the UI thread; it can't deadlock, because the UI thread never waits
    /// for others.
    /// </summary>
    public AndroidRectangle GetBounds()
    {
        object? bounds = null;
        Exception? failure = null;
        using ManualResetEventSlim isRead = new();
        currentActivityObject.Call("runOnUiThread", new NativeRunnable(() =>
        {
            try
            {
                bounds = browserDialogObject.Call("getBounds");
            }
            catch (Exception error)
            {
                failure = error;
            }
            finally
            {
                isRead.Set();
            }
        }));
        isRead.Wait();
        return failure == null
            ? new AndroidRectangle((INativeObject)bounds!)
            : throw new InvalidOperationException("The dialog didn't tell where it is.", failure);
    }

    public void Dispose() => browserDialogObject.Dispose();

    private void RunOnUiThread(string method, params object?[] arguments) =>
        currentActivityObject.Call("runOnUiThread", new NativeRunnable(() => browserDialogObject.Call(method, arguments)));
}
