using Kestrane.Ombrix;
using Kestrane.Tolvik;
using IApiNotification = Nakama.IApiNotification;
using Notification = Kestrane.Tolvik.Notification;
using Notifications = Kestrane.Tolvik.Notifications;

namespace Kestrane.Tarnhold;

/// <summary>Passes on what the server tells the player. While she plays on without energy, it waits.</summary>
public sealed class NotificationManager(Client client, GameHost host) : IFeature, ILiteModeHandler, IDisposable
{
    private readonly Notifications notifications = new(client, host);
    private readonly Queue<Notification> notificationsQueue = [];
    private SocketWrapper? socket;
    private bool pauseNotifications;

    public event Action<Notification, NotificationProcessType>? OnNotificationReceived;

    public void OnSceneLoaded(Router router) => Begin().Forget("Listening to the server's notifications");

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
        notifications.OnNotificationReceived -= Pass;
        if (socket == null)
            return;

        socket.OnNotification -= Receive;
        socket.OnNotificationsMissed -= Fetch;
    }

    private async Task Begin()
    {
        // What comes over the line from now on isn't counted in the player's bank yet.
        notifications.OnNotificationReceived += Pass;
        socket = client.SocketWrapper;
        if (socket != null)
        {
            socket.OnNotification += Receive;
            socket.OnNotificationsMissed += Fetch;
        }

        try
        {
            await notifications.DeleteOfflineNotifications();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Report("What the server has told before this start comes again", failure);
        }
    }

    private void Receive(IApiNotification notification) => notifications.ReceivedNotification(notification).Forget("Taking a notification");

    private void Fetch() => notifications.InvokeOfflineNotifications().Forget("Fetching notifications");

    private void Pass(Notification notification)
    {
        if (pauseNotifications)
            notificationsQueue.Enqueue(notification);
        else
            OnNotificationReceived.Raise(notification, NotificationProcessType.Default);
    }
}
