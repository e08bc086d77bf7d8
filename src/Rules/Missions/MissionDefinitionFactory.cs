namespace Kestrane.Tolvik;

public static class MissionDefinitionFactory
{
    /// <param name="report">Called with a message if the mission type is unknown. The mission then counts actions whose type has the same
    /// number.</param>
    public static IMissionDefinition Create(MissionDto mission, Action<string> report)
    {
        PlayerActionType type = mission.mission_type;
        if (!Enum.IsDefined(type))
            report($"Unknown mission type for creating definition: {type}");

        return type switch
        {
            PlayerActionType.SPEND or PlayerActionType.COLLECT => new VcMissionDefinition(type, mission.target_vc),
            PlayerActionType.COLLECT_CARDS or PlayerActionType.COLLECT_STICKERS => new CardMissionDefinition(type, mission.rarity),
            _ => new BaseMissionDefinition(type),
        };
    }
}
