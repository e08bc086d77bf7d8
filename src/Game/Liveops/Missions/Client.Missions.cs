namespace Kestrane.Tolvik;

/// <summary>Missions of the day.</summary>
public sealed partial class Client
{
    /// <summary>The server pays a mission's prize, once.</summary>
    public Task ClaimDailyMissionsReward(string missionId) => Report(
        "ClaimDailyRewardMission_failed", () => CallProcedure("ClaimDailyRewardMission", new { MissionId = missionId }),
        details: $" | missionId: {missionId}");
}
