using Brumedo.Browser.Contract;
using Jorn.Serialization;

namespace Brumedo.Ludix.Browser.Android;

/// <summary>
/// Controls the platform's browser through its native classes. An instance has one dialog, and is initialized once. Navigation events and
/// <see cref="Closed"/> are raised on the main thread, messages and <see cref="Closing"/> on the platform's UI thread.
/// </summary>
public sealed class AndroidBrowser(
    IDtoFormatter dtoFormatter, SynchronizationContext? mainThreadSynchronizationContext, AndroidBrowserHostingMode hostingMode,
    INativeBridge bridge, Action<string> log) : IBrowser
{
    private const string ACTIVITY = "com.brumedo.ludix.browser.BrowserActivity";
    private const int TEXT_ZOOM = 100;

    private readonly TaskCompletionSource activityStart = new();
    private INativeObject currentActivityObject = null!;
    private INativeClass browserActivityClass = null!;
    private AndroidDialog androidDialog = null!;
    private BrowserOrientation orientation = BrowserOrientation.UserLandscape;
    private bool activityStartRequested;

    /// <summary>Whether the last navigation has failed. Such a page can always be closed.</summary>
    private volatile bool documentFailed;

    public event Action<NavigationFailedEventArgs>? NavigationFailed;
    public event Action<NavigationEventArgs>? Navigating;
    public event Action<string?>? NavigationFinished;
    public event Action? Closed;
    public event Action<ClosingEventArgs>? Closing;
    public event Action<string>? OnMessage;

    public Rectangle Bounds
    {
        get => Mapper.ToRectangle(androidDialog.GetBounds());
        set => androidDialog.SetBounds(Mapper.ToAndroidRectangle(bridge, value));
    }

    public BrowserOrientation Orientation
    {
        get => orientation;
        set
        {
            orientation = value;
            androidDialog.SetOrientation(Mapper.ToAndroidOrientation(value));
        }
    }

    public Size MaxWindowSize => Mapper.ToSize(AndroidUtils.GetDisplaySize(bridge, currentActivityObject));

    /// <summary>Starts the browser. Must complete before any other call.</summary>
    public async Task Initialize()
    {
        BrowserProxyListener proxyListener = new();
        proxyListener.ActivityStarted += () => activityStart.TrySetResult();
        proxyListener.ActivityFailed += reason => activityStart.TrySetException(new BrowserInitializationException(reason));
        currentActivityObject = bridge.CurrentActivity;
        bridge.GetClass(proxyListener.InterfaceName);
        browserActivityClass = bridge.GetClass(ACTIVITY);
        try
        {
            browserActivityClass.Call("setBrowserProxyListener", proxyListener);
            activityStartRequested = true;
            string start = hostingMode == AndroidBrowserHostingMode.AttachToHostActivity ? "attachToActivity" : "startBrowserActivity";
            if (browserActivityClass.Call(start, currentActivityObject) is not true)
                throw new BrowserInitializationException(
                    "Failed to start/attach browser dialog. Probably proxy listener instance is null.");

            if (!proxyListener.IsActivityStarted)
                await activityStart.Task;

            BindDialog();
        }
        catch
        {
            FinishBrowserActivity();
            throw;
        }
    }

    public void NavigateTo(string url) => androidDialog.OpenUrl(url);
    public void SetOpacity(float opacity) => androidDialog.SetDim(opacity);
    public void SetActivationBackgroundColor(string? hexColor) => androidDialog.SetActivationBackgroundColor(hexColor);

    public void SetCloseButtonVisibility(bool visible)
    {
        if (visible)
            androidDialog.ShowCloseButton();
        else
            androidDialog.HideCloseButton();
    }

    /// <summary>Does nothing: only hosts that are web pages have a container style.</summary>
    public void SetContainerStyle(BrowserContainerStyle style)
    {
    }

    public void Show() => androidDialog.ShowBrowser();
    public void Close() => androidDialog.CloseBrowser();

    public void PostMessage(object? data, string targetOrigin)
    {
        string origin = targetOrigin.Replace(@"\", @"\\").Replace("'", @"\'");
        androidDialog.ExecuteJavaScript(
            $"window.postMessage({dtoFormatter.Serialize(data)}, '{origin}')",
            new AndroidJavaScriptExecutionListener(() => { }, _ => { }));
    }

    public void ClearRAMCache() => androidDialog.ClearRamCache();
    public void ClearAllCache() => androidDialog.ClearAllCache();

    private void BindDialog()
    {
        androidDialog = new AndroidDialog(currentActivityObject, browserActivityClass);
        androidDialog.InitializeBrowserDialog();
        androidDialog.SetTextZoom(TEXT_ZOOM);
        androidDialog.SetPageNavigationListener(
            new AndroidPageNavigationListener(OnNavigationStarted, OnNavigationFailed, OnNavigationSucceeded));
        androidDialog.SetCloseBrowserListener(
            new AndroidCloseBrowserListener(OnClosing, () => PostToMainThread(() => Closed?.Invoke())));
        androidDialog.SetJsObjectFrameListener(new JsObjectFrameListener(message => OnMessage?.Invoke(message)));
    }

    private void OnNavigationStarted(NavigationEventArgs navigation)
    {
        documentFailed = false;
        PostToMainThread(() => Navigating?.Invoke(navigation));
    }

    private void OnNavigationFailed(NavigationFailedEventArgs failure)
    {
        documentFailed = true;
        PostToMainThread(() => NavigationFailed?.Invoke(failure));
    }

    private void OnNavigationSucceeded(string? url) => PostToMainThread(() => NavigationFinished?.Invoke(url));

    private void OnClosing(ClosingEventArgs closing)
    {
        if (!documentFailed)
            Closing?.Invoke(closing);
    }

    private void PostToMainThread(Action action)
    {
        if (mainThreadSynchronizationContext == null)
            action();
        else
            mainThreadSynchronizationContext.Post(_ => action(), null);
    }

    /// <summary>Removes the remains of a browser that didn't start.</summary>
    private void FinishBrowserActivity()
    {
        if (!activityStartRequested)
            return;

        bool isAttached = hostingMode == AndroidBrowserHostingMode.AttachToHostActivity;
        try
        {
            if (isAttached)
            {
                if (browserActivityClass.Call("getBrowserDialog") is INativeObject dialog)
                    currentActivityObject.Call("runOnUiThread", new NativeRunnable(() => dialog.Call("cancel")));
            }
            else if (browserActivityClass.GetField("Instance") is INativeObject activity)
                activity.Call("runOnUiThread", new NativeRunnable(() => activity.Call("finish")));
        }
        catch (Exception error)
        {
            string what = isAttached ? "cancel attached browser dialog" : "finish BrowserActivity";
            log($"[AndroidBrowser] Failed to {what}: {error.Message}");
        }
    }
}
