namespace Kestrane.Server;

/// <summary>Presents that every player gets once for a step outside the game.</summary>
internal sealed class SocialRewards(Prizes prizes)
{
    private const string LIKE_CLAIMED = "facebook_like_us_claimed";
    private const string LINK_CLAIMED = "facebook_connected";

    /// <summary>For the link to a social account. The game asks again until it's told that nothing is due any more.</summary>
    [Procedure("GrantFacebookReward")]
    public string GrantFacebookReward(PlayerSession player)
    {
        if (!Logins.HasGenuineLink(player, Logins.FACEBOOK))
            return "false";
        if (player.Read<bool>(LINK_CLAIMED))
            throw Refusal.NotFound("item not found in user inventory: " + LINK_CLAIMED);

        prizes.Give(player, "facebook_reward_bundle");
        player.Write(LINK_CLAIMED, true);
        return "true";
    }

    [Procedure("GrantLikeUsReward")]
    public void GrantLikeUsReward(PlayerSession player)
    {
        if (player.ReadOnlyData[LIKE_CLAIMED] == "true")
            return;

        prizes.Give(player, "facebook_like_reward_bundle");
        player.ReadOnlyData[LIKE_CLAIMED] = "true";
    }
}
