using Kestrane.Platform;
using Kestrane.Tolvik;
using IApiNotification = Nakama.IApiNotification;
using Notification = Kestrane.Tolvik.Notification;
using Notifications = Kestrane.Tolvik.Notifications;

namespace Kestrane.Tarnhold;

/// <summary>Passes the server's notifications on to the game, but queues them in lite mode. Schedules the device's local notifications.</summary>
public sealed class NotificationManager(Client client, TitleData titleData, IReminders reminders, IPushKit? push, GameHost host)
    : INotificationManager, ILiteModeHandler, IDisposable
{
    private const string GENERAL = "GeneralNotification", SOCIAL = "AttackStealNotification";

    /// <summary>Set while the player has excluded themselves from the game.</summary>
    private const string SELF_EXCLUDED = "NotificationsSelfExcluded";

    /// <summary>Between two attempts to reconnect.</summary>
    private const float SECONDS_BETWEEN_ATTEMPTS = 5f;

    private readonly Notifications notifications = new(client, host);
    private readonly Queue<Notification> notificationsQueue = [];
    private readonly CancellationTokenSource disposal = new();
    private SocketWrapper? socket;
    private bool pauseNotifications, isCatchingUp, isRidOfPast, isUpToDate;

    public event Action<Notification, NotificationProcessType>? OnNotificationReceived;

    public event Action<bool>? OnApplicationPaused;

    public bool CanRemind => reminders.IsSupported;
    public bool TellsOfRaids => IsOn(SOCIAL);

    /// <summary>
    /// The server's time at which the game begins to read the player's data, which include everything that others have done before.
    /// </summary>
    public DateTime DataRead { get; set; } = DateTime.MaxValue;

    public bool IsEverythingOn => IsOn(GENERAL) && IsOn(SOCIAL);

    /// <summary>
    /// Deletes notifications that arrived while the game was closed. Call this before the player's data is read: the data includes their
    /// changes, but maybe not those of later notifications. After a failure, they are deleted when the board is loaded.
    /// </summary>
    public async Task ForgetPast()
    {
        try
        {
            await notifications.DeleteOfflineNotifications(DateTime.MaxValue);
            isRidOfPast = true;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Note($"Old notifications couldn't be deleted: {failure.Message}");
        }
    }

    public void OnSceneLoaded()
    {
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

    public void PauseApplication(bool isPaused) => OnApplicationPaused.Raise(isPaused);

    public LocalNotificationConfig? GetLocalNotificationConfig(LocalNotificationId id) =>
        (titleData.GetDeserializedValue<List<LocalNotificationConfig>>("local_notifications") ?? []).Find(config => config.id == id);

    public void ScheduleLocalNotification(LocalNotificationConfig config)
    {
        if (IsOn(config.type == LocalNotificationType.General ? GENERAL : SOCIAL))
            reminders.Schedule((int)config.id, config.title, config.body, TimeSpan.FromSeconds(config.secondsToWait));
    }

    public void UnscheduleLocalNotification(LocalNotificationConfig config) => reminders.Cancel((int)config.id);

    /// <summary>Sets both switches, for general and for social notifications.</summary>
    public void Switch(bool isOn)
    {
        foreach (string notification in new[] { GENERAL, SOCIAL })
            host.Preferences.SetInt(notification, isOn ? 1 : 0);
        host.Preferences.Save();
    }

    public void UpdateInGameNotificationsOnSelfExclusion(bool isBanned)
    {
        if (isBanned == host.Preferences.Has(SELF_EXCLUDED))
            return;

        if (isBanned)
            host.Preferences.SetInt(SELF_EXCLUDED, 1);
        else
            host.Preferences.Delete(SELF_EXCLUDED);
        Switch(!isBanned);

        foreach (LocalNotificationId id in Enum.GetValues<LocalNotificationId>())
            reminders.Cancel((int)id);

        // Done here because the start ends early for players who have excluded themselves.
        try
        {
            push?.SetSubscribed(!isBanned);
        }
        catch (Exception failure)
        {
            Send("push_notifications", $"push_notification_{(isBanned ? "se_ban" : "se_restore")}_failed", ("error", failure.Message));
        }
    }

    public void Dispose()
    {
        disposal.Cancel();
        OnApplicationPaused = null;
        notifications.OnNotificationReceived -= Pass;
        if (socket == null)
            return;

        socket.OnNotification -= Receive;
        socket.OnNotificationsMissed -= CatchUp;
    }

    private bool IsOn(string notification) => host.Preferences.GetInt(notification, 1) == 1;

    private void Receive(IApiNotification notification) => notifications.ReceivedNotification(notification).Forget("Taking a notification");

    /// <summary>
    /// Reconnects after a lost connection and fetches the notifications that were missed. While the network blocks the
    /// connection, they are only fetched.
    /// </summary>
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
            // After a lost connection, wait a moment before reconnecting; at the start, connect at once.
            float wait = isUpToDate ? SECONDS_BETWEEN_ATTEMPTS : 0f;
            do
            {
                await host.Clock.Delay(wait, disposal.Token);
                wait = SECONDS_BETWEEN_ATTEMPTS;
            }
            while (!client.IsSessionRevoked && !(await TryCatchUp() && socket!.IsOpen));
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
            if (!isRidOfPast)
                await notifications.DeleteOfflineNotifications(DataRead);
            isRidOfPast = true;
            await notifications.InvokeOfflineNotifications();
            return isUpToDate = true;
        }
        catch (Exception failure) when (failure is not OperationCanceledException && !disposal.IsCancellationRequested)
        {
            host.Note($"Notifications couldn't be fetched: {failure.Message}");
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
