/*
 * Leads the player from the board's badge to a connected Facebook account and then to the present
 * for it. Linking an account stores a flag in the preferences; a later chain of popups finds it
 * through TryGiveFacebookReward, which has the server grant the present. The thank-you popup then
 * shows what was given, and closing it hands the prizes to the PrizeManager and checks the bank.
 * OnSceneLoaded has to come before the popup methods and Connect, because they need the router.
 */
using Kestrane.Ombrix;
using Kestrane.Rules;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>
/// A present for players who connect their Facebook account: a badge on the board leads there. Where there is no Facebook, there
/// is no badge.
/// </summary>
public sealed class FacebookManager : ILiteModeHandler, ITellsMoments, IDisposable
{
    /// <summary>
    /// The same name as in the Asset attribute of FacebookRewardLayout, as the next one is in that
    /// of FacebookThankYouLayout.
    /// </summary>
    private const string FACEBOOK_REWARDS_POPUP_ID = "facebookReward";
    private const string FACEBOOK_THANK_YOU_POPUP_ID = "facebookThankYou";
    private const string CONNECT_REWARD = "facebook_reward_bundle";
    private const string SHOULD_SHOW_PRIZE_POPUP = "ShouldShowPrizePopup";
    /// <summary>
    /// The badge still shows on this level: 11 has it, 12 doesn't.
    /// </summary>
    private const int LAST_LEVEL = 11;

    /// <summary>
    /// The names under which SendEvent reports the amounts; currencies without an entry are left
    /// out of the event.
    /// </summary>
    private static readonly Dictionary<string, string> rewardKeys =
        new() { [Currencies.STEPS] = "moves_reward", [Currencies.COINS] = "coins_reward", [Currencies.GEMS] = "gems_reward" };

    private readonly Client client;
    private readonly Player player;
    private readonly Catalog catalog;
    private readonly FacebookSignIn facebook;
    private readonly LoginManager loginManager;
    private readonly RegeneratedEneregyManager energyManager;
    private readonly IAutoPlayManager autoPlayManager;
    private readonly PrizeManager prizeManager;
    private readonly GameHost host;
    private Router? router;
    /// <summary>
    /// The player's currencies as taken once the server has granted the present; ClaimFacebookPrize
    /// checks the bank against them.
    /// </summary>
    private Dictionary<string, long> bankWhenPaid = [];
    private bool isLiteMode;

    public FacebookManager(
        Client client, Player player, Catalog catalog, FacebookSignIn facebook, LoginManager loginManager,
        RegeneratedEneregyManager energyManager, IAutoPlayManager autoPlayManager, PrizeManager prizeManager, GameHost host)
    {
        this.client = client;
        this.player = player;
        this.catalog = catalog;
        this.facebook = facebook;
        this.loginManager = loginManager;
        this.energyManager = energyManager;
        this.autoPlayManager = autoPlayManager;
        this.prizeManager = prizeManager;
        this.host = host;
        loginManager.OnLinkedFacebook.Add(AccountLinked);
        loginManager.OnRenderLogin.Add(ShowRewardAtLogin);
        player.OnLevelChanged.Add(UpdateBadge);
        player.OnIsInTutorialChange += TutorialChanged;
    }

    public event Action<Moment>? OnMoment;

    /// <summary>Raised when the device has changed to another account, for which the game has to restart.</summary>
    public event Action? OnExistingUserLoggedIn;

    /// <summary>
    /// Decides both on the badge and, through FacebookRewardsPopupPredicate, on the offer. The
    /// level and the lite mode count for the badge only.
    /// </summary>
    public bool CanConnect => loginManager.isFacebookAvailable && !facebook.IsLoggedIn && !player.IsInTutorial;

    /// <summary>A present that the player hasn't seen yet, perhaps from an earlier start.</summary>
    private bool IsRewardWaiting
    {
        // Kept in the preferences, so that it outlasts a restart, and saved with each change.
        // Clearing it deletes the key instead of storing a zero.
        get => host.Preferences.GetInt(SHOULD_SHOW_PRIZE_POPUP) == 1;
        set
        {
            if (value)
                host.Preferences.SetInt(SHOULD_SHOW_PRIZE_POPUP, 1);
            else
                host.Preferences.Delete(SHOULD_SHOW_PRIZE_POPUP);
            host.Preferences.Save();
        }
    }

    private CatalogItem Reward => catalog.Find(CONNECT_REWARD)!;

    public void OnSceneLoaded(Router router)
    {
        // Has to be set before UpdateBadge, which does nothing without a router.
        this.router = router;
        router.facebookBadge.OnClickAction += (_, _, _) => BadgeClicked();
        UpdateBadge();
    }

    public void Dispose()
    {
        // Mirrors the constructor: a handler added there has to be removed here, or the
        // longer-lived objects keep calling this one.
        loginManager.OnLinkedFacebook.Remove(AccountLinked);
        loginManager.OnRenderLogin.Remove(ShowRewardAtLogin);
        player.OnLevelChanged.Remove(UpdateBadge);
        player.OnIsInTutorialChange -= TutorialChanged;
    }

    public Task EnterLiteMode() => SetLiteMode(true);
    public Task ExitLiteMode() => SetLiteMode(false);

    /// <summary>Offers the reward for connecting Facebook.</summary>
    public async Task<PopUp?> RenderFacebookRewardPopupOnEvent(EventType eventsType)
    {
        SendEvent("fb_gift_offer_popped", eventsType);
        if (await FindPopup(FACEBOOK_REWARDS_POPUP_ID) is not { } popup)
            return null;

        // The layout doesn't close on a claim, so FacebookConnect closes the popup itself when the
        // attempt is over.
        return popup.WhileOpen(popup.OnClaimClick, () => FacebookConnect(popup).Forget("Connecting Facebook"));
    }

    /// <summary>Has the server give the present if one is waiting. True when there is something to show.</summary>
    public async Task<bool> TryGiveFacebookReward()
    {
        // Leaves the flag as it is, so a present that can't be given during the tutorial or while
        // signed out is asked for again later.
        if (!IsRewardWaiting || !facebook.IsLoggedIn || player.IsInTutorial)
            return false;

        // Energy still on its way arrives first, before the grant is asked for and the currencies
        // are remembered.
        await energyManager.GiveEnergyTask;
        try
        {
            // The flag goes only after the server has answered. Failures other than the refusal
            // below pass to the caller and leave it set for another try.
            bool isGranted = await client.GrantFacebookReward();
            bankWhenPaid = player.virtualCurrency;
            IsRewardWaiting = false;
            return isGranted;
        }
        catch (TolvikException failure) when (failure.Message.Contains(RefusalTexts.GIVEN_ALREADY, StringComparison.Ordinal))
        {
            // The refusal is final: without clearing the flag, each later chain of popups would
            // ask the server again.
            IsRewardWaiting = false;
            return false;
        }
    }

    /// <summary>The popup with the present. The popups that follow it wait until the present is paid.</summary>
    public async Task<PopUp?> RenderFacebookThankYouPopupOnEvent(EventType eventsType)
    {
        SendEvent("fb_gift_offer_thank_you", eventsType);
        if (await FindPopup(FACEBOOK_THANK_YOU_POPUP_ID) is not { } popup)
            return null;

        // Comes after the check for a missing popup, since only ClaimFacebookPrize, started by
        // closing the popup, lets the others continue.
        router!.popUps.Pause("");
        return popup.OnceClosed(() =>
        {
            SendEvent("fb_gift_offer_granted", eventsType);
            ClaimFacebookPrize().Forget("Giving the present for Facebook");
        });
    }

    /// <summary>Connects Facebook, for buttons anywhere in the game. If that changes the account, the game restarts.</summary>
    public async Task<FacebookConnection> Connect()
    {
        FacebookConnection result = await router!.popUps.WithLoader(
            loginManager.LoginToFacebook(refreshToken: false, confirmAccountSwitch: true));
        // Only this result means another account; the rest just go back to the caller.
        if (result == FacebookConnection.login)
            OnExistingUserLoggedIn.Raise();
        return result;
    }

    /// <summary>
    /// Pays out what the server has already granted. The prizes go first, then the bank is checked
    /// against the currencies remembered at the grant.
    /// </summary>
    private async Task ClaimFacebookPrize()
    {
        try
        {
            await prizeManager.GrantPrizes(Reward, "", RewardGainSource.None);
            await prizeManager.CheckBank(bankWhenPaid);
        }
        finally
        {
            // Runs after a failure too, or the popups paused by RenderFacebookThankYouPopupOnEvent
            // would stay held up.
            router!.popUps.Continue();
        }

        // Reached only when the payment has succeeded, and after the queue has been released.
        OnMoment.Raise(new Moment(EventType.FacebookConnect));
    }

    private async Task FacebookConnect(PopUp popup)
    {
        try
        {
            await Connect();
        }
        finally
        {
            // Closes the popup whether the attempt succeeds, is given up or throws.
            popup.Close();
        }
    }

    /// <summary>
    /// Finds the popup and fills it with the prizes of the reward before anyone shows it. Null when
    /// there is none or it is of another type.
    /// </summary>
    private async Task<RewardClaimPopup?> FindPopup(string id)
    {
        var popup = await router!.popUps.FindAsync(id) as RewardClaimPopup;
        if (popup != null)
            await popup.Render(Reward.ResolvePrizes("", 0, 1));
        return popup;
    }

    private void BadgeClicked()
    {
        // While the board plays by itself, a tap only stops that; it takes another tap to open the
        // offer.
        if (router!.buildButton.IsAutoPlayOn)
        {
            autoPlayManager.StopAutoPlay();
            return;
        }

        SendEvent("fb_gift_offer_popped", EventType.None, "Badge");
        // Both popup predicates follow this moment: one offers to connect, the other gives a
        // present that is still waiting.
        OnMoment.Raise(new Moment(EventType.FacebookBadge));
    }

    private void ShowRewardAtLogin(string _) =>
        loginManager.RenderFacebookRewardTooltip([new() { ["id"] = "prize_image", ["image_address"] = Currencies.STEPS }])
            .Forget("Showing what Facebook brings");

    /// <summary>
    /// Only notes that a present is due. The server is asked when FacebookThankYouPopupPredicate
    /// next runs.
    /// </summary>
    private void AccountLinked()
    {
        IsRewardWaiting = true;
        UpdateBadge();
    }

    private void TutorialChanged(bool isInTutorial) => UpdateBadge();

    private Task SetLiteMode(bool isOn)
    {
        isLiteMode = isOn;
        UpdateBadge();
        return Task.CompletedTask;
    }

    private void UpdateBadge()
    {
        // Levels, tutorial and lite mode may change while no scene is loaded; OnSceneLoaded
        // catches up on the badge.
        if (!router.Exists())
            return;

        if (CanConnect && !isLiteMode && player.GetLevel() is >= 1 and <= LAST_LEVEL)
            router.facebookBadge.Render(new() { ["id"] = "FBConnect", ["isLocked"] = false });
        else
            router.facebookBadge.Close();
    }

    /// <summary>
    /// Adds the reward's amounts at the player's level to the event. A reward of 500 COINS, for
    /// example, adds coins_reward with 500.
    /// </summary>
    private void SendEvent(string name, EventType source, string facebookSource = "") => Send("offers", name, [
        ("source", source),
        ("fb_source", facebookSource),
        .. from reward in Reward.GetVcsPrizes("", player.GetLevel(), 1)
           where rewardKeys.ContainsKey(reward.Key)
           select (rewardKeys[reward.Key], (object?)reward.Value)]);
}
