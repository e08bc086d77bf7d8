namespace Kestrane.Tolvik;

/// <summary>How far an invited friend has come.</summary>
public enum InviteState
{
    Invitation,
    JoinedGame,
    AcceptedRequest,

    /// <summary>There is a reward.</summary>
    LevelAchievedReward
}
