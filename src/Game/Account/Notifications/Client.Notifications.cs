using Nakama;

namespace Kestrane.Tolvik;

/// <summary>
/// What the server keeps for the player until the game has taken it. She hasn't asked for it, so a failure is nobody's business but
/// the caller's: she isn't told that the server is away.
/// </summary>
public sealed partial class Client
{
    internal const int MAX_NOTIFICATION_COUNT_PER_REQUEST = 100;

    /// <summary>The oldest ones first, no more than one request brings.</summary>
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
