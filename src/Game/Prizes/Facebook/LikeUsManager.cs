/*
 * Invites the player on the levels named in the title data, opens the page, waits for the return
 * and then gives the present once. LikeUsPopUpPredicate asks CanReceiveReward before it has the
 * popup rendered; a click there starts VisitPage, which ends in ShowReward. OnSceneLoaded has to
 * run first, as it supplies the router and the levels.
 */
using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Invites players to the game's page, and gives them a present when they return.</summary>
public sealed class LikeUsManager(
    Player player, Catalog catalog, TitleData titleData, PrizeManager prizeManager, ILinks links, GameHost host) : IFeature
{
    private const string FACEBOOK_LIKE_US_POPUP_ID = "likeus_popup";
    private const string LIKE_US_REWARDS_POPUP_ID = "likeusRewards";
    private const string LIKE_REWARD = "facebook_like_reward_bundle";
    private const string CONFIG_KEY = "like_us_config_v2";
    private const string APP_SCHEME = "fb";

    /// <summary>Seconds in which the page should have come to the front.</summary>
    private const float SECONDS_TO_LEAVE = 3f;

    private Router router = null!;
    private LikeUsConfig config = new();

    public void OnSceneLoaded(Router router)
    {
        this.router = router;
        // Without the entry the list of levels stays empty, so nobody is invited.
        config = titleData.GetDeserializedValue<LikeUsConfig>(CONFIG_KEY) ?? new LikeUsConfig();
    }

    public bool CanReceiveReward() => config.levelTriggers.Contains(player.GetLevel()) && !player.IsFacebookLikeUsClaimed;

    public async Task<PopUp?> RenderLikeUsOnFacebookPopUpOnEvent()
    {
        if (await router.popUps.FindAsync(FACEBOOK_LIKE_US_POPUP_ID) is not RewardClaimPopup popup)
            return null;

        return popup.WhileOpen(popup.OnClaimClick, () => VisitPage().Forget("Visiting the game's page"));
    }

    private async Task VisitPage()
    {
        Send("furrowmint_likeusfb", "likeus_popup_link_clicked");
        // Tries the app first and the web page only if that doesn't open; if neither does, there
        // is no present.
        if (!Open(config.fb_app_url_android) && !Open(config.fb_url))
            return;

        double start = host.Clock.RealTime;
        // Opening takes a moment, so the game is still in front at first. The limit keeps the wait
        // from lasting forever if it stays there.
        await host.Clock.WaitWhile(() => host.App.IsInFront && host.Clock.RealTime - start < SECONDS_TO_LEAVE, router.UntilDestroyed);
        await host.Clock.WaitWhile(() => !host.App.IsInFront, router.UntilDestroyed);

        // Asked again because the level or the claim may have changed during the visit.
        if (!CanReceiveReward())
            return;

        // The claim comes before the show: if it fails, nothing is paid out.
        await player.ClaimFacebookLikeUsReward();
        await ShowReward();
    }

    private async Task ShowReward()
    {
        // Taken after the claim and before the prizes are granted, for the check at the end.
        Dictionary<string, long> bankWhenPaid = player.virtualCurrency;
        CatalogItem reward = catalog.Find(LIKE_REWARD)!;
        if (await router.popUps.FindAsync(LIKE_US_REWARDS_POPUP_ID) is RewardClaimPopup popup)
        {
            await popup.Render(reward.ResolvePrizes("", 0, 1));
            // The prizes wait until the popup is closed; without a popup they are granted right
            // away.
            await router.popUps.OpenAndBlockUntilDeactivated(popup);
        }
        await prizeManager.GrantPrizes(reward, "", RewardGainSource.None);
        await prizeManager.CheckBank(bankWhenPaid);
    }

    /// <summary>The address comes from outside: only a page or the app itself may open.</summary>
    private bool Open(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out Uri? page) && page.Scheme is "https" or "http" or APP_SCHEME && links.Open(page);
}
