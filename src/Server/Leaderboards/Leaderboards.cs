using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>Ranks players and neighbours by their stars: among friends, among islands of similar levels, and among all.</summary>
internal sealed class Leaderboards(Friends friends, Friendships friendships, Neighbours neighbours, TimeProvider clock)
{
    private const int ROWS = 50;

    /// <summary>How many levels above and below the player's count as near.</summary>
    private const int LEVELS_AWAY = 3;

    /// <summary>Ranking reads every player, so the result is cached.</summary>
    private static readonly TimeSpan ageOfRanking = TimeSpan.FromMinutes(1);

    private List<(string Id, long Stars)> players = [];
    private DateTimeOffset rankedAt;

    [Procedure("GetLeaderboards")]
    public Dictionary<string, Board> GetLeaderboards(PlayerSession player, Request request)
    {
        if (request.Id != Currencies.STARS)
            throw Refusal.Invalid("There is no such ranking");

        return request.Leaderboards.OfType<string>().Distinct().ToDictionary(board => board, board => Rank(player, board switch
        {
            "friends" => friendships.FriendsOf(player),
            "local" => neighbours.Near(player.Level, LEVELS_AWAY).Select(neighbour => neighbour.Id).Concat(PlayersLike(player)),
            "global" => neighbours.All.Select(neighbour => neighbour.Id).Concat(All(player).Take(ROWS).Select(other => other.Id)),
            _ => throw Refusal.Invalid("There is no such board"),
        }, others: board == "global" ? All(player).Skip(ROWS) : []));
    }

    /// <summary>Ranks the player among others. Players with the same number of stars are always listed in the same order.</summary>
    /// <param name="others">Players who aren't listed, but count for the places.</param>
    private Board Rank(PlayerSession player, IEnumerable<string> ids, IEnumerable<(string Id, long Stars)> others)
    {
        FriendReply own = friends.Find(player, player.Id)!;
        FriendReply[] ranked =
        [
            .. ids.Where(id => id != player.Id).Distinct().Select(id => friends.Find(player, id)).OfType<FriendReply>().Append(own)
                .OrderByDescending(other => other.Stars).ThenBy(other => other.IsMadeUp).ThenBy(other => other.Id, StringComparer.Ordinal),
        ];
        int rank = 1 + Array.IndexOf(ranked, own) + others.Count(other =>
            other.Stars > own.Stars || other.Stars == own.Stars && string.CompareOrdinal(other.Id, own.Id) < 0);
        return new Board([.. ranked.Take(ROWS).Select((other, place) => Write(other, place + 1))], Write(own, rank));
    }

    /// <summary>Finds players with a similar number of stars.</summary>
    private IEnumerable<string> PlayersLike(PlayerSession player)
    {
        List<(string Id, long Stars)> all = All(player);
        long stars = player.Balances[Currencies.STARS];
        int place = all.FindIndex(other => other.Stars <= stars);
        return all.Skip(Math.Max(0, (place < 0 ? all.Count : place) - ROWS / 4)).Take(ROWS / 2).Select(other => other.Id);
    }

    private List<(string Id, long Stars)> All(PlayerSession player)
    {
        if (clock.GetUtcNow() - rankedAt is { Ticks: >= 0 } age && age < ageOfRanking)
            return players;

        players = player.Store.Rows(
            "SELECT player, amount FROM amounts WHERE kind = 'balance' AND code = ?1 ORDER BY amount DESC, player",
            row => (row.GetString(0), row.GetInt64(1)), Currencies.STARS);
        rankedAt = clock.GetUtcNow();
        return players;
    }

    private static Row Write(FriendReply player, int rank) =>
        new(player.Id, rank, (int)Math.Min(player.Stars, int.MaxValue), player.Name, player.Avatar);

    internal sealed record Request(List<string?> Leaderboards, string Id);

    internal sealed record Board(
        [property: JsonPropertyName("records")] List<Row> Records,
        [property: JsonPropertyName("user")] Row User);

    internal sealed record Row(
        [property: JsonPropertyName("owner_id")] string Id,
        [property: JsonPropertyName("rank")] int Rank,
        [property: JsonPropertyName("score")] int Score,
        [property: JsonPropertyName("username")] string Name,
        [property: JsonPropertyName("avatar")] string Avatar);
}
