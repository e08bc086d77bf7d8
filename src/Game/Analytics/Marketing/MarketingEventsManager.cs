/*
 * Connects the game's events to the marketing and analytics services. The constructor makes all
 * the subscriptions, and after that the handlers do the work: simple steps are forwarded by name,
 * while logins, levels and purchases go through PlayerMilestones. Event reaches the marketing
 * services, Log the analytics service, and EventAndLog both, so the choice of method decides who
 * hears of something. The only state that changes later is wasInTutorial.
 */
using Kestrane.Platform;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Reports login steps and the player's milestones (<see cref="PlayerMilestones"/>) to the marketing services. Keeps no record, so an event that
/// happens again is reported again. Desktops have no such services.
/// </summary>
internal sealed class MarketingEventsManager : IFeature
{
    /// <summary>Platform and currency of advert revenue, as the marketing services expect them.</summary>
    private const string AD_PLATFORM = "MAX", AD_CURRENCY = "USD";

    private readonly CompositeMarketingProvider marketing;
    private readonly AdsManager ads;
    /// <summary>
    /// Starts as false, so a player who is already past the tutorial causes no report, while one
    /// who is still in it is reported as "In Tutorial" after each start of the game.
    /// </summary>
    private bool wasInTutorial;

    /// <summary>Needs no unsubscribing from the managers, which end together with this object.</summary>
    public MarketingEventsManager(
        PlatformServices platform, LoginManager login, IslandsManager islands, ShopManager shop, AdsManager ads, Player player,
        Tolvik.Game game, ConsentsManager consents, GameHost host)
    {
        this.ads = ads;
        marketing = new CompositeMarketingProvider(platform, host);
        // Without a service nothing is subscribed, and the handlers below never run.
        if (!marketing.IsNeeded)
            return;

        marketing.StartCounting();
        // The scene with the GameManager must be loaded by now, because its events are subscribed
        // to at once.
        FollowLoading(host.Scenes.Find<GameManager>()!);
        FollowLogin(login);
        FollowLoginSteps(login);
        var milestones = new PlayerMilestones(marketing, player, game);
        login.OnPlayerLogin.Add(milestones.TellLogin);
        player.OnLevelChanged.Add(milestones.TellLevel);
        player.OnStarsChanged.Add(milestones.TellExperience);
        player.OnStepsChanged.Add(milestones.TellLackOfSteps);
        player.OnAlbumCompletedStatisticUpdated += milestones.TellAlbum;
        player.OnIsInTutorialChange += TellTutorial;
        // TellPurchase counts from the statistics as they were before the purchase, so this event
        // has to be raised before they are updated.
        shop.OnShopItemGranted += milestones.TellPurchase;
        // The country is read anew at each advert, so a value that the platform learns later is
        // still used.
        ads.OnAdView += advert => TellAdvert(advert, platform.Ads.Country);
        islands.NotifyItemBuy += item =>
        {
            // What is built during the tutorial is not reported.
            if (player.IsInTutorial)
                return;

            // Two calls replace EventAndLog here, because only the marketing services get the
            // item's id.
            marketing.Event("Build Island Item", ("item_id", item));
            marketing.Log("Build_Island_Item");
        };
        consents.OnConsentChanged += isAllowed =>
        {
            // Changes of consent under other region types are not passed on from here.
            if (consents.RegionType == ConsentRegionType.EuropeTcf)
                marketing.SetConsent(isAllowed);
        };
    }

    /// <summary>
    /// One advert gives the analytics service three entries: "Ad_View" and the two impressions
    /// below. The marketing services get "Ad View" and the revenue.
    /// </summary>
    private void TellAdvert(Advert advert, string country)
    {
        marketing.EventAndLog("Ad View");
        // Both names carry the same values, so a change to the list applies to both.
        foreach (string name in new[] { "ad_impression", "custom_ad_impression" })
        {
            marketing.Log(
                name, ("ad_platform", AD_PLATFORM), ("ad_unit", advert.UnitId), ("country", country), ("ad_network", advert.Network),
                ("value", advert.Revenue), ("precision", advert.Precision), ("currency", AD_CURRENCY));
        }

        // The impressions above go to the analytics service only, so the marketing services learn
        // the revenue through this call.
        marketing.AdRevenue(AD_PLATFORM, AD_CURRENCY, advert.Revenue);
    }

    private void FollowLoading(GameManager game)
    {
        game.OnSceneLoadingCompleted += () => marketing.Event("Scene Loading Completed");
        game.OnSceneLoadingTimeout += message => marketing.Event("Scene Loading Timeout", ("error", message));
        game.OnSceneLoadingFailed += message => marketing.Event("Scene Loading Failed", ("error", message));
        game.OnStartLoadingFailed += message => marketing.Event("Start Loading Failed", ("error", message));
    }

    private void FollowLogin(LoginManager login)
    {
        login.OnAppLaunch.Add(() => marketing.Event("App Launch"));
        login.OnVersionUpdatePopupOpened.Add(() => marketing.Event("VersionUpdatePopupOpened"));
        login.OnVersionUpdatePopupClosed.Add(action => marketing.Event("VersionUpdatePopupClosed", ("action_taken", action)));
        login.OnRenderLogin.Add(buttons => marketing.Event("RenderLogin", ("buttons", buttons)));
        login.OnUserCreated.Add(() => marketing.EventAndLog("User Created"));
        // The marketing services get two events for one linked account, while the analytics
        // service gets only "Facebook_Login". Apple accounts below work the same way.
        login.OnLinkedFacebook.Add(() =>
        {
            marketing.Event("OnLinkedFacebook");
            marketing.EventAndLog("Facebook Login");
        });
        login.OnLinkedApple.Add(() =>
        {
            marketing.Event("OnLinkedApple");
            marketing.EventAndLog("Apple Login");
        });
    }

    /// <summary>Reports each step of the login under the event's own name, to show where players give up.</summary>
    private void FollowLoginSteps(LoginManager login)
    {
        // The name that is sent comes from the member's name in LoginManager. Renaming that member
        // compiles, but changes the event that the services receive.
        login.OnFacebookInit.Add(Step(nameof(login.OnFacebookInit)));
        login.OnFacebookInitialized.Add(Step(nameof(login.OnFacebookInitialized)));
        login.OnFacebookActivated.Add(Step(nameof(login.OnFacebookActivated)));
        login.OnCheckForFacebook.Add(Step(nameof(login.OnCheckForFacebook)));
        login.OnFacebookAccessTokenDetected.Add(Step(nameof(login.OnFacebookAccessTokenDetected)));
        login.OnFacebookAccessTokenNotDetected.Add(Step(nameof(login.OnFacebookAccessTokenNotDetected)));
        login.OnFacebookButtonClicked.Add(Step(nameof(login.OnFacebookButtonClicked)));
        login.OnLoggingInToFacebook.Add(Step(nameof(login.OnLoggingInToFacebook)));
        login.OnFacebookLoginSucceeded.Add(Step(nameof(login.OnFacebookLoginSucceeded)));
        login.OnFacebookLoginFailed.Add(Step(nameof(login.OnFacebookLoginFailed)));
        login.OnHasAppleUserIdAfterFacebookClicked.Add(Step(nameof(login.OnHasAppleUserIdAfterFacebookClicked)));
        login.OnCheckForApple.Add(Step(nameof(login.OnCheckForApple)));
        login.OnAppleUserIdDetected.Add(Step(nameof(login.OnAppleUserIdDetected)));
        login.OnAppleUserIdNotDetected.Add(Step(nameof(login.OnAppleUserIdNotDetected)));
        login.OnAppleButtonClicked.Add(Step(nameof(login.OnAppleButtonClicked)));
        login.OnSignInToApple.Add(Step(nameof(login.OnSignInToApple)));
        login.OnLogingInToApple.Add(Step(nameof(login.OnLogingInToApple)));
        login.OnAppleAuthorized.Add(Step(nameof(login.OnAppleAuthorized)));
        login.OnAppleNotAuthorized.Add(Step(nameof(login.OnAppleNotAuthorized)));
        login.OnGuestButtonClicked.Add(Step(nameof(login.OnGuestButtonClicked)));
        login.OnPlayButtonClicked.Add(Step(nameof(login.OnPlayButtonClicked)));
        // These four events carry a message, which is sent along as "error".
        login.OnFacebookInitFailed.Add(Failure(nameof(login.OnFacebookInitFailed)));
        login.OnFacebookLoginException.Add(Failure(nameof(login.OnFacebookLoginException)));
        login.OnFailedSignInToApple.Add(Failure(nameof(login.OnFailedSignInToApple)));
        login.OnFailedLoginToApple.Add(Failure(nameof(login.OnFailedLoginToApple)));

        // Runs once for each subscription and returns the handler, which keeps the name for later.
        Action Step(string name) => () => marketing.Event(name);
        Action<string> Failure(string name) => message => marketing.Event(name, ("error", message));
    }

    /// <summary>Reports only changes, because every login raises the event again.</summary>
    private void TellTutorial(bool isInTutorial)
    {
        // Going from false to true tells "In Tutorial", from true to false "Tutorial Completed",
        // and a repeated value nothing.
        if (isInTutorial != wasInTutorial)
            marketing.EventAndLog(isInTutorial ? "In Tutorial" : "Tutorial Completed");
        if (wasInTutorial && !isInTutorial)
            TellFirstBids(ads.GetPreloadAdStatus());
        // This must stay last, because both checks above compare with the previous value.
        wasInTutorial = isInTutorial;
    }

    private void TellFirstBids(PreloadAdStatus status)
    {
        // Without a loaded bid there is nothing to tell. Otherwise the highest bid is sent twice,
        // as the event's revenue and as "max_bid".
        if (status.LoadedBids > 0)
        {
            marketing.AdDataEvent(
                "initial_ads_bids", AD_PLATFORM, AD_CURRENCY, status.MaxBid, ("total_bids", status.TotalBids),
                ("loaded_bids", status.LoadedBids), ("max_bid", status.MaxBid), ("avg_bid", status.AvgBid));
        }
    }
}
