namespace Kestrane.Tolvik;

/// <summary>What a notification of the server is about. The numbers are sent and kept: never change them.</summary>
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
