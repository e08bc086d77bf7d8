using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Shop.Offers;

/// <summary>A feature finds the offer that sells its item by the item's class, and knows neither the offer's price nor its id.</summary>
public sealed class FeatureOffersShould
{
    private const string CATALOG = """
        { "items": [
          { "id": "pass_ticket", "class": "SeasonPassPremiumTicket", "name": "Pass", "data": { "Id": "SeasonPassPremiumTicket" } },
          { "id": "late_ticket", "class": "SeasonPassLastChanceTicket", "name": "Late", "data": { "Id": "SeasonPassLastChanceTicket" } },
          { "id": "streak", "class": "DuelSaveYourStreak", "name": "Streak", "data": { "Id": "DuelSaveYourStreak" } },
          { "id": "pass_ticket_bundle", "class": "Reward", "name": "Pass", "contains": ["pass_ticket"] },
          { "id": "late_ticket_bundle", "class": "Reward", "name": "Late", "contains": ["late_ticket"] },
          { "id": "streak_bundle", "class": "Reward", "name": "Streak", "contains": ["streak"] }
        ] }
        """;

    [Fact]
    public void BeFoundByTheClassOfTheirItem()
    {
        using var game = new PlayedBoard(player => player.Level = 5, at: "2026-01-07T19:00:00Z", content: new()
        {
            ["catalog"] = CATALOG,
            ["store"] = $"[{Sell("early", "pass_ticket", 1, level: 9)}, {Sell("pass", "pass_ticket", 400)}, "
                + $"{Sell("late", "late_ticket", 200)}, {Sell("saved", "streak", 20)}]",
        });
        game.CloseNews();
        game.RunUntil(() => !game.Managers.UiEvents.IsBlocked);
        var offers = game.Managers.Features.Get<FeatureOffers>();

        offers.OpenSeasonPassPremiumOffer().Forget("Offering the pass");
        game.RunUntil(() => game.Router.popUps.OpenPopups.OfType<CommercialPopup>()
            .Any(popup => popup.iapItemId == "pass" && popup.SceneObject.IsActiveInScene));
        game.Run(1f);
        game.Click(game.Router.popUps.OpenPopups.OfType<CommercialPopup>().Single().close!);
        game.RunUntil(() => game.Router.popUps.OpenPopups.Count == 0);

        (PopUp? Late, ShopItem? Saved) found = default;
        Look().Forget("Looking for offers");
        game.RunUntil(() => found.Saved != null);
        Assert.Equal("late", ((CommercialPopup)found.Late!).iapItemId);
        Assert.Equal("saved", found.Saved!.ID);

        async Task Look() => found = (
            await offers.SetupSeasonPassLastChanceOffer(new Dictionary<string, object?> { ["GM"] = 70L }),
            await game.Managers.Features.Get<ShopManager>().FindDuelSaveYourStreakOffer());
    }

    private static string Sell(string id, string item, int price, int level = 0) => $$"""
        { "id": "{{id}}", "type": "pack", "level": {{level}}, "price": { "GM": {{price}} },
          "prize_bundle": { "bundle_id": "{{item}}_bundle" }, "backup_prize_bundle": { "bundle_id": "{{item}}_bundle" } }
        """;
}
