using System.Text.Json.Serialization;
using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>Draws raids for pillars, and opens them when the player reaches the pillar.</summary>
internal sealed class Raids(
    Content content, Targets targets, Friends friends, Friendships friendships, NeighbourFriends company, Economy economy, Boosters boosters,
    TimeProvider clock)
    : IOutcomeSource
{
    /// <summary>The number of stored raids, which is more than the game ever needs.</summary>
    private const int MAX_KEPT = 40;

    private const int LEAST_CHOICE = 5;

    private static readonly TimeSpan longestGame = TimeSpan.FromDays(1);

    private readonly RaidsFile rules = content.Get<RaidsFile>("raids").Checked();

    public IReadOnlyDictionary<string, double> OnPillars(PlayerSession player) =>
        player.Level >= rules.FromLevel ? rules.Pillars : [];

    [Procedure("FindAttackMatch")]
    public AttackReply FindAttack(PlayerSession player) => Attack(player, targets.Meet(player, OutcomeIds.ATTACK));

    [Procedure("FindSpecificAttackMatch")]
    public AttackReply FindSpecificAttack(PlayerSession player, OpponentRequest request) => Attack(player, Chosen(player, request));

    [Procedure("FindStealMatch")]
    public StealReply FindSteal(PlayerSession player)
    {
        // No more steals are drawn than there are pillars for them. So a player can't ask again to get a better one.
        int pillars = Outcomes.CountAhead(player, OutcomeIds.STEAL) + (RaidTicket.Of(player) is { Raid: OutcomeIds.STEAL, Match: null } ? 1 : 0);
        KeyValuePair<string, FoundRaid>[] waiting = Waiting(player);
        if (waiting.Length < Math.Max(pillars, 1) || targets.Find(player, waiting[0].Value.Opponent) is not { } known)
            return Steal(player, targets.Meet(player, OutcomeIds.STEAL));

        (string match, FoundRaid found) = waiting[0];
        FoundRaid.Write(player, match, found with { Handed = Now(player) });
        return new StealReply(match, known, found);
    }

    /// <summary>Returns the next steal, with another opponent. The content of its boxes stays the same.</summary>
    [Procedure("FindSpecificStealMatch")]
    public StealReply FindSpecificSteal(PlayerSession player, OpponentRequest request)
    {
        ITarget chosen = Chosen(player, request);
        if (Waiting(player) is not [(string match, FoundRaid found), ..])
            return Steal(player, chosen);

        FoundRaid.Write(player, match, found with { Opponent = chosen.Id, Level = chosen.Level });
        return new StealReply(match, chosen, found);
    }

    /// <summary>Opens a raid that was drawn. An unknown one is replaced, because the player is already at its pillar.</summary>
    [Procedure("CreateMatch")]
    public string Create(PlayerSession player, RaidRequest request)
    {
        string raid = TypeOf(request.Type);
        RaidTicket? ticket = RaidTicket.Of(player) is { } last && last.Raid == raid ? last : null;

        // The game knows the content of the boxes beforehand, so a player who could start again would choose the best ones.
        if (ticket is { Raid: OutcomeIds.STEAL, Match: { } begun })
            return begun;

        string match = request.Match;
        if (FoundRaid.Find(player, match) is not { End: null } found || found.Raid != raid)
        {
            match = raid == OutcomeIds.STEAL ? FindSteal(player).Match : FindAttack(player).Match;
            found = FoundRaid.Find(player, match)!;
        }

        int multiplier = raid == OutcomeIds.STEAL ? boosters.Multiplier(player, Boosters.STEALS) : 1;
        FoundRaid.Write(player, match, found with { Opened = clock.GetUtcNow(), Multiplier = multiplier });
        if (ticket != null)
            RaidTicket.Replace(player, ticket with { Match = match });
        return match;
    }

    /// <summary>Returns the same match: raids outlast the server's restarts.</summary>
    [Procedure("RecreateMatch")]
    public string Recreate(PlayerSession player, RaidRequest request) =>
        FoundRaid.Find(player, request.Match)?.Raid == TypeOf(request.Type) ? request.Match : throw Matches.NotFound();

    private static string TypeOf(string type) => type.ToLowerInvariant() switch
    {
        "attack" => OutcomeIds.ATTACK,
        "steal" => OutcomeIds.STEAL,
        _ => throw Refusal.Invalid("There is no such raid"),
    };

    private ITarget Chosen(PlayerSession player, OpponentRequest request) =>
        targets.MayChoose(player, request.Opponent) && targets.Find(player, request.Opponent) is { } target
            ? target
            : throw Refusal.NotFound("There is no such opponent");

    private AttackReply Attack(PlayerSession player, ITarget target)
    {
        (string match, FoundRaid found) = Keep(player, target, OutcomeIds.ATTACK, rules.Hit, rules.Blocked, [], endsWell: false);
        return new AttackReply(match, target, found)
        {
            Attackers = [.. Hardships.RaidersOf(player).Select(id => Describe(player, id)).OfType<FriendReply>()],
            Friends = [.. Choice(player).Select(id => Describe(player, id)).OfType<FriendReply>()],
        };
    }

    /// <summary>Returns the player's friends. If there are few, neighbours near the player's level are added.</summary>
    private IEnumerable<string> Choice(PlayerSession player)
    {
        string[] all = [.. friendships.FriendsOf(player)];
        return all.Concat(company.StrangersNear(player).Take(LEAST_CHOICE - all.Length).Select(neighbour => neighbour.Id));
    }

    private StealReply Steal(PlayerSession player, ITarget target)
    {
        // The lower of two random numbers is used, so most steals are short and few are long.
        Random luck = player.Luck("steals");
        int boxes = Math.Min(luck.Next(rules.MostBoxes), luck.Next(rules.MostBoxes)) + 1;

        // The jackpot is in the last box, so it needs a free place.
        bool endsWell = luck.Next(rules.JackpotOneIn) == 0;
        if (endsWell)
            boxes = Math.Min(boxes, rules.MostBoxes - 1);

        (string match, FoundRaid found) = Keep(
            player, target, OutcomeIds.STEAL, rules.Potential, rules.Minimum, FillBoxes(boxes, economy.CoinValue(player.Level), luck), endsWell);
        return new StealReply(match, target, found);
    }

    /// <summary>Spreads the coins unevenly over the boxes, without changing their sum.</summary>
    private int[] FillBoxes(int count, int coinValue, Random luck)
    {
        int[] boxes = [.. Enumerable.Repeat(rules.Box * coinValue, count)];
        for (int i = 1; i < count; i += 2)
        {
            int more = luck.Next(1, rules.Box / 2 + 1) * coinValue;
            boxes[i - 1] -= more;
            boxes[i] += more;
        }

        luck.Shuffle(boxes);
        return boxes;
    }

    private (string Match, FoundRaid Found) Keep(
        PlayerSession player, ITarget target, string raid, int best, int least, IReadOnlyList<int> boxes, bool endsWell)
    {
        KeyValuePair<string, FoundRaid>[] all = [.. FoundRaid.All(player).Where(entry => entry.Value.Raid == raid)];
        foreach ((string old, FoundRaid _) in all.OrderByDescending(entry => entry.Value.Handed).Skip(MAX_KEPT)
            .Union(all.Where(entry => entry.Value.End != null && entry.Value.Opened + longestGame < clock.GetUtcNow())))
        {
            FoundRaid.Write(player, old, null);
        }

        int value = economy.CoinValue(player.Level);
        string match = Guid.NewGuid().ToString("N");
        var found = new FoundRaid(raid, target.Id, target.Level, best * value, least * value, boxes, endsWell, Now(player));
        FoundRaid.Write(player, match, found);
        return (match, found);
    }

    /// <summary>
    /// Returns the steals whose pillars weren't revealed yet, in the order of the pillars. A steal that was played without a turn is still
    /// included.
    /// </summary>
    private static KeyValuePair<string, FoundRaid>[] Waiting(PlayerSession player)
    {
        string? played = RaidTicket.Of(player)?.Match;
        return
        [
            .. FoundRaid.All(player).Where(raid => raid.Value is { Raid: OutcomeIds.STEAL, End: null } && raid.Key != played)
                .OrderBy(raid => raid.Value.Handed),
        ];
    }

    /// <summary>Returns a time that is later than those of all stored raids, so that they keep their order.</summary>
    private DateTimeOffset Now(PlayerSession player) =>
        FoundRaid.All(player).Values.Select(raid => raid.Handed.AddTicks(1)).Append(clock.GetUtcNow()).Max();

    private FriendReply? Describe(PlayerSession player, string id) => friends.Find(player, id) is { } friend
        ? friend with { IsAvailable = targets.Find(player, id)?.IsOpen(OutcomeIds.ATTACK) == true }
        : null;

    internal sealed record OpponentRequest([property: JsonPropertyName("opponentId")] string Opponent);

    internal sealed record RaidRequest(
        [property: JsonPropertyName("match_id")] string Match, [property: JsonPropertyName("match_type")] string Type);
}
