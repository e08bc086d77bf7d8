namespace Kestrane.Tolvik;

/// <summary>What became of a friend request.</summary>
public enum FriendshipInviteRequestResponse
{
    Success,
    InboxFull
}
