/*
 * Turns a player's open friend requests into inbox entries whose ids are a prefix plus the asking
 * player's id, so that removing an entry can find its request again.
 */
namespace Kestrane.Server;

/// <summary>Shows friend requests in the player's inbox, for a month at most.</summary>
internal sealed class FriendInbox(Friendships friendships, Friends friends) : IFillsInbox
{
    private const string TYPE = "friendship_request", PREFIX = "friend-";

    public IEnumerable<InboxEntry> EntriesOf(PlayerSession player) =>
        from request in friendships.RequestsTo(player)
        let asking = friends.Find(player, request.Key)
        where asking != null
        select InboxEntry.Write(
            PREFIX + asking.Id, TYPE, new Letter(asking, "wants to be your friend"), request.Value.Since, Friendships.DAYS_TO_ANSWER);

    public void Remove(PlayerSession player, string id)
    {
        // Entries of other kinds lack the prefix and are left alone.
        if (id.StartsWith(PREFIX, StringComparison.Ordinal))
            friendships.Forget(player, id[PREFIX.Length..]);
    }
}
