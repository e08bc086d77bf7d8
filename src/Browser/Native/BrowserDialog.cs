/*
 * Adapts an IBrowser to the dialog's contract: settings and commands go down to the browser, and
 * its events come up with converted arguments. The constructor subscribes to the browser's events,
 * Close removes all these subscriptions except Closed, and OnBrowserClosed removes that last one.
 * Events are passed on directly, so handlers run on the thread on which the browser raises them.
 */
using Brumedo.Browser.Contract;

namespace Brumedo.Ludix.Browser;

/// <summary>Makes a started browser available as a dialog.</summary>
internal sealed class BrowserDialog : IBrowserDialog
{
    private readonly IBrowser browser;
    /// <summary>
    /// Remembered here, because IBrowser can set the opacity but not return it. Until the first
    /// assignment, Dim is 0.
    /// </summary>
    private float dim;
    private string? activationBackgroundColor;

    public BrowserDialog(IBrowser browser)
    {
        this.browser = browser;
        browser.Closed += OnBrowserClosed;
        browser.Closing += OnBrowserClosing;
        browser.NavigationFailed += OnNavigationFailed;
        browser.NavigationFinished += OnNavigationFinished;
        browser.OnMessage += OnBrowserMessage;
        browser.Navigating += OnNavigating;
    }

    public event Action? OnClosed;

    /// <summary>Raised on the browser's own thread.</summary>
    public event Action<ClosingEventArgs>? Closing;

    public event Action? OnLoaded;
    public event Action<LoadingArgs>? OnLoading;
    public event Action<ErrorArgs>? OnError;

    /// <summary>Raised on the browser's own thread.</summary>
    public event Action<string>? OnMessage;

    public Size MaxSize => browser.MaxWindowSize;

    public Rectangle Bounds
    {
        // Builds a new rectangle, so the caller doesn't receive the browser's own object. To move
        // the dialog, assign the property.
        get => new(browser.Bounds.GetPoints());
        // Cuts the fractions off towards zero, so 10.9 becomes 10 and -3.7 becomes -3. Reading the
        // bounds back can therefore give other values than were assigned.
        set => browser.Bounds = new Rectangle([.. value.GetPoints().Select(MathF.Truncate)]);
    }

    public float Dim
    {
        get => dim;
        // The field is assigned first, and the browser then gets the same value.
        set => browser.SetOpacity(dim = value);
    }

    public string? ActivationBackgroundColor
    {
        get => activationBackgroundColor;
        set => browser.SetActivationBackgroundColor(activationBackgroundColor = value);
    }

    public BrowserOrientation Orientation
    {
        get => browser.Orientation;
        set => browser.Orientation = value;
    }

    public void SetCloseButtonVisibility(bool visible) => browser.SetCloseButtonVisibility(visible);
    public void SetContainerStyle(BrowserContainerStyle style) => browser.SetContainerStyle(style);
    public void Show() => browser.Show();
    public void NavigateTo(string url) => browser.NavigateTo(url);
    public void PostMessage(object? data, string targetOrigin) => browser.PostMessage(data, targetOrigin);

    /// <summary>Closes the dialog. After this call, it only raises <see cref="OnClosed"/>.</summary>
    public void Close()
    {
        // The browser is closed while the handlers are still attached, so events that it raises
        // during this call still reach the subscribers. The Closed subscription stays, because the
        // browser may report its end only later.
        browser.Close();
        browser.Closing -= OnBrowserClosing;
        browser.NavigationFailed -= OnNavigationFailed;
        browser.NavigationFinished -= OnNavigationFinished;
        browser.OnMessage -= OnBrowserMessage;
        browser.Navigating -= OnNavigating;
    }

    private void OnBrowserClosed()
    {
        // Removed before the event is raised, so that a second report of the browser wouldn't
        // raise OnClosed again.
        browser.Closed -= OnBrowserClosed;
        OnClosed?.Invoke();
    }

    private void OnBrowserClosing(ClosingEventArgs closing) => Closing?.Invoke(closing);
    /// <summary>
    /// The order changes here: ErrorArgs takes the code, the description and then the address.
    /// </summary>
    private void OnNavigationFailed(NavigationFailedEventArgs failure) =>
        OnError?.Invoke(new ErrorArgs(failure.ErrorCode, failure.Description, failure.Url));
    /// <summary>
    /// The address is dropped, as OnLoaded has no arguments.
    /// </summary>
    private void OnNavigationFinished(string? url) => OnLoaded?.Invoke();
    private void OnBrowserMessage(string message) => OnMessage?.Invoke(message);
    /// <summary>
    /// Hands over PreventNavigation as a callback. A handler that calls it sets the flag on the
    /// browser's own arguments, which is how the decision gets back.
    /// </summary>
    private void OnNavigating(NavigationEventArgs navigation) =>
        OnLoading?.Invoke(new LoadingArgs(navigation.Url, navigation.PreventNavigation));
}
