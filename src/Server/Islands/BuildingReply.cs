using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>A player's building as the game reads it: every field has to be there.</summary>
internal sealed record BuildingReply(
    [property: JsonPropertyName("id")] string Id,
    [property: JsonPropertyName("boosts")] int Boosts,
    [property: JsonPropertyName("build_start_time")] string BuildStart,
    [property: JsonPropertyName("boost_start_time")] string BoostStart,
    [property: JsonPropertyName("completed")] bool IsBuilt,
    [property: JsonPropertyName("boost_duration")] int BoostDuration,
    [property: JsonPropertyName("boost_speed")] int BoostSpeed,
    [property: JsonPropertyName("build_duration")] int BuildDuration,
    [property: JsonPropertyName("is_broken")] bool IsBroken,
    [property: JsonPropertyName("finishNowMinutePrice")] int FinishNowMinutePrice)
{
    /// <summary>Who has broken it.</summary>
    [JsonPropertyName("attacker_info"), JsonIgnore(Condition = JsonIgnoreCondition.Never)]
    public Raider? Attacker { get; init; }

    /// <summary>A building that was never boosted has the zero time.</summary>
    public static string Time(DateTimeOffset? time) => ServerTime.Text(time ?? default);
}
