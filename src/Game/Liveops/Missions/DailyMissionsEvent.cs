namespace Kestrane.Tolvik;

/// <summary>The missions of a day. Those of a stage count only when all earlier stages are claimed.</summary>
public sealed class DailyMissionsEvent : LiveopsEvent<DailyMissionsEvent>
{
    private Client client = null!;

    /// <summary>Stages and missions in the server's order.</summary>
    public Dictionary<EventStage, List<DailyMission>> MissionsByStage { get; private set; } = [];

    /// <summary>The table by which prizes grow with the player's level.</summary>
    public string VcMultipliersId { get; private set; } = "";

    public EventStage CurrentStage { get; private set; }

    public IReadOnlyList<DailyMission> GetCurrentStageMissions() => MissionsByStage.GetValueOrDefault(CurrentStage) ?? [];

    /// <summary>Moves on to the first stage with unclaimed missions.</summary>
    public void SetCurrentStage() => CurrentStage = MissionsByStage
        .Where(stage => stage.Value.Exists(mission => !mission.IsClaimed))
        .Select(stage => (EventStage?)stage.Key).FirstOrDefault() ?? EventStage.COMPLETED;

    /// <summary>
    /// Returns the missions of the first stage that isn't fully claimed. They count already while the popup still shows the stage before.
    /// </summary>
    public IReadOnlyList<DailyMission> FindCountingMissions() =>
        MissionsByStage.Values.FirstOrDefault(stage => stage.Exists(mission => !mission.IsClaimed)) ?? [];

    public Task MissionClaimed(string missionId) => client.ClaimDailyMissionsReward(missionId);

    protected override Task<DateTime?> Init(Client client, string res, Catalog catalog, LiveopsConfig config)
    {
        DailyMissionsFullConfigServerData? full = Json.Read<DailyMissionsFullConfigServerData>(res);
        Take(full, config);
        this.client = client;
        VcMultipliersId = full!.config!.vcmultipliers_id;
        MissionsByStage = DailyMissionsFactory.CreateMissions(
            full.config.daily_missions, config.dailyMissionUserProgress, problem => catalog.Report(problem));
        SetCurrentStage();
        return Task.FromResult(config.serverTime);
    }

    private sealed class DailyMissionsFullConfigServerData : EventStructure<DailyMissionsConfigServerData>;

    private sealed class DailyMissionsConfigServerData : LiveopsStructure
    {
        public string vcmultipliers_id { get; set; } = "";
        public List<DailyMissionServerData> daily_missions { get; set; } = [];
    }
}
