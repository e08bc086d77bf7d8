using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Tests.Shop.Offers;

/// <summary>On the album's page, players can exchange the stars from duplicate cards for new cards, after a confirmation.</summary>
public sealed class StarExchangeShould
{
    private const string OFFER = "star_exchange";

    [Fact]
    public void BeMarkedWhenThereAreEnoughStarsAndReportTheConfirmation()
    {
        using var game = new PlayedBoard(player => (player.Level, player.Balances["BS"]) = (7, 29), at: "2026-01-07T19:00:00Z");
        game.CloseNews();
        game.RunUntil(() => !game.Managers.UiEvents.IsBlocked);
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.COLLECTION_TAB_NAME)!);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [{ id: "infoPopup", SceneObject.IsActive: true }]);
        game.AnswerNews();
        Sticker badge = game.Find<CollectionPage>().FindStickerItem(OFFER)!;
        Assert.Equal((29d, false), (badge.Counter!.Value, badge.badge!.IsShown));

        game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances["BS"]++);
        game.Player.AddVirtualCurrency(new Dictionary<string, long> { ["BS"] = 1 });
        Assert.Equal((30d, true), (badge.Counter.Value, badge.badge.IsShown));

        game.Click(badge.clickButton!);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [MultiOfferPopup { SceneObject.IsActive: true }]);
        game.Run(1f);
        StoreMultiOfferItem pack = ((MultiOfferPopup)game.Router.popUps.OpenPopups[0]).storeMultiOfferItems[0];
        Assert.Contains(pack.SceneObject.GetAllBelow<Label>(), label => label.Text == "3 cards" && label.SceneObject.IsActiveInScene);
        Answer(game, pack, isMeant: false);
        Answer(game, pack, isMeant: true);
        game.RunUntil(() => game.Router.popUps.FindShown<CardsRevealPopup>() != null);
        game.AnswerNews();
        game.RunUntil(() => game.Managers.Features.Get<ShopManager>().IsIdle);

        Assert.Equal(
            ["purchase_clicked", "purchase_confirm_popup", "purchase_canceled", "purchase_clicked", "purchase_confirm_popup", "purchased"],
            game.Events.Where(sent => sent["event"].StartsWith("duplicate_gift_")).Select(sent => sent["event"]["duplicate_gift_".Length..]));
        Assert.Equal("30", game.Events.Last(sent => sent["event"] == "duplicate_gift_purchased")["bs_price"]);
        Assert.Equal("3", game.Events.Single(sent => sent["event"] == "pack_opened")["count"]);
        Assert.False(badge.badge.IsShown);
        game.AssertEqualBooks();
    }

    private static void Answer(PlayedBoard game, StoreMultiOfferItem pack, bool isMeant)
    {
        game.RunUntil(() => pack.IsInteractable);
        game.Click(pack.clickButton!);
        game.RunUntil(() => game.Router.popUps.OpenPopups.OfType<ConfirmationItemPopUp>().Any(popup => popup.SceneObject.IsActive));
        game.Run(0.5f);
        ConfirmationItemPopUp question = game.Router.popUps.OpenPopups.OfType<ConfirmationItemPopUp>().Single();
        game.Click(isMeant ? question.finalFinishButton : question.closeFinishNowButton);
        game.Run(0.5f);
    }
}
