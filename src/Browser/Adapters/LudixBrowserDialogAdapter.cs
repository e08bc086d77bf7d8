using Browser.Ng.Dialogs;
using Brumedo.Browser.Contract;

namespace Brumedo.Ludix.Browser.Adapters;

using ClosingEventArgs = global::Browser.Ng.Dialogs.ClosingEventArgs;
using IBrowserDialog = global::Browser.Ng.Dialogs.IBrowserDialog;
using IEngineDialog = global::Brumedo.Browser.Contract.IBrowserDialog;
using Rectangle = global::Browser.Ng.Models.Rectangle;
using Size = global::Browser.Ng.Models.Size;

/// <summary>
/// A dialog that can be used before its browser has started. The first call of <see cref="Show"/> or <see cref="NavigateTo"/> starts the
/// browser. If that fails, <see cref="OnMessageReceivedError"/> is raised, and then <see cref="Closed"/>. A closed dialog can't be used again.
/// </summary>
public sealed class LudixBrowserDialogAdapter(
    IBrowserService browserService, string? url, BrowserContainerStyle? containerStyle,
    BrowserDialogConfiguration? dialogConfiguration, IBrowserEngine engine) : IBrowserDialog, IBrowserControl
{
    /// <summary>The message of <see cref="OnMessageReceivedError"/> when the browser can't start.</summary>
    public const string CreationFailedMessage = "Failed to create Ludix browser dialog.";

    private readonly IBrowserService browserService = browserService ?? throw new ArgumentNullException(nameof(browserService));

    /// <summary>
    /// Protects the state, because calls come from several threads, and one that arrives during the start must neither be lost nor run twice.
    /// Don't call listeners or the dialog while holding it.
    /// </summary>
    private readonly Lock access = new();

    /// <summary>Null until the browser has started, and if it couldn't start.</summary>
    private volatile IEngineDialog? ludixDialog;
    private volatile bool isDisposed;
    private bool closeRequested, creationRequested, nativeShowRequested;

    // Requests that arrived before the browser had started.
    private Rectangle? pendingBounds;
    private string? pendingActivationBackgroundColor;
    private bool? pendingCloseButtonVisible;

    public event Action<string>? OnMessage;
    public event Action<MessageErrorEventArgs>? OnMessageReceivedError;
    public event Action<ClosingEventArgs>? Closing;
    public event Action? Closed;
    public event Action<NavigatingEventArgs>? UrlNavigating;
    public event Action<string?>? UrlNavigated;
    public event Action<NavigationFailedArgs>? UrlNavigationFailed;

    public IBrowserControl Control => this;
    public string? Url { get; private set; } = url;
    public Size MaxSizeWithoutSystemPanels => MaxSize;
    public Size MaxSize => Read(dialog => Convert(dialog.MaxSize)) ?? ScreenSize;

    /// <summary>The darkness of the game behind the page. It is only stored here, and the engine applies it.</summary>
    public float Dim { get; set; }

    public Rectangle Bounds
    {
        get
        {
            if (ludixDialog == null)
                return pendingBounds ?? new Rectangle(0f, 0f, 0f, 0f);

            return Read(dialog => Convert(dialog.Bounds)) ?? new Rectangle(0f, 0f, ScreenSize.Width, ScreenSize.Height);
        }
        set => SetNowOrLater(() => pendingBounds = value, dialog => dialog.Bounds = Convert(value));
    }

    public string? ActivationBackgroundColor
    {
        get => ludixDialog is { } dialog ? dialog.ActivationBackgroundColor : pendingActivationBackgroundColor;
        set => SetNowOrLater(() => pendingActivationBackgroundColor = value, dialog => dialog.ActivationBackgroundColor = value);
    }

    private Size ScreenSize => Convert(engine.ScreenSize);

    public void Show()
    {
        ThrowIfDisposed();
        SetNowOrLater(() => nativeShowRequested = true, dialog => dialog.Show());
        Start();
    }

    public void NavigateTo(string url)
    {
        ThrowIfDisposed();
        SetNowOrLater(() => Url = url, dialog =>
        {
            Url = url;
            dialog.NavigateTo(url);
        });
        Start();
    }

    public void Reload()
    {
        if (!string.IsNullOrEmpty(Url))
            NavigateTo(Url);
    }

    public void Close()
    {
        IEngineDialog? dialog;
        lock (access)
        {
            if (isDisposed)
                return;

            closeRequested = true;
            dialog = ludixDialog;

            // The browser is still starting. The method that starts it closes it afterwards.
            if (dialog == null && creationRequested)
                return;

            isDisposed = dialog == null;
        }

        if (dialog == null)
            Closed?.Invoke();
        else
            dialog.Close();
    }

    public void ShowCloseButton() => SetCloseButtonVisibility(true);
    public void HideCloseButton() => SetCloseButtonVisibility(false);

    public Task PostMessageAsync(object? data, string targetOrigin)
    {
        ThrowIfDisposed();
        if (ludixDialog is not { } dialog)
            return Task.FromException(new InvalidOperationException("Browser dialog is not created yet. Call Show first."));

        try
        {
            dialog.PostMessage(data, targetOrigin);
            return Task.CompletedTask;
        }
        catch (Exception failure)
        {
            return Task.FromException(failure);
        }
    }

    public void SetDelayMode() => throw new NotImplementedException();
    public Task ClearCookies(string hostName) => throw new NotImplementedException();

    private static Brumedo.Browser.Contract.Rectangle Convert(Rectangle bounds) =>
        new(bounds.Left, bounds.Top, bounds.Width, bounds.Height);
    private static Rectangle Convert(Brumedo.Browser.Contract.Rectangle bounds) =>
        new(bounds.Left, bounds.Top, bounds.Width, bounds.Height);
    private static Size Convert(Brumedo.Browser.Contract.Size size) => new(size.Width, size.Height);

    private void SetCloseButtonVisibility(bool visible)
    {
        ThrowIfDisposed();
        SetNowOrLater(() => pendingCloseButtonVisible = visible, dialog => dialog.SetCloseButtonVisibility(visible));
    }

    private void SetNowOrLater(Action later, Action<IEngineDialog> now)
    {
        IEngineDialog? dialog;
        lock (access)
        {
            dialog = ludixDialog;
            if (dialog == null)
                later();
        }

        if (dialog != null)
            now(dialog);
    }

    private T? Read<T>(Func<IEngineDialog, T?> read) where T : class
    {
        try
        {
            return ludixDialog is { } dialog ? read(dialog) : null;
        }
        catch (Exception)
        {
            // In this case, callers use the screen's size instead.
            return null;
        }
    }

    private void ThrowIfDisposed() => ObjectDisposedException.ThrowIf(isDisposed, this);

    private void Start()
    {
        lock (access)
        {
            if (creationRequested)
                return;

            creationRequested = true;
        }

        _ = CreateDialog();
    }

    /// <summary>Starts the browser. Failures are reported by events.</summary>
    private async Task CreateDialog()
    {
        IEngineDialog? dialog = null;
        try
        {
            dialog = await browserService.CreateBrowserDialog(dialogConfiguration);
            if (Publish(dialog))
                Prepare(dialog);
            else
            {
                CloseQuietly(dialog);
                Closed?.Invoke();
            }
        }
        catch (Exception failure)
        {
            engine.Log($"[LudixBrowserDialogAdapter] {CreationFailedMessage} {failure}");
            if (dialog != null)
                StopListening(dialog);
            lock (access)
                (ludixDialog, isDisposed) = (null, true);

            CloseQuietly(dialog);
            OnMessageReceivedError?.Invoke(new MessageErrorEventArgs(CreationFailedMessage, failure));
            Closed?.Invoke();
        }
    }

    /// <summary>Makes the started dialog available. Returns false if it was closed meanwhile.</summary>
    private bool Publish(IEngineDialog dialog)
    {
        Listen(dialog);
        lock (access)
        {
            if (!closeRequested)
            {
                ludixDialog = dialog;
                return true;
            }

            isDisposed = true;
        }

        StopListening(dialog);
        return false;
    }

    private void Prepare(IEngineDialog dialog)
    {
        if (containerStyle != null)
            dialog.SetContainerStyle(containerStyle);
        if (pendingBounds != null)
            dialog.Bounds = Convert(pendingBounds);
        if (!string.IsNullOrEmpty(pendingActivationBackgroundColor))
            dialog.ActivationBackgroundColor = pendingActivationBackgroundColor;
        if (pendingCloseButtonVisible is { } visible)
            dialog.SetCloseButtonVisibility(visible);
        if (!string.IsNullOrEmpty(Url))
            dialog.NavigateTo(Url);
        if (nativeShowRequested)
            dialog.Show();
    }

    private void CloseQuietly(IEngineDialog? dialog)
    {
        try
        {
            dialog?.Close();
        }
        catch (Exception failure)
        {
            engine.Log($"[LudixBrowserDialogAdapter] Failed to close browser dialog: {failure.Message}");
        }
    }

    private void Listen(IEngineDialog dialog)
    {
        dialog.OnMessage += OnDialogMessage;
        dialog.OnClosed += OnDialogClosed;
        dialog.OnError += OnDialogError;
        dialog.OnLoading += OnDialogLoading;
        dialog.OnLoaded += OnDialogLoaded;
        if (dialog is BrowserDialog native)
            native.Closing += OnDialogClosing;
    }

    private void StopListening(IEngineDialog dialog)
    {
        dialog.OnMessage -= OnDialogMessage;
        dialog.OnClosed -= OnDialogClosed;
        dialog.OnError -= OnDialogError;
        dialog.OnLoading -= OnDialogLoading;
        dialog.OnLoaded -= OnDialogLoaded;
        if (dialog is BrowserDialog native)
            native.Closing -= OnDialogClosing;
    }

    private void OnDialogMessage(string message)
    {
        try
        {
            OnMessage?.Invoke(message);
        }
        catch (Exception failure)
        {
            engine.Log($"[LudixBrowserDialogAdapter] Error in OnMessage handler: {failure.Message}");
            OnMessageReceivedError?.Invoke(new MessageErrorEventArgs(message, failure));
        }
    }

    private void OnDialogClosed()
    {
        Closed?.Invoke();
        isDisposed = true;
        if (ludixDialog is { } dialog)
            StopListening(dialog);
    }

    private void OnDialogError(ErrorArgs error)
    {
        InvalidOperationException failure = new($"Browser error: {error.Description} (Code: {error.ErrorCode}, URL: {error.Url})");
        OnMessageReceivedError?.Invoke(new MessageErrorEventArgs(error.Description, failure));
        UrlNavigationFailed?.Invoke(new NavigationFailedArgs(error.Url, error.ErrorCode, error.Description));
    }

    private void OnDialogLoading(LoadingArgs loading)
    {
        NavigatingEventArgs navigating = new(loading.Url);
        UrlNavigating?.Invoke(navigating);
        if (navigating.Handled)
            loading.PreventNavigation();
    }

    private void OnDialogLoaded() => UrlNavigated?.Invoke(Url);

    private void OnDialogClosing(Brumedo.Ludix.Browser.ClosingEventArgs closing)
    {
        ClosingEventArgs asked = new();
        Closing?.Invoke(asked);
        if (asked.Handled)
            closing.PreventClosing();
    }
}
