using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>A feature for which raids count, such as the mission bar. Asked after each one, when the player is back on the board.</summary>
public interface ISocialRewardGranter
{
    /// <summary>Ends when the player has seen it. At once if the raid has brought nothing for it.</summary>
    Task GrantSocialReward(Raid raid);
}
