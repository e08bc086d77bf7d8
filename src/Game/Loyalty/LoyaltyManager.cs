using Brumedo.Loyalty;
using Brumedo.Loyalty.Status;
using Brumedo.Ludix.Browser.Desktop;
using Jorn.Threading;
using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Logs the player in to the program, shows its page, and keeps their status up to date. A failure never stops the game.</summary>
internal sealed class LoyaltyManager(
    Client client, LoyaltyModel model, LudixLoyaltyClientFactory factory, GameHost host) : IDisposable
{
    private const string NO_BROWSER = "The club needs Chromium, Chrome or Edge on this computer.";
    private const string NO_PAGE = "The club's door is stuck. Please try again later.";

    private readonly CancellationTokenSource end = new();
    private ILoyaltyClient? loyaltyClient;
    private Router router = null!;
    private Task widgetSession = Task.CompletedTask;
    private TaskCompletionSource? widgetOpened;

    /// <summary>Raised when the page was closed or has failed, after the player's status was read again.</summary>
    public event Action? WidgetClosed;

    /// <summary>Raised when the page can't be shown, with a message for the player.</summary>
    public event Action<string>? OnWidgetFailed;

    /// <summary>Connects to the program in the background, however long that takes. False if the program stays off for this run.</summary>
    public async Task<bool> Start(Router router)
    {
        this.router = router;
        try
        {
            model.IsFTUECompleted = await client.GetLoyaltyFTUEStatus().WaitAsync(end.Token);
            loyaltyClient = factory.Create();
            loyaltyClient.WidgetOpened += TellWidgetOpened;
            loyaltyClient.Status.Changed += StatusChanged;
            loyaltyClient.Notifications.NotificationCountChanged += NotificationCountChanged;
            await loyaltyClient.InitializeAsync(end.Token);
            loyaltyClient.Notifications.StartTracking();
            return model.IsFeatureEnabled = true;
        }
        catch (Exception) when (end.IsCancellationRequested)
        {
            // The game is restarting.
            return false;
        }
        catch (Exception failure)
        {
            Dispose();
            LoyaltyTelemetryHandler.SendErrorEvent(LoyaltyTelemetryHandler.INITIALIZE_ERROR, failure);
            host.Note($"The loyalty program stays off: {failure.Message}");
            return false;
        }
    }

    /// <summary>Opens the program's page, unless it is open or opening already.</summary>
    public void OpenWidget()
    {
        if (widgetSession.IsCompleted)
            (widgetSession = RunWidget()).Forget("Showing the page of the loyalty program");
    }

    public void RefreshStatusAndNotifications() => Refresh().Forget("Reading the player's loyalty points");

    public void Dispose()
    {
        end.Cancel();
        if (loyaltyClient == null)
            return;

        loyaltyClient.WidgetOpened -= TellWidgetOpened;
        loyaltyClient.Status.Changed -= StatusChanged;
        loyaltyClient.Notifications.NotificationCountChanged -= NotificationCountChanged;
        loyaltyClient.Dispose();
        loyaltyClient = null;
    }

    private async Task RunWidget()
    {
        widgetOpened = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        try
        {
            Task page = loyaltyClient!.OpenWidgetAsync(end.Token);
            await router.popUps.WithLoader(Task.WhenAny(page, widgetOpened.Task));
            await page;
        }
        catch (Exception failure) when (!end.IsCancellationRequested)
        {
            LoyaltyTelemetryHandler.SendErrorEvent(LoyaltyTelemetryHandler.OPEN_WIDGET_ERROR, failure);
            host.Note($"The page of the loyalty program can't be shown: {failure.Message}");
            OnWidgetFailed?.Invoke(failure.GetBaseException() is BrowserNotInstalledException ? NO_BROWSER : NO_PAGE);
        }

        // Not awaited: a gateway that doesn't answer would keep the player from opening the page again.
        EndWidget().Forget("Reading the loyalty status after the page was closed");
    }

    private async Task EndWidget()
    {
        await Refresh();
        WidgetClosed.Raise();
    }

    private async Task Refresh()
    {
        if (loyaltyClient is not { } current)
            return;

        try
        {
            await current.Status.RefreshAsync(end.Token);
            await current.Notifications.GetCurrentCountAsync(end.Token);
        }
        catch (Exception failure) when (!end.IsCancellationRequested)
        {
            LoyaltyTelemetryHandler.SendErrorEvent(LoyaltyTelemetryHandler.REFRESH_STATUS_ERROR, failure);
            host.Note($"The player's loyalty points can't be read: {failure.Message}");
        }
    }

    private void TellWidgetOpened() => widgetOpened?.TrySetResult();

    // The program's client raises its events on worker threads.
    private void StatusChanged(LoyaltyStatusInfo status) => factory.GameThread.Run(() =>
    {
        model.Status = status;
        model.TellStatus();
    });

    private void NotificationCountChanged(int count) => factory.GameThread.Run(() =>
    {
        model.NotificationCount = count;
        model.TellNotificationCount();
    });
}
