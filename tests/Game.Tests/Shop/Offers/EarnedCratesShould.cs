using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Tests.Shop.Offers;

/// <summary>An offer of which a part is earned by playing, and whose parts bring points for a bar.</summary>
public sealed class EarnedCratesShould
{
    private const string STORE = """
        [
          { "id": "chore_1", "multi_offer_id": "chores", "section_id": 0, "is_sequential": true, "is_multi_offer": true,
            "popup_name": "luckyCratesPopup", "type": "pack",
            "has_badge": true, "badge_on_right": true, "show_timer": true, "limits": { "availability": 1 }, "price": { "GM": 0 }, "score_reward": 1,
            "missions": [{ "goal": 3, "prize_bundle": { "virtual_currencies": { "GM": 7 } },
              "backup_prize_bundle": { "virtual_currencies": { "GM": 7 } } }],
            "prize_bundle": { "virtual_currencies": { "ST": 3 } }, "backup_prize_bundle": { "virtual_currencies": { "ST": 3 } } },
          { "id": "chore_2", "multi_offer_id": "chores", "section_id": 1, "is_sequential": true, "is_multi_offer": true,
            "popup_name": "luckyCratesPopup", "type": "pack",
            "has_badge": true, "badge_on_right": true, "show_timer": true, "score_reward": 2, "is_task": true, "price": { "GM": 1 },
            "limits": { "availability": 1, "task_type": "BET", "task_effort": 2, "task_desc": "Use 2 steps", "is_task_locked": true },
            "prize_bundle": { "virtual_currencies": { "CN": 500 } }, "backup_prize_bundle": { "virtual_currencies": { "CN": 500 } } }
        ]
        """;

    [Fact]
    public void ComeBackWhenTheyAreEarnedAndFillTheirBar()
    {
        using var game = new PlayedBoard(player => player.Level = 5, at: "2026-01-07T19:00:00Z", content: new() { ["store"] = STORE });
        game.CloseNews();

        // A task that is done before its turn doesn't count.
        game.Build();
        game.CloseNews();
        MultiOfferPopup offer = Open(game);
        Take(game, offer, "chore_1");
        Assert.Equal("0/2", Find(offer, "chore_2").progressText.Text);
        Assert.False(Find(offer, "chore_2").plainButton!.SceneObject.IsActiveInScene);
        game.Click(offer.close!);
        game.Run(2f);

        game.Build();
        game.Run(3f);
        Assert.False(offer.SceneObject.IsActive);
        game.Build();
        game.RunUntil(() => offer.SceneObject.IsActiveInScene, 60f);
        game.Run(1f);

        long gems = game.Player.GetGems();
        Press(game, Find(offer, "chore_2").plainButton!);
        game.RunUntil(() => FindPrize(game) != null, 60f);
        game.Run(1f);
        Assert.False(offer.SceneObject.IsActive);
        game.Click(FindPrize(game)!.claim);
        game.RunUntil(() => game.Managers.Features.Get<ShopManager>().IsIdle && game.Router.popUps.OpenPopups.Count == 0
            && !game.Managers.UiEvents.IsBlocked, 60f);
        game.Run(2f);

        Assert.Equal(gems + 7, game.Player.GetGems());
        Assert.Empty(game.Router.popUps.OpenPopups);
        game.AssertEqualBooks();
    }

    [Fact]
    public void ComeBackWithoutAnOfferThatHasEndedMeanwhile()
    {
        using var game = new PlayedBoard(player => player.Level = 5, at: "2026-01-07T19:00:00Z", content: new() { ["store"] = STORE });
        game.CloseNews();
        OwedOffers owed = game.Managers.Features.Get<OwedOffers>();
        owed.MarkOwed("ended");
        owed.MarkOwed("chores");
        game.RunUntil(() => game.Router.popUps.OpenPopups is [MultiOfferPopup { SceneObject.IsActive: true }], 10f);
    }

    [Fact]
    public void NotFollowThePlayerIntoAnEvent()
    {
        using var game = new PlayedBoard(
            player => player.Level = 5, at: "2026-01-07T19:00:00Z", content: new() { ["store"] = STORE.Replace("\"goal\": 3", "\"goal\": 1") });
        game.CloseNews();
        MultiOfferPopup offer = Open(game);
        Press(game, Find(offer, "chore_1").clickButton!);
        game.RunUntil(() => FindPrize(game) != null, 60f);
        game.Run(1f);
        game.Click(FindPrize(game)!.claim);
        game.Router.BeginVisit(this);
        game.Run(10f);
        Assert.Empty(game.Router.popUps.OpenPopups);

        game.Router.EndVisit(this);
        game.Click(FindBadge(game).clickButton!);
        game.RunUntil(() => offer is { SceneObject.IsActiveInScene: true, uiBlocker.SceneObject.IsActive: false });
    }

    /// <summary>If the balances are read before the bar has filled, they already contain its prize.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void FillTheirBarAlsoAfterThePopupWasClosed(bool isBankRead)
    {
        using var game = new PlayedBoard(
            player => player.Level = 5, at: "2026-01-07T19:00:00Z", content: new() { ["store"] = STORE.Replace("\"goal\": 3", "\"goal\": 1") });
        game.CloseNews();
        MultiOfferPopup offer = Open(game);
        long gems = game.Player.GetGems();
        Press(game, Find(offer, "chore_1").clickButton!);
        game.RunUntil(() => game.Events.Any(sent => sent["event"] == "multi_offer_purchase"));
        if (isBankRead)
            game.Await(game.Player.LoadVirtualCurrencies());
        offer.Close();
        game.RunUntil(() => FindPrize(game) != null, 60f);
        game.Run(1f);
        game.Click(FindPrize(game)!.claim);
        game.RunUntil(() => game.Managers.Features.Get<ShopManager>().IsIdle && game.Router.popUps.OpenPopups.Count == 0
            && !game.Managers.UiEvents.IsBlocked, 60f);
        game.Run(2f);

        Assert.Equal(gems + 7, game.Player.GetGems());
        Assert.False(offer.SceneObject.IsActive);
        game.AssertEqualBooks();
    }

    /// <summary>The player has left the offer while they are given a crate, and presses its badge again.</summary>
    [Fact]
    public void BeShownOnceHoweverOftenTheyAreOpened()
    {
        using var game = new PlayedBoard(
            player => player.Level = 5, at: "2026-01-07T19:00:00Z", content: new() { ["store"] = STORE.Replace("\"goal\": 3", "\"goal\": 1") });
        game.CloseNews();
        MultiOfferPopup offer = Open(game);
        long gems = game.Player.GetGems();
        Press(game, Find(offer, "chore_1").clickButton!);
        game.RunUntil(() => game.Events.Any(sent => sent["event"] == "multi_offer_purchase"));
        game.Click(offer.close!);
        game.RunUntil(() => HeadlessGame.CanClick(FindBadge(game).clickButton!));
        game.Click(FindBadge(game).clickButton!);
        game.RunUntil(() => FindPrize(game) != null, 60f);
        game.Run(1f);
        game.Click(FindPrize(game)!.claim);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [MultiOfferPopup { SceneObject.IsActive: true }]);
        game.Run(3f);
        game.Click(offer.close!);
        game.Run(3f);

        Assert.Empty(game.Router.popUps.OpenPopups);
        Assert.Equal(gems + 7, game.Player.GetGems());
        Assert.Equal(
            ["badge_clicked", "badge_clicked", "after_purchase"],
            game.Events.Where(sent => sent["event"] == "offer_popup_opened").Select(sent => sent["source"]));
        game.AssertEqualBooks();
    }

    /// <summary>A section can also be bought in a market, or with an earlier payment. An offer whose popup has no bar has no missions.</summary>
    [Theory]
    [InlineData("luckyCratesPopup", 7)]
    [InlineData("cratesPopup", 0)]
    [InlineData("missingPopup", 0)]
    public void FillTheirBarWhereverTheyAreBought(string popup, int prize)
    {
        // The server says that the missions of the other popups bring nothing.
        using var game = new PlayedBoard(player => player.Level = 5, at: "2026-01-07T19:00:00Z", expectsErrors: true, content: new()
        {
            ["store"] = STORE.Replace("\"goal\": 3", "\"goal\": 1").Replace("luckyCratesPopup", popup)
        });
        game.ExpectsErrors = false;
        game.CloseNews();
        ShopManager shop = game.Managers.Features.Get<ShopManager>();
        long gems = game.Player.GetGems();
        shop.Buy("chore_1").Forget("Buying a crate");
        game.GoOn(() => shop.IsIdle);
        game.Run(2f);
        Assert.Equal(gems + prize, game.Player.GetGems());
        game.AssertEqualBooks();
    }

    private static RewardClaimPopup? FindPrize(PlayedBoard game) => game.Router.popUps.FindShown<RewardClaimPopup>();

    private static Sticker FindBadge(PlayedBoard game) =>
        game.Router.Find<StickerContainer>("rightShopPacks")!.GetStickers().Single(sticker => sticker.SceneObject.IsActiveInScene);

    private static StoreTaskInOfferItem Find(MultiOfferPopup offer, string id) =>
        (StoreTaskInOfferItem)offer.storeMultiOfferItems.Single(crate => crate.SceneObject.IsActive && crate.StoreItemId == id);

    private static void Take(PlayedBoard game, MultiOfferPopup offer, string id)
    {
        Press(game, Find(offer, id).clickButton!);
        game.Run(1f);
        game.RunUntil(() => !offer.uiBlocker.SceneObject.IsActive, 60f);
    }

    private static void Press(PlayedBoard game, Button button)
    {
        game.RunUntil(() => button.SceneObject.IsActiveInScene && button.IsInteractable);
        game.Click(button);
    }

    private static MultiOfferPopup Open(PlayedBoard game)
    {
        game.RunUntil(() => !game.Managers.UiEvents.IsBlocked);
        game.Run(1f);
        Sticker badge = FindBadge(game);
        Assert.True(badge.badge!.IsShown);
        game.Click(badge.clickButton!);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [MultiOfferPopup { SceneObject.IsActive: true }]);
        game.Run(1f);
        return (MultiOfferPopup)game.Router.popUps.OpenPopups[0];
    }
}
