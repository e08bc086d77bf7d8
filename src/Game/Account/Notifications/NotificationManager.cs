using Kestrane.Ombrix;
using Kestrane.Tolvik;
using IApiNotification = Nakama.IApiNotification;
using Notification = Kestrane.Tolvik.Notification;
using Notifications = Kestrane.Tolvik.Notifications;

namespace Kestrane.Tarnhold;

/// <summary>Passes on what the server tells the player. While she plays on without energy, it waits.</summary>
public sealed class NotificationManager(Client client, GameHost host) : IFeature, ILiteModeHandler, IDisposable
{
    /// <summary>While the server can't be reached.</summary>
    private const float SECONDS_BETWEEN_ATTEMPTS = 5f;

    private readonly Notifications notifications = new(client, host);
    private readonly Queue<Notification> notificationsQueue = [];
    private readonly CancellationTokenSource disposal = new();
    private SocketWrapper? socket;
    private bool pauseNotifications, isCatchingUp, isUpToDate;

    public event Action<Notification, NotificationProcessType>? OnNotificationReceived;

    public void OnSceneLoaded(Router router)
    {
        // What comes over the line from now on isn't counted in the player's bank yet.
        notifications.OnNotificationReceived += Pass;
        socket = client.SocketWrapper;
        if (socket == null)
            return;

        socket.OnNotification += Receive;
        socket.OnNotificationsMissed += CatchUp;
        CatchUp();
    }

    public Task EnterLiteMode()
    {
        pauseNotifications = true;
        return Task.CompletedTask;
    }

    public Task ExitLiteMode()
    {
        pauseNotifications = false;
        while (notificationsQueue.TryDequeue(out Notification waiting))
            OnNotificationReceived.Raise(waiting, NotificationProcessType.IgnorePlayerBalance);
        return Task.CompletedTask;
    }

    public void Dispose()
    {
        disposal.Cancel();
        notifications.OnNotificationReceived -= Pass;
        if (socket == null)
            return;

        socket.OnNotification -= Receive;
        socket.OnNotificationsMissed -= CatchUp;
    }

    private void Receive(IApiNotification notification) => notifications.ReceivedNotification(notification).Forget("Taking a notification");

    /// <summary>The line was down. It is opened again, also when nobody else needs it.</summary>
    private void CatchUp()
    {
        if (!isCatchingUp)
            CatchUpWhenPossible().Forget("Catching up on notifications");
    }

    private async Task CatchUpWhenPossible()
    {
        isCatchingUp = true;
        try
        {
            while (!client.IsSessionRevoked && !await TryCatchUp())
                await host.Clock.Delay(SECONDS_BETWEEN_ATTEMPTS, disposal.Token);
        }
        finally
        {
            isCatchingUp = false;
        }
    }

    private async Task<bool> TryCatchUp()
    {
        try
        {
            await socket!.ReturnFromBackground();
            await (isUpToDate ? notifications.InvokeOfflineNotifications() : notifications.DeleteOfflineNotifications());
            return isUpToDate = true;
        }
        catch (Exception failure) when (failure is not OperationCanceledException && !disposal.IsCancellationRequested)
        {
            host.Note($"What others have done isn't known yet: {failure.Message}");
            return false;
        }
    }

    private void Pass(Notification notification)
    {
        if (pauseNotifications)
            notificationsQueue.Enqueue(notification);
        else
            OnNotificationReceived.Raise(notification, NotificationProcessType.Default);
    }
}
