namespace Kestrane.Tolvik;

/// <summary>The players on a leaderboard, best first, and the player's own record.</summary>
public sealed class TournamentLeaderboard
{
    public TournamentLeaderboardRecord ownerRecord;
    public List<TournamentLeaderboardRecord> records = [];
}

public struct TournamentLeaderboardRecord
{
    public string leaderboard_id { get; set; }
    public string owner_id { get; set; }
    public int score { get; set; }

    /// <summary>Counted from 1.</summary>
    public int rank { get; set; }

    public CreateTime create_time { get; set; }

    /// <summary>A <see cref="TournamentPlayer"/> as JSON.</summary>
    public string metadata { get; set; }

    public readonly TournamentPlayer Player => Json.Read<TournamentPlayer>(metadata);
}

public struct CreateTime
{
    public int seconds { get; set; }
}

public struct TournamentPlayer
{
    public string Id { get; set; }
    public string Username { get; set; }
    public string AvatarUrl { get; set; }
}
