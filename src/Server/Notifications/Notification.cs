using System.Text.Json.Serialization;
using Microsoft.Data.Sqlite;

namespace Kestrane.Server;

/// <summary>A message to one player, as the game's library reads it. The content is the text of a JSON object.</summary>
internal sealed record Notification(
    [property: JsonPropertyName("id")] string Id,
    [property: JsonPropertyName("subject")] string Subject,
    [property: JsonPropertyName("content")] string Content,
    [property: JsonPropertyName("code")] int Code,
    [property: JsonPropertyName("sender_id")] string? Sender,
    [property: JsonPropertyName("create_time")] string Created,
    [property: JsonPropertyName("persistent")] bool IsPersistent)
{
    /// <summary>The columns that <see cref="FromRow"/> reads, in its order.</summary>
    public const string COLUMNS = "number, subject, content, code, sender, created";

    public static Notification FromRow(SqliteDataReader row) => new(
        row.GetInt64(0).ToString(), row.GetString(1), row.GetString(2), row.GetInt32(3), row.IsDBNull(4) ? null : row.GetString(4),
        ServerTime.Text(DateTimeOffset.FromUnixTimeSeconds(row.GetInt64(5))), IsPersistent: true);
}
