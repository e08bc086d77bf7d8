/*
 * Carries one row of a contest's ranking to the game as JSON; ContestBoards creates it with Rank 0
 * and numbers the places from 1 only after sorting.
 */
using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>A place on a contest's board, as the game reads it.</summary>
internal sealed record Standing(
    [property: JsonPropertyName("leaderboard_id")] string Board, [property: JsonPropertyName("owner_id")] string Id,
    [property: JsonPropertyName("score")] int Score, [property: JsonPropertyName("create_time")] Standing.Time Joined,
    [property: JsonPropertyName("metadata")] string About, [property: JsonPropertyName("rank")] int Rank = 0)
{
    internal sealed record Time([property: JsonPropertyName("seconds")] long Seconds);

    /// <summary>
    /// Written to a JSON string of its own, which About carries as text.
    /// </summary>
    internal sealed record Metadata(string Id, string Username, string AvatarUrl);
}
