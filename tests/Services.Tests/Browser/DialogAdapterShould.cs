/*
 * Checks the dialog adapter from both ends, with a fake phone in place of the real browser plugin.
 * Calls to the dialog go down through BrowserService and end as text in phone.Calls; reports made
 * with phone.Report come up as events, which the constructor's handlers write to heard. The
 * adapter starts its browser only when a call needs it, and the start stays pending until
 * FinishStart reports it. Tests therefore act in three steps: call the dialog, finish the start,
 * then compare Orders and heard.
 */
using Browser.Ng.Dialogs;
using Brumedo.Browser.Contract;
using Brumedo.Ludix.Browser;
using Brumedo.Ludix.Browser.Adapters;
using Kestrane.EventHost;
using Rectangle = Browser.Ng.Models.Rectangle;

namespace Kestrane.Services.Tests;

public class DialogAdapterShould
{
    private readonly FakeBridge phone = new();
    private readonly FakeEngine engine;
    private readonly List<string> heard = [];
    private readonly global::Browser.Ng.Dialogs.IBrowserDialog dialog;

    public DialogAdapterShould()
    {
        engine = new FakeEngine(phone);
        BrowserService service = new(new JsonFormatter(), engine);
        // The default configuration sends a clearAllCache call after the listeners are set, which
        // would turn up in Orders.
        BrowserDialogConfiguration quietly = new() { ClearCacheAction = ClearCacheAction.None };
        dialog = new LudixBrowserPlatformServicesAdapter(service, null, quietly, engine).CreateBrowserDialog("", default, new DialogMessages());
        // This handler is subscribed before those of the tests, so a message is in heard even if a
        // later handler throws.
        dialog.OnMessage += heard.Add;
        dialog.OnMessageReceivedError += error => heard.Add($"error: {error.ErrorMessage}");
        dialog.Closed += () => heard.Add("closed");
    }

    /// <summary>The calls to the dialog since it was created.</summary>
    private IEnumerable<string> Orders => phone.Calls.SkipWhile(call => !call.Contains("setJsObjectFrameListener")).Skip(1);

    [Fact]
    public async Task CatchUpOnCallsMadeWhileItsBrowserStarts()
    {
        // Bounds and colour alone don't start the browser. The adapter keeps them, and hands back
        // the same Rectangle instance.
        Rectangle bounds = new(1f, 2f, 3f, 4f);
        dialog.Bounds = bounds;
        dialog.ActivationBackgroundColor = "#112233";
        Assert.Same(bounds, dialog.Bounds);
        Assert.Empty(phone.Calls);

        dialog.Control.NavigateTo("https://a/");
        dialog.Control.NavigateTo("https://b/");
        dialog.HideCloseButton();
        dialog.Show();
        // Unlike the other calls, a message isn't kept for later: its task fails while there is no
        // page to receive it. The same call succeeds at the end of the test.
        Task early = dialog.PostMessageAsync("", "*");
        await Assert.ThrowsAsync<InvalidOperationException>(() => early);
        FinishStart();

        Assert.Single(phone.Calls, call => call.Contains("startBrowserActivity"));
        Assert.Equal(
            [
                "dialog.setBounds(Rectangle(1, 2, 3, 4))", "dialog.setActivationBackgroundColor(\"#112233\")",
                "dialog.hideCloseButton()", "dialog.openUrl(\"https://b/\")", "dialog.showBrowser()",
            ],
            Orders);
        await dialog.PostMessageAsync("", "*");
    }

    [Fact]
    public void NotStartABrowserForADialogThatWasClosed()
    {
        dialog.Close();
        // The second Close must not raise Closed again.
        dialog.Close();
        Assert.Equal(["closed"], heard);
        Assert.Empty(phone.Calls);
        Assert.Throws<ObjectDisposedException>(dialog.Show);
    }

    [Fact]
    public void CloseABrowserThatStartsTooLate()
    {
        dialog.Show();
        // The browser is already starting, so Close has to wait for it. The pending Show is then
        // dropped, and closeBrowser is the only order sent.
        dialog.Close();
        Assert.Empty(heard);
        FinishStart();
        Assert.Equal(["dialog.closeBrowser()"], Orders);
        Assert.Equal(["closed"], heard);
    }

    [Fact]
    public void ReportThatItsBrowserCantStart()
    {
        // With false as the answer, the start fails inside NavigateTo, so FinishStart isn't
        // needed. The error has to be heard before the closing.
        phone.Answers["startBrowserActivity"] = () => false;
        dialog.Control.NavigateTo("https://a/");
        Assert.Equal(["error: " + LudixBrowserDialogAdapter.CreationFailedMessage, "closed"], heard);
        Assert.StartsWith("[LudixBrowserDialogAdapter] Failed to create Ludix browser dialog. ", Assert.Single(engine.Lines));
        Assert.Throws<ObjectDisposedException>(dialog.Show);
    }

    [Fact]
    public void PassOnTheEventsOfThePage()
    {
        dialog.Control.UrlNavigated += url => heard.Add($"at {url}");
        dialog.Control.UrlNavigationFailed += failure => heard.Add($"{failure.ErrorCode} {failure.Url}");
        // The exception must not reach the phone's report. It comes back as "error: hello", after
        // the "hello" of the first handler.
        dialog.OnMessage += message => throw new InvalidOperationException(message);
        bool mayClose = false;
        // Handled set to true keeps the browser open, so the phone gets false as its answer.
        dialog.Closing += closing => closing.Handled = !mayClose;
        dialog.Control.NavigateTo("https://a/");
        FinishStart();

        phone.Report("PageNavigationListener", "onPageNavigationSuccess", "https://a/elsewhere");
        phone.Report("JsObjectFrameListener", "onMessageReceive", "hello");
        Assert.False((bool)phone.Report("CloseBrowserListener", "onClosingBrowser")!);
        mayClose = true;
        Assert.True((bool)phone.Report("CloseBrowserListener", "onClosingBrowser")!);
        // One failed navigation is heard twice: as an error with the description, then with its
        // code and address.
        phone.Report("PageNavigationListener", "onPageNavigationFailed", "https://b/", 7, "gone");
        phone.Report("CloseBrowserListener", "onBrowserClosed");
        Assert.Equal(["at https://a/", "hello", "error: hello", "error: gone", "7 https://b/", "closed"], heard);
    }

    /// <summary>
    /// Works only after a call that starts the browser, because the listener is registered during
    /// the start and Report throws for an unknown one.
    /// </summary>
    private void FinishStart() => phone.Report("BrowserProxyListener", "activityStarted");
}
