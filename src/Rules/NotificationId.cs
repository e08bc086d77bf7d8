namespace Kestrane.Tolvik;

/// <summary>The subjects of the server's notifications. The numbers are sent and stored: never change them.</summary>
public enum NotificationId
{
    Steal = 1,
    Attack = 2,
    FriendDelete = 3,
    PartnershipRequested = 4,
    PartnershipCreated = 5,
    PartnershipScoreUpdated = 6,

    /// <summary>The game looks into its inbox, whatever has come there.</summary>
    FriendshipRequested = 7,
    FriendshipCreated = 8
}
