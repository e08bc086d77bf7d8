/*
 * Keys a mission by its duel's id, or by "preview_" plus the task's id beforehand.
 */
namespace Kestrane.Tolvik;

public sealed class DuelMission(DuelTaskMission task, string duelId, IMissionDefinition definition, MissionProgressDto progress)
    : ActionBasedMission(task, definition, progress)
{
    public string DuelId => duelId;

    public override string GetUniqueId() => duelId;
}
