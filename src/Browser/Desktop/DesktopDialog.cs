/*
 * Runs a page in a separate browser process and steers it with DevTools commands, behind calls by
 * method name like those of the Android dialog. Start connects to the browser and prepares its
 * page; from then on Call and the input methods cause commands, and the browser's events come back
 * through Hear, which updates the state and invokes the listeners. The browser pauses the page's
 * requests, so a navigation passes from Open to HearRequest and MayGoTo, and then to the events
 * for the new document and its loading. Close ends the page, whether the player, the game or the
 * browser's own exit causes it.
 */
using System.Globalization;
using System.Text.Json;
using Brumedo.Browser.Contract;
using Brumedo.Ludix.Browser.Android;

namespace Brumedo.Ludix.Browser.Desktop;

/// <summary>
/// A page in its own browser process. It has the methods of the platform's dialog, and calls that dialog's listeners. Everything runs on the
/// plugin's UI thread, except for the members of <see cref="IPageView"/>.
/// </summary>
internal sealed class DesktopDialog : INativeObject, IPageView
{
    /// <summary>The size of the page in its own pixels. It doesn't depend on the window.</summary>
    private const int WIDTH = 540, HEIGHT = 960;
    /// <summary>
    /// The largest parts of the window that the default position may cover. DefaultBounds applies
    /// whichever limit gives the smaller page.
    /// </summary>
    private const float SHARE_OF_HEIGHT = 0.92f, SHARE_OF_WIDTH = 0.96f;
    /// <summary>
    /// Fail passes this code for every failure, so only the description tells them apart.
    /// </summary>
    private const int UNKNOWN_ERROR = -1;

    private readonly DesktopBrowserPlugin plugin;
    /// <summary>
    /// Cancelled by Close, so that requests still being worked on end without an answer.
    /// </summary>
    private readonly CancellationTokenSource life = new();
    private readonly PageScreen screen;
    private readonly PageRequests requests;

    /// <summary>The listeners of the page's named interfaces.</summary>
    private readonly Dictionary<string, NativeProxy> eventListeners = [];

    /// <summary>The number of the window's pixels for each pixel of the page.</summary>
    private readonly float scale;

    /// <summary>Completes when the cookies are cleared. Reading cookies waits for it, so that it never returns any that are being cleared.</summary>
    private Task clearing = Task.CompletedTask;

    /// <summary>
    /// Null until Start sets them. Closing is possible before that, so End and EndNow check for
    /// null.
    /// </summary>
    private BrowserProcess? process;
    private DevTools? devTools;
    /// <summary>
    /// Null until Call sets them. Without a listener its events are dropped, and questions such as
    /// whether a navigation may start count as agreed.
    /// </summary>
    private NativeProxy? navigationListener, closeListener, messageListener, scriptListener;

    /// <summary>The frame with the page, and the origin that it may not leave.</summary>
    private string? mainFrame, origin;
    /// <summary>
    /// The script context of the main frame's current document. It changes with each document, and
    /// messages from other contexts are ignored.
    /// </summary>
    private int mainContext;
    /// <summary>
    /// The address last asked for or reached. Load events and console messages are reported with
    /// it.
    /// </summary>
    private string? address;
    /// <summary>
    /// Set by Fail, so that the load event of the browser's error page isn't reported as a success.
    /// The next navigation clears it.
    /// </summary>
    private bool hasFailed;

    /// <summary>The position that was set; null for the default position.</summary>
    private volatile Rectangle? ownBounds;
    /// <summary>
    /// These are volatile because the members of IPageView may run on other threads than the code
    /// that sets the fields.
    /// </summary>
    private volatile bool isShown, isClosed, isPressed;
    private volatile bool hasCloseButton = true;
    private volatile float dim;

    public DesktopDialog(DesktopBrowserPlugin plugin)
    {
        this.plugin = plugin;
        // Needs the plugin, which DefaultBounds asks for the window's size. The scale is fixed
        // here: in a window of 1920 x 1080 the page is 558.9 wide, which gives 558.9 / 540 =
        // 1.035. Resizing the window later changes the bounds but not the scale.
        scale = DefaultBounds.Width / WIDTH;
        screen = new PageScreen(this);
        requests = new PageRequests(this, plugin.PageHost, plugin.Log, life.Token);
    }

    public bool IsShown => isShown;
    /// <summary>
    /// The pattern reads the field once, so a change on another thread can't come between the test
    /// and the use. Own bounds are in window pixels: a width of 900 at a scale of 1.5 gives 600
    /// page pixels.
    /// </summary>
    public float PageWidth => ownBounds is { } own ? own.Width / scale : WIDTH;
    public float PageHeight => ownBounds is { } own ? own.Height / scale : HEIGHT;
    public Rectangle Bounds => ownBounds ?? DefaultBounds;
    public float Dim => dim;
    public bool HasCloseButton => hasCloseButton;

    /// <summary>The default position: the middle of the window, in the format of a phone.</summary>
    private Rectangle DefaultBounds
    {
        get
        {
            Size window = plugin.ScreenSize;
            // Both limits are expressed as heights, and the smaller one wins. For 1920 x 1080 they
            // are 993.6 and 3276.8, so the height limits the page; for 540 x 1200 they are 1104
            // and 921.6, so the width does. The float factor comes before the division, because
            // HEIGHT / WIDTH alone would be an integer division.
            float height = MathF.Min(window.Height * SHARE_OF_HEIGHT, window.Width * SHARE_OF_WIDTH * HEIGHT / WIDTH);
            float width = height * WIDTH / HEIGHT;
            return new Rectangle((window.Width - width) / 2f, (window.Height - height) / 2f, width, height);
        }
    }

    /// <summary>Starts the browser with an empty page. Throws if that fails.</summary>
    public async Task Start(string program, string profile)
    {
        process = new BrowserProcess(program, profile, scale);
        devTools = new DevTools(process.ToBrowser, process.FromBrowser);
        // Subscribed before listening starts, so that no event is missed.
        devTools.OnEvent += (what, details) => plugin.RunOnUiThread(() => Hear(what, details));
        // Listening must already run here, because the answers awaited below arrive through it.
        plugin.Watch(Listen(devTools), "Listening to the browser");

        // Downloads would be written into the player's own folders.
        await devTools.Send("Browser.setDownloadBehavior", new { behavior = "deny" });
        // The browser starts with a page of its own, which is used instead of a new one. The
        // target id of a page is also the id of its main frame, so later events can be compared
        // with it. First throws if there is no page.
        JsonElement targets = await devTools.Send("Target.getTargets");
        mainFrame = targets.GetProperty("targetInfos").EnumerateArray()
            .First(target => target.GetProperty("type").GetString() == "page").GetProperty("targetId").GetString();
        // Must come after mainFrame is set. Discovery also reports targets that exist already, and
        // HearWindow closes each page with another id.
        await devTools.Send("Target.setDiscoverTargets", new { discover = true });
        JsonElement attached = await devTools.Send("Target.attachToTarget", new { targetId = mainFrame, flatten = true });
        // The commands above went to the browser itself. From here on they go to the page.
        devTools.Session = attached.GetProperty("sessionId").GetString();
        await devTools.Send("Page.enable");
        // This also reports the contexts that exist already, through which Hear learns the first
        // mainContext.
        await devTools.Send("Runtime.enable");
        // Gives the page a global function whose calls arrive as Runtime.bindingCalled.
        await devTools.Send("Runtime.addBinding", new { name = DesktopBrowserPlugin.MESSAGE_FUNCTION });
        // The pattern matches every address, so a request waits until HearRequest has it answered
        // or refused.
        await devTools.Send("Fetch.enable", new { patterns = new[] { new { urlPattern = "*" } } });
        SetPageSize();
        // An alpha of zero makes the page transparent wherever it paints nothing.
        SetBackground("#00000000");
    }

    /// <summary>
    /// Dispatches by name and takes the arguments by position, so a wrong type fails in the cast.
    /// Only getBounds returns a value, and an unknown name throws.
    /// </summary>
    public object? Call(string method, params object?[] arguments)
    {
        switch (method)
        {
            case "getBounds":
                // The casts cut off fractions: a left edge of 680.55 becomes 680.
                return DesktopBrowserPlugin.NewRectangle((int)Bounds.Left, (int)Bounds.Top, (int)Bounds.Width, (int)Bounds.Height);
            case "setPageNavigationListener":
                navigationListener = (NativeProxy?)arguments[0];
                break;
            case "setCloseBrowserListener":
                closeListener = (NativeProxy?)arguments[0];
                break;
            case "setJsObjectFrameListener":
                messageListener = (NativeProxy?)arguments[0];
                break;
            case "setJavaScriptListener":
                scriptListener = (NativeProxy?)arguments[0];
                break;
            case "setJavaScriptEventListener":
                // Stored before the binding is ordered, so that HearMessage finds the listener at
                // the page's first call. A second listener for the same name replaces the first.
                eventListeners[(string)arguments[1]!] = (NativeProxy)arguments[0]!;
                Order("Runtime.addBinding", new { name = (string)arguments[1]! });
                break;
            case "addJavaScriptInterface":
                // The script runs in each new document before the page's own scripts, but not in
                // the current one. Serializing the name turns it into a quoted literal, so that
                // quotes in it can't break the script: bridge becomes window["bridge"] = {}.
                Order("Page.addScriptToEvaluateOnNewDocument", new { source = $"window[{JsonSerializer.Serialize(arguments[1])}] = {{}}" });
                break;
            case "openUrl" or "setInitialUrl":
                Open((string)arguments[0]!);
                break;
            case "loadHtml":
                // Replaces the content of the current document. The origin isn't touched, so the
                // limit for later navigations stays as it was.
                Order("Page.setDocumentContent", new { frameId = mainFrame, html = (string)arguments[0]! });
                break;
            // On a closed page this guard fails, and the later case with the same name keeps the
            // call from reaching the default, which throws.
            case "executeJavaScript" when !isClosed:
                plugin.Watch(Execute((string)arguments[0]!, (NativeProxy)arguments[1]!), "Running a script");
                break;
            case "setBounds":
                // Set before SetPageSize, which calculates the page's size from it.
                ownBounds = Mapper.ToRectangle(new AndroidRectangle((INativeObject)arguments[0]!));
                SetPageSize();
                break;
            case "setDim":
                dim = (float)arguments[0]!;
                break;
            case "setActivationBackgroundColor":
                SetBackground((string?)arguments[0]);
                break;
            case "showCloseButton" or "hideCloseButton":
                hasCloseButton = method == "showCloseButton";
                break;
            case "showBrowser" when !isClosed:
                // The view is told last, so that it finds the new state when it asks for it.
                screen.Show();
                isShown = true;
                plugin.TellView();
                break;
            case "clearRamCache" or "clearAllCache":
                Order("Network.clearBrowserCache");
                break;
            case "closeBrowser":
                // The listener is told, but its answer is ignored, unlike in Leave. The case
                // "cancel" skips even this call.
                closeListener?.Invoke("onClosingBrowser");
                Close();
                break;
            case "cancel":
                Close();
                break;
            case "initializeBrowserDialog" or "setTextZoom" or "setOrientation" or "showBrowser" or "executeJavaScript":
                // The desktop's window has none of these settings, and a closed page isn't shown and doesn't run scripts.
                break;
            default:
                throw new InvalidOperationException($"The dialog has no method {method}.");
        }

        return null;
    }

    public byte[]? TakePicture() => screen.Take();

    public void MovePointer(float x, float y)
    {
        // With the button down a movement continues the touch, so the page can be dragged.
        // Otherwise it only moves the mouse over the page.
        if (isPressed)
            screen.Touch("touchMove", x, y);
        else
            screen.Hover(x, y);
    }

    public void PressPointer(bool isDown, float x, float y)
    {
        isPressed = isDown;
        screen.Touch(isDown ? "touchStart" : "touchEnd", x, y);
    }

    public void TurnWheel(float x, float y, float across, float upwards) => screen.TurnWheel(x, y, across, upwards);
    public void Type(string text) => screen.Type(text);
    public void PressKey(string name, int code) => screen.PressKey(name, code);

    /// <summary>
    /// The listener can keep the page open only by returning false, and only if isAsked is true.
    /// With isAsked false it is still told, but the page closes anyway. A missing listener or any
    /// other result lets it close.
    /// </summary>
    public void Leave(bool isAsked) => plugin.RunOnUiThread(() =>
    {
        if (!isClosed && (closeListener?.Invoke("onClosingBrowser") is not false || !isAsked))
            Close();
    });

    /// <summary>Sends a command without waiting for its result. Does nothing if the browser has ended.</summary>
    public void Order(string method, object? parameters = null) => plugin.RunOnUiThread(() =>
    {
        // Checked when the action runs and not when it is ordered, so a command that was still
        // queued when the page closed is dropped.
        if (!isClosed && devTools != null)
            plugin.Watch(devTools.Send(method, parameters), method);
    });

    /// <summary>Returns the cookies as "a=1; b=2"; null if there are none.</summary>
    public async Task<string?> ReadCookies(string host)
    {
        await clearing;
        return await FindCookies(host) is { Length: > 0 } cookies
            ? string.Join("; ", cookies.Select(cookie => $"{cookie.GetProperty("name").GetString()}={cookie.GetProperty("value").GetString()}"))
            : null;
    }

    /// <summary>
    /// Each clearing starts after the one before and takes its place in the field. Whoever awaits
    /// the field therefore waits for all clearings asked for until then.
    /// </summary>
    public Task ClearCookies(string host) => clearing = ClearCookiesAfter(clearing, host);

    /// <summary>Closes the page. The player returns to the game at once, while the browser ends in the background.</summary>
    public void Close()
    {
        // Close comes back here when Listen ends after the browser has obeyed. This check keeps
        // onBrowserClosed from being invoked twice.
        if (isClosed)
            return;

        (isClosed, isShown) = (true, false);
        plugin.TellView();
        life.Cancel();
        // End runs at once up to its first await, so the browser is told to close before this
        // returns.
        plugin.EndBehind(this, End());
        closeListener?.Invoke("onBrowserClosed");
    }

    /// <summary>
    /// Ends the process without asking the browser first. Before Start there is no process, and
    /// nothing happens.
    /// </summary>
    public void EndNow() => process?.TryEnd();

    public void Dispose()
    {
        // This only releases the caller's reference. Close ends the page.
    }

    private async Task ClearCookiesAfter(Task others, string host)
    {
        await others;
        foreach (JsonElement cookie in await FindCookies(host))
        {
            // Name, domain and path together identify a cookie; the same name can exist with
            // another domain or path.
            await devTools!.Send("Network.deleteCookies", new
            {
                name = cookie.GetProperty("name").GetString(),
                domain = cookie.GetProperty("domain").GetString(),
                path = cookie.GetProperty("path").GetString()
            });
        }
    }

    private async Task<JsonElement[]> FindCookies(string host)
    {
        // Without a browser the result is empty, so that ReadCookies returns null and a clearing
        // has nothing to delete.
        if (isClosed || devTools == null)
            return [];

        // Finds the cookies that the browser would send with a secure request for the host's root,
        // including those set for a parent domain.
        JsonElement found = await devTools.Send("Network.getCookies", new { urls = new[] { $"https://{host}/" } });
        return [.. found.GetProperty("cookies").EnumerateArray()];
    }

    private async Task End()
    {
        if (devTools != null)
        {
            // The command is for the browser and not for the page, so it must go out without a
            // session. It can't use Order either, which drops everything once isClosed is set.
            devTools.Session = null;
            plugin.Watch(devTools.Send("Browser.close"), "Closing the browser");
        }

        if (process != null)
            await process.End();
    }

    /// <summary>Receives the browser's events, and closes the page when the browser has ended or was killed.</summary>
    private async Task Listen(DevTools devTools)
    {
        try
        {
            await devTools.Listen();
        }
        finally
        {
            // Also runs if listening fails. If Close caused the end, this second call does
            // nothing.
            Close();
        }
    }

    /// <summary>
    /// Accepts only absolute https addresses. Others, such as relative or http ones, are reported
    /// as failed without a command to the browser.
    /// </summary>
    private void Open(string url)
    {
        address = url;
        hasFailed = false;
        if (!Uri.TryCreate(url, UriKind.Absolute, out Uri? target) || target.Scheme != Uri.UriSchemeHttps)
        {
            Fail(url, "Only secure web pages can be opened.");
            return;
        }

        // Only scheme and authority are kept, without path and query. They must be set before the
        // navigation is ordered, because MayGoTo compares the resulting request with them.
        origin = target.GetLeftPart(UriPartial.Authority);
        Order("Page.navigate", new { url });
    }

    private void Fail(string? url, string description)
    {
        hasFailed = true;
        navigationListener?.Invoke("onPageNavigationFailed", url, UNKNOWN_ERROR, description);
    }

    /// <summary>
    /// An error in the script comes back as part of a successful answer, so it is looked for there.
    /// If the command itself fails, for example because the browser ended, the listener isn't
    /// called and the exception goes to plugin.Watch.
    /// </summary>
    private async Task Execute(string script, NativeProxy listener)
    {
        JsonElement outcome = await devTools!.Send("Runtime.evaluate", new { expression = script });
        if (outcome.TryGetProperty("exceptionDetails", out JsonElement error))
            listener.Invoke("onError", error.GetProperty("text").GetString());
        else
            listener.Invoke("onExecuted");
    }

    /// <summary>
    /// The size is in page pixels, 540 x 960 by default. A deviceScaleFactor of 0 means that the
    /// browser's own factor isn't overridden.
    /// </summary>
    private void SetPageSize() => Order("Emulation.setDeviceMetricsOverride", new
    {
        width = (int)MathF.Round(PageWidth),
        height = (int)MathF.Round(PageHeight),
        deviceScaleFactor = 0,
        mobile = false
    });

    /// <summary>Sets the background of pages that don't set one themselves, as #RRGGBB or #AARRGGBB.</summary>
    private void SetBackground(string? hexColor)
    {
        // A null or unreadable color leaves the background as it is.
        if (!uint.TryParse(hexColor?.TrimStart('#'), NumberStyles.HexNumber, CultureInfo.InvariantCulture, out uint color))
            return;

        // Only the longer format has an alpha value: #80FF0000 gives 128 / 255 = 0.5 with full
        // red, while #FF0000 is opaque.
        float alpha = hexColor!.Length > "#RRGGBB".Length ? (color >> 24) / 255f : 1f;
        Order("Emulation.setDefaultBackgroundColorOverride", new
        {
            color = new { r = (color >> 16) & 0xff, g = (color >> 8) & 0xff, b = color & 0xff, a = alpha }
        });
    }

    /// <summary>
    /// Events that no case matches are ignored, including those whose guard fails. Events can still
    /// arrive after Close, but Order then drops the commands they cause.
    /// </summary>
    private void Hear(string what, JsonElement details)
    {
        switch (what)
        {
            case "Page.screencastFrame":
                screen.Hear(details);
                break;
            case "Fetch.requestPaused":
                HearRequest(details);
                break;
            case "Runtime.executionContextCreated":
                // Each frame has its own context, and there can be isolated ones beside it. Only
                // the default context of the main frame belongs to the page's own scripts.
                JsonElement context = details.GetProperty("context"), place = context.GetProperty("auxData");
                if (place.GetProperty("isDefault").GetBoolean() && place.GetProperty("frameId").GetString() == mainFrame)
                    mainContext = context.GetProperty("id").GetInt32();
                break;
            case "Runtime.bindingCalled" when details.GetProperty("executionContextId").GetInt32() == mainContext:
                HearMessage(details.GetProperty("name").GetString()!, details.GetProperty("payload").GetString());
                break;
            case "Runtime.consoleAPICalled" when scriptListener != null:
                HearConsole(details);
                break;
            case "Page.frameNavigated" when details.GetProperty("frame").GetProperty("id").GetString() == mainFrame:
                // After a failed navigation the frame shows an error page and names the address it
                // couldn't reach here. The address field is kept, because the frame's own url is
                // that of the error page.
                if (details.GetProperty("frame").TryGetProperty("unreachableUrl", out JsonElement missed))
                    Fail(missed.GetString(), "Nobody answers there.");
                else
                    address = details.GetProperty("frame").GetProperty("url").GetString();
                break;
            // Leaves out the empty page from the start, when there is no origin yet, and error
            // pages.
            case "Page.loadEventFired" when !hasFailed && origin != null:
                navigationListener?.Invoke("onPageNavigationSuccess", address);
                break;
            case "Target.targetCreated":
                HearWindow(details.GetProperty("targetInfo"));
                break;
            case "Page.javascriptDialogOpening":
                HearQuestion(details);
                break;
            case "Inspector.targetCrashed":
                // Only the page has crashed. The browser may still run, so Listen wouldn't notice.
                Close();
                break;
        }
    }

    private void HearRequest(JsonElement paused)
    {
        string id = paused.GetProperty("requestId").GetString()!;
        Pages.PageRequest request = PageRequests.Read(paused.GetProperty("request"));
        // Embedded frames load documents too, so the type alone isn't enough. Only navigations of
        // the main frame have to pass MayGoTo; embedded frames and resources such as images go
        // straight to PageRequests.
        bool isPage = paused.GetProperty("resourceType").GetString() == "Document" && paused.GetProperty("frameId").GetString() == mainFrame;
        if (isPage && !MayGoTo(request.Address))
            requests.Refuse(id, "Aborted");
        else
            plugin.Watch(requests.Answer(id, request), "Answering a page");
    }

    private bool MayGoTo(Uri page)
    {
        // Another origin is refused without telling the listener.
        if (page.GetLeftPart(UriPartial.Authority) != origin)
            return false;

        // Links and redirects within the page start navigations without Open, so the flag must be
        // cleared here too.
        hasFailed = false;
        // Only an explicit false stops the navigation; null or a missing listener allows it.
        return navigationListener?.Invoke("onPageNavigationStarted", page.AbsoluteUri) is not false;
    }

    /// <summary>
    /// The name of the called binding selects the listener. A name without a listener is ignored.
    /// </summary>
    private void HearMessage(string function, string? message)
    {
        if (function == DesktopBrowserPlugin.MESSAGE_FUNCTION)
            messageListener?.Invoke("onMessageReceive", message);
        else if (eventListeners.TryGetValue(function, out NativeProxy? listener))
            listener.Invoke("receiveMessage", message);
    }

    private void HearConsole(JsonElement call)
    {
        // Objects and undefined come without a value and become empty, but keep their place:
        // logging "a", window and 3 gives "a", two spaces and "3".
        IEnumerable<string> words = call.GetProperty("args").EnumerateArray()
            .Select(word => word.TryGetProperty("value", out JsonElement value) ? value.ToString() : "");
        scriptListener!.Invoke("onJavaScriptLogReceived", string.Join(' ', words), address, 0);
    }

    /// <summary>Closes other windows that the page opens. The player wouldn't see them, but the page would stop.</summary>
    private void HearWindow(JsonElement window)
    {
        string id = window.GetProperty("targetId").GetString()!;
        // The page itself is reported as a target too, and must not be closed. Workers and other
        // types are left alone.
        if (window.GetProperty("type").GetString() == "page" && id != mainFrame)
            plugin.Watch(devTools!.Send("Target.closeTarget", new { targetId = id }), "Closing another window");
    }

    /// <summary>Answers the page's dialog boxes. The player can't see them, and the page waits for the answer.</summary>
    private void HearQuestion(JsonElement question)
    {
        string kind = question.GetProperty("type").GetString()!;
        string? url = question.GetProperty("url").GetString(), message = question.GetProperty("message").GetString();
        // Sent before the listeners are called, so the page's answer doesn't depend on them. Only
        // leaving the page is accepted: confirm returns false to the page, and prompt returns
        // null.
        Order("Page.handleJavaScriptDialog", new { accept = kind == "beforeunload" });
        switch (kind)
        {
            case "alert":
                scriptListener?.Invoke("onJavaScriptAlert", url, message);
                break;
            case "confirm":
                scriptListener?.Invoke("onJavaScriptConfirm", url, message);
                break;
            case "prompt":
                scriptListener?.Invoke("onJavaScriptPrompt", url, message, question.GetProperty("defaultPrompt").GetString());
                break;
            case "beforeunload":
                scriptListener?.Invoke("onJavaScriptBeforeUnload", url, message);
                break;
        }
    }
}
