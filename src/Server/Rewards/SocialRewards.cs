namespace Kestrane.Server;

/// <summary>Presents that every player gets once for a step outside the game.</summary>
internal sealed class SocialRewards(Prizes prizes)
{
    private const string LIKE_CLAIMED = "facebook_like_us_claimed";

    [Procedure("GrantLikeUsReward")]
    public void GrantLikeUsReward(PlayerSession player)
    {
        if (player.ReadOnlyData[LIKE_CLAIMED] == "true")
            return;

        prizes.Give(player, "facebook_like_reward_bundle");
        player.ReadOnlyData[LIKE_CLAIMED] = "true";
    }
}
