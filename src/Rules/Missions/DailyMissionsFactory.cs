namespace Kestrane.Tolvik;

/// <summary>Creates the day's missions with the player's progress. Game and server identify a mission by the same id.</summary>
public static class DailyMissionsFactory
{
    /// <summary>Creates the missions of both stages, in the server's order.</summary>
    public static Dictionary<EventStage, List<DailyMission>> CreateMissions(
        List<DailyMissionServerData> missions, MissionsProgress? progress, Action<string> report)
    {
        var byStage = new Dictionary<EventStage, List<DailyMission>>();
        foreach (DailyMissionServerData mission in missions)
        {
            if (!byStage.TryGetValue(mission.event_stage, out List<DailyMission>? stage))
                byStage.Add(mission.event_stage, stage = []);
            stage.Add(CreateMission(mission, progress, report));
        }
        return byStage;
    }

    public static DailyMission CreateMission(DailyMissionServerData mission, MissionsProgress? progress, Action<string> report)
    {
        IMissionDefinition definition = MissionDefinitionFactory.Create(mission, report);
        mission.id = $"{mission.event_stage}_{definition}";
        return new DailyMission(mission, definition, progress?.missions?.Find(saved => saved.mission_id == mission.id));
    }
}
