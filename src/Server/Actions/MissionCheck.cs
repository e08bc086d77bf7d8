using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>Finds missions that nobody can complete on this server. They would hold up whatever comes after them.</summary>
internal sealed class MissionCheck(ServerOptions options, Catalog catalog)
{
    /// <summary>Returns the reason why the mission can't be completed; null if it can.</summary>
    public string? FindProblem(MissionDto mission) => mission.mission_type switch
    {
        PlayerActionType.INVITE => "Invitations don't count for missions",
        PlayerActionType.PURCHASE when !options.TakesTrialMoney => "Purchases don't count for missions, because nothing costs money here",
        PlayerActionType.SPEND or PlayerActionType.COLLECT => catalog.FindUnknown([mission.target_vc ?? ""]),
        _ => Enum.IsDefined(mission.mission_type) ? null : $"Missions can't count \"{mission.mission_type}\"",
    };
}
