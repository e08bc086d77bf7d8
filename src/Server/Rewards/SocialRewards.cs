using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>Gives presents for linking a social account and for a "like", each once for every player.</summary>
internal sealed class SocialRewards(Prizes prizes)
{
    private const string LIKE_CLAIMED = "facebook_like_us_claimed";
    private const string LINK_CLAIMED = "facebook_connected";
    private const string LINK_REWARD = "facebook_reward_bundle", LIKE_REWARD = "facebook_like_reward_bundle";

    /// <summary>The items that the catalog must contain for these presents.</summary>
    public static IReadOnlyList<string> Items => [LINK_REWARD, LIKE_REWARD];

    /// <summary>Gives the present for linking a social account. The game asks again until the answer is that the player has had it.</summary>
    [Procedure("GrantFacebookReward")]
    public string GrantFacebookReward(PlayerSession player)
    {
        if (!Logins.HasGenuineLink(player, Logins.FACEBOOK))
            return "false";
        if (player.Read<bool>(LINK_CLAIMED))
            throw Refusal.NotFound(RefusalTexts.GIVEN_ALREADY);

        prizes.Give(player, LINK_REWARD);
        player.Write(LINK_CLAIMED, true);
        return "true";
    }

    [Procedure("GrantLikeUsReward")]
    public void GrantLikeUsReward(PlayerSession player)
    {
        if (player.ReadOnlyData[LIKE_CLAIMED] == "true")
            return;

        prizes.Give(player, LIKE_REWARD);
        player.ReadOnlyData[LIKE_CLAIMED] = "true";
    }
}
