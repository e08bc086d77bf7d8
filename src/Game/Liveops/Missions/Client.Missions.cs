namespace Kestrane.Tolvik;

public sealed partial class Client
{
    /// <summary>Asks the server to pay a mission's prize. It pays once.</summary>
    public Task ClaimDailyMissionsReward(string missionId) => Report(
        "ClaimDailyRewardMission_failed", () => CallProcedure("ClaimDailyRewardMission", new { MissionId = missionId }, CallKind.Attempt),
        details: $" | missionId: {missionId}");
}
