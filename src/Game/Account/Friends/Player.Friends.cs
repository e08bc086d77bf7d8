/*
 * Keeps a local map of friends in step with the server and with presence messages from the socket.
 * Server replies pass through TryAddFriend, which guards the map and counts new friends, and then
 * through Follow, which subscribes to the presence of those ids. ReceivedStatusPresence later
 * updates the same entries and raises OnFriendPresence. What counts as new depends on
 * seenFriendsSet, whose ids are kept in the preferences as JSON.
 */
using System.Text.Json;

namespace Kestrane.Tolvik;

/// <summary>The player's friends, and whether they are online.</summary>
public sealed partial class Player
{
    private const string SEEN_FRIENDS_IDS_KEY = "SEEN_FRIENDS_IDS_KEY";

    /// <summary>
    /// Ids the player has already seen in the list; a friend outside this set counts as new.
    /// </summary>
    private HashSet<string> seenFriendsSet = [];

    public event Action<OtherPlayerInfo>? OnFriendPresence;

    /// <summary>By player id.</summary>
    public Dictionary<string, OtherPlayerInfo> friendsInfo { get; private set; } = [];

    /// <summary>Friends whom the player hasn't seen in the list yet.</summary>
    public int NewFriendCount { get; private set; }

    /// <summary>Reads the friends from the server again. If that fails, the old list stays.</summary>
    public async Task GetFriendsInfo()
    {
        List<Dictionary<string, object?>>? reply = await client.GetFriends();
        // Replaced only after the await, so an exception from the request leaves the old map in
        // place.
        friendsInfo = [];

        if (reply == null)
            return;

        // TryAddFriend counts up from here, so without the reset a second read would count the
        // same new friends twice.
        NewFriendCount = 0;
        foreach (Dictionary<string, object?> friend in reply)
            TryAddFriend(new OtherPlayerInfo(friend));

        Follow([.. friendsInfo.Keys]);
    }

    /// <summary>Adds a friend after the other player has agreed.</summary>
    public async Task AddFriend(string newFriendId)
    {
        // An empty id, an existing friend and the player's own id never reach the server.
        if (newFriendId == "" || FriendExists(newFriendId) || newFriendId == GetPlayFabId())
            return;

        AddAndFollow(await client.AddFriend(newFriendId));
    }

    public async Task RespondToFriendRequest(string userId, bool acceptRequest)
    {
        Dictionary<string, object?>? friend = await client.RespondToFriendRequest(userId, acceptRequest);
        if (acceptRequest)
            AddAndFollow(friend);
    }

    public async Task DeleteFriend(string friendId)
    {
        // The local entry goes first, so a repeated call for the same id ends here without a
        // second request.
        if (!RemoveFriendFromLocalCopy(friendId))
            return;

        await client.DeleteFriend(friendId);
        client.SocketWrapper?.UnFollowUsers([friendId]).Forget("Unfollowing a former friend's presence");
    }

    public bool RemoveFriendFromLocalCopy(string friendId) => friendsInfo.Remove(friendId);

    public bool FriendExists(string id) => friendsInfo.ContainsKey(id);
    public bool IsFriendNew(string id) => !seenFriendsSet.Contains(id);

    /// <summary>The player has looked at the list, so no friend in it is new any more.</summary>
    public void UpdateFriendsEntriesIsNew()
    {
        foreach (string id in friendsInfo.Keys)
        {
            // Add returns true only for an id not seen before, so calling this twice lowers the
            // count once per friend.
            if (seenFriendsSet.Add(id))
                NewFriendCount--;
        }

        // Former friends are left out of the stored list, which keeps it from growing with ids no
        // longer needed.
        string[] seen = [.. seenFriendsSet.Where(FriendExists)];
        if (seen.Length > 0)
            host.Preferences.SetText(SEEN_FRIENDS_IDS_KEY, Json.Write(seen));
    }

    /// <summary>Counts a friend who has joined on the player's invitation.</summary>
    public void FriendInvited()
    {
        // The mission entry rises by one if it exists, otherwise it starts at the total. With a
        // statistic of 4, joined is 5: an entry of 2 becomes 3, a missing one becomes 5. The
        // missions must be loaded before this runs.
        int joined = ++statistics[MISSION_INVITE_FRIENDS];
        missions![MISSION_INVITE_FRIENDS] = missions.TryGetValue(MISSION_INVITE_FRIENDS, out int count) ? count + 1 : joined;
    }

    private HashSet<string> GetFriendSeenSetFromPrefs()
    {
        try
        {
            return Json.Read<HashSet<string>>(host.Preferences.GetText(SEEN_FRIENDS_IDS_KEY)) ?? [];
        }
        catch (JsonException failure)
        {
            host.Report("The friends that were seen can't be read, so all count as new", failure);
            return [];
        }
    }

    private void AddAndFollow(Dictionary<string, object?>? friend)
    {
        // TryAddFriend accepts only a non-empty id, which is why Id can't be null in the next
        // line.
        if (friend != null && new OtherPlayerInfo(friend) is var info && TryAddFriend(info))
            Follow([info.Id!]);
    }

    private bool TryAddFriend(OtherPlayerInfo friend)
    {
        // TryAdd keeps the existing entry on a duplicate id, so a friend is counted and followed
        // once.
        if (string.IsNullOrEmpty(friend.Id) || !friendsInfo.TryAdd(friend.Id, friend))
            return false;

        if (IsFriendNew(friend.Id))
            NewFriendCount++;
        return true;
    }

    private void Follow(IReadOnlyList<string> ids)
    {
        if (ids.Count > 0)
            client.SocketWrapper?.FollowUsers(ids).Forget("Following friends' presence");
    }

    /// <summary>Subscribes to the connection's events after each login, because a login opens a new connection.</summary>
    private void FollowPresence() => client.SocketWrapper?.OnPresence += ReceivedStatusPresence;

    private void ReceivedStatusPresence(IReadOnlyList<string> joins, IReadOnlyList<string> leaves)
    {
        foreach (string id in joins)
        {
            // Ids that aren't friends are skipped, and a repeated join raises no second event.
            if (friendsInfo.TryGetValue(id, out OtherPlayerInfo? friend) && !friend.IsOnline)
            {
                friend.IsOnline = true;
                OnFriendPresence.Raise(friend);
            }
        }

        // Leaves come after joins, so an id in both lists ends up offline.
        foreach (string id in leaves)
        {
            if (friendsInfo.TryGetValue(id, out OtherPlayerInfo? friend) && friend.IsOnline)
            {
                friend.IsOnline = false;
                friend.LogoutTime = host.Clock.Provider.GetUtcNow().UtcDateTime;
                OnFriendPresence.Raise(friend);
            }
        }
    }
}
