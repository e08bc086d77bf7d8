using System.Globalization;
using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;

namespace Kestrane.Tests.Shop;

public sealed class MoneyShould : IDisposable
{
    private const string PACK = "merchants_choice", GRANT = "/v2/rpc/GrantStorePurchase";

    private readonly FaultyNetwork network = new();
    private readonly List<PurchaseEnd> ends = [];
    private readonly PlayedStore game;
    private readonly TrialAppStore store;

    public MoneyShould()
    {
        game = new PlayedStore(player => player.Level = 7, network, at: "2026-01-07T19:00:00Z");
        store = game.TakeMoney("2026-01-08T19:00:00Z");
        OpenStore();
    }

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData("pay", PurchaseEnd.Bought)]
    [InlineData("web", PurchaseEnd.Bought)]
    [InlineData("refuse", PurchaseEnd.Refused)]
    [InlineData("close", PurchaseEnd.Cancelled)]
    public void BeTakenOnlyIfThePlayerAgrees(string answer, PurchaseEnd end)
    {
        Assert.Equal("$4.99", game.Find(PACK)!.plainButton!.Label!.Text);
        long gems = game.Player.GetGems(), steps = game.Player.GetSteps();
        game.Press(PACK);
        game.AnswerPayment(popup => answer == "pay" ? popup.pay
            : answer == "web" ? popup.payInWebShop
            : answer == "refuse" ? popup.refuse : popup.close!);
        game.RunToEnd();

        Assert.Equal([end], ends);
        Assert.Equal((gems, end == PurchaseEnd.Bought), (game.Player.GetGems(), game.Player.GetSteps() > steps));
        Assert.Equal(answer == "web" ? 499 : 0, game.Player.statistics["total_purchase_dtc"]);
        Assert.Empty(store.OpenReceipts);
        game.AssertEqualBooks();
        if (end != PurchaseEnd.Cancelled)
            return;

        // Whoever has changed their mind can press the price again.
        game.Press(PACK);
        game.AnswerPayment(popup => popup.pay);
    }

    [Fact]
    public void LeadToItsTerms()
    {
        List<string> pages = [];
        PrizeTooltip.OnLink(game.Host).Add(pages.Add);
        var terms = (Label)game.Page.tosText!;
        Assert.True(terms.SceneObject.IsActiveInScene);
        Assert.Contains("<link", terms.Text, StringComparison.Ordinal);
        terms.OnLink.Raise("custom");
        Assert.Equal(["terms"], pages);
    }

    /// <summary>The connection was lost, or the game ended, between the payment and the delivery of the goods.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void DeliverPaidGoodsOnTheBoard(bool isStartedAgain)
    {
        game.Press(PACK);
        game.AnswerPayment(popup => popup.breakOff);
        game.RunToEnd();
        Assert.Equal([PurchaseEnd.Refused], ends);
        Assert.Single(store.OpenReceipts);

        long steps = game.Player.GetSteps();
        if (isStartedAgain)
            game.ComeBackAt("2026-01-09T19:00:00Z");
        else
            game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!);
        game.GoOn(() => store.OpenReceipts.Count == 0 && game.Shop.IsIdle);
        game.Run(3f);
        Assert.True(game.Player.GetSteps() > steps);
        game.AssertEqualBooks();
    }

    /// <summary>The server doesn't know the first purchase any more, which must not hold up the second one.</summary>
    [Fact]
    public void DeliverPaidGoodsAfterAPurchaseThatCantBeDelivered()
    {
        game.ExpectsErrors = true;
        store.Ask = _ => Task.FromResult(TrialAnswer.Pay);
        foreach (string id in (string[])["a castle", PACK])
            game.Await(store.Pay(id, store.FindPrice(id, 499)));
        long steps = game.Player.GetSteps();
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!);
        game.Sleep(60f);
        game.GoOn(() => store.OpenReceipts.Count == 1 && game.Shop.IsIdle);
        Assert.Equal("a castle", store.OpenReceipts[0].ProductId);
        game.Run(3f);
        Assert.True(game.Player.GetSteps() > steps);
        game.AssertEqualBooks();
    }

    [Fact]
    public void BeTakenOnceWhenTheServerDoesntAnswer()
    {
        network.RefusedPath = GRANT;
        game.Press(PACK);
        game.AnswerPayment(popup => popup.pay);
        game.RunToEnd();
        network.RefusedPath = null;

        Assert.Equal("Paid", game.Find(PACK)!.plainButton!.Label!.Text);

        // The goods come without another question about the payment.
        game.Press(PACK);
        game.RunToEnd();
        Assert.Equal([PurchaseEnd.Refused, PurchaseEnd.Bought], ends);
        Assert.Empty(store.OpenReceipts);
        game.AssertEqualBooks();
    }

    [Fact]
    public void NotBeAskedForAgainByAnOfferThatStaysOpen()
    {
        Button buy = game.OpenOffer("bargain");
        CommercialPopup offer = game.Router.popUps.FindShown<CommercialPopup>()!;
        Assert.Equal("$1.99", offer.price!.price.Text);
        network.RefusedPath = GRANT;
        game.Click(buy);
        game.AnswerPayment(popup => popup.pay);
        game.RunUntil(() => game.Shop.IsIdle);
        game.Run(1f);
        network.RefusedPath = null;
        Assert.Equal("Paid", offer.price.price.Text);

        game.Click(buy);
        game.RunToEnd();
        Assert.Equal([PurchaseEnd.Refused, PurchaseEnd.Bought], ends);
        game.AssertEqualBooks();
    }

    /// <summary>The server has carried out the purchase, but the game ended before the answer arrived.</summary>
    [Fact]
    public void BeGivenOnceWhenTheNextStartBringsTheAnswer()
    {
        var back = DateTimeOffset.Parse("2026-01-08T23:00:00Z", CultureInfo.InvariantCulture);
        network.LosesAnswer = request => request.RequestUri!.AbsolutePath.StartsWith(GRANT, StringComparison.Ordinal)
            && game.Host.Clock.Provider.GetUtcNow() < back;
        game.MeetsSilence = true;
        long steps = game.Player.GetSteps();
        game.Press(PACK);
        game.AnswerPayment(popup => popup.pay);
        game.Run(3f);
        Assert.Single(store.OpenReceipts);

        game.ComeBackAt($"{back:O}");
        game.GoOn(() => store.OpenReceipts.Count == 0 && game.Shop.IsIdle);
        game.Run(5f);
        Assert.True(game.Player.GetSteps() > steps);
        game.AssertEqualBooks();
    }

    private void OpenStore()
    {
        game.AnswerNews();
        game.Open();
        game.Shop.OnPurchaseEnded += (_, end) => ends.Add(end);
    }
}
