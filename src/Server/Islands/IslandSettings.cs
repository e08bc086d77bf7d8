using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>The part of the setting "island" that the server needs.</summary>
internal sealed record IslandSettings(
    [property: JsonPropertyName("island_item_boost_duration")] int BoostDuration,
    [property: JsonPropertyName("island_item_boost_speed")] int BoostSpeed,
    [property: JsonPropertyName("available_boost_from_level")] int BoostFromLevel,
    [property: JsonPropertyName("island_item_finish_now_price")] int FinishNowPrice,
    [property: JsonPropertyName("island_item_fix_price_ratio")] decimal RepairRatio);
