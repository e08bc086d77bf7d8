/*
 * Result of Player.SendFriendRequest; refusals other than a full inbox surface as exceptions.
 */
namespace Kestrane.Tolvik;

public enum FriendshipInviteRequestResponse
{
    Success,
    InboxFull
}
