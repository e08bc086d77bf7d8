#pragma warning disable IDE1006 // Named as they are sent.
namespace Brumedo.Loyalty.Notifications.Dto;

internal sealed class GetNotificationsResponse
{
    public NotificationDto[]? notifications;
}

/// <summary>A notification as the gateway sends it. Times are in Unix milliseconds.</summary>
internal sealed class NotificationDto
{
    public string? id;
    public string? source;

    /// <summary>A value of <see cref="LoyaltyNotificationTypes"/>.</summary>
    public string? messageType;
    public string? idempotencyKey;
    public Dictionary<string, object?>? payload;
    public long createdAtMillis;
    public long expiresAtMillis;
}

internal sealed class GetNotificationsCountResponse
{
    public int unreadCount;
}
