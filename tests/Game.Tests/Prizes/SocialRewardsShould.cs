using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Account;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tests.Prizes;

public sealed class SocialRewardsShould : Devices
{
    [Fact]
    public void ThankOnceForConnectingFacebook()
    {
        var facebook = new ScriptedFacebook { NextToken = "token of Ada" };
        using Installation game = Open(platform: new PlatformServices { SocialLogin = facebook });
        game.Start();
        game.AcceptPolicy();
        game.ChooseGuest();
        (Router router, Catalog catalog, PrizeManager prizes) = Enter(game);
        using var manager = new FacebookManager(
            game.Client, game.Player, catalog, game.Facebook, game.Login,
            new RegeneratedEneregyManager(
                game.Player, new Tolvik.Game(game.TitleData, game.Host.Preferences), game.Client, new NoNotifications(), game.Host),
            null!, prizes, game.Host);
        manager.OnSceneLoaded(router);
        game.Run(1f);

        List<EventType> told = [];
        manager.OnMoment += moment => told.Add(moment.Type);
        game.Click(router.facebookBadge);
        Assert.Equal([EventType.FacebookBadge], told);

        PopUp offer = game.Do(() => manager.RenderFacebookRewardPopupOnEvent(EventType.FacebookBadge))!;
        Show(game, router, offer);
        game.Click(((RewardClaimPopup)offer).claim);
        game.RunUntil(() => !offer.SceneObject.IsActive);
        Assert.False(router.facebookBadge.SceneObject.IsActive);

        long steps = game.Player.GetSteps();
        Assert.True(game.Do(manager.TryGiveFacebookReward));
        PopUp thanks = game.Do(() => manager.RenderFacebookThankYouPopupOnEvent(EventType.FacebookBadge))!;
        Show(game, router, thanks);
        game.Click(((RewardClaimPopup)thanks).claim);
        game.RunUntilIdle();
        Assert.Equal(steps + 50, game.Player.GetSteps());
        Assert.Equal([EventType.FacebookBadge, EventType.FacebookConnect], told);
        Books.Check(game, Server, game.Player, router);
        Assert.False(game.Do(manager.TryGiveFacebookReward));
    }

    [Theory]
    [InlineData("facebookReward")]
    [InlineData("likeus_popup")]
    public void LetThePlayerLeaveAnOfferByTheBackKey(string id)
    {
        using Installation game = Open();
        game.Enter();
        (Router router, _, _) = Enter(game);
        PopUp offer = game.Do(() => router.popUps.FindAsync(id))!;
        Show(game, router, offer);
        offer.OnNavigation();
        game.RunUntil(() => !offer.SceneObject.IsActive);
    }

    /// <summary>The cases have the address of a file, which the game must not open, and that of a web page.</summary>
    [Theory]
    [InlineData("file:///etc/passwd", 0)]
    [InlineData("https://example.test/furrowmint", 25)]
    public void ThankForAVisitOfThePage(string address, int steps)
    {
        using Installation game = Open();
        game.Enter();
        (Router router, Catalog catalog, PrizeManager prizes) = Enter(game);
        var titles = new TitleData();
        titles.Init(new() { ["like_us_config_v2"] = $$"""{"levelTriggers":[1],"fb_url":"{{address}}"}""" });
        var links = new Links();
        var likeUs = new LikeUsManager(game.Player, catalog, titles, prizes, links, game.Host);
        likeUs.OnSceneLoaded(router);

        long before = game.Player.GetSteps();
        PopUp question = game.Do(likeUs.RenderLikeUsOnFacebookPopUpOnEvent)!;
        Show(game, router, question);
        game.Click(((RewardClaimPopup)question).claim);
        game.SetAway(true);
        game.Run(2f);
        Assert.Equal(steps > 0, links.Opened == address);

        game.SetAway(false);
        game.Run(1f);
        if (game.Host.Scenes.Find<RewardClaimPopup>() is { } thanks)
            game.Click(thanks.claim);
        game.Run(3f);
        Assert.Equal(before + steps, game.Player.GetSteps());
        Books.Check(game, Server, game.Player, router);
        Assert.Equal(steps == 0, likeUs.CanReceiveReward());
    }

    /// <summary>Without a store the game doesn't ask. With one, only players who give a good rating are sent there.</summary>
    [Theory]
    [InlineData(false, 0, 0)]
    [InlineData(true, 3, 0)]
    [InlineData(true, 5, 1)]
    public void AskForARatingOnce(bool hasStore, int stars, int requests)
    {
        using Installation game = Open();
        game.Enter();
        Router router = Enter(game).Router;
        var titles = new TitleData();
        titles.Init(new() { ["rate_us_config"] = """{"levelTriggers":[1],"rankNativePopupRequirement":4}""" });
        var store = new Store { IsSupported = hasStore };
        var rateUs = new RateUsManager(game.Player, titles, store, game.Host.Preferences);
        rateUs.OnSceneLoaded(router);
        Assert.Equal(hasStore, rateUs.CanViewRateUsPopup());
        if (!hasStore)
            return;

        var popup = (RateUsPopup)game.Do(rateUs.RenderPopup)!;
        Show(game, router, popup);
        game.Click(popup.rateUsStars[stars - 1]);
        Assert.Equal(stars, popup.rateUsStars.Count(star => star.IsSelected));
        game.Click(popup.actionButton!);
        game.RunUntil(() => !popup.SceneObject.IsActive);
        Assert.Equal(requests, store.Requests);
        Assert.False(rateUs.CanViewRateUsPopup());
    }

    private static void Show(Installation game, Router router, PopUp popup)
    {
        router.popUps.Open(popup).Forget("Opening a popup");
        game.RunUntil(() => popup.SceneObject.IsActive);
        game.Run(1f);
    }

    private static (Router Router, Catalog Catalog, PrizeManager Prizes) Enter(Installation game)
    {
        Metadata metadata = game.Do(new MetadataManager(game.Client).GetMetadata);
        game.TitleData.Init(metadata.title_data);
        game.Do(game.Player.LoadVirtualCurrencies);
        game.Do(() => game.Player.Load());
        game.Login.Hide();

        var catalog = new Catalog(new VCMultipliersData(), game.Host);
        catalog.AddVcHandler(new CurrencyManager("ST"));
        catalog.Init(metadata.catalog);
        catalog.InitializeBundleItems();
        var router = game.Open<Router>("hud");
        router.topPanel.Init(game.Player.virtualCurrency);
        router.steps.SetValue(game.Player.GetSteps(), 0);
        var prizes = new PrizeManager(game.Player, catalog);
        prizes.OnSceneLoaded(router);
        return (router, catalog, prizes);
    }

    private sealed class Links : ILinks
    {
        public string? Opened { get; private set; }

        public bool Open(Uri address)
        {
            Opened = address.ToString();
            return true;
        }
    }

    private sealed class Store : IStoreReview
    {
        public bool IsSupported { get; init; }
        public int Requests { get; private set; }

        public Task Request()
        {
            Requests++;
            return Task.CompletedTask;
        }
    }
}
