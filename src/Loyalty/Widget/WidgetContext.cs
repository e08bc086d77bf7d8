using Browser.Ng.Dialogs;
using Brumedo.Loyalty.Dto;
using Brumedo.Loyalty.Exceptions;
using Brumedo.Loyalty.Metronome;
using Brumedo.Loyalty.Widget.Dto;
using Jorn.Serialization;
using Jorn.Threading;

namespace Brumedo.Loyalty.Widget;

/// <summary>
/// A launch of the program's page. The dialog, the timeout and the caller can each end it, on different threads. The first one determines the
/// result.
/// </summary>
public sealed class WidgetContext : IDisposable
{
    private const string SENDER = "loyalty-client-sdk";

    private readonly IBrowserDialog dialog;
    private readonly IDtoFormatter formatter;
    private readonly WidgetAnalyticsTracker tracker;
    private readonly WidgetShowOptions options;
    private readonly Dictionary<string, Action> messageHandlers;
    private readonly TaskCompletionSource closed = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private readonly TaskCompletionSource<bool> opened = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private CancellationToken cancellation;
    private CancellationTokenRegistration cancellationRegistration;
    private volatile Exception? dialogFailure;
    private volatile bool isOpened, isDisposed;

    internal WidgetContext(IBrowserDialog dialog, IDtoFormatter formatter,
        WidgetAnalyticsTracker widgetAnalyticsTracker, WidgetShowOptions options)
    {
        this.dialog = dialog;
        this.formatter = formatter;
        this.options = options;
        tracker = widgetAnalyticsTracker;
        messageHandlers = new()
        {
            [WidgetMessages.WidgetReady] = () => _ = OnWidgetReady(),
            [WidgetMessages.WidgetLoaded] = OnWidgetLoaded,
            [WidgetMessages.WidgetClosed] = OnWidgetClose
        };
        dialog.OnMessage += HandleDialogMessage;
        dialog.OnMessageReceivedError += OnDialogFailure;
        dialog.Closed += OnClosed;
        RefreshCurrentWidgetAction = dialog.Control.Reload;
    }

    /// <summary>Reloads the open page; null if there is none.</summary>
    public static Action? RefreshCurrentWidgetAction { get; private set; }

    public void Dispose()
    {
        if (isDisposed)
            return;

        isDisposed = true;
        RefreshCurrentWidgetAction = null;
        dialog.OnMessage -= HandleDialogMessage;
        dialog.OnMessageReceivedError -= OnDialogFailure;
        dialog.Closed -= OnClosed;
        cancellationRegistration.Dispose();
    }

    /// <summary>Shows the page. Completes when the dialog has closed.</summary>
    internal Task Show(CancellationToken cancellation)
    {
        this.cancellation = cancellation;
        cancellationRegistration = cancellation.Register(Cancel);
        dialog.Control.NavigateTo(options.WidgetUrl);
        _ = CloseUnlessOpenedInTime();
        return closed.Task;
    }

    private void Cancel()
    {
        try
        {
            dialog.Close();
        }
        finally
        {
            // The dialog may fail to report that it has closed.
            closed.TrySetCanceled(cancellation);
        }
    }

    private async Task CloseUnlessOpenedInTime()
    {
        try
        {
            await opened.Task.WaitAsync(options.BrowserDialogOpenTimeout, PlatformTime.Provider, cancellation).ConfigureAwait(false);
        }
        catch (TimeoutException) when (opened.TrySetResult(false))
        {
            closed.TrySetException(new LoyaltyException(
                LoyaltyOperations.WidgetOpen, LoyaltyOperations.WidgetOpenTimeoutMessage, dialogFailure));
            dialog.Close();
        }
    }

    private void HandleDialogMessage(string text)
    {
        if (!isDisposed && ReadAction(text) is { } action && messageHandlers.TryGetValue(action, out Action? handler))
            handler();
    }

    private string? ReadAction(string text)
    {
        try
        {
            return formatter.Deserialize<BrowserMessageDto<object>>(text)?.action;
        }
        catch (Exception)
        {
            // Messages of another format are ignored, because they aren't meant for the game.
            return null;
        }
    }

    private async Task OnWidgetReady()
    {
        try
        {
            tracker.WidgetReady();

            // The page now shows its own close button.
            dialog.HideCloseButton();
            await dialog.PostMessageAsync(CreateLogin(), options.WidgetOrigin).ConfigureAwait(false);
            tracker.WidgetMetadataSent();
        }
        catch (Exception failure)
        {
            // The browser's exception may quote the message with the tokens, so only its type is reported then.
            bool quotesLogin = failure.Message.Contains(WidgetMessages.WidgetLoginMetadata);
            tracker.WidgetShowFailed(quotesLogin ? failure.GetType().Name : failure.ToReport());
        }
    }

    private BrowserMessageDto<WidgetLoginMetadataDto> CreateLogin() => new()
    {
        action = WidgetMessages.WidgetLoginMetadata,
        sender = SENDER,
        payload = new WidgetLoginMetadataDto
        {
            studioCode = options.StudioCode,
            authToken = options.SessionAuthToken,
            accessToken = options.SessionAccessToken,
            countryCode = options.CountryCode,
            widgetCorrelationId = tracker.CorrelationId
        }
    };

    private void OnWidgetLoaded()
    {
        if (!opened.TrySetResult(true))
            return;

        isOpened = true;
        dialog.Show();
        options.WidgetOpenedAction();
        tracker.WidgetOpened();
    }

    private void OnWidgetClose()
    {
        // The page has asked to be closed, so earlier errors on it don't count as a failure.
        dialogFailure = null;
        dialog.Close();
    }

    private void OnDialogFailure(MessageErrorEventArgs failure) =>
        dialogFailure = new InvalidOperationException(failure.ErrorMessage, failure.Exception);

    private void OnClosed()
    {
        if (isDisposed)
            return;

        if (cancellation.IsCancellationRequested)
            closed.TrySetCanceled(cancellation);
        else if (!isOpened && dialogFailure is { } failure)
            closed.TrySetException(failure);
        else
            closed.TrySetResult();

        if (isOpened)
            tracker.WidgetClosed();
    }
}
