using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>A player's building as the game reads it. The game needs every field.</summary>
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
    public BuildingReply(IslandStore.Item item, Building building, IslandSettings settings) : this(
        item.Id, building.Boosts, Time(building.Start), Time(building.BoostStart), building.IsBuilt, settings.BoostDuration, settings.BoostSpeed,
        item.CustomData.BuildTime, building.IsBroken, settings.FinishNowPrice) => Attacker = building.BrokenBy;

    [JsonPropertyName("attacker_info"), JsonIgnore(Condition = JsonIgnoreCondition.Never)]
    public Raider? Attacker { get; }

    /// <summary>Writes a time. The game expects the zero time for a building that was never boosted.</summary>
    private static string Time(DateTimeOffset? time) => ServerTime.Text(time ?? default);
}
