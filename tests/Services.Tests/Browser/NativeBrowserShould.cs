/*
 * Checks BrowserService and the dialog it creates against a fake phone, down to the exact text and
 * order of the plugin calls. Open starts a dialog, and the constructor makes the phone report a
 * successful start at once, so that awaiting Open is enough. Tests of failing starts replace that
 * answer. After the start, dialog calls are read from phone.Calls, and events are triggered with
 * phone.Report, whose return value is the answer that the plugin would get.
 */
using Brumedo.Browser.Contract;
using Brumedo.Ludix.Browser;
using Brumedo.Ludix.Browser.Android;
using Kestrane.EventHost;

namespace Kestrane.Services.Tests;

public class NativeBrowserShould
{
    private readonly FakeBridge phone = new();
    private readonly FakeEngine engine;

    public NativeBrowserShould()
    {
        engine = new FakeEngine(phone);
        // The report comes from within the start call, so the proxy listener must have been set
        // before it. Otherwise Report finds no listener and throws.
        phone.Answers["startBrowserActivity"] = () =>
        {
            phone.Report("BrowserProxyListener", "activityStarted");
            return true;
        };
    }

    [Fact]
    public async Task PassAllCallsToThePhoneInTheirOrder()
    {
        // The default configuration is passed on purpose: it adds the clearAllCache call, which
        // Open leaves out when it gets no configuration.
        IBrowserDialog dialog = await Open(new BrowserDialogConfiguration());
        dialog.Dim = 0.8f;
        // The phone takes whole numbers, and fractions are cut off towards zero: 10.9 becomes 10
        // and -1.5 becomes -1.
        dialog.Bounds = new Rectangle(10.9f, 20.1f, 300.5f, -1.5f);
        dialog.SetCloseButtonVisibility(false);
        dialog.Orientation = BrowserOrientation.Landscape;
        dialog.SetContainerStyle(new BrowserContainerStyle());
        dialog.NavigateTo("https://a/");
        // The message goes into the script as JSON, the target as a quoted string. Its backslash
        // and its quote each need a backslash in front, or the target would end the string early.
        dialog.PostMessage(new { a = 1 }, @"\'");
        dialog.Show();
        dialog.Close();

        Assert.Equal(
            [
                "BrowserActivity.setBrowserProxyListener(listener)", "BrowserActivity.startBrowserActivity(activity)",
                "BrowserActivity.getBrowserDialog()", "dialog.initializeBrowserDialog()", "dialog.setTextZoom(100)",
                "dialog.setPageNavigationListener(listener)", "dialog.setCloseBrowserListener(listener)",
                "dialog.setJsObjectFrameListener(listener)", "dialog.clearAllCache()", "dialog.setDim(0.8f)",
                "dialog.setBounds(Rectangle(10, 20, 300, -1))", "dialog.hideCloseButton()", "dialog.setOrientation(6)",
                "dialog.openUrl(\"https://a/\")",
                """dialog.executeJavaScript("window.postMessage({"a":1}, '\\\'')", listener)""",
                "dialog.showBrowser()", "dialog.closeBrowser()",
            ],
            phone.Calls);
        // Bounds are read from the phone, which answers 1 to 4 whatever was set. Reading them is
        // itself a recorded call, so this has to follow the comparison of the calls.
        Assert.Equal([1f, 2f, 3f, 4f], dialog.Bounds.GetPoints());
        Assert.Equal([540f, 960f], dialog.MaxSize.GetPoints());
    }

    [Fact]
    public async Task KeepAnOrientationThatThePhoneDoesNotKnow()
    {
        IBrowserDialog dialog = await Open();
        Assert.Equal(BrowserOrientation.UserLandscape, dialog.Orientation);
        // The setter stores the value before it refuses it, so the getter returns LandscapeRight
        // although the phone was never told.
        var refusal = Assert.Throws<PlatformNotSupportedException>(() => dialog.Orientation = BrowserOrientation.LandscapeRight);
        Assert.Equal("BrowserOrientation.LandscapeRight is not supported on Android.", refusal.Message);
        Assert.Equal(BrowserOrientation.LandscapeRight, dialog.Orientation);
        Assert.DoesNotContain(phone.Calls, call => call.Contains("setOrientation"));
    }

    [Fact]
    public async Task RaiseEventsForThePhonesReports()
    {
        IBrowserDialog dialog = await Open();
        List<string> heard = [];
        dialog.OnLoading += loading =>
        {
            heard.Add($"loading {loading.Url}");
            // Makes the report of the started navigation return false.
            loading.PreventNavigation();
        };
        dialog.OnLoaded += () => heard.Add("loaded");
        dialog.OnError += error => heard.Add($"error {error.ErrorCode} {error.Description} {error.Url}");
        dialog.OnMessage += heard.Add;
        dialog.OnClosed += () => heard.Add("closed");
        ((BrowserDialog)dialog).Closing += closing =>
        {
            heard.Add("closing");
            closing.PreventClosing();
        };

        Assert.False((bool)phone.Report("PageNavigationListener", "onPageNavigationStarted", "a")!);
        phone.Report("PageNavigationListener", "onPageNavigationSuccess", "a");
        phone.Report("JsObjectFrameListener", "onMessageReceive", "{}");
        // Closing is raised here, and its handler forbids it. The second request below is answered
        // without raising the event, so "closing" is heard once.
        Assert.False((bool)phone.Report("CloseBrowserListener", "onClosingBrowser")!);

        // After a failure, the page can't be asked whether it may be closed, so the answer is yes.
        phone.Report("PageNavigationListener", "onPageNavigationFailed", "b", 7, "gone");
        Assert.True((bool)phone.Report("CloseBrowserListener", "onClosingBrowser")!);

        // From here on messages are dropped, so "late" isn't heard. Only the first of the two
        // closing reports raises OnClosed.
        dialog.Close();
        phone.Report("JsObjectFrameListener", "onMessageReceive", "late");
        phone.Report("CloseBrowserListener", "onBrowserClosed");
        phone.Report("CloseBrowserListener", "onBrowserClosed");
        Assert.Equal(["loading a", "loaded", "{}", "closing", "error 7 gone b", "closed"], heard);
    }

    [Fact]
    public async Task RaiseNavigationOnTheThreadThatOpenedTheDialog()
    {
        QueuedContext game = new();
        Task<IBrowserDialog>? opening = null;
        // The dialog is opened inside the game's context, so its navigation events are queued
        // there instead of being raised during the report.
        game.RunAll(() => opening = Open());
        IBrowserDialog dialog = await opening!;
        List<string> heard = [];
        dialog.OnLoading += loading => loading.PreventNavigation();
        dialog.OnLoaded += () => heard.Add("loaded");
        dialog.OnMessage += heard.Add;

        // The phone needs its answer at once, before the queued handler can run, so
        // PreventNavigation has no effect here. Compare the false answer when the dialog is opened
        // without a queue.
        Assert.True((bool)phone.Report("PageNavigationListener", "onPageNavigationStarted", "a")!);
        phone.Report("PageNavigationListener", "onPageNavigationSuccess", "a");
        phone.Report("JsObjectFrameListener", "onMessageReceive", "message");
        // Messages don't go through the queue, so this one overtakes the earlier page report.
        Assert.Equal(["message"], heard);
        game.RunAll(() => { });
        Assert.Equal(["message", "loaded"], heard);
    }

    /// <summary>
    /// In the first two cases a class is missing, and the start must fail before any call, hence
    /// null for the last call. In the other two the classes exist but the phone answers false, and
    /// the half-made browser must be removed: finish for an activity of its own, cancel when
    /// attached to the host's.
    /// </summary>
    [Theory]
    [InlineData("com.brumedo.ludix.browser.BrowserActivity", AndroidBrowserHostingMode.DedicatedActivity,
        "com.brumedo.ludix.browser.BrowserActivity class not found.", null)]
    [InlineData("com.brumedo.ludix.browser.listeners.BrowserProxyListener", AndroidBrowserHostingMode.DedicatedActivity,
        "com.brumedo.ludix.browser.listeners.BrowserProxyListener class not found.", null)]
    [InlineData("", AndroidBrowserHostingMode.DedicatedActivity,
        "Failed to start/attach browser dialog. Probably proxy listener instance is null.", "Instance.finish()")]
    [InlineData("", AndroidBrowserHostingMode.AttachToHostActivity,
        "Failed to start/attach browser dialog. Probably proxy listener instance is null.", "dialog.cancel()")]
    public async Task LeaveNothingBehindWhenItCannotStart(string missing, AndroidBrowserHostingMode mode, string message, string? lastCall)
    {
        phone.MissingClasses.Add(missing);
        // Both ways to start are refused, so each mode meets a failure. This also replaces the
        // constructor's answer, so no successful start is reported.
        phone.Answers["startBrowserActivity"] = phone.Answers["attachToActivity"] = () => false;

        var failure = await Assert.ThrowsAsync<BrowserInitializationException>(() => Open(new() { AndroidHostingMode = mode }));

        Assert.Equal(message, failure.Message);
        Assert.Equal(lastCall, phone.Calls.LastOrDefault());
    }

    [Fact]
    public async Task FailWhenThePhoneSaysThatItsBrowserDid()
    {
        // True only means that the start was accepted. Without a report the dialog stays pending,
        // until activityFailed ends it with the phone's text as the message.
        phone.Answers["startBrowserActivity"] = () => true;
        Task opening = Open();
        Assert.False(opening.IsCompleted);
        phone.Report("BrowserProxyListener", "activityFailed", "No room.");
        Assert.Equal("No room.", (await Assert.ThrowsAsync<BrowserInitializationException>(() => opening)).Message);
        // An engine without a bridge can't create dialogs at all.
        await Assert.ThrowsAsync<NotSupportedException>(() => new BrowserService(new JsonFormatter(), new FakeEngine()).CreateBrowserDialog(null));
    }

    /// <summary>
    /// Only https may pass. On Unix, Uri accepts a rooted path such as /usr/bin/true as an absolute
    /// file address, so a check for absolute addresses wouldn't be enough.
    /// </summary>
    [Theory]
    [InlineData("https://example.test/a?b", true)]
    [InlineData("http://example.test/", false)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("/usr/bin/true", false)]
    [InlineData("", false)]
    public void OpenOnlySecurePagesInTheSystemsBrowser(string address, bool isOpened)
    {
        new BrowserService(new JsonFormatter(), engine).OpenExternal(address);
        // The Uri is built only for an address that should open, as the constructor throws on an
        // empty one.
        Assert.Equal(isOpened ? [new Uri(address)] : [], engine.Opened);
    }

    [Fact]
    public async Task PassMessagesOnUntilTheDialogIsClosed()
    {
        List<string> heard = [];
        CompositeBrowserMessageHandler handlers = new();
        handlers.Register(new Handler(heard.Add));
        // The exception ends the round and reaches the caller of Report, so the third handler gets
        // nothing and "a" is heard once.
        handlers.Register(new Handler(message => throw new InvalidOperationException(message)));
        handlers.Register(new Handler(heard.Add));
        await new MessageHandlerBrowserServiceDecorator(new BrowserService(new JsonFormatter(), engine), handlers).CreateBrowserDialog(null);

        Assert.Throws<InvalidOperationException>(() => phone.Report("JsObjectFrameListener", "onMessageReceive", "a"));
        phone.Report("CloseBrowserListener", "onBrowserClosed");
        // Comes after the closing, so the handlers must no longer get it.
        phone.Report("JsObjectFrameListener", "onMessageReceive", "b");
        Assert.Equal(["a"], heard);
    }

    private Task<IBrowserDialog> Open(BrowserDialogConfiguration? configuration = null) =>
        new BrowserService(new JsonFormatter(), engine).CreateBrowserDialog(
            configuration ?? new BrowserDialogConfiguration { ClearCacheAction = ClearCacheAction.None });

    private sealed class Handler(Action<string> handle) : IBrowserDialogMessageHandler
    {
        public void Handle(string message) => handle(message);
    }
}
