namespace Kestrane.Server;

/// <summary>A friend request, stored with the player who was asked.</summary>
internal sealed record FriendRequest(DateTimeOffset Since);
