using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>
/// Stores friendships and friend requests. Neighbours have no record of their own, so their friendships are only stored with the player.
/// </summary>
internal sealed class Friendships(Notifications notifications, TimeProvider clock)
{
    public const int DAYS_TO_ANSWER = 30;

    private const string FRIENDS = "friends";
    private const string REQUESTS = "friend_requests";
    private const int MAX_REQUESTS = 50;

    /// <summary>The limit is far above what players need. Raids and partnerships read all friends, and other players' calls wait meanwhile.</summary>
    private const int MAX_FRIENDS = 500;

    public IEnumerable<string> FriendsOf(PlayerSession player) => FriendsSince(player).Keys;

    /// <summary>The player's friends, each with the beginning of the friendship.</summary>
    public Dictionary<string, DateTimeOffset> FriendsSince(PlayerSession player) => player.ReadAll<DateTimeOffset>(FRIENDS);

    /// <summary>Returns the friend requests that wait for the player's answer.</summary>
    public Dictionary<string, FriendRequest> RequestsTo(PlayerSession player) =>
        player.ReadAll<FriendRequest>(REQUESTS).Where(request => !IsExpired(request.Value)).ToDictionary();

    public bool AreFriends(PlayerSession player, string other) => player.Read<DateTimeOffset?>(FRIENDS, other) != null;

    public bool HasAsked(PlayerSession asked, string asking) => asked.Read<FriendRequest>(REQUESTS, asking) is { } request && !IsExpired(request);

    /// <summary>Sends a friend request. If the other player has sent one already, the friendship begins at once.</summary>
    public void Ask(PlayerSession player, PlayerSession other)
    {
        if (HasAsked(player, other.Id))
        {
            Befriend(player, other);

            // The player didn't know of the other's request, so they are told of the friendship, too.
            notifications.Send(player, NotificationId.FriendshipCreated, new { }, sender: other);
            return;
        }

        if (AreFriends(player, other.Id) || HasAsked(other, player.Id))
            return;
        CheckLimit(player, other);
        MakeRoom(other, player);

        other.Write(REQUESTS, player.Id, new FriendRequest(clock.GetUtcNow()));
        notifications.Send(other, NotificationId.FriendshipRequested, new { }, sender: player);
    }

    /// <exception cref="Refusal">One of the two players has reached the limit for friends.</exception>
    public void Befriend(PlayerSession player, PlayerSession other)
    {
        CheckLimit(player, other);
        Forget(player, other.Id);
        Forget(other, player.Id);
        player.Write<DateTimeOffset?>(FRIENDS, other.Id, clock.GetUtcNow());
        other.Write<DateTimeOffset?>(FRIENDS, player.Id, clock.GetUtcNow());
        notifications.Send(other, NotificationId.FriendshipCreated, new { }, sender: player);
    }

    /// <summary>Sends a neighbour's friend request. An inbox that is full stays as it is, so neighbours never displace players' requests.</summary>
    public void Ask(Neighbour neighbour, PlayerSession player)
    {
        if (!DropExpired(player))
            return;

        player.Write(REQUESTS, neighbour.Id, new FriendRequest(clock.GetUtcNow()));
        Notifications.Withdraw(player, sender: null, NotificationId.FriendshipRequested);
        notifications.Send(player, NotificationId.FriendshipRequested, new { });
    }

    public void Befriend(PlayerSession player, Neighbour neighbour)
    {
        Forget(player, neighbour.Id);
        player.Write<DateTimeOffset?>(FRIENDS, neighbour.Id, clock.GetUtcNow());
        Notifications.Withdraw(player, sender: null, NotificationId.FriendshipCreated);
        notifications.Send(player, NotificationId.FriendshipCreated, new { });
    }

    /// <summary>Ends the friendship on both sides, and deletes open requests between them.</summary>
    public void Part(PlayerSession player, string friend)
    {
        bool wereFriends = AreFriends(player, friend);
        player.Write<DateTimeOffset?>(FRIENDS, friend, null);
        Forget(player, friend);

        if (player.Players.Find(friend) is not { } other)
            return;

        other.Write<DateTimeOffset?>(FRIENDS, player.Id, null);
        Forget(other, player.Id);
        if (wereFriends)
            notifications.Send(other, NotificationId.FriendDelete, new { user_id = player.Id }, sender: player);
    }

    public void Forget(PlayerSession asked, string asking) => asked.Write<FriendRequest>(REQUESTS, asking, null);

    private void CheckLimit(PlayerSession player, PlayerSession other)
    {
        if (!AreFriends(player, other.Id) && Math.Max(FriendsSince(player).Count, FriendsSince(other).Count) >= MAX_FRIENDS)
            throw Refusal.Invalid(RefusalTexts.INBOX_FULL);
    }

    private bool IsExpired(FriendRequest request) => request.Since.AddDays(DAYS_TO_ANSWER) <= clock.GetUtcNow();

    /// <summary>
    /// Returns whether there is room for a request. Expired ones are only removed when there is none: the machine's clock may be wrong.
    /// </summary>
    private bool DropExpired(PlayerSession asked)
    {
        Dictionary<string, FriendRequest> stored = asked.ReadAll<FriendRequest>(REQUESTS);
        if (stored.Count < MAX_REQUESTS)
            return true;

        (string oldest, FriendRequest request) = stored.MinBy(known => known.Value.Since);
        if (!IsExpired(request))
            return false;

        Forget(asked, oldest);
        return true;
    }

    /// <summary>
    /// Makes room for a request. In a full inbox, the oldest request of the player with the fewest stars is removed, unless the new one comes
    /// from a player with even fewer. So accounts that were made only to fill an inbox can't close it to others.
    /// </summary>
    private void MakeRoom(PlayerSession asked, PlayerSession asking)
    {
        if (DropExpired(asked))
            return;

        (long stars, _, string weakest) = RequestsTo(asked).Select(request => (StarsOf(request.Key), request.Value.Since, request.Key)).Min();
        if (asking.Balances[Currencies.STARS] < stars)
            throw Refusal.Invalid(RefusalTexts.INBOX_FULL);

        Forget(asked, weakest);
        Notifications.Withdraw(asked, weakest, NotificationId.FriendshipRequested);

        long StarsOf(string id) => asked.Players.Find(id)?.Balances[Currencies.STARS] ?? 0;
    }

    /// <summary>A friend request, stored with the player who was asked.</summary>
    internal sealed record FriendRequest(DateTimeOffset Since);
}
