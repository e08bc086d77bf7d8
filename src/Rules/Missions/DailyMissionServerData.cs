using System.Text.Json.Serialization;

namespace Kestrane.Tolvik;

/// <summary>A mission of the day as the server configures it.</summary>
public sealed class DailyMissionServerData : MissionDto
{
    [JsonConverter(typeof(JsonStringEnumConverter<EventStage>))]
    public EventStage event_stage { get; set; }

    /// <summary>The points that claiming the mission adds to the bar of the daily missions.</summary>
    public int daily_missions_gae_points { get; set; }
}
