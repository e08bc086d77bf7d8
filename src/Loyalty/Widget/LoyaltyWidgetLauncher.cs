using Browser.Ng;
using Browser.Ng.Dialogs;
using Brumedo.Loyalty.Configuration;
using Brumedo.Loyalty.Exceptions;
using Brumedo.Loyalty.Extensions;
using Brumedo.Loyalty.Metronome;
using Brumedo.Loyalty.Session;
using Brumedo.Loyalty.Status;
using Jorn.Metronome;
using Jorn.Serialization;
using Jorn.Threading;

namespace Brumedo.Loyalty.Widget;

/// <summary>Shows the program's page, and refreshes the player's status after it is closed.</summary>
internal sealed class LoyaltyWidgetLauncher(IBrowserPlatformServices browserDialogFactory, IMetronome metronome, IDtoFormatter formatter,
    ISessionProvider sessionProvider, ILoyaltyStatus status, IUiThreadDispatcher uiThreadDispatcher, IWidgetLauncherOptions options)
{
    private readonly WidgetAnalyticsTracker tracker = new(metronome, options.WidgetUrl);

    /// <summary>Raised on the UI thread.</summary>
    public event Action? WidgetOpened;

    public async Task LaunchWidgetAsync(CancellationToken cancellation)
    {
        tracker.WidgetOpenStarted();
        await ShowWidgetAsync(cancellation);
        status.RefreshSafeAsync(cancellation);
    }

    private async Task ShowWidgetAsync(CancellationToken cancellation)
    {
        cancellation.ThrowIfCancellationRequested();
        try
        {
            IBrowserDialog dialog = browserDialogFactory.CreateBrowserDialog(
                "", options.BrowserDialogOpenTimeout, new DialogMessages { RetryMessage = "" });
            LoyaltySession session = sessionProvider.GetSession();
            using WidgetContext context = new(dialog, formatter, tracker, new WidgetShowOptions
            {
                StudioCode = options.StudioCode,
                CountryCode = options.CountryCode,
                WidgetOpenedAction = OnWidgetOpened,
                BrowserDialogOpenTimeout = options.BrowserDialogOpenTimeout,
                WidgetUrl = options.WidgetUrl,
                WidgetOrigin = new Uri(options.WidgetUrl).GetOrigin(),
                SessionAuthToken = session.AuthToken,
                SessionAccessToken = session.AccessToken
            });
            await context.Show(cancellation).ConfigureAwait(false);
        }
        catch (Exception failure) when (failure is not (OperationCanceledException or LoyaltyException))
        {
            // If the cancellation has closed the dialog, later calls to it fail. This is reported as the cancellation.
            cancellation.ThrowIfCancellationRequested();
            tracker.WidgetShowFailed(failure.ToReport());
            throw new LoyaltyException(LoyaltyOperations.ShowWidget, LoyaltyOperations.ShowWidgetErrorMessage, failure);
        }
    }

    private void OnWidgetOpened() => uiThreadDispatcher.Run(() => WidgetOpened?.Invoke());
}
