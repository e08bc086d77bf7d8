/*
 * Answers the game's calls about friends and builds the data that one player sees of another.
 * Friendships stores who asked whom and who are friends; the code here checks the ids that the
 * game sends and picks the path for a neighbour or a real player. Where an id could be either,
 * neighbours are looked up first. Find builds the general data, and FindFriend adds what is only
 * said of friends.
 */
namespace Kestrane.Server;

/// <summary>Lets players find, add and remove friends. A friendship always needs the other player's consent.</summary>
internal sealed class Friends(
    Friendships friendships, OwnedCharacters characters, Connections connections, Departures departures, Neighbours neighbours,
    NeighbourFriends company, Targets targets)
{
    /// <summary>The name of the player's text that holds the inviter's id.</summary>
    public const string INVITED_BY = "invite_sender_id";

    /// <summary>Marks an invitation that can't create a friendship, or has done so already. The inviter then gets a request instead.</summary>
    public const string INVITATION_USED = "invitation_used";

    /// <summary>
    /// Holds one entry for each id that the player has hidden. BlacklistSuggestedUser writes it and
    /// MaySuggest reads it.
    /// </summary>
    private const string HIDDEN = "friends_hidden";

    private const int SUGGESTED_PLAYERS = 10;
    private const int SUGGESTIONS = 20;

    [Procedure("GetFriends")]
    public List<FriendReply> GetFriends(PlayerSession player)
    {
        // Must come before the list is read: a friendship that begins here would otherwise be
        // missing from this reply.
        company.Answer(player);
        // An id that no longer leads to anybody gives null, which OfType drops, so one lost player
        // doesn't spoil the whole list.
        return [.. friendships.FriendsOf(player).Select(id => FindFriend(player, id)).OfType<FriendReply>()];
    }

    /// <summary>Returns players who were online recently, then neighbours.</summary>
    [Procedure("GetSuggestedFriends")]
    public List<FriendReply> GetSuggestedFriends(PlayerSession player)
    {
        string[] islanders = [.. neighbours.All.Select(neighbour => neighbour.Id)];
        player.Luck("friends").Shuffle(islanders);

        // Asks for 20 recent players though at most 10 are kept, because MaySuggest drops some.
        // Neighbours fill the rest up to 20 in total: after 4 suitable players, up to 16
        // neighbours follow.
        return
        [
            .. player.Players.SeenLately(SUGGESTED_PLAYERS * 2).Where(id => MaySuggest(player, id)).Take(SUGGESTED_PLAYERS)
                .Concat(islanders.Where(id => MaySuggest(player, id))).Take(SUGGESTIONS)
                .Select(id => Find(player, id)).OfType<FriendReply>(),
        ];
    }

    [Procedure("SendFriendRequest")]
    public void SendFriendRequest(PlayerSession player, UserRequest request) => Ask(player, request.UserId);

    /// <summary>
    /// Creates the friendship if the other player has asked for it, or has invited this player; an invitation counts once. Otherwise sends a
    /// friend request and returns null.
    /// </summary>
    [Procedure("AddFriend")]
    public FriendReply? AddFriend(PlayerSession player, NewFriendRequest request)
    {
        string id = request.New_Friend_Id;
        // The shortcut needs the inviter's id, an unused invitation and an inviter who still
        // exists. In all other cases this is an ordinary request.
        if (player.ReadOnlyData[INVITED_BY] == id && !player.Read<bool>(INVITATION_USED) && player.Players.Find(id) is { } inviter)
        {
            // Befriend throws if either player has too many friends. The invitation is marked only
            // afterwards, so that a refusal doesn't use it up.
            friendships.Befriend(player, inviter);
            player.Write(INVITATION_USED, true);
        }
        else
        {
            Ask(player, id);
        }

        // Ask creates the friendship at once if the other player had asked before, so the stored
        // state decides here, not the branch taken above.
        return friendships.AreFriends(player, id) ? FindFriend(player, id) : null;
    }

    [Procedure("RespondToFriendRequest")]
    public FriendReply? RespondToFriendRequest(PlayerSession player, AnswerRequest request)
    {
        // HasAsked also denies requests that are 30 days old or older, so an expired one can be
        // neither accepted nor declined.
        if (!friendships.HasAsked(player, request.UserId))
            throw Refusal.NotFound("There is no such friend request");

        if (!request.AcceptRequest)
        {
            friendships.Forget(player, request.UserId);
            return null;
        }

        if (neighbours.Find(request.UserId) is { } neighbour)
            friendships.Befriend(player, neighbour);
        else
            friendships.Befriend(player, player.Players.Find(request.UserId) ?? throw NotFound());
        return FindFriend(player, request.UserId);
    }

    [Procedure("DeleteFriend")]
    public void DeleteFriend(PlayerSession player, FormerFriendRequest request) => friendships.Part(player, request.Friend_To_Delete);

    [Procedure("BlacklistSuggestedUser")]
    public void BlacklistSuggestedUser(PlayerSession player, UserRequest request)
    {
        // Only ids that exist are stored, so a call can't fill the hidden list with made-up ones.
        if (Find(player, request.UserId) == null)
            throw NotFound();

        player.Write(HIDDEN, request.UserId, true);
    }

    /// <summary>
    /// Find alone leaves CanBeRaided false, which suits suggestions. Replies about friends must go
    /// through here instead.
    /// </summary>
    private FriendReply? FindFriend(PlayerSession player, string id) =>
        Find(player, id) is { } friend ? friend with { CanBeRaided = targets.MayPlan(player, id) } : null;

    /// <summary>
    /// The player's own id is refused like an unknown one, as nobody can befriend themselves.
    /// </summary>
    private void Ask(PlayerSession player, string id)
    {
        if (neighbours.Find(id) is { } neighbour)
            company.Ask(player, neighbour);
        else if (id != player.Id && player.Players.Find(id) is { } other)
            friendships.Ask(player, other);
        else
            throw NotFound();
    }

    private static Refusal NotFound() => Refusal.NotFound("There is no such player");

    /// <summary>
    /// The last condition asks whether the other player already holds an open request from this
    /// one. The opposite case stays allowed: somebody who has asked this player may be suggested,
    /// and asking them back begins the friendship at once.
    /// </summary>
    private bool MaySuggest(PlayerSession player, string id) =>
        id != player.Id && !friendships.AreFriends(player, id) && !player.Read<bool>(HIDDEN, id) && !NeighbourFriends.IsThinking(player, id)
        && (player.Players.Find(id) is not { } other || !friendships.HasAsked(other, player.Id));

    /// <summary>Returns the data of a neighbour or another player that this player may see; null if there is no such player.</summary>
    public FriendReply? Find(PlayerSession player, string id)
    {
        if (neighbours.Find(id) is { } neighbour)
        {
            // Neighbours have no connection or stored balance, so they count as available but
            // never online, and their stars and last visit come from Neighbours.
            return new FriendReply(
                id, neighbour.NameFor(player), neighbour.Avatar, neighbours.StarsOf(neighbour), true, false,
                ServerTime.Text(neighbours.LastVisitOf(neighbour)), neighbours.CharacterOf(neighbour), IsMadeUp: true);
        }

        if (player.Players.Find(id) is not { } friend)
            return null;

        return new FriendReply(
            id, friend.DisplayName, characters.FaceOf(friend), friend.Balances[Currencies.STARS], true, connections.IsOnline(id),
            ServerTime.Text(departures.LastActive(friend)), characters.PlayingOf(friend));
    }

    internal sealed record UserRequest(string UserId);

    internal sealed record NewFriendRequest(string New_Friend_Id);

    internal sealed record FormerFriendRequest(string Friend_To_Delete);

    internal sealed record AnswerRequest(string UserId, bool AcceptRequest);
}
