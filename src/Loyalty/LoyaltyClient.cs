using Brumedo.Loyalty.Configuration;
using Brumedo.Loyalty.Deeplinks;
using Brumedo.Loyalty.Exceptions;
using Brumedo.Loyalty.Metronome;
using Brumedo.Loyalty.Notifications;
using Brumedo.Loyalty.Session;
using Brumedo.Loyalty.Status;
using Brumedo.Loyalty.Widget;
using Jorn.Metronome;
using Jorn.Threading;

namespace Brumedo.Loyalty;

internal sealed class LoyaltyClient : ILoyaltyClient
{
    private readonly LoyaltyWidgetLauncher widgetLauncher;
    private readonly LoyaltySessionFacade session;
    private readonly IMetronome metronome;
    private readonly IEligibilityEventOptions options;
    private readonly IReadOnlyList<IDisposable> disposables;
    private readonly IReadOnlyList<ILoyaltyDeeplinkHandler> handlers;
    private readonly ILoyaltyNotificationCenter notifications;
    private readonly ILoyaltyStatus status;
    private volatile bool isInitialized, isDisposed;

    /// <param name="disposables">Objects that are disposed together with the client.</param>
    public LoyaltyClient(LoyaltyWidgetLauncher widgetLauncher, LoyaltySessionFacade session, IMetronome metronome,
        ILoyaltyNotificationCenter notifications, ILoyaltyStatus status, IEligibilityEventOptions options,
        IReadOnlyList<IDisposable> disposables, IReadOnlyList<ILoyaltyDeeplinkHandler> handlers)
    {
        this.widgetLauncher = widgetLauncher;
        this.session = session;
        this.metronome = metronome;
        this.notifications = notifications;
        this.status = status;
        this.options = options;
        this.disposables = disposables;
        this.handlers = handlers;
        widgetLauncher.WidgetOpened += OnWidgetOpened;
    }

    public event Action? WidgetOpened;

    public ILoyaltyNotificationCenter Notifications
    {
        get
        {
            CheckNotDisposed();
            return notifications;
        }
    }

    public ILoyaltyStatus Status
    {
        get
        {
            CheckNotDisposed();
            return status;
        }
    }

    public async Task InitializeAsync(CancellationToken cancellation = default)
    {
        CheckNotDisposed();
        if (isInitialized)
            return;

        await session.AuthenticateAsync(cancellation).ConfigureAwait(false);
        await status.RefreshAsync(cancellation).ConfigureAwait(false);
        metronome.Publish(new EligibilityCheckedEvent(
            PlatformTime.Provider.GetUtcNow().ToUnixTimeMilliseconds(), options.StudioCode, options.StudioUserId));
        isInitialized = true;
    }

    public bool CanHandle(Uri deeplink)
    {
        CheckReady();
        return handlers.Any(handler => handler.CanHandle(deeplink));
    }

    public Task HandleDeeplinkAsync(Uri deeplink, CancellationToken cancellation = default)
    {
        CheckReady();
        ILoyaltyDeeplinkHandler handler = handlers.SingleOrDefault(handler => handler.CanHandle(deeplink)) ??
            throw new LoyaltyException(LoyaltyOperations.DeepLinkHandlerSelection,
                LoyaltyOperations.DeepLinkHandlerSelectionErrorMessage(deeplink));
        return handler.HandleAsync(deeplink, cancellation);
    }

    public Task OpenWidgetAsync(CancellationToken cancellation = default)
    {
        CheckReady();
        cancellation.ThrowIfCancellationRequested();
        return widgetLauncher.LaunchWidgetAsync(cancellation);
    }

    public void Dispose()
    {
        isDisposed = true;
        widgetLauncher.WidgetOpened -= OnWidgetOpened;
        notifications.StopTracking();
        foreach (IDisposable disposable in disposables)
            disposable.Dispose();
    }

    private void OnWidgetOpened() => WidgetOpened?.Invoke();

    private void CheckReady()
    {
        CheckNotDisposed();
        LoyaltyException.VerifyAction(
            LoyaltyOperations.NotInitializedCall, isInitialized, LoyaltyOperations.NotInitializedCallErrorMessage);
    }

    private void CheckNotDisposed()
    {
        if (isDisposed)
            throw new ObjectDisposedException(null, "LoyaltyClient is already disposed");
    }
}
