namespace Kestrane.Server;

/// <summary>A player's wish to be someone's friend, kept with the one who was asked.</summary>
internal sealed record FriendRequest(DateTimeOffset Since);
