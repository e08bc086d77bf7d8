using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Tests.Shop.Offers;

/// <summary>The offer lasts ten minutes from the moment when the player first sees it.</summary>
public sealed class TimedOfferShould
{
    private const string STORE = """
        [
          { "id": "flash", "type": "pack", "has_badge": true, "badge_on_right": true, "show_timer": true, "time_limited": true, "timer_seconds": 600,
            "price": { "GM": 9 }, "triggers": [{ "id": "OutOfCoins", "properties": {}, "priority": 2 }],
            "prize_bundle": { "virtual_currencies": { "ST": 9 } }, "backup_prize_bundle": { "virtual_currencies": { "ST": 9 } } },
          { "id": "dear", "type": "pack", "price": { "CN": 500 },
            "prize_bundle": { "virtual_currencies": { "ST": 9 } }, "backup_prize_bundle": { "virtual_currencies": { "ST": 9 } } }
        ]
        """;

    [Fact]
    public void RunOutHoweverOftenItIsSeen()
    {
        using var game = new PlayedBoard(
            player => (player.Level, player.Balances["CN"]) = (5, 0), at: "2026-01-07T19:00:00Z", content: new() { ["store"] = STORE });
        game.CloseNews();
        Assert.Null(FindBadge(game));

        RunOutOfCoins(game);
        Assert.InRange(FindBadge(game)!.timer!.GetTimer(), 560f, 600f);

        game.Run(120f);
        RunOutOfCoins(game);
        Assert.InRange(FindBadge(game)!.timer!.GetTimer(), 400f, 480f);

        game.Run(500f);
        Assert.Null(FindBadge(game));
    }

    [Fact]
    public void CloseWithoutAPurchaseWhenItsTimeIsUp()
    {
        using var game = new PlayedBoard(
            player => (player.Level, player.Balances["CN"]) = (5, 0), at: "2026-01-07T19:00:00Z", content: new() { ["store"] = STORE });
        game.CloseNews();
        RunOutOfCoins(game);
        game.Click(FindBadge(game)!.clickButton!);
        game.RunUntil(() => game.Router.popUps.FindShown<CommercialPopup>() != null);
        game.RunUntil(() => game.Router.popUps.OpenPopups.Count == 0, 700f);
        game.Run(2f);
        Assert.Equal("None", game.Events.Last(sent => sent["event"] == "offer_popup_closed")["action_taken"]);
    }

    /// <summary>A balloon needs no visible time to end with it.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("\"show_timer\": true,")]
    public void FlyAwayWhenItsTimeIsUp(string timer)
    {
        string balloon = STORE.Replace("\"show_timer\": true,", $"{timer} \"offer_type\": \"floating_offer\", \"popup_name\": \"balloonOffer\",");
        using var game = new PlayedBoard(
            player => (player.Level, player.Balances["CN"]) = (5, 0), at: "2026-01-07T19:00:00Z", content: new() { ["store"] = balloon });
        game.CloseNews();
        RunOutOfCoins(game);
        FloatingOffer offer = game.Find<FloatingOffer>();
        game.Run(500f);
        Assert.Equal((true, timer.Length > 0), (offer.SceneObject.IsActiveInScene, offer.popupTimer!.SceneObject.IsActiveInScene));
        game.Run(120f);
        Assert.False(offer.SceneObject.IsActive);
    }

    /// <summary>The offer comes when the player tries again.</summary>
    private static void RunOutOfCoins(PlayedBoard game)
    {
        for (int i = 0; i < 2; i++)
        {
            game.RunUntil(() => !game.Managers.UiEvents.IsBlocked);
            game.Await(game.Managers.Features.Get<ShopManager>().Buy("dear"));
            game.Run(0.5f);
            game.CloseNews();
        }
    }

    private static Sticker? FindBadge(PlayedBoard game) =>
        game.Router.Find<StickerContainer>("rightShopPacks")!.GetStickers()
            .Find(sticker => sticker.SceneObject.IsActiveInScene && sticker.Id == "flash");
}
