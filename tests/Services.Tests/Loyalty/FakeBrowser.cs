/*
 * Plays the browser services, the dialog, its control and the external browser in one object, so
 * that a test can drive both sides of a conversation with a page. Code under test calls the
 * interface methods, which are recorded in Calls and Posts. The test answers as the page through
 * Say, SayRaw and Fail, which raise the events synchronously.
 */
using Browser.Ng;
using Browser.Ng.Dialogs;
using Browser.Ng.Models;

namespace Kestrane.Services.Tests;

/// <summary>A browser with one dialog, in which the test takes the place of the page.</summary>
internal sealed class FakeBrowser : IBrowserPlatformServices, IBrowserDialog, IBrowserControl, IExternalBrowser
{
    /// <summary>
    /// Lets Close act once per dialog; CreateBrowserDialog resets it.
    /// </summary>
    private bool isClosed;

    /// <summary>
    /// The interfaces demand these events but nothing here raises them, so the empty accessors drop
    /// the subscribers.
    /// </summary>
    public event Action<ClosingEventArgs>? Closing { add { } remove { } }
    public event Action? Closed;
    public event Action<string>? OnMessage;
    public event Action<MessageErrorEventArgs>? OnMessageReceivedError;
    public event Action<NavigatingEventArgs>? UrlNavigating { add { } remove { } }
    public event Action<string?>? UrlNavigated { add { } remove { } }
    public event Action<NavigationFailedArgs>? UrlNavigationFailed { add { } remove { } }

    /// <summary>All calls to the browser, in their order.</summary>
    public List<string> Calls { get; } = [];

    /// <summary>The messages to the page, each with the origin that it was meant for.</summary>
    public List<(object? Message, string Origin)> Posts { get; } = [];
    /// <summary>
    /// While this is set, posting returns a failed task and the message is not added to Posts.
    /// </summary>
    public Exception? PostFailure { get; set; }

    public int BrowserUrlLengthLimit => 2048;
    public IBrowserControl Control => this;
    public string? Url { get; private set; }
    public Size MaxSizeWithoutSystemPanels => MaxSize;
    public Size MaxSize { get; } = new(540, 960);
    public Rectangle Bounds { get; set; } = new(0, 0, 540, 960);
    public float Dim { get; set; }
    public string? ActivationBackgroundColor { get; set; }

    /// <summary>Sends a message from the page.</summary>
    public void Say(string action) => SayRaw($$"""{"action":"{{action}}","payload":[1]}""");
    /// <summary>
    /// Takes text as it is, so a test can also send something that isn't valid JSON.
    /// </summary>
    public void SayRaw(string text) => OnMessage?.Invoke(text);

    public void Fail(string message) => OnMessageReceivedError?.Invoke(new MessageErrorEventArgs(message, null));

    public IBrowserDialog CreateBrowserDialog(string? dialogUrl, TimeSpan httpTimeout, DialogMessages messages)
    {
        // The same object serves as each new dialog, so the recorded calls, posts and address
        // carry over from the previous one.
        isClosed = false;
        return this;
    }

    public void NavigateTo(string url)
    {
        Url = url;
        Calls.Add("navigate");
    }

    public Task PostMessageAsync(object? data, string targetOrigin)
    {
        if (PostFailure is not null)
            return Task.FromException(PostFailure);

        Posts.Add((data, targetOrigin));
        return Task.CompletedTask;
    }

    public void Close()
    {
        if (isClosed)
            return;

        // Set before the event is raised, so that a handler that calls Close again returns at
        // once.
        isClosed = true;
        Calls.Add("close");
        Closed?.Invoke();
    }

    public void Show() => Calls.Add("show");
    public void HideCloseButton() => Calls.Add("hide button");
    /// <summary>
    /// Throwing makes a test fail if the code under test starts to use a member that the fake
    /// doesn't imitate.
    /// </summary>
    public void ShowCloseButton() => throw new NotSupportedException();
    public void SetDelayMode() => throw new NotSupportedException();
    public void Reload() => Calls.Add("reload");
    public void OpenUri(string url) => Calls.Add(url);
    public Task ClearCookies(string hostName) => throw new NotSupportedException();
}
