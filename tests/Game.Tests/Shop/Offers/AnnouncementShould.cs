using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Tests.Shop.Offers;

/// <summary>An offer that sells nothing, but links to a page.</summary>
public sealed class AnnouncementShould
{
    private const string STORE = """
        [
          { "id": "fair", "type": "general", "has_url": true, "url": "https://fair.example/",
            "triggers": [{ "id": "OutOfGems", "properties": {}, "priority": 1 }] },
          { "id": "dear", "type": "pack", "price": { "GM": 500 },
            "prize_bundle": { "virtual_currencies": { "ST": 9 } }, "backup_prize_bundle": { "virtual_currencies": { "ST": 9 } } }
        ]
        """;

    [Fact]
    public void OpenAtItsMomentAndLinkToItsPage()
    {
        using var game = new PlayedBoard(player => player.Level = 5, at: "2026-01-07T19:00:00Z", content: new() { ["store"] = STORE });
        game.CloseNews();
        game.RunUntil(() => !game.Managers.UiEvents.IsBlocked);
        game.Await(game.Managers.Features.Get<ShopManager>().Buy("dear"));

        // The first time there is only the message about the missing gems.
        game.Run(3f);
        game.PressBack();
        game.RunUntil(() => !game.Managers.UiEvents.IsBlocked);
        game.Await(game.Managers.Features.Get<ShopManager>().Buy("dear"));
        game.RunUntil(() => game.Router.popUps.OpenPopups is [CommercialPopup { SceneObject.IsActive: true }]);
        Assert.Equal("fair", ((CommercialPopup)game.Router.popUps.OpenPopups[0]).iapItemId);
    }
}
