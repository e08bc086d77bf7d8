namespace Kestrane.Tarnhold;

/// <summary>The main menu's entries that can have news.</summary>
public enum NotificationItem
{
    Inbox,

    /// <summary>New friends, whether they were invited or not.</summary>
    Invite
}
