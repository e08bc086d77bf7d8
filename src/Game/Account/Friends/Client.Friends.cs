namespace Kestrane.Tolvik;

/// <summary>Calls for friends. They are returned as maps that <see cref="OtherPlayerInfo"/> can read.</summary>
public sealed partial class Client
{
    public Task<List<Dictionary<string, object?>>?> GetFriends() => Ask<List<Dictionary<string, object?>>>("GetFriends");

    /// <summary>Returns the new friend, or null.</summary>
    public Task<Dictionary<string, object?>?> AddFriend(string newFriendId) =>
        Call<Dictionary<string, object?>>("AddFriend", new { new_friend_id = newFriendId }, kind: CallKind.WishFor($"friendship with {newFriendId}"));

    /// <summary>Returns the new friend, or null.</summary>
    public Task<Dictionary<string, object?>?> RespondToFriendRequest(string userId, bool acceptRequest) =>
        Call<Dictionary<string, object?>>(
            "RespondToFriendRequest", new { userId, acceptRequest }, kind: CallKind.WishFor($"{(acceptRequest ? "yes" : "no")} to {userId}"));

    public Task DeleteFriend(string friendId) => CallForText("DeleteFriend", new { friend_to_delete = friendId });

    public Task<List<Dictionary<string, object?>>?> GetSuggestedFriends() =>
        Ask<List<Dictionary<string, object?>>>("GetSuggestedFriends");

    /// <summary>Sends a friend request. Refused with "user inbox full" when the other player has too many requests.</summary>
    public Task SendFriendRequest(string userId) =>
        CallForText("SendFriendRequest", new { userId }, kind: CallKind.Attempt);

    public Task BlacklistSuggestedUser(string userId) => CallForText("BlacklistSuggestedUser", new { userId }, kind: CallKind.Attempt);
}
