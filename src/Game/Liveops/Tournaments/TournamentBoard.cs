using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>A contest's leaderboard, as the views need it.</summary>
/// <param name="Rows">Best first.</param>
/// <param name="Own">The player's own row. It may be missing in <paramref name="Rows"/>.</param>
/// <param name="Places">The number of rows that are shown at most.</param>
/// <param name="Images">The pictures that the server has configured for the contest.</param>
public sealed record TournamentBoard(
    List<Dictionary<string, object?>> Rows, Dictionary<string, object?> Own, int Places,
    IReadOnlyList<Dictionary<string, object?>>? Images = null)
{
    private const string NAMELESS = "A neighbour";

    /// <param name="prizes">The prize for the rank, as <see cref="PrizePanel"/> shows it.</param>
    public static Dictionary<string, object?> Describe(TournamentLeaderboardRecord record, Dictionary<string, object?>? prizes)
    {
        TournamentPlayer player = record.Player;
        return new()
        {
            ["owner_id"] = record.owner_id,
            ["username"] = string.IsNullOrEmpty(player.Username) ? NAMELESS : player.Username,
            ["score"] = record.score,
            ["avatar"] = player.AvatarUrl,
            ["rank"] = record.rank,
            ["create_time"] = record.create_time.seconds,
            ["prizes"] = prizes ?? [],
        };
    }

    /// <summary>Returns the prize at the end of the bar that leads to a leaderboard.</summary>
    public static Dictionary<string, object?> DescribeEntry(bool isRace)
    {
        Dictionary<string, object?> picture = new() { ["id"] = "currency_sprite", ["image_address"] = isRace ? "raceFlag" : "trophy" };
        return new() { ["Board"] = new Dictionary<string, object?> { ["dynamicImages"] = new List<Dictionary<string, object?>> { picture } } };
    }

    /// <summary>Reads a row for podiums and boats.</summary>
    public static RankedPlayer ReadPlayer(Dictionary<string, object?> row, string ownId)
    {
        bool isOwn = LeaderboardItemBase.GetId(row) == ownId;
        return new(
            LeaderboardItemBase.GetNumber(row, "rank"), isOwn ? "You" : (string)row["username"]!, row["avatar"] as string,
            LeaderboardItemBase.GetNumber(row, "score"), isOwn);
    }

    public static Dictionary<string, object?> ReadPrizes(Dictionary<string, object?> row) => row["prizes"] as Dictionary<string, object?> ?? [];
}
