using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Tests.Shop;

/// <summary>The store's page must fit whatever the server sells there.</summary>
public sealed class StallsShould
{
    [Fact]
    public void HaveRoomForAllThatIsSoldAndSayWhatIsSoldOut()
    {
        string[] more = [.. Enumerable.Range(1, 3)
            .Select(i => $$"""{ "id": "more_{{i}}", "bundle_id": "steps_50", "price": { "GM": {{i}} }, "limits": { "availability": 1 } }""")];
        using PlayedBoard game = Start(level: 8, $"[{string.Join(',', more)}]");
        StoreSection steps = Find(game, "steps");
        StoreItem[] seen = [.. steps.storeItems.Where(item => item.SceneObject.IsActiveInScene)];
        Assert.Equal(["more_1", "more_2", "more_3", "steps_50", "steps_120"], seen.Select(item => item.StoreItemId));
        Assert.All(seen, item => Assert.InRange(item.Rect.Size.X, 400f, steps.Rect.Size.X));

        game.Find<StorePage>().scrollRect.ScrollTo(seen[1]);
        game.Run(0.5f);
        game.Click(seen[1].clickButton!);
        game.Run(0.5f);
        game.Click(game.Router.popUps.FindShown<ConfirmationItemPopUp>()!.finalFinishButton);
        game.RunUntil(() => game.Managers.Features.Get<ShopManager>().IsIdle && !seen[1].clickButton!.SceneObject.IsActive);
        Assert.Contains(seen[1].SceneObject.GetAllBelow<Label>(), label => label is { Text: "Sold out", SceneObject.IsActiveInScene: true });
        game.AssertEqualBooks();
    }

    /// <summary>
    /// The server refuses to sell goods during their pause after a purchase. They come back to the stall by themselves, also while the
    /// player looks at it.
    /// </summary>
    [Fact]
    public void HideGoodsDuringTheirPauseAfterAPurchase()
    {
        using PlayedBoard game = Start(level: 8, """
            [{ "id": "more", "bundle_id": "steps_50", "price": { "GM": 1 }, "limits": { "usages_before_cooldown": 1, "cooldown": 30 } }]
            """);
        StoreItem more = FindMore()!;
        game.Find<StorePage>().scrollRect.ScrollTo(more);
        game.Run(0.5f);
        game.Click(more.clickButton!);
        game.Run(0.5f);
        game.Click(game.Router.popUps.FindShown<ConfirmationItemPopUp>()!.finalFinishButton);
        game.RunUntil(() => FindMore() == null);
        game.AssertEqualBooks();

        game.Run(31f);
        Assert.NotNull(FindMore());

        StoreItem? FindMore() => Find(game, "steps").storeItems.Find(item => item.StoreItemId == "more" && item.SceneObject.IsActiveInScene);
    }

    /// <summary>The picture of a pack doesn't say how many cards are in it.</summary>
    [Fact]
    public void SayBeforeThePurchaseHowManyCardsItBrings()
    {
        using PlayedBoard game = Start(level: 8, "[]");
        StorePage page = game.Find<StorePage>();
        StoreItem pack = page.SceneObject.GetAllBelow<StoreItem>().First(item => item.StoreItemId == "cards_medium");
        page.scrollRect.ScrollTo(pack);
        game.Run(0.5f);
        game.Click(pack.clickButton!);
        game.RunUntil(() => game.Router.popUps.FindShown<ConfirmationItemPopUp>()
            is { prizeWords: { Text: "5 cards for your album", SceneObject.IsActiveInScene: true } });
    }

    /// <summary>Both the ticket's picture and its number lead there.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ShowTheWheelOfTheDailyTicket(bool isPicturePressed)
    {
        using PlayedBoard game = Start(level: 8, "[]");
        StoreItem ticket = Find(game, "daily").storeItems.Single(item => item.StoreItemId == "daily_ticket");
        game.Click(isPicturePressed ? ticket.goods! : ticket.prizePanel!.SceneObject.GetAllBelow<GoodsAmount>().Single());
        game.RunUntil(() => game.Router.popUps.FindShown<PromotionGameTooltipPopup>() != null);
    }

    /// <summary>No popup tells of missing card stars.</summary>
    [Fact]
    public void TellWhereCardStarsComeFromWhenTheyAreMissing()
    {
        using PlayedBoard game = Start(level: 8, """[{ "id": "more", "bundle_id": "steps_50", "price": { "BS": 30 } }]""");
        StoreItem more = Find(game, "steps").storeItems.Single(item => item.StoreItemId == "more");
        game.Find<StorePage>().scrollRect.ScrollTo(more);
        game.Run(0.5f);
        game.Click(more.clickButton!);
        game.RunUntil(game.Sees<Tooltip>);
        Assert.Equal("Not enough yet. Cards that come twice bring more.", game.Find<Tooltip>().words!.Text);
    }

    [Fact]
    public void ShowTheCurrencysPictureWhenTheOffersIsMissing()
    {
        using PlayedBoard game = Start(level: 8, """
            [{ "id": "more", "bundle_id": "steps_50", "price": { "GM": 1 },
               "images": [{ "id": "goods", "image_url": "http://127.0.0.1:1/nobody.png" }] }]
            """);
        StoreItem item = Find(game, "steps").storeItems.Single(item => item.StoreItemId == "more");
        DynamicImage goods = item.SceneObject.GetAllBelow<DynamicImage>().First(image => image.Id == "goods");
        game.RunUntil(() => goods.Sprite == game.Host.Assets.GetPicture("ST"));
    }

    /// <summary>Below the album's level the stall says when it opens.</summary>
    [Theory]
    [InlineData(2, 0)]
    [InlineData(8, 3)]
    public void SellCardsWhereThePlayerHasAnAlbum(int level, int packs)
    {
        using PlayedBoard game = Start(level, "[]");
        StoreSection cards = Find(game, "cardPack");
        Assert.True(cards.SceneObject.IsActive);
        Assert.Equal(packs, cards.storeItems.Count(item => item.SceneObject.IsActiveInScene));
        Assert.Equal(packs == 0, cards.storeSectionLock!.SceneObject.IsActiveInScene);
        if (packs == 0)
            return;

        StoreItem pack = cards.storeItems[0];
        game.Find<StorePage>().scrollRect.ScrollTo(pack);
        game.Run(0.5f);
        game.Click(pack.infoButton!);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [ButtonPopUp { SceneObject.IsActiveInScene: true }]);
    }

    private static PlayedBoard Start(int level, string store)
    {
        var game = new PlayedBoard(
            player => (player.Level, player.Balances["GM"]) = (level, 100), at: "2026-01-07T19:00:00Z", content: new() { ["store"] = store });
        game.CloseNews();
        game.RunUntil(() => !game.Managers.UiEvents.IsBlocked);
        MenuTab tab = game.Router.menuTabs.GetTab(MenuTabConstants.STORE_TAB_NAME)!;
        game.Click(tab);
        game.RunUntil(() => tab.IsSelected());
        game.Run(2f);
        return game;
    }

    private static StoreSection Find(PlayedBoard game, string id) => game.Find<StorePage>().storeSections.Single(section => section.Id == id);
}
