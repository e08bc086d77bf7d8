using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Analytics;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Shop;

/// <summary>Offers that are paid by watching an advert or a postcard are shown only while there is one.</summary>
public sealed class WatchedOffersShould
{
    private const string STORE = """
        [
          { "id": "film", "type": "pack", "is_ad": true, "buy_button_text": "Read",
            "triggers": [{ "id": "OutOfCoins", "properties": {}, "priority": 1 }],
            "prize_bundle": { "virtual_currencies": { "ST": 9 } }, "backup_prize_bundle": { "virtual_currencies": { "ST": 9 } } },
          { "id": "dear", "type": "pack", "price": { "CN": 500 },
            "prize_bundle": { "virtual_currencies": { "ST": 9 } }, "backup_prize_bundle": { "virtual_currencies": { "ST": 9 } } }
        ]
        """;

    /// <summary>A single neighbour writes postcards here, so the next one takes a while.</summary>
    [Fact]
    public void SayThatNoPostcardIsThereYetAndWhenOneComes()
    {
        using PlayedBoard game = Open(
            """{ "retry_delay_seconds": 8, "ad_rewarded_units_vrell": [{ "unit_id": "neighbour", "unit_type": "Opportunistic" }] }""");
        game.RunUntil(() => Ads(game).HasAd);
        long steps = game.Player.GetSteps();
        Read(game, RunOutOfCoins(game)!);
        game.RunUntil(() => game.Player.GetSteps() == steps + 9);

        CommercialPopup offer = RunOutOfCoins(game)!;
        Assert.Equal(IAdsManager.NOTHING_YET, offer.price!.price.Text);
        game.Click(offer.buy!);
        game.Run(0.2f);
        Assert.Null(game.Router.popUps.FindShown<PostcardPopup>());

        game.RunUntil(() => offer.price.price.Text == "Read");
        Read(game, offer);
        game.RunUntil(() => game.Player.GetSteps() == steps + 18);
        game.Run(2f);
        game.AssertEqualBooks();
    }

    [Fact]
    public void ComeOnlyWhileAnAdvertIsWorthEnough()
    {
        var vendor = new Vendor { Worth = { ["poor"] = 0.01 } };
        vendor.Begin();
        using PlayedBoard game = Open("""
            { "ad_rewarded_units_vrell": [{ "unit_id": "poor" }, { "unit_id": "rich" }],
              "ad_promotions_config": [{ "promotion_id": "film", "min_rev": 0.02, "max_rev": 0.06 }] }
            """, vendor);
        game.RunUntil(() => Ads(game).HasAd);
        Assert.Null(RunOutOfCoins(game));

        vendor.Worth["rich"] = 0.05;
        game.RunUntil(() => Ads(game).GetPreloadAdStatus().LoadedBids == 2, 100f);
        CommercialPopup offer = RunOutOfCoins(game)!;
        Assert.Equal("film", offer.iapItemId);
        long steps = game.Player.GetSteps();
        game.Click(offer.buy!);
        game.RunUntil(() => game.Player.GetSteps() == steps + 9);
        Assert.Equal(["rich Promotion_film"], vendor.Heard("shows"));
    }

    private static PlayedBoard Open(string config, IAdsKit? ads = null)
    {
        var game = new PlayedBoard(
            player => (player.Level, player.Balances["CN"]) = (4, 0), at: "2026-01-07T19:00:00Z", ads: ads, content: new()
            {
                ["store"] = STORE,
                ["title-data"] = $$"""{ "text": {{Json.Write(new Dictionary<string, string> { ["ads_config"] = config })}} }"""
            });
        game.CloseNews();
        return game;
    }

    private static AdsManager Ads(PlayedBoard game) => game.Managers.Features.Get<AdsManager>();

    /// <summary>Runs out of coins, and returns the offer that opens, if any.</summary>
    private static CommercialPopup? RunOutOfCoins(PlayedBoard game)
    {
        // The first time there is only the message about the missing coins.
        for (int i = 0; i == 0 || (i < 2 && game.Router.popUps.FindShown<CommercialPopup>() == null); i++)
        {
            game.CloseNews();
            game.RunUntil(() => !game.Managers.UiEvents.IsBlocked);
            game.Await(game.Managers.Features.Get<ShopManager>().Buy("dear"));
            game.Run(3f);
        }

        CommercialPopup? offer = game.Router.popUps.FindShown<CommercialPopup>();
        if (offer == null)
            game.CloseNews();
        return offer;
    }

    private static void Read(PlayedBoard game, CommercialPopup offer)
    {
        game.Click(offer.buy!);
        PostcardPopup? card = null;
        game.RunUntil(() => (card = game.Router.popUps.FindShown<PostcardPopup>())?.thanks.SceneObject.IsActiveInScene == true);
        game.Run(0.5f);
        game.Click(card!.thanks);
    }
}
