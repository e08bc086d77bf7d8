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

    /// <summary>Any new entry in the player's inbox. The game then reads the inbox.</summary>
    FriendshipRequested = 7,
    FriendshipCreated = 8,

    /// <summary>A web page wants to change something, and the player has to confirm it.</summary>
    PageAsked = 9
}
