using Brumedo.Browser.Contract;
using Brumedo.Ludix.Browser.Android;
using Brumedo.Ludix.Browser.Pages;

namespace Brumedo.Ludix.Browser.Desktop;

/// <summary>
/// Replaces the phone's browser plugin on a desktop. An installed browser renders the page without a window, and the game shows its pictures.
/// The page calls <c>gameHost(text)</c> to send a message to the game, and receives messages as window messages.
/// </summary>
/// <param name="folder">The folder for the browsers' profiles. It may hold other files, which are left alone.</param>
/// <param name="getScreenSize">Returns the size in pixels. Called on any thread.</param>
/// <param name="findBrowser">Returns the path of the browser's program; null if there is none.</param>
public sealed class DesktopBrowserPlugin(
    IPageHost pageHost, string folder, Func<Size> getScreenSize, Action<string> log, Func<string?> findBrowser)
    : INativeBridge, IDisposable
{
    public const string MESSAGE_FUNCTION = "gameHost";

    private const string PACKAGE = "com.brumedo.ludix.browser.";
    private static readonly TimeSpan longestAnswer = TimeSpan.FromSeconds(2);

    private readonly TaskScheduler uiThread = new ConcurrentExclusiveSchedulerPair().ExclusiveScheduler;
    private readonly Lock access = new();

    /// <summary>The open dialogs, each with a task that ends when its browser is gone.</summary>
    private readonly Dictionary<DesktopDialog, Task> dialogs = [];
    private volatile DesktopDialog? latest;
    private NativeProxy? proxyListener;
    private volatile bool isDisposed;

    /// <summary>Raised when <see cref="View"/> has changed, on the plugin's own thread.</summary>
    public event Action? OnViewChanged;

    /// <summary>Opens a web page outside the game. If null, no pages are opened.</summary>
    public Action<Uri>? OpenOutside { get; init; }

    /// <summary>Shows a short text to the player for a moment.</summary>
    public Action<string>? ShowMessage { get; init; }

    /// <summary>How long the browser may take to start. After that, the game reports that the page can't be shown.</summary>
    public TimeSpan LongestStart { get; init; } = TimeSpan.FromSeconds(12);

    /// <summary>The page to show now; null if there is none.</summary>
    public IPageView? View => latest is { IsShown: true } shown ? shown : null;

    public INativeObject CurrentActivity => new NativeCalls(CallActivity);
    internal IPageHost PageHost => pageHost;
    internal Size ScreenSize => getScreenSize();

    public INativeClass? FindClass(string name) => name switch
    {
        PACKAGE + "BrowserActivity" => new NativeCalls(CallBrowserActivity, getField: GetRunningActivity),
        PACKAGE + "AndroidCookieManager" => new NativeCalls(CallCookies),
        "android.webkit.CookieManager" =>
            new NativeCalls(Only("getInstance", _ => new NativeCalls(Only("getCookie", host => ReadCookies((string)host[0]!))))),
        "android.widget.Toast" => new NativeCalls(Only("makeText", toast => new NativeCalls(Only("show", _ => Show((string)toast[1]!))))),
        PACKAGE + "utils.Utils" => new NativeCalls(CallUtils),
        PACKAGE + "models.Rectangle" => new NativeCalls(
            NativeCalls.None, sides => NewRectangle((int)sides[0]!, (int)sides[1]!, (int)sides[2]!, (int)sides[3]!)),
        PACKAGE + "models.Size" => new NativeCalls(NativeCalls.None, sides => NewSize((int)sides[0]!, (int)sides[1]!)),
        _ when name.StartsWith(PACKAGE + "listeners.", StringComparison.Ordinal) => new NativeCalls(NativeCalls.None),
        _ => null
    };

    /// <summary>Completes when the browsers of all closed pages have ended and their profiles are deleted.</summary>
    public Task WhenGone()
    {
        lock (access)
            return Task.WhenAll(dialogs.Values);
    }

    /// <summary>Ends all browsers. Called when the game ends. Profiles that can't be deleted in time are deleted at the next start.</summary>
    public void Dispose()
    {
        DesktopDialog[] open;
        lock (access)
        {
            isDisposed = true;
            open = [.. dialogs.Keys];
        }

        foreach (DesktopDialog dialog in open)
            dialog.EndNow();
    }

    internal static INativeObject NewRectangle(int left, int top, int width, int height) => new NativeCalls((method, _) => method switch
    {
        "getLeft" => left,
        "getTop" => top,
        _ => GetSide(method, width, height)
    });

    internal void Log(string message) => log(message);
    internal void TellView() => OnViewChanged?.Invoke();

    /// <summary>Runs actions on the UI thread, in the order of the calls. If called on that thread, the action runs at once.</summary>
    internal void RunOnUiThread(Action action)
    {
        if (TaskScheduler.Current == uiThread)
            Run(action);
        else
            Task.Factory.StartNew(() => Run(action), CancellationToken.None, TaskCreationOptions.None, uiThread);
    }

    /// <summary>Logs the task's failure, unless the reason is that the browser has ended.</summary>
    internal async void Watch(Task task, string doing)
    {
        try
        {
            await task;
        }
        catch (IOException)
        {
            // The browser has ended, which the page notices by itself.
        }
        catch (Exception error)
        {
            log($"{doing} failed: {error.Message}");
        }
    }

    internal void EndBehind(DesktopDialog dialog, Task end)
    {
        lock (access)
            dialogs[dialog] = Forget(dialog, end);
    }

    private static INativeObject NewSize(int width, int height) => new NativeCalls((method, _) => GetSide(method, width, height));

    private static object GetSide(string method, int width, int height) => method switch
    {
        "getWidth" => width,
        "getHeight" => height,
        _ => throw NativeCalls.Unknown(method)
    };

    private async Task Forget(DesktopDialog dialog, Task end)
    {
        await end;
        lock (access)
            dialogs.Remove(dialog);
    }

    private void Run(Action action)
    {
        try
        {
            action();
        }
        catch (Exception error)
        {
            log($"A call to the browser failed: {error}");
        }
    }

    private object? CallActivity(string method, object?[] arguments)
    {
        if (method != "runOnUiThread")
            throw NativeCalls.Unknown(method);

        RunOnUiThread(() => ((NativeProxy)arguments[0]!).Invoke("run"));
        return null;
    }

    private object? CallBrowserActivity(string method, object?[] arguments)
    {
        switch (method)
        {
            case "setBrowserProxyListener":
                proxyListener = (NativeProxy?)arguments[0];
                return null;
            case "startBrowserActivity" or "attachToActivity":
                return proxyListener != null && Start(proxyListener);
            case "getBrowserDialog":
                return latest;
            default:
                throw NativeCalls.Unknown(method);
        }
    }

    private object? GetRunningActivity(string field) => field == "Instance" && latest is { } dialog
        ? new NativeCalls((method, arguments) => method == "finish" ? dialog.Call("cancel") : CallActivity(method, arguments))
        : null;

    private static Func<string, object?[], object?> Only(string known, Func<object?[], object?> call) =>
        (method, arguments) => method == known ? call(arguments) : throw NativeCalls.Unknown(method);

    /// <summary>Clears cookies of the open page. Each page starts without any.</summary>
    private object? CallCookies(string method, object?[] arguments)
    {
        if (method == "clearAllCookies")
            latest?.Order("Network.clearBrowserCookies");
        else if (method != "clearCookies")
            throw NativeCalls.Unknown(method);
        else if (latest is { } page)
            RunOnUiThread(() => Watch(page.ClearCookies((string)arguments[1]!), "Clearing cookies"));
        return null;
    }

    /// <summary>Returns the cookies; null if there are none. The caller waits for the browser, but only for a limited time.</summary>
    private string? ReadCookies(string host)
    {
        if (latest is not { } page)
            return null;

        string? cookies = null;
        ManualResetEventSlim isRead = new();
        RunOnUiThread(() => Watch(Read(), "Reading cookies"));
        isRead.Wait(longestAnswer);
        return cookies;

        async Task Read()
        {
            try
            {
                cookies = await page.ReadCookies(host);
            }
            finally
            {
                isRead.Set();
            }
        }
    }

    private object? Show(string message)
    {
        ShowMessage?.Invoke(message);
        return null;
    }

    private object? CallUtils(string method, object?[] arguments) => method switch
    {
        "getDisplaySize" or "getRealDisplaySize" => NewSize((int)ScreenSize.Width, (int)ScreenSize.Height),
        "openUrlInDefaultBrowser" => OpenInDefaultBrowser((string)arguments[1]!),
        _ => throw NativeCalls.Unknown(method)
    };

    /// <summary>Opens an address outside the game. Only web pages are allowed, because the system could run a program for other addresses.</summary>
    private bool OpenInDefaultBrowser(string url)
    {
        if (OpenOutside == null || !Uri.TryCreate(url, UriKind.Absolute, out Uri? address)
            || (address.Scheme != Uri.UriSchemeHttps && address.Scheme != Uri.UriSchemeHttp))
            return false;

        OpenOutside(address);
        return true;
    }

    private bool Start(NativeProxy listener)
    {
        string program = findBrowser() ?? throw new BrowserNotInstalledException();
        DesktopDialog dialog = new(this);
        lock (access)
        {
            if (isDisposed)
                return false;

            if (dialogs.Count == 0)
                BrowserProfile.DeleteAll(folder);

            dialogs.Add(dialog, Task.CompletedTask);
        }

        DesktopDialog? before = latest;
        latest = dialog;
        RunOnUiThread(() =>
        {
            before?.Close();
            Watch(Start(dialog, program, listener), "Starting the browser");
        });
        return true;
    }

    private async Task Start(DesktopDialog dialog, string program, NativeProxy listener)
    {
        try
        {
            // The game may have ended meanwhile.
            ObjectDisposedException.ThrowIf(isDisposed, this);
            await dialog.Start(program, BrowserProfile.NewPath(folder)).WaitAsync(LongestStart, TimeProvider.System);
        }
        catch (Exception error)
        {
            dialog.Close();
            listener.Invoke("activityFailed", $"The browser didn't start: {error.Message}");
            return;
        }

        listener.Invoke("activityStarted");
    }
}
