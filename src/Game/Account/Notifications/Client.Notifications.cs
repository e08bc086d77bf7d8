using Nakama;

namespace Kestrane.Tolvik;

/// <summary>
/// Notifications that the server keeps until the game has taken them. The player hasn't asked for them, so a failure only goes to the caller and
/// opens no popup about a lost connection.
/// </summary>
public sealed partial class Client
{
    internal const int MAX_NOTIFICATION_COUNT_PER_REQUEST = 100;

    /// <summary>The oldest notifications, at most <see cref="MAX_NOTIFICATION_COUNT_PER_REQUEST"/>.</summary>
    public async Task<IReadOnlyList<IApiNotification>> ListNotifications()
    {
        IApiNotificationList list = await Report("ListNotifications_failed", () => HandleNakamCalls(
            () => client.ListNotificationsAsync(session, MAX_NOTIFICATION_COUNT_PER_REQUEST)));
        return [.. list.Notifications];
    }

    public Task DeleteNotification(IReadOnlyList<string> ids) => Report("DeleteNotification_failed", () => HandleNakamCalls(async () =>
    {
        await client.DeleteNotificationsAsync(session, ids);
        return true;
    }));
}
