using Nakama;

namespace Kestrane.Tolvik;

/// <summary>What the server keeps for the player until the game has taken it.</summary>
public sealed partial class Client
{
    internal const int MAX_NOTIFICATION_COUNT_PER_REQUEST = 100;

    /// <summary>The oldest ones first, no more than one request brings.</summary>
    public async Task<IReadOnlyList<IApiNotification>> ListNotifications() =>
        [.. (await CallServer(server => server.ListNotificationsAsync(session, MAX_NOTIFICATION_COUNT_PER_REQUEST))).Notifications];

    public Task DeleteNotification(IReadOnlyList<string> ids) => CallServer(server => server.DeleteNotificationsAsync(session, ids));
}
