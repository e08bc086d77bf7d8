using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Ui;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tests.Shop.Offers;

/// <summary>Each crate brings one point for the bar of its own offer, if that has one.</summary>
public sealed class OfferBarsShould
{
    public static TheoryData<string, string, int> Offers => new()
    {
        { "in a chain", $"{Crate("row_0", Bar(1, 7) + Link(0))}, {Crate("row_1", Bar(1, 17) + Link(1))}", 24 },
        { "behind another one", $"{Crate("first", Bar(1, 7))}, {Crate("second", "", moment: EventType.TradingPopupClosed)}", 7 },
        { "with a grand prize", $"{Crate("all", Bar(2, 7))}, {Crate("all", "\"is_grand_prize\": true,", section: 1)}", 7 },
        { "named late", $"{Crate("late", "", popup: "cratesPopup")}, {Crate("late", Bar(2, 7), section: 1)}", 7 },
        { "missing", $"{Crate("late", "")}, {Crate("late", Bar(2, 7), section: 1, popup: "cratesPopup")}", 0 },
    };

    [Theory]
    [MemberData(nameof(Offers))]
    public void PayWhatTheirOwnCratesHaveEarned(string bar, string store, int gems)
    {
        // The server says that the missions of a popup without a bar bring nothing.
        using var game = new PlayedBoard(
            player => (player.Level, player.Balances["GM"], player.Balances["BS"]) = (5, 100, 5), at: "2026-01-07T19:00:00Z",
            content: new() { ["store"] = $"[{store}]" }, addFeatures: [typeof(Teller)], expectsErrors: bar == "missing");
        game.ExpectsErrors = false;
        game.CloseNews();
        game.RunUntil(() => !game.Managers.UiEvents.IsBlocked);
        Teller teller = game.Managers.Features.Get<Teller>();
        Task[] moments = [teller.Tell(EventType.MenuClosed), teller.Tell(EventType.TradingPopupClosed)];
        Tolvik.Shop shop = game.Managers.Features.Get<ShopManager>().GetShop;
        game.Router.popUps.OnPopupOpens += id => Assert.False(
            game.Router.popUps.OpenPopups.First(popup => popup.id == id) is MultiOfferPopup offer && shop.IsMultiOfferCompleted(offer.iapItemId));
        game.RunUntil(() => game.Router.popUps.FindShown<MultiOfferPopup>() != null);
        game.RunUntil(() =>
        {
            PopUp? front = game.Router.popUps.FindShown();
            Button? next = front is MultiOfferPopup offer
                ? offer.storeMultiOfferItems.Find(crate => crate.SceneObject.IsActive && crate.IsInteractable)?.clickButton
                : (front as RewardClaimPopup)?.claim;
            if (next != null && HeadlessGame.CanClick(next))
                game.Click(next);
            return front == null && Array.TrueForAll(moments, moment => moment.IsCompleted) && !game.Managers.UiEvents.IsBlocked;
        }, 120f);
        game.Run(3f);

        Assert.Empty(game.Router.popUps.OpenPopups);
        Assert.Equal(100 + gems, game.Player.GetGems());
        game.AssertEqualBooks();
    }

    private static string Crate(
        string offer, string more, int section = 0, string popup = "luckyCratesPopup", EventType moment = EventType.MenuClosed) => $$"""
        { "id": "{{offer}}_{{section}}", "multi_offer_id": "{{offer}}", "section_id": {{section}}, "is_multi_offer": true, "type": "pack",
          "popup_name": "{{popup}}", "price": { "BS": 1 }, "limits": { "availability": 1 }, "score_reward": 1, {{more}}
          "triggers": [{ "id": "{{moment}}" }],
          "prize_bundle": { "virtual_currencies": { "ST": 3 } }, "backup_prize_bundle": { "virtual_currencies": { "ST": 3 } } }
        """;

    private static string Bar(int goal, int gems) => $$"""
        "missions": [{ "goal": {{goal}}, "prize_bundle": { "virtual_currencies": { "GM": {{gems}} } },
          "backup_prize_bundle": { "virtual_currencies": { "GM": {{gems}} } } }],
        """;

    private static string Link(int index) => $"\"chain_id\": \"row\", \"chain_index\": {index},";
}
