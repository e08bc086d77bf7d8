using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// A feature that gives rewards for raids, such as the mission bar. It is asked after each raid, when the player is back on the board.
/// </summary>
public interface ISocialRewardGranter
{
    /// <summary>Completes when the player has seen the reward, or at once if there is none.</summary>
    Task GrantSocialReward(Raid raid);
}
