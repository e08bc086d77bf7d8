using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Shop.Offers;

public sealed class LimitedOfferShould
{
    [Fact]
    public void ShrinkAtTheEndOfItsCountdown()
    {
        using var game = new HeadlessGame(typeof(Client).Assembly);
        DateTime now = game.Host.Clock.Provider.GetUtcNow().UtcDateTime;
        var offer = new LimitedOfferItem(
            new ServerStoreItem
            {
                id = "few",
                start_time = Dates.WriteServerDate(now),
                end_time = Dates.WriteServerDate(now.AddSeconds(100)),
                availability_reduction_rates = [100, 50, 20],
                playfab_store_item = new() { CustomData = new() { availability = 10 } },
            },
            catalogItem: null, game.Host);

        List<int> stock = [offer.GetReducedAvailability()];
        for (int step = 1; step < 3; step++)
        {
            int seconds = offer.GetSecondsBeforeNextReduction();
            game.Run(seconds - 1.5f);
            Assert.Equal(stock[^1], offer.GetReducedAvailability());
            game.Run(1.6f);
            stock.Add(offer.GetReducedAvailability());
        }

        Assert.Equal([10, 5, 2], stock);
    }

    /// <summary>The badge asks for the remaining number whenever the stock shrinks.</summary>
    [Fact]
    public void StayOnTheAlbumsPageWhileSomeAreLeft()
    {
        using var game = new PlayedBoard(player => player.Level = 7, at: "2026-01-07T19:32:00Z", content: new()
        {
            ["store"] = """
                [{ "id": "few", "offer_type": "limited_offer", "type": "pack", "price": { "GM": 1 }, "limits": { "availability": 3 },
                   "availability_reduction_rates": [100, 67, 34], "start_time": "2026-01-07T19:00:00Z", "end_time": "2026-01-07T20:28:00Z",
                   "has_badge": true, "badge_tab": "collection", "show_timer": true,
                   "prize_bundle": { "virtual_currencies": { "ST": 3 } }, "backup_prize_bundle": { "virtual_currencies": { "ST": 3 } } }]
                """,
        });
        game.CloseNews();
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.COLLECTION_TAB_NAME)!);
        game.Run(2f);
        game.AnswerNews();
        Sticker badge = game.Find<CollectionPage>().FindStickerItem("few")!;
        var offer = (LimitedOfferItem)game.Managers.Features.Get<ShopManager>().GetShop.FindShopItem("few")!;
        Assert.Equal((true, 2), (badge.SceneObject.IsActiveInScene, offer.GetRemainingPurchaseCount()));

        game.RunUntil(() => offer.GetRemainingPurchaseCount() == 1, 120f);
        game.Run(3f);
        Assert.True(badge.SceneObject.IsActiveInScene);
    }
}
