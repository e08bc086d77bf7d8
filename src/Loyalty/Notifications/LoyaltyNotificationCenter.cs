using Jorn.Threading;
using Vantry;

namespace Brumedo.Loyalty.Notifications;

internal sealed class LoyaltyNotificationCenter(INotificationsApi notificationsApi, TimeSpan pollingInterval, string studioCode)
    : ILoyaltyNotificationCenter, IDisposable
{
    private readonly Logger log = LogManager.Default.GetLogger(nameof(LoyaltyNotificationCenter));
    private readonly Lock trackingLock = new(), countLock = new();
    private CancellationTokenSource? tracking;
    private int lastCount;

    public event Action<int>? NotificationCountChanged;

    public void StartTracking()
    {
        CancellationToken end;
        lock (trackingLock)
        {
            if (tracking is not null)
                return;

            tracking = new CancellationTokenSource();
            end = tracking.Token;
        }
        _ = PollLoopAsync(end);
    }

    public void StopTracking()
    {
        CancellationTokenSource? stopped;
        lock (trackingLock)
            (stopped, tracking) = (tracking, null);
        stopped?.Cancel();
        stopped?.Dispose();
    }

    public async Task<int> GetCurrentCountAsync(CancellationToken cancellation = default)
    {
        var reply = await notificationsApi.GetNotificationsAsync(studioCode, cancellation).ConfigureAwait(false);
        cancellation.ThrowIfCancellationRequested();
        int count = reply.notifications?.Length ?? 0;
        EmitIfChanged(count);
        return count;
    }

    public void Dispose() => StopTracking();

    private void EmitIfChanged(int count)
    {
        lock (countLock)
        {
            if (count == lastCount)
                return;
            lastCount = count;
        }
        NotificationCountChanged?.Invoke(count);
    }

    private async Task PollLoopAsync(CancellationToken end)
    {
        try
        {
            while (true)
            {
                try
                {
                    await GetCurrentCountAsync(end).ConfigureAwait(false);
                }
                catch (Exception failure) when (!end.IsCancellationRequested)
                {
                    log.Warn("The next poll may know how many notifications there are.", failure);
                }
                await PlatformTask.Delay(pollingInterval, end).ConfigureAwait(false);
            }
        }
        catch (Exception) when (end.IsCancellationRequested)
        {
            // The client was disposed, so the notifications aren't needed any more.
        }
    }
}
