using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Shop.Offers;

/// <summary>An offer in steps: each crate unlocks the next one, and the last one brings a grand prize.</summary>
public sealed class CratesShould
{
    private const int CRATES = 5, FREE_CRATES = 2;
    private readonly FaultyNetwork network = new();

    [Fact]
    public void ComeOneAfterTheOtherAndEndWithTheGrandPrize()
    {
        using PlayedBoard game = Start("2026-01-07T19:00:00Z", gems: 100);
        MultiOfferPopup offer = Open(game);
        game.Click(offer.storeMultiOfferItems[1].lockButton!);
        game.Run(0.5f);
        Assert.Contains(offer.SceneObject.GetAllBelow<Label>(), label =>
            label.Text == "First the one before it!" && label.SceneObject.IsActiveInScene);

        bool isFirstAnswer = true;
        network.LosesAnswer = request => request.RequestUri!.AbsolutePath.Contains("PurchaseWithVC") && isFirstAnswer && !(isFirstAnswer = false);

        for (int i = 0; i < CRATES; i++)
        {
            StoreMultiOfferItem[] open = [.. offer.storeMultiOfferItems.Where(crate => crate.SceneObject.IsActive && crate.IsInteractable)];
            Assert.Equal($"crate_{i + 1}", Assert.Single(open).StoreItemId);
            game.Click(open[0].clickButton!);

            // Crates that cost gems ask for confirmation. The free ones come first.
            game.Run(0.5f);
            ConfirmationItemPopUp? question = game.Router.popUps.FindShown<ConfirmationItemPopUp>();
            Assert.Equal(i >= FREE_CRATES, question != null);
            if (question != null)
                game.Click(question.finalFinishButton);
            game.RunUntil(() => !offer.uiBlocker.SceneObject.IsActive || FindPrize(game) != null, 60f);
        }

        game.Run(1f);
        game.Click(FindPrize(game)!.claim);
        game.RunUntil(() => FindWheel(game) != null);

        Assert.Equal(100 + 5 - 14 - 18 - 28, game.Player.GetGems());
        WheelOfFortunePopup wheel = FindWheel(game)!;
        game.Run(0.5f);
        game.Click(wheel.playButton);
        game.RunUntil(() => !wheel.SceneObject.IsActive);
        game.Run(1f);
        game.Click(game.Router.popUps.OpenPopups.OfType<RewardClaimPopup>().Single().claim);

        AssertFree(game);
        game.AssertEqualBooks();
        Assert.Null(FindBadge(game));
    }

    [Fact]
    public void LetTheirPrizesFlyFromTheOpenedCrate()
    {
        using PlayedBoard game = Start("2026-01-07T19:00:00Z", gems: 0);
        MultiOfferPopup offer = Open(game);
        Vector2 place = offer.storeMultiOfferItems[0].GetPrizeTransform().WindowPoint;
        game.Click(offer.storeMultiOfferItems[0].clickButton!);
        Poolable? flying = null;
        game.RunUntil(() => (flying = game.Host.Scenes.FindAll<Poolable>().FirstOrDefault(picture => picture.SceneObject.IsActiveInScene)) != null);
        Assert.InRange(Vector2.Distance(place, flying!.Transform.WindowPoint), 0f, 60f);

        // The grand prize is on the board, and not in a crate.
        MultiOfferItem grand = game.Managers.Features.Get<ShopManager>().GetShop.GetMultiOfferItems(offer.iapItemId)
            .Single(piece => piece.IsGrandPrize);
        Assert.Same(offer.grandPrizePanel!.prizePanel.Transform, offer.GetBuyButtonTransform(grand.ID));
    }

    [Fact]
    public void LetThePlayerGoOnWhenTheirTimeIsUp()
    {
        using PlayedBoard game = Start("2026-01-07T23:59:20Z", gems: 100);
        MultiOfferPopup offer = Open(game);

        game.RunUntil(() => !offer.SceneObject.IsActive, 60f);

        AssertFree(game);
        game.RunUntil(() => FindBadge(game) != null);
        game.AssertEqualBooks();
    }

    [Fact]
    public void StayAsTheyAreAfterARefusal()
    {
        using PlayedBoard game = Start("2026-01-07T19:00:00Z", gems: 100);
        MultiOfferPopup offer = Open(game);
        game.ExpectsErrors = true;
        network.Answer = request => request.RequestUri!.AbsolutePath.Contains("PurchaseWithVC")
            ? FaultyNetwork.Reply(System.Net.HttpStatusCode.NotFound, """{"code":5,"message":"Not here","number":5}""") : null;

        game.Click(offer.storeMultiOfferItems[0].clickButton!);
        game.Run(1f);
        game.RunUntil(() => !offer.uiBlocker.SceneObject.IsActive);
        Assert.Contains(
            offer.SceneObject.GetAllBelow<Label>(),
            label => label.SceneObject.IsActiveInScene && label.Text == "That didn't work. Please try again!");
        network.Answer = _ => null;
        game.Click(offer.storeMultiOfferItems[0].clickButton!);
        game.Run(1f);
        game.RunUntil(() => !offer.uiBlocker.SceneObject.IsActive);
        Assert.Equal("crate_2", offer.storeMultiOfferItems.Single(crate => crate.SceneObject.IsActive && crate.IsInteractable).StoreItemId);

        game.Click(offer.close!);
        AssertFree(game);
        game.AssertEqualBooks();
    }

    /// <summary>The player hears that the goods are on their way, and would take other words for a refusal.</summary>
    [Fact]
    public void NotSayThatAPurchaseHasFailedWhileItIsOnItsWay()
    {
        using PlayedBoard game = Start("2026-01-07T19:00:00Z", gems: 100);
        MultiOfferPopup offer = Open(game);
        game.ExpectsErrors = true;
        bool isCalledFailed = false;
        offer.OnPurchaseFailed.Add(() => isCalledFailed = true);
        network.FailOver("PurchaseWithVC", isCarriedOut: false, canSay: true);

        game.Click(offer.storeMultiOfferItems[0].clickButton!);
        game.RunUntil(() => game.Router.FindFront()?.id == OnItsWayLayout.ID, 90f);
        game.Run(2f);
        Assert.False(isCalledFailed);
    }

    [Fact]
    public void ExplainTheTicketAtTheirEnd()
    {
        using PlayedBoard game = Start("2026-01-07T19:00:00Z", gems: 0);
        MultiOfferPopup offer = Open(game);
        game.Click(offer.grandPrizePanel!.SceneObject.GetAllBelow<PromotionGameTooltip>()
            .Single(prize => prize.tooltipButton.SceneObject.IsActiveInScene).tooltipButton);
        game.RunUntil(() => game.Router.popUps.FindShown<PromotionGameTooltipPopup>() != null);
        Assert.Equal(2, game.Router.popUps.OpenPopups.Count);

        // The popup closes by itself.
        game.RunUntil(() => game.Router.popUps.OpenPopups.Count == 1);
        game.Run(1f);
        game.Click(offer.close!);
        AssertFree(game);
    }

    private static RewardClaimPopup? FindPrize(PlayedBoard game) => game.Router.popUps.FindShown<RewardClaimPopup>();

    private static WheelOfFortunePopup? FindWheel(PlayedBoard game) =>
        game.Router.popUps.OpenPopups.OfType<WheelOfFortunePopup>().FirstOrDefault(popup => popup.SceneObject.IsActive);

    private static Sticker? FindBadge(PlayedBoard game) =>
        game.Router.Find<StickerContainer>("rightShopPacks")!.GetStickers().Find(sticker => sticker.SceneObject.IsActiveInScene);

    private PlayedBoard Start(string at, int gems) => new(
        player => (player.Level, player.Balances["GM"]) = (6, gems), at: at, wrapTransport: network.Wrap);

    private static MultiOfferPopup Open(PlayedBoard game)
    {
        game.CloseNews();
        game.RunUntil(() => !game.Managers.UiEvents.IsBlocked);
        game.Run(1f);
        game.Click(FindBadge(game)!.clickButton!);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [MultiOfferPopup { SceneObject.IsActive: true }]);
        game.Run(1f);
        return (MultiOfferPopup)game.Router.popUps.OpenPopups[0];
    }

    private static void AssertFree(PlayedBoard game)
    {
        game.RunUntil(() => game.Managers.Features.Get<ShopManager>().IsIdle && !game.Router.popUps.HasEventsInStack()
            && !game.Managers.UiEvents.IsBlocked, 60f);
        game.Run(2f);
        Assert.Empty(game.Router.popUps.OpenPopups);
    }
}
