using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Account;
using Kestrane.Tests.Backend;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Shop;

/// <summary>The wheel's ticket comes in a gift, as from the calendar, and the server has given it too.</summary>
public sealed class WheelOfFortuneShould : IDisposable
{
    private readonly FaultyNetwork network = new();
    private readonly PlayedBoard game;

    public WheelOfFortuneShould() => game = new PlayedBoard(
        player => player.Level = 6, wrapTransport: network.Wrap, at: "2026-01-07T19:00:00Z");

    public void Dispose() => game.Dispose();

    [Fact]
    public void PayTheSliceAtWhichItStops()
    {
        WheelOfFortunePopup wheel = OpenWithTicket(out Task prize);
        long before = game.ServerBank.Values.Sum();

        game.Click(wheel.playButton);
        game.RunUntil(() => !wheel.SceneObject.IsActive);
        var claim = (RewardClaimPopup)game.Router.popUps.OpenPopups.Single();
        game.Run(1f);
        game.Click(claim.claim);
        game.RunUntil(() => prize.IsCompleted);
        game.Run(2f);

        Assert.True(game.ServerBank.Values.Sum() > before);
        game.AssertEqualBooks();
    }

    /// <summary>A press on a ticket shows the wheel, also in the list of a plate that has room for one prize.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ShowItsPrizesBeforeTheTicketIsWon(bool isOnPlate)
    {
        game.CloseNews();
        Dictionary<string, object?> won = game.Models.Catalog.Find("wheel_ticket_bundle")!.ResolvePrizes("", 1, 1);
        PrizePanel prizes = null!;
        if (isOnPlate)
        {
            game.Router.Area().At(Spot.Middle).PrizePlate(200f, out prizes);
            won["GM"] = 3L;
        }
        else
            prizes = game.Router.Area().At(Spot.Middle).Prizes();

        game.Await(prizes.Render(won));
        game.Run(1f);
        Button first = FindButton(null);
        game.Click(first);
        if (isOnPlate)
        {
            game.Run(1f);
            game.Click(FindButton(first));
        }

        game.RunUntil(() => game.Router.popUps.FindShown<PromotionGameTooltipPopup>() != null);

        Button FindButton(Button? other) => prizes.Transform.Parent!.SceneObject.GetAllBelow<Button>()
            .Last(button => button != other && button.SceneObject.IsActiveInScene);
    }

    [Fact]
    public void SayThatItsPrizesCantBeShown()
    {
        game.CloseNews();
        game.ExpectsErrors = true;
        network.RefusedPath = "/v2/rpc/LoadPromotionGameConfig";
        PromotionGameTooltip.OnTooltipOpen(game.Host).Raise("wheel_basic", game.Router.Transform);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [{ id: "errorPopup" }]);
    }

    [Fact]
    public void LetThePlayerGoOnWhenTheServerIsSilent()
    {
        WheelOfFortunePopup wheel = OpenWithTicket(out Task prize);
        game.ExpectsErrors = true;
        network.Answer = request => request.RequestUri!.AbsolutePath.Contains("GrantPromotionGameReward")
            ? FaultyNetwork.Reply(System.Net.HttpStatusCode.NotFound, """{"code":5,"message":"Not here","number":5}""") : null;

        game.Click(wheel.playButton);
        game.RunUntil(() => prize.IsCompleted);

        Assert.False(game.Router.popUps.HasEventsInStack());
        game.AssertEqualBooks();
    }

    /// <summary>
    /// The game ended before the player had turned the wheel, so the server has paid for it. The player sees the prize once.
    /// </summary>
    [Fact]
    public void ShowAtTheNextStartWhatTheServerHasPaid()
    {
        game.Server.Change(game.Player.GetPlayFabId(), player => game.Server.Get<Server.Prizes>().Give(player, "wheel_ticket_bundle"));
        game.ComeBackAt("2026-01-08T19:00:00Z");
        RewardClaimPopup? alone = null;
        game.GoOn(() => (alone ??= Find()) != null);
        game.GoOn(() => !game.Router.popUps.HasEventsInStack());
        game.Run(2f);
        game.AssertEqualBooks();

        game.ComeBackAt("2026-01-09T19:00:00Z");
        game.GoOn(() => !game.Router.popUps.HasEventsInStack());
        game.Run(2f);
        Assert.Null(Find());

        // The popup is made when it is first needed.
        RewardClaimPopup? Find() =>
            game.Router.popUps.SceneObject.GetAllBelow<RewardClaimPopup>().FirstOrDefault(popup => popup.id == "wheelTurnedAlonePopup");
    }

    /// <summary>The slices look equally large, but their chances differ.</summary>
    [Fact]
    public void ShowTheOddsOfEachSlice()
    {
        var pages = new WebPages();
        game.Config.Platform = game.Config.Platform with { Links = pages };
        game.ComeBackAt("2026-01-08T19:00:00Z");
        game.AnswerNews();

        game.Click(OpenWithTicket(out _).actionButton!);
        game.RunUntil(() => pages.Opened.Count > 0);
        Assert.EndsWith("/pages/odds.html", pages.Opened[0].AbsolutePath);
        WebPages.AssertExists(pages.Opened[0]);
    }

    /// <summary>Some slices bring several prizes, or items of the catalog. The content chooses how they grow with the level.</summary>
    [Fact]
    public void ShowAllThatASliceBrings()
    {
        using var other = new PlayedBoard(
            player => player.Level = 6, at: "2026-01-07T19:00:00Z", content: new() { ["wheel"] = OtherWorld.Content["wheel/wheel"] });
        WheelOfFortunePopup wheel = OpenWithTicket(other, out Task prize);
        Assert.Equal([2, 2, 3, 0], wheel.wheel.Slices.Take(4)
            .Select(slice => slice.several.Items.Sum(holder => holder.AllItems.Count(item => item.SceneObject.IsActiveInScene))));
        Assert.Equal(
            other.Host.Assets.GetPicture("cake"), wheel.SceneObject.FindPlaces<DynamicImage>().Single(place => place.Id == "wheel_sign").Sprite);

        Assert.Equal(
            "by_purchase", other.Await(other.Managers.Features.Get<PromotionGamesManager>().GetPromotionGameConfig("wheel_basic")).vcmultipliers_id);

        other.Click(wheel.playButton);
        other.GoOn(() => prize.IsCompleted);
        other.Run(2f);
        other.AssertEqualBooks();
    }

    private WheelOfFortunePopup OpenWithTicket(out Task prize) => OpenWithTicket(game, out prize);

    private static WheelOfFortunePopup OpenWithTicket(PlayedBoard game, out Task prize)
    {
        game.Server.GivePrize(game.Player.GetPlayFabId(), "wheel_ticket_bundle", "by_level");
        var ticket = game.Models.Catalog.Find("wheel_ticket_bundle")!;
        prize = game.Managers.Prizes.GrantPrizes(ticket, "by_level", RewardGainSource.DailyRewards);
        game.RunUntil(() => game.Router.popUps.OpenPopups.OfType<WheelOfFortunePopup>().Any(popup => popup.SceneObject.IsActive));
        game.Run(0.5f);
        return game.Router.popUps.OpenPopups.OfType<WheelOfFortunePopup>().Single();
    }
}
