/*
 * Keeps the requests for partnerships and turns accepted ones into houses. A request is stored
 * with the player who is asked, under the id of the one who asks, and counts only in the run whose
 * id it holds. Send, Respond and the inbox all work on these stored requests. CanBuild checks both
 * sides before Create, which removes the requests and adds a Partner to the progress of each real
 * player; a neighbour has no progress of its own, so just the player's side is stored.
 */
using System.Text.Json.Serialization;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>
/// Lets friends agree to build a house together. A neighbour who is asked always accepts and becomes a friend; in each run, one neighbour
/// asks the player.
/// </summary>
internal sealed class Partnerships(
    BarnRaising barns, Friends friends, Friendships friendships, Neighbours neighbours, NeighbourFriends company,
    Notifications notifications, TimeProvider clock) : IFillsInbox, ILoginStep
{
    private const string REQUESTS = "partnership_requests", TYPE = "partnership_request", PREFIX = "partner-", INVITED = "partnership_neighbour";
    private const string CANNOT_BUILD = RefusalTexts.CANNOT_BUILD + ": they can't build another house together";
    private const string NOT_ASKED = RefusalTexts.NOT_ASKED + ": nobody has asked";
    private const int DAYS_TO_ANSWER = 7;

    /// <summary>Lets one neighbour ask the player for a partnership in each run.</summary>
    public void OnLogin(PlayerSession player, IDictionary<string, string> variables)
    {
        // INVITED holds the id of the last run in which a neighbour asked. It is written only
        // after a neighbour was found, so a login that finds none leaves the chance to a later
        // one.
        if (barns.Find(player) is not (var run, var progress) || player.Read<string>(INVITED) == run.ConfigId
            || progress.Partners.Count >= barns.Count || MadeUpBuilders(player).FirstOrDefault(id => progress.Find(id) == null) is not { } neighbour)
            return;

        player.Write(INVITED, run.ConfigId);
        player.Write(REQUESTS, neighbour, new Request(run.ConfigId, clock.GetUtcNow()));
    }

    /// <summary>
    /// Union drops the neighbours that come twice, as friends and as builders. Present partners are
    /// left out, but a friend without room for another house stays in the list, marked as
    /// unavailable.
    /// </summary>
    [Procedure("GetPotentialPartners")]
    public List<FriendReply> GetPotentialPartners(PlayerSession player, EventRequest request)
    {
        if (request.LiveopsId != barns.Id || barns.Find(player) is not (_, var progress))
            return [];

        return
        [
            .. friendships.FriendsOf(player).Union(MadeUpBuilders(player)).Where(id => progress.Find(id) == null)
                .Select(id => friends.Find(player, id)).OfType<FriendReply>()
                .Select(friend => friend with { IsAvailable = CanBuild(player, friend.Id) }),
        ];
    }

    [Procedure("SendPartnershipRequest")]
    public void Send(PlayerSession player, PartnerRequest request)
    {
        string id = request.PartnerUserId;
        if (request.LiveopsId != barns.Id || !CanBuild(player, id))
            throw Refusal.Invalid(CANNOT_BUILD);

        // Both have asked each other, so the partnership begins without an answer.
        if (neighbours.Find(id) != null || HasAsked(player, id))
        {
            // Create tells just the other player, so the one who asked is told separately here.
            Create(player, id);
            Tell(player, NotificationId.PartnershipCreated, id, sender: null);
            return;
        }

        // Can't be null: the id isn't a neighbour's, so CanBuild has already found this player. It
        // has also found the asking player's run, which the next line relies on.
        PlayerSession other = player.Players.Find(id)!;
        // The key is the asking player's id, so asking again replaces the earlier request and
        // renews its time.
        other.Write(REQUESTS, player.Id, new Request(barns.Find(player)!.Value.Run.ConfigId, clock.GetUtcNow()));
        Tell(other, NotificationId.PartnershipRequested, player.Id, player);
    }

    [Procedure("RespondToPartnershipRequest")]
    public void Respond(PlayerSession player, AnswerRequest request)
    {
        if (!HasAsked(player, request.PartnerUserId))
            throw Refusal.NotFound(NOT_ASKED);

        if (!request.AcceptRequest)
        {
            // Declining only deletes the request; the one who asked gets no message.
            Forget(player, request.PartnerUserId);
            return;
        }

        // Checked again, because either player may have filled their last place since the request
        // was sent. A refusal here leaves the request in place.
        if (!CanBuild(player, request.PartnerUserId))
            throw Refusal.Invalid(CANNOT_BUILD);

        Create(player, request.PartnerUserId);
    }

    /// <summary>
    /// Requests from other runs are skipped, not deleted. One that can no longer be accepted is
    /// still shown, with isAvailable false.
    /// </summary>
    public IEnumerable<InboxEntry> EntriesOf(PlayerSession player) => barns.Find(player) is not (var run, _) ? [] :
        from request in player.ReadAll<Request>(REQUESTS)
        where request.Value.Run == run.ConfigId
        let asking = friends.Find(player, request.Key)
        where asking != null
        select InboxEntry.Write(
            PREFIX + asking.Id, TYPE, new PartnerLetter(asking, run.ConfigId, CanBuild(player, asking.Id)), request.Value.Since, DAYS_TO_ANSWER);

    /// <summary>
    /// Strips the prefix that EntriesOf puts before the asking player's id, so removing the letter
    /// declines the request. Ids with another prefix are ignored.
    /// </summary>
    public void Remove(PlayerSession player, string id)
    {
        if (id.StartsWith(PREFIX, StringComparison.Ordinal))
            Forget(player, id[PREFIX.Length..]);
    }

    /// <summary>Whether both players have room for another house, and don't build one together yet.</summary>
    private bool CanBuild(PlayerSession player, string id) => HasRoom(player, id) && (neighbours.Find(id) != null
        || (friendships.AreFriends(player, id) && player.Players.Find(id) is { } other && HasRoom(other, player.Id)));

    /// <summary>Finds neighbours who can build with the player: first friends, then those on islands nearby.</summary>
    private IEnumerable<string> MadeUpBuilders(PlayerSession player) =>
        friendships.FriendsOf(player).Where(id => neighbours.Find(id) != null)
            .Concat(company.StrangersNear(player).Select(neighbour => neighbour.Id));

    /// <summary>
    /// Finished houses take up room too: with a count of 4, a player with four partners has none
    /// left, whatever the state of the houses.
    /// </summary>
    private bool HasRoom(PlayerSession player, string other) =>
        barns.Open(player) != null && barns.Find(player) is (_, var progress)
        && progress.Partners.Count < barns.Count && progress.Find(other) == null;

    private bool HasAsked(PlayerSession player, string id) =>
        player.Read<Request>(REQUESTS, id) is { } request && barns.Find(player) is (var run, _) && request.Run == run.ConfigId;

    /// <summary>
    /// Checks nothing itself, so callers must have passed CanBuild. Requests are deleted in both
    /// directions, or one that crossed the other would stay behind after the house is begun.
    /// </summary>
    private void Create(PlayerSession player, string id)
    {
        Forget(player, id);
        Add(player, id);
        if (neighbours.Find(id) is { } neighbour && !friendships.AreFriends(player, id))
            friendships.Befriend(player, neighbour);
        if (player.Players.Find(id) is not { } other)
            return;

        Forget(other, player.Id);
        Add(other, player.Id);
        Tell(other, NotificationId.PartnershipCreated, player.Id, player);
    }

    private void Add(PlayerSession player, string id)
    {
        // The time stored here sets a neighbour's pace in BarnRaising.ScoreOf. With 120 hours
        // left, the neighbour needs 108, so after 54 hours it has 5 of 10 portions, or 50 points.
        if (barns.Find(player) is (var run, var progress))
            barns.Save(player, run, progress with { Partners = [.. progress.Partners, new Partner(id, clock.GetUtcNow())] });
    }

    private static void Forget(PlayerSession player, string id) => player.Write<Request>(REQUESTS, id, null);

    private void Tell(PlayerSession player, NotificationId code, string partner, PlayerSession? sender) =>
        notifications.Send(player, code, new { liveopsId = barns.Id, partnerUserId = partner }, sender: sender);

    /// <param name="Run">The event's run. The request expires with it.</param>
    internal sealed record Request(string Run, DateTimeOffset Since);

    /// <summary>
    /// The requests spell the field liveopsID, whereas the messages from Tell spell it liveopsId.
    /// </summary>
    internal sealed record EventRequest([property: JsonPropertyName("liveopsID")] string LiveopsId);

    internal sealed record PartnerRequest(
        [property: JsonPropertyName("liveopsID")] string LiveopsId, [property: JsonPropertyName("partnerUserId")] string PartnerUserId);

    internal sealed record AnswerRequest(
        [property: JsonPropertyName("liveopsID")] string LiveopsId, [property: JsonPropertyName("partnerUserId")] string PartnerUserId,
        [property: JsonPropertyName("acceptRequest")] bool AcceptRequest);

    private sealed class PartnerLetter(FriendReply sender, string run, bool isAvailable) : Letter(sender, "wants to build with you")
    {
        [JsonPropertyName("isAvailable")]
        public bool IsAvailable => isAvailable;

        [JsonPropertyName("event_id")]
        public string Event => run;
    }
}
