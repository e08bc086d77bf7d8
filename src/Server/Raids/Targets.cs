using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>Finds opponents for raids.</summary>
internal sealed class Targets(
    Content content, Neighbours neighbours, Friendships friendships, Islands islands, Hardships hardships, OwnedCharacters characters,
    TimeProvider clock)
{
    private const int PLAYERS_LOOKED_AT = 50;

    /// <summary>How many of the latest opponents are skipped, if there are others near.</summary>
    private const int REMEMBERED = 4;

    private readonly RaidsFile rules = content.Get<RaidsFile>("raids");

    public ITarget? Find(PlayerSession raider, string id)
    {
        if (neighbours.Find(id) is { } neighbour)
            return neighbours.HomeOf(neighbour, raider);

        return id != raider.Id && raider.Players.Find(id) is { } player ? TargetOf(player) : null;
    }

    /// <summary>Returns an opponent near the raider's level: sometimes another player, mostly a neighbour.</summary>
    public ITarget Meet(PlayerSession raider, string raid)
    {
        if (raider.Luck("targets").Next(rules.PlayersOneIn) == 0 && Players(raider, raid).FirstOrDefault() is { } player)
            return player;

        // Raids are drawn long before they are played, so opponents on earlier pillars are skipped.
        string[] met = [.. FoundRaid.All(raider).Values.OrderByDescending(found => found.Handed).Take(REMEMBERED).Select(found => found.Opponent)];
        Neighbour[] all = [.. neighbours.Near(raider.Level, rules.LevelsAway)], others = Array.FindAll(all, neighbour => !met.Contains(neighbour.Id));
        NeighbourHome[] near = [.. (others.Length > 0 ? others : all).Select(neighbour => neighbours.HomeOf(neighbour, raider))];
        raider.Luck("targets").Shuffle(near);

        // Steals are against the richest of some neighbours. It varies, because robbed neighbours have few coins for a while.
        if (raid == OutcomeIds.STEAL)
            return near.Take(near.Length / 2).MaxBy(home => home.Bank) ?? near[0];
        if (near.FirstOrDefault(home => home.IsOpen(raid)) is { } standing)
            return standing;

        // A player with much energy can break all buildings nearby long before they are repaired.
        near[0].Repair();
        return near[0];
    }

    /// <summary>
    /// Whether the player may choose this opponent: a neighbour, a friend, one of their raiders, or an opponent in a raid that was drawn for
    /// them.
    /// </summary>
    public bool MayChoose(PlayerSession raider, string id) =>
        neighbours.Find(id) != null || friendships.AreFriends(raider, id) || Hardships.RaidersOf(raider).Contains(id)
        || FoundRaid.All(raider).Values.Any(raid => raid.Opponent == id);

    /// <summary>Whether the player may plan a raid on this opponent. When it comes to it, the opponent may still be left in peace.</summary>
    public bool MayPlan(PlayerSession raider, string id) => raider.Players.Find(id) is { } player
        ? !hardships.IsOutOfReach(player, clock.GetUtcNow())
        : Find(raider, id)?.IsOpen(OutcomeIds.ATTACK) == true;

    private IEnumerable<ITarget> Players(PlayerSession raider, string raid)
    {
        string[] ids = [.. raider.Players.SeenLately(PLAYERS_LOOKED_AT)];
        raider.Luck("targets").Shuffle(ids);
        return
            from id in ids
            where id != raider.Id
            let player = raider.Players.Find(id)
            where Math.Abs(player.Level - raider.Level) <= rules.LevelsAway
            let target = TargetOf(player)
            where target.IsOpen(raid)
            select target;
    }

    private PlayerTarget TargetOf(PlayerSession player) =>
        new(player, characters.PlayingOf(player), characters.FaceOf(player), islands, hardships, clock.GetUtcNow());
}
