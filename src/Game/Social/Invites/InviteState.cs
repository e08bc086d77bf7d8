namespace Kestrane.Tolvik;

public enum InviteState
{
    Invitation,
    JoinedGame,
    AcceptedRequest,

    /// <summary>The friend has reached the level that brings a reward.</summary>
    LevelAchievedReward
}
