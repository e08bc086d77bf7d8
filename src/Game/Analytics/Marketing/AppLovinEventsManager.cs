using System.Globalization;
using Kestrane.Platform;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Reports the player's progress to the advertising service, under the service's own event names. Events from before its start are sent once it has
/// started.
/// </summary>
internal sealed class AppLovinEventsManager : IFeature, IDisposable
{
    private readonly IAdsKit kit;
    private bool wasInTutorial;

    /// <summary>Needs no unsubscribing from the managers, which end together with this object.</summary>
    public AppLovinEventsManager(
        PlatformServices platform, LoginManager login, Player player, Tolvik.Game game, ShopManager shop, AdsManager ads, InviteManager invites)
    {
        kit = platform.Ads;
        login.OnAppLaunch.Add(() => Track("app_open"));
        login.OnPlayerLogin.Add(provider => Track("login", ("method", provider.ToString())));
        login.OnUserCreated.Add(() => Track("sign_up"));
        login.OnLinkedFacebook.Add(() => Track("account_linked", ("provider", "facebook")));
        login.OnLinkedApple.Add(() => Track("account_linked", ("provider", "apple")));
        player.OnIsInTutorialChange += TellTutorial;
        player.OnLevelChanged.Add(() =>
        {
            Track("level_complete", ("level", Text(player.Level - 1)));
            Track("level_start", ("level", Text(player.Level)));
        });
        player.OnStepsChanged.Add(() =>
        {
            if (player.GetSteps() < game.bet.value)
                Track("energy_depleted");
        });
        invites.OnFriendInviteSent += () => Track("friend_invite");
        ads.OnAdView += advert => Track("ad_view", Describe(advert));
        ads.OnRewardedAdOpportunity += () => Track("rewarded_ad_opportunity");
        ads.OnInterstitialAdOpportunity += () => Track("interstitial_ad_opportunity");
        kit.OnClicked += TellClick;
        shop.OnStoreEntered += () => Track("game_shop_enter");
        shop.OnShopItemGranted += sold =>
        {
            if (PurchaseInfo.Of(sold) is { } info)
                Track("virtual_resource_transaction", ("product_id", info.ProductId), ("revenue", Text(info.Price)), ("currency", info.Currency));
        };
    }

    /// <summary>Unsubscribes, because the advertising service outlives the managers.</summary>
    public void Dispose() => kit.OnClicked -= TellClick;

    private void TellClick(Advert advert) => Track("ad_clicked", Describe(advert));

    private static (string, string)[] Describe(Advert advert) => [("ad_network", advert.Network), ("ad_unit", advert.UnitId)];

    /// <summary>Reports only changes, because every login raises the event again.</summary>
    private void TellTutorial(bool isInTutorial)
    {
        if (isInTutorial && !wasInTutorial)
            Track("level_start", ("level", "1"));
        else if (!isInTutorial && wasInTutorial)
            Track("tutorial_complete");
        wasInTutorial = isInTutorial;
    }

    private void Track(string name, params (string Key, string Value)[] parameters) =>
        TrackOnceStarted(name, parameters.ToDictionary(parameter => parameter.Key, parameter => parameter.Value)).Forget($"Reporting {name}");

    /// <summary>Events that wait for the service's start keep their order.</summary>
    private async Task TrackOnceStarted(string name, Dictionary<string, string> parameters)
    {
        await kit.Start;
        kit.TrackEvent(name, parameters);
    }

    private static string Text(IFormattable number) => number.ToString(null, CultureInfo.InvariantCulture);
}
