namespace Kestrane.Tarnhold;

/// <summary>What can wait for the player behind the main menu's entries.</summary>
public enum NotificationItem
{
    Inbox,

    /// <summary>New friends, invited or not.</summary>
    Invite
}
