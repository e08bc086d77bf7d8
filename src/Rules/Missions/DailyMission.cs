/*
 * Extends a counted mission with its stage and the points for the daily bar; its map marks a
 * contribution if these are above 0.
 */
namespace Kestrane.Tolvik;

public sealed class DailyMission(DailyMissionServerData mission, IMissionDefinition definition, MissionProgressDto? progress)
    : ActionBasedMission(mission, definition, progress)
{
    public EventStage EventStage { get; } = mission.event_stage;

    public int DailyMissionsGaePoints { get; } = mission.daily_missions_gae_points;

    public override Dictionary<string, object?> ToDictionary() => new(base.ToDictionary()) { ["is_contribution"] = DailyMissionsGaePoints > 0 };
}
