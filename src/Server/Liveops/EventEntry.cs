using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>A timed event as the game reads it. Fields that are null aren't sent.</summary>
internal sealed class EventEntry(string id, DateTimeOffset now, JsonObject configuration)
{
    public const int WAITING = 0, RUNNING = 1, FINISHED = 2;

    [JsonPropertyName("id")]
    public string Id { get; } = id;

    [JsonPropertyName("server_time")]
    public string ServerTime { get; } = Dates.WriteServerDate(now);

    /// <summary>The event's configuration, with the run's id, dates and levels in it already.</summary>
    [JsonPropertyName("active_event")]
    public JsonObject Configuration { get; } = configuration;

    /// <summary>
    /// The event's state. The game asks again for a waiting event when one of its triggers comes, and no more for a finished one until its
    /// end.
    /// </summary>
    [JsonPropertyName("status")]
    public int Status { get; set; } = RUNNING;

    [JsonPropertyName("score")]
    public int? Score { get; set; }

    [JsonPropertyName("gae_score")]
    public int? GaeScore { get; set; }

    [JsonPropertyName("virtual_currency")]
    public long? VirtualCurrency { get; set; }

    [JsonPropertyName("is_complete")]
    public bool? IsComplete { get; set; }

    [JsonPropertyName("is_consecutive")]
    public bool? IsConsecutive { get; set; }

    /// <summary>Counted from 1 to the total.</summary>
    [JsonPropertyName("chain_index")]
    public int? ChainIndex { get; set; }

    [JsonPropertyName("chain_total")]
    public int? ChainTotal { get; set; }

    [JsonPropertyName("album_completion_count")]
    public int? AlbumCompletionCount { get; set; }

    [JsonPropertyName("partnership_score_event_state")]
    public object? Partnerships { get; set; }

    [JsonPropertyName("season_pass_progress")]
    public object? SeasonPass { get; set; }

    [JsonPropertyName("daily_missions_progress")]
    public object? Missions { get; set; }

    [JsonPropertyName("custom_data")]
    public object? CustomData { get; set; }
}
