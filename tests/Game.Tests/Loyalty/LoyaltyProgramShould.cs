using Jorn.Threading;
using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;
using Kestrane.Tests.Shop;
using Microsoft.Extensions.Time.Testing;

namespace Kestrane.Tests.Loyalty;

public sealed class LoyaltyProgramShould
{
    private const string GATEWAY = "/public/loyalty";

    /// <summary>The introduction opens once, and the server remembers it.</summary>
    [Fact]
    public void BeIntroducedWhenTheBoardIsQuiet()
    {
        using LoyaltyBoard game = new();
        game.RunUntil(game.Sees<LoyaltyBadge>);
        var badge = game.Find<LoyaltyBadge>();
        Assert.True(badge.IsLocked);
        Assert.Equal(500, badge.counter!.Value);

        // A player who presses the badge before the introduction is told why the program isn't open yet.
        game.Click(badge);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [{ id: "LoyaltyInfoPopup", bodyTextHolder.textEl.Text: var words }]
            && words.Contains("break"));
        game.PressBack();

        game.WaitForPopup("LoyaltyEntryPopup");
        game.AnswerNews();
        game.RunUntil(() => badge.hand.SceneObject.IsActive);
        Assert.False(badge.IsLocked);
        game.RunUntil(() => !badge.hand.SceneObject.IsActive);
        game.RunUntilIdle();
        Assert.True(game.Server.Look(game.Player.GetPlayFabId(), game.Server.Get<Onboarding>().GetStatus).Values.Single());
    }

    /// <summary>The press is reported like any other.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void StopAutoPlayInsteadOfOpening(bool isOpen)
    {
        using LoyaltyBoard game = new(level: 18, isKnown: isOpen);
        game.RunUntil(game.Sees<LoyaltyBadge>);
        Assert.NotEqual(isOpen, game.Find<LoyaltyBadge>().IsLocked);
        game.StartAutoPlay();
        game.Click(game.Find<LoyaltyBadge>());
        game.RunToEndOfTurn();
        Assert.Equal((false, 0), (game.Managers.AutoPlay.IsAutoPlayActive, game.Router.popUps.OpenPopupsAmount));
        Assert.Single(game.Events, sent => sent["table"] == "loyalty" && sent["event"] == "badge_clicked");
    }

    /// <summary>Servers write the status as a number or as a word.</summary>
    [Theory]
    [InlineData("1")]
    [InlineData("\"ok\"")]
    public void BeOpenedByTheServersWord(string status) => Assert.Equal(
        Tolvik.LoyaltyHandoffResponse.Status.ok,
        Tolvik.Json.Read<Tolvik.LoyaltyHandoffResponse>($$"""{ "status": {{status}} }""")!.status);

    /// <summary>Two rewards that were bought before the game ended come one after the other.</summary>
    [Fact]
    public void GiveBoughtRewardsOnTheBoard()
    {
        using LoyaltyBoard game = new(isKnown: true);
        game.RunUntil(game.Sees<LoyaltyBadge>);
        game.Server.Change(game.Player.GetPlayFabId(), player =>
        {
            game.Server.Get<LoyaltyRewards>().Redeem(player, "energy", "one");
            game.Server.Get<LoyaltyRewards>().Redeem(player, "gems", "two");
        });

        long gems = game.Player.GetGems();
        game.ComeBackAt("2026-01-10T15:30:00Z");
        game.CloseNews();
        for (int i = 0; i < 2; i++)
        {
            game.WaitForPopup("deeplinkCollectPopup");
            game.AnswerNews();
        }
        game.Run(5f);
        Assert.Empty(game.Router.popUps.OpenPopups);
        Assert.Equal(gems + 60, game.Player.GetGems());
        game.AssertEqualBooks();
    }

    /// <summary>The player comes through the store on the way to the program's page, and the rewards must not open there.</summary>
    [Fact]
    public void HoldBoughtRewardsBackUntilTheBoard()
    {
        using LoyaltyBoard game = new(isKnown: true);
        game.RunUntil(game.Sees<LoyaltyBadge>);
        game.Run(1f);
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.STORE_TAB_NAME)!);
        game.Run(2f);
        string player = game.Player.GetPlayFabId();
        game.Server.Change(player, record => game.Server.Get<LoyaltyRewards>().Redeem(record, "gems", "one"));
        var links = game.Managers.Features.Get<RewardLinkManager>();
        links.Bring(game.Server.Look(player, game.Server.Get<LoyaltyRewards>().GetWaiting).Single());
        game.Managers.Features.Get<DeepLinkPopupQueue>().Add(links);
        game.Run(3f);
        Assert.Empty(game.Router.popUps.OpenPopups);

        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!);
        game.WaitForPopup("deeplinkCollectPopup");
        game.AnswerNews();
        game.Run(5f);
        game.AssertEqualBooks();
    }

    /// <summary>The queue keeps a single link until the player is on the board, so another link replaces the reward's.</summary>
    [Fact]
    public void BringABoughtRewardAgainAfterAnotherLinkTookItsPlace()
    {
        using LoyaltyBoard game = new(isKnown: true);
        game.RunUntil(game.Sees<LoyaltyBadge>);
        game.RunUntil(() => game.Managers.Features.Get<DeepLinkPopupQueue>().IsIdle);
        string player = game.Player.GetPlayFabId();
        game.Server.Change(player, record => game.Server.Get<LoyaltyRewards>().Redeem(record, "gems", "one"));
        List<string> FindWaiting() => game.Server.Look(player, game.Server.Get<LoyaltyRewards>().GetWaiting);
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.STORE_TAB_NAME)!);
        game.Sleep(60f);
        game.RunUntil(game.Managers.Features.Get<RewardLinkManager>().IsTokenValid);

        game.Managers.Features.Get<DeepLinkRouter>().Route(new("reward", "good-morning"));
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!);
        game.WaitForPopup("deeplinkCollectPopup");
        game.AnswerNews();
        Assert.Single(FindWaiting());

        game.Sleep(60f);
        game.WaitForPopup("deeplinkCollectPopup");
        game.AnswerNews();
        Assert.Empty(FindWaiting());
        game.Run(5f);
        game.AssertEqualBooks();
    }

    /// <summary>The server has booked the points before the game hears of them.</summary>
    [Fact]
    public void ShowPointsThatComeWithAPurchase()
    {
        using LoyaltyBoard game = new(isKnown: true);
        game.RunUntil(game.Sees<LoyaltyBadge>);
        game.Run(1f);
        game.Server.Change(game.Player.GetPlayFabId(), player => game.Server.Get<Members>().Give(player, new(Loyalty: 400, Redeem: 70)));
        Task purchase = game.Managers.Features.Get<ShopManager>().GrantLoyalty!(new() { loyalty_points = 400, redeem_points = 70 }, null);

        game.WaitForPopup("LoyaltyPrizePopup");
        Assert.False(purchase.IsCompleted);
        Assert.Equal("400", game.Find<LoyaltyPrizePopUp>().loyaltyPointsCounter.Text);
        game.AnswerNews();
        game.RunUntil(() => purchase.IsCompleted);
        game.RunUntil(() => game.Find<LoyaltyBadge>().counter!.Value == game.Points);
        Assert.Equal(570, game.Points);
    }

    /// <summary>The badge is on the board's page, so the points fly to that page's tab instead.</summary>
    [Fact]
    public void LetPointsOfTheStoreFlyToTheBoardsTab()
    {
        using LoyaltyBoard game = new(isKnown: true);
        game.RunUntil(game.Sees<LoyaltyBadge>);
        game.Run(1f);
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.STORE_TAB_NAME)!);
        game.Run(2f);

        UiMove way = game.Router.prizeGranter.FindGrantablePrize(Currencies.REDEEM_POINTS)!.GetParticle(isSwarm: false)!;
        Vector3 end = default;
        way.OnOneFinish.Add(() => end = way.SceneObject.GetAllBelow<PoolableSpriteRenderer>()[^1].Transform.Position);
        Task purchase = game.Managers.Features.Get<ShopManager>().GrantLoyalty!(new() { redeem_points = 1 }, null);
        game.GoOn(() => purchase.IsCompleted);
        Assert.Equal(game.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!.Transform.Position, end);
    }

    /// <summary>The game ended before the goods came, and so did the event that sold them. The purchase still opens the program.</summary>
    [Fact]
    public void ShowPointsOfGoodsThatAreNotForSaleAnyMore()
    {
        using LoyaltyBoard game = new(level: 16, isKnown: true);
        TrialAppStore store = game.TakeMoney("2026-01-10T15:30:00Z");
        game.CloseNews();
        game.RunUntil(game.Sees<LoyaltyBadge>);
        Assert.True(game.Find<LoyaltyBadge>().IsLocked);

        store.Ask = _ => Task.FromResult(TrialAnswer.Pay);
        game.Await(store.Pay("duel_restore", store.FindPrice("duel_restore", 199)));
        game.Sleep(60f);
        game.WaitForPopup("LoyaltyPrizePopup");
        game.AnswerNews();
        game.RunUntil(() => game.Find<LoyaltyBadge>() is { IsLocked: false } badge && badge.counter!.Value == game.Points);
        Assert.Empty(store.OpenReceipts);
        game.AssertEqualBooks();
    }

    [Fact]
    public void ShowThePicturesOfTheServer()
    {
        const string IMAGES = """
            [
              { "id": "tier", "variants": [{ "variant": 1, "image_address": "cake" }, { "variant": 2, "image_address": "strawberry" }] },
              { "id": "banner", "image_address": "cake" }, { "id": "RP_currency_sprite", "image_address": "strawberry" }
            ]
            """;
        using LoyaltyBoard game = new(isKnown: true, images: IMAGES);
        game.RunUntil(game.Sees<LoyaltyBadge>);
        game.Run(1f);
        var badge = game.Find<LoyaltyBadge>();
        Assert.Equal(game.Host.Assets.GetPicture("cake"), badge.tier.Picture);
        badge.SetImageTierLevel(2);
        game.Run(0.5f);
        Assert.Equal(game.Host.Assets.GetPicture("strawberry"), badge.tier.Picture);

        Task purchase = game.Managers.Features.Get<ShopManager>().GrantLoyalty!(new() { loyalty_points = 400, redeem_points = 70 }, null);
        game.WaitForPopup("LoyaltyPrizePopup");
        Assert.Contains(game.Find<LoyaltyPrizePopUp>().SceneObject.GetAllBelow<Image>(), shown =>
            shown.Picture == game.Host.Assets.GetPicture("strawberry"));
        game.GoOn(() => purchase.IsCompleted);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void HideOnlyItsBadgeWhenItsGatewayFails(bool isSilent)
    {
        var network = new FaultyNetwork();
        if (isSilent)
            network.Hangs = request => request.RequestUri!.AbsolutePath.StartsWith(GATEWAY, StringComparison.Ordinal);
        else
            network.RefusedPath = GATEWAY;
        var patience = new FakeTimeProvider();
        PlatformTime.Provider = patience;
        using LoyaltyBoard game = new(network: network);

        game.Build();
        game.RunUntil(() =>
        {
            patience.Advance(TimeSpan.FromSeconds(10));
            return game.Events.Exists(sent => sent["event"] == "loyalty_initialize_error");
        });
        Assert.False(game.Sees<LoyaltyBadge>());
        game.AssertEqualBooks();
    }

    /// <summary>The gateway may answer during a turn, when the other badges take no presses.</summary>
    [Fact]
    public void TakeNoPressesBeforeTheOtherBadges()
    {
        var answer = new TaskCompletionSource();
        var network = new FaultyNetwork
        {
            WaitsFor = request => request.RequestUri!.AbsolutePath.StartsWith(GATEWAY, StringComparison.Ordinal) ? answer.Task : Task.CompletedTask
        };
        using LoyaltyBoard game = new(isKnown: true, network: network);
        game.Managers.UiEvents.AddBlocker(this);
        answer.SetResult();
        game.RunUntil(game.Sees<LoyaltyBadge>);
        Button press = game.Find<LoyaltyBadge>().clickButton!;
        Assert.False(press.IsInteractable);
        game.Managers.UiEvents.RemoveBlocker(this);
        Assert.True(press.IsInteractable);
    }

    /// <summary>The gateway may answer only after lite mode has begun.</summary>
    [Fact]
    public void StayHiddenInLiteMode()
    {
        var answer = new TaskCompletionSource();
        var network = new FaultyNetwork
        {
            WaitsFor = request => request.RequestUri!.AbsolutePath.StartsWith(GATEWAY, StringComparison.Ordinal) ? answer.Task : Task.CompletedTask
        };
        using LoyaltyBoard game = new(isKnown: true, network: network, steps: 0);
        game.Await(game.Managers.LiteMode.EnterLiteMode());
        answer.SetResult();
        game.RunUntil(() => game.Router.SceneObject.GetAllBelow<LoyaltyBadge>().Any());
        game.Run(2f);
        Assert.False(game.Sees<LoyaltyBadge>());

        game.Click(game.Router.exitLiteModeBadge);
        game.RunUntil(game.Sees<LoyaltyBadge>);
    }

    [Fact]
    public void CallNoServerWhileItIsOff()
    {
        var network = new FaultyNetwork();
        using var game = new PlayedBoard(player => player.Level = 17, events: [], at: "2026-01-10T11:30:00Z", wrapTransport: network.Wrap);
        game.Run(5f);
        Assert.False(game.Sees<LoyaltyBadge>());
        Assert.DoesNotContain(network.Requests, request => request.Path.Contains("loyalty", StringComparison.OrdinalIgnoreCase));
    }

    /// <summary>
    /// Below its level the badge is hidden. One level before it opens, the badge says when that will be, and the next level opens it.
    /// </summary>
    [Theory]
    [InlineData(false, "level_up")]
    [InlineData(true, "purchase")]
    public void OpenWithThePlayersLevel(bool hasPaid, string source)
    {
        using LoyaltyBoard game = new(level: 15);
        game.RunUntilTold(() => game.Host.Scenes.Find<LoyaltyBadge>(includeHidden: true) != null);
        Assert.False(game.Sees<LoyaltyBadge>());
        if (hasPaid)
            game.Await(game.Managers.Features.Get<ShopManager>().GrantLoyalty!(new() { loyalty_points = 400, redeem_points = 70 }, null));

        // The server refuses the level, but the game accepts it.
        _ = game.Player.SetLevel(16);
        game.RunUntil(game.Sees<LoyaltyBadge>);
        game.Run(1f);
        game.Click(game.Find<LoyaltyBadge>());
        game.WaitForPopup("LoyaltyInfoPopup");
        Assert.Equal("The club opens its door on island 17.", game.Router.popUps.OpenPopups[^1].bodyTextHolder!.textEl.Text);
        game.AnswerNews();

        _ = game.Player.SetLevel(17);
        game.WaitForPopup("LoyaltyEntryPopup");
        Assert.Equal(source, game.Events.Last(sent => sent["event"] == "popup_opened")["source"]);
    }
}
