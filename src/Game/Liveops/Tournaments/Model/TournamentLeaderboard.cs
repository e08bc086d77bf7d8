namespace Kestrane.Tolvik;

/// <summary>All that are on the player's board, best first, and the player's own record.</summary>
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

    /// <summary>From 1 on.</summary>
    public int rank { get; set; }

    /// <summary>When they have come to the board.</summary>
    public CreateTime create_time { get; set; }

    /// <summary>A text that holds a <see cref="TournamentPlayer"/>.</summary>
    public string metadata { get; set; }

    public readonly TournamentPlayer Player => Json.Read<TournamentPlayer>(metadata);
}

public struct CreateTime
{
    public int seconds { get; set; }
}

/// <summary>Who somebody is.</summary>
public struct TournamentPlayer
{
    public string Id { get; set; }
    public string Username { get; set; }
    public string AvatarUrl { get; set; }
}
