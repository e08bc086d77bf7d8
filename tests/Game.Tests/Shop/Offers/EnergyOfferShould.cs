using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;

namespace Kestrane.Tests.Shop.Offers;

/// <summary>The offer that opens when the player presses the build button without energy.</summary>
public sealed class EnergyOfferShould
{
    private const int PRICE = 25, STEPS = 60;
    private readonly FaultyNetwork network = new();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void BringEnergyForGems(bool isAnswerLost)
    {
        using PlayedBoard game = Start(gems: 100);
        KeepPlayingOffer offer = RunOut(game);
        if (isAnswerLost)
            LoseFirstAnswer();

        IReadOnlyDictionary<string, string> opened = game.Events.Single(sent => sent["event"] == "offer_popup_opened");
        Assert.Equal(("out_of_steps", offer.playOnButton.Exists() ? "1" : "0"), (opened["source"], opened["is_lite_mode"]));
        Buy(game, offer);

        Assert.Equal((100 - PRICE, STEPS), (game.Player.GetGems(), game.Player.GetSteps()));
        AssertFree(game);
        game.Build();
        game.AssertEqualBooks();
    }

    [Fact]
    public void LetThePlayerGoOnAfterARefusal()
    {
        using PlayedBoard game = Start(gems: 100);
        KeepPlayingOffer offer = RunOut(game);
        game.ExpectsErrors = true;
        network.Answer = request => request.RequestUri!.AbsolutePath.Contains("PurchaseWithVC")
            ? FaultyNetwork.Reply(System.Net.HttpStatusCode.NotFound, """{"code":5,"message":"Not here","number":5}""") : null;

        Buy(game, offer);
        if (offer.SceneObject.IsActive)
            game.Click(offer.close!);

        Assert.Equal((100, 0), (game.Player.GetGems(), game.Player.GetSteps()));
        AssertFree(game);
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(2, true)]
    public void TellOfTomorrowsGiftOnceThereIsACalendar(int level, bool isTold)
    {
        using var game = new PlayedBoard(player => player.Level = level, steps: 0);

        Assert.Equal(isTold, RunOut(game).tomorrow.SceneObject.IsActive);
    }

    [Fact]
    public void CostNothingWhenItIsClosed()
    {
        using PlayedBoard game = Start(gems: 100);
        KeepPlayingOffer offer = RunOut(game);

        game.Click(offer.close!);

        AssertFree(game);
        Assert.Equal(100, game.Player.GetGems());
    }

    [Fact]
    public void LeadToGemsWhenTheyAreTooFew()
    {
        using PlayedBoard game = Start(gems: 3);
        KeepPlayingOffer offer = RunOut(game);

        game.Click(offer.buy!);
        game.RunUntil(() => Shop(game).IsIdle);
        game.Run(2f);
        game.CloseNews();

        AssertFree(game);
        game.AssertEqualBooks();
    }

    /// <summary>Content may have another offer come in the same kind of popup, which is just closing.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void LeadToAnotherOfItsKind(bool playsOn)
    {
        using var game = new PlayedBoard(player => player.Level = 5, steps: 0, content: new()
        {
            ["store"] = """
                [{ "id": "help", "type": "pack", "price": { "GM": 1 }, "popup_name": "commercial_keep_playing_lite_mode",
                   "triggers": [{ "id": "OutOfStepsNoPurchase" }],
                   "prize_bundle": { "virtual_currencies": { "ST": 3 } }, "backup_prize_bundle": { "virtual_currencies": { "ST": 3 } } }]
                """,
        });
        KeepPlayingOffer offer = RunOut(game);
        game.Click(offer.close!);
        game.RunUntil(() => game.Router.popUps.FindShown<KeepPlayingOffer>()?.iapItemId == "help");
        game.Run(1f);
        KeepPlayingOffer help = game.Router.popUps.FindShown<KeepPlayingOffer>()!;
        game.Click(playsOn ? help.playOnButton! : help.close!);
        if (playsOn)
            game.RunUntil(() => game.Managers.LiteMode.IsLiteModeActive);
        else
            AssertFree(game);
    }

    private static ShopManager Shop(PlayedBoard game) => game.Managers.Features.Get<ShopManager>();

    private PlayedBoard Start(int gems) => new(player => player.Balances["GM"] = gems, steps: 0, wrapTransport: network.Wrap);

    private static KeepPlayingOffer RunOut(PlayedBoard game)
    {
        game.CloseNews();
        game.RunUntil(() => !game.Managers.UiEvents.IsBlocked);
        game.Click(game.Router.buildButton);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [KeepPlayingOffer { SceneObject.IsActive: true }]);
        game.Run(1f);
        return (KeepPlayingOffer)game.Router.popUps.OpenPopups[0];
    }

    private static void Buy(PlayedBoard game, KeepPlayingOffer offer)
    {
        game.Click(offer.buy!);
        game.RunUntil(() => game.Router.popUps.OpenPopups.OfType<ConfirmationItemPopUp>().Any(popup => popup.SceneObject.IsActive));
        game.Run(0.5f);
        ConfirmationItemPopUp question = game.Router.popUps.OpenPopups.OfType<ConfirmationItemPopUp>().Single();
        Assert.Equal(game.Host.Assets.GetPicture("ST"), question.SceneObject.FindPlaces<DynamicImage>().Single(place => place.Id == "").Sprite);
        game.Click(question.finalFinishButton);
        game.RunUntil(() => Shop(game).IsIdle, 60f);
        game.Run(2f);
    }

    private static void AssertFree(PlayedBoard game)
    {
        game.RunUntil(() => !game.Router.popUps.HasEventsInStack() && !game.Managers.UiEvents.IsBlocked);
        game.Run(1f);
        Assert.Empty(game.Router.popUps.OpenPopups);
    }

    private void LoseFirstAnswer()
    {
        bool isLost = false;
        network.LosesAnswer = request => request.RequestUri!.AbsolutePath.Contains("PurchaseWithVC") && !isLost && (isLost = true);
    }
}
