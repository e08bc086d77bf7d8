using System.Globalization;
using System.Net;
using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Account;
using Kestrane.Tests.Backend;

namespace Kestrane.Tests.Shop;

public class StoreShould
{
    private const string PURCHASE = "/v2/rpc/PurchaseWithVC";

    private readonly FaultyNetwork network = new();
    private readonly List<PurchaseEnd> ends = [];

    [Theory]
    [InlineData("daily_gems", "GM", 5)]
    [InlineData("film", "ST", 10)]
    [InlineData("steps_50", "ST", 50)]
    [InlineData("coins_200", "CN", 20_000)]
    [InlineData("exchange", "ST", 7)]
    [InlineData("box", "ST", 30)]
    public void SellWhatItShowsOnceHoweverOftenItIsPressed(string id, string currency, long amount)
    {
        using PlayedStore game = OpenStore();
        long before = game.Player.GetCurrency(currency);

        game.Press(id, times: 2);
        game.RunToEnd();

        Assert.Equal([PurchaseEnd.Bought], ends);
        Assert.Equal(before + amount, game.Player.GetCurrency(currency));
        game.AssertEqualBooks();
    }

    /// <summary>The next price is pressed while the page takes no presses. A second press on the same one only belongs to a double click.</summary>
    [Theory]
    [InlineData("daily_gems", "film", "daily_gems", "film")]
    [InlineData("daily_gems", "steps_50", "daily_gems", "steps_50")]
    [InlineData("film", "film", "film")]
    public void SellOneAfterTheOtherToHastyPlayers(string first, string next, params string[] expected)
    {
        using PlayedStore game = OpenStore();
        List<string> bought = [];
        game.Shop.OnPurchaseEnded += (item, _) => bought.Add(item.ID);
        game.Page.scrollRect.ScrollTo(game.Find(first)!);
        game.Run(0.5f);

        game.Click(game.Find(first)!.clickButton!);
        game.RunUntil(() => HeadlessGame.CanClick(game.Find(next)!.clickButton!));
        Assert.False(game.Page.canvasGroup.IsInteractable);
        game.Click(game.Find(next)!.clickButton!);
        game.Run(2f);
        if (game.Sees<ConfirmationItemPopUp>())
            game.Click(game.Find<ConfirmationItemPopUp>().finalFinishButton);
        game.RunToEnd();

        Assert.Equal(expected, bought);
        Assert.DoesNotContain(ends, end => end != PurchaseEnd.Bought);
        game.AssertEqualBooks();
    }

    /// <summary>Cards are turned over by taps anywhere. Whoever taps on means neither the price that lies there, nor the question about it.</summary>
    [Fact]
    public void SellNothingToPlayersWhoTapOnInOnePlace()
    {
        using PlayedStore game = OpenStore();
        Button price = game.Find("steps_50")!.clickButton!;
        game.Page.scrollRect.ScrollTo(price);
        game.Run(0.5f);
        ConfirmationItemPopUp question = Ask();
        question.closeFinishNowButton.Click();
        game.Run(2f);

        game.Find("daily_gems")!.clickButton!.Click();
        game.RunUntil(() => HeadlessGame.CanClick(price));
        Assert.False(game.Page.canvasGroup.IsInteractable);
        game.Tap();
        game.RunUntil(() => ends.Count == 2);
        game.Run(2f);
        Assert.False(game.Sees<ConfirmationItemPopUp>());

        Ask();
        game.PointAt(question.finalFinishButton);
        question.closeFinishNowButton.Click();
        game.Run(1f);
        price.Click();
        for (int i = 0; i < 3; i++)
        {
            game.Run(1f);
            game.Tap();
        }
        Assert.True(game.Sees<ConfirmationItemPopUp>());
        game.Click(question.finalFinishButton);
        game.RunToEnd();
        Assert.Equal([PurchaseEnd.Cancelled, PurchaseEnd.Bought, PurchaseEnd.Cancelled, PurchaseEnd.Bought], ends);

        ConfirmationItemPopUp Ask()
        {
            game.Click(price);
            game.RunUntil(game.Sees<ConfirmationItemPopUp>);
            game.Run(1f);
            return game.Find<ConfirmationItemPopUp>();
        }
    }

    /// <summary>The page doesn't scroll while it takes no presses, but players try to, and may begin on a price.</summary>
    [Fact]
    public void SellNothingForASwipeThatBeginsOnAPrice()
    {
        using PlayedStore game = OpenStore();
        game.Click(game.Find("daily_gems")!.clickButton!);
        game.RunUntil(() => HeadlessGame.CanClick(game.Find("film")!.clickButton!));
        Assert.False(game.Page.canvasGroup.IsInteractable);
        game.Drag(game.Find("film")!.clickButton!, new Vector2(0f, 300f));
        game.RunToEnd();
        Assert.Equal([PurchaseEnd.Bought], ends);
    }

    /// <summary>Each case is a failure during the purchase. Nothing may be lost, and the next press must work.</summary>
    [Theory]
    [InlineData("a no", PurchaseEnd.Cancelled)]
    [InlineData("an empty purse", PurchaseEnd.TooPoor)]
    [InlineData("a purse that is empty only on the server", PurchaseEnd.TooPoor)]
    [InlineData("a refusal", PurchaseEnd.Refused)]
    [InlineData("a garbled answer", PurchaseEnd.Bought)]
    [InlineData("a lost answer", PurchaseEnd.Bought)]
    public void GoOnAfter(string trouble, PurchaseEnd end)
    {
        using PlayedStore game = OpenStore();
        int hits = 0;
        bool HitsOnce(HttpRequestMessage request) => request.RequestUri!.AbsolutePath == PURCHASE && Interlocked.Increment(ref hits) == 1;
        switch (trouble)
        {
            case "an empty purse":
                SetGems(game, 0);
                game.Player.virtualCurrency["GM"] = 0;
                game.Router.topPanel.gems.SetValue(0, 0);
                break;
            case "a purse that is empty only on the server":
                SetGems(game, 0);
                break;
            case "a refusal":
                network.RefusedPath = PURCHASE;
                break;
            case "a garbled answer":
                network.GarblesAnswer = HitsOnce;
                break;
            case "a lost answer":
                network.LosesAnswer = HitsOnce;
                break;
        }

        game.Press("steps_50", saysYes: trouble != "a no");
        game.RunToEnd();
        Assert.Equal([end], ends);
        Assert.Equal(end == PurchaseEnd.Refused ? "That didn't work. Please try again!" : null, game.Host.Scenes.Find<Tooltip>()?.words!.Text);
        game.AssertEqualBooks();

        network.RefusedPath = null;
        game.Press("daily_gems");
        game.RunToEnd();
        Assert.Equal([end, PurchaseEnd.Bought], ends);
        game.AssertEqualBooks();
    }

    /// <summary>The store is drawn again whenever something in it changes, also while pictures from the web still load.</summary>
    [Fact]
    public void TakeAPressOnceHoweverOftenItWasDrawn()
    {
        using PlayedStore game = OpenStore();
        StoreItem item = game.Find("steps_50")!;
        Dictionary<string, object?> offer = game.Shop.UpdatePrizes([game.Shop.GetShop.FindShopItem("steps_50")!], withGift: false)[0];
        List<Dictionary<string, object?>> slow = [new() { ["id"] = "currency_sprite", ["image_url"] = "http://127.0.0.1:1/nobody.png" }];
        offer["prizes"] = new Dictionary<string, object?>
        {
            ["ST"] = new Dictionary<string, object?> { ["text"] = 50L, ["dynamicImages"] = slow },
        };
        Task[] drawings = [item.Render(offer), item.Render(offer)];
        game.RunUntil(() => Array.TrueForAll(drawings, drawing => drawing.IsCompleted));

        int presses = 0;
        item.OnClick += _ => presses++;
        item.clickButton!.Click();
        Assert.Equal(1, presses);
    }

    /// <summary>After a refusal the item is read again, and until then the shop doesn't know it.</summary>
    [Fact]
    public void TakeFurtherPressesAfterOneOnGoodsThatAreStillBeingRead()
    {
        using PlayedStore game = OpenStore();
        game.MeetsSilence = true;
        var reading = new TaskCompletionSource();
        network.WaitsFor = request => request.RequestUri!.Segments[^1] == "FetchStoreItemsByIds" ? reading.Task : Task.CompletedTask;
        network.RefusedPath = PURCHASE;
        game.Press("steps_50");
        game.RunUntil(() => ends.Count == 1);
        game.Run(1f);
        game.Press("steps_50");

        network.RefusedPath = null;
        reading.SetResult();
        game.RunToEnd();
        game.Press("steps_50");
        game.RunToEnd();
        Assert.Equal([PurchaseEnd.Refused, PurchaseEnd.Bought], ends);
        game.AssertEqualBooks();
    }

    /// <param name="purse">The price is 25 gems, which are gone when the server has sold the energy.</param>
    /// <param name="hasArrived">The server has sold the energy, and only its answers get lost.</param>
    [Theory]
    [InlineData(200, false)]
    [InlineData(200, true)]
    [InlineData(25, false)]
    [InlineData(25, true)]
    public void HandOverWhatIsOnItsWayAtTheNextPress(long purse, bool hasArrived)
    {
        using PlayedStore game = OpenStore(gems: purse);
        game.ExpectsErrors = true;
        (long gems, long steps) = (game.Player.GetGems(), game.Player.GetSteps());
        network.FailOver("PurchaseWithVC", hasArrived, canSay: false);
        game.Press("steps_50");
        game.RunUntil(() => game.Router.popUps.FindShown()?.id == OnItsWayLayout.ID, 120f);
        game.RunToEnd();

        // The balances are read again after a while, and hold the energy if it was sold.
        network.Mend();
        game.Run(30f);
        long most = 0;
        game.Player.OnStepsChanged.Add(_ => most = Math.Max(most, game.Player.GetSteps()));
        game.Press("steps_50");
        game.RunToEnd();
        Assert.Equal([PurchaseEnd.Refused, PurchaseEnd.Bought], ends);
        Assert.Equal(steps + 50, most);
        game.Run(30f);
        Assert.Equal((gems - 25, steps + 50), (game.Player.GetGems(), game.Player.GetSteps()));
        game.AssertEqualBooks();
    }

    /// <summary>The store's page stays where it was, unless the player goes on to the gems.</summary>
    /// <param name="untold">Gems of a prize that waits for the player: the counter shows 20 without them, and the price is 25.</param>
    [Theory]
    [InlineData(false, 0, MenuTabConstants.STORE_TAB_NAME)]
    [InlineData(true, 3, MenuTabConstants.GAME_TAB_NAME)]
    public void SayHowManyGemsAreMissing(bool leaves, long untold, string tab)
    {
        using PlayedStore game = OpenStore();
        game.Player.virtualCurrency["GM"] = 20 + untold;
        game.Player.Untold = new Dictionary<string, long> { ["GM"] = untold };
        game.Press("steps_50");
        float place = game.Page.scrollRect.Position.Y;

        game.RunUntil(game.Sees<InsufficientFundsPopUp>);
        game.Run(0.5f);
        InsufficientFundsPopUp popup = game.Find<InsufficientFundsPopUp>();
        Assert.Equal("5", popup.amount.Text);
        game.Click(leaves ? popup.Okbutton : popup.close!);
        game.RunUntilIdle();

        Assert.Equal((tab, place), (game.Router.menuTabs.GetCurrentTab()!.id, game.Page.scrollRect.Position.Y));
    }

    [Fact]
    public void GiveNothingForAnAdvertThatWasntWatchedToItsEnd()
    {
        using PlayedStore game = OpenStore();
        game.Watching.StaysToTheEnd = false;
        game.Press("film");
        game.RunToEnd();

        game.Watching.StaysToTheEnd = true;
        game.Press("film");
        game.RunToEnd();
        Assert.Equal([PurchaseEnd.NotWatched, PurchaseEnd.Bought], ends);
        game.AssertEqualBooks();
    }

    [Fact]
    public void ShowTheOddsOfAPack()
    {
        var pages = new WebPages();
        using var game = new PlayedStore(player => player.Level = 7, at: "2026-01-07T19:00:00Z");
        game.Config.Platform = game.Config.Platform with { Links = pages };
        game.ComeBackAt("2026-01-08T19:00:00Z");
        game.AnswerNews();
        game.Open();

        game.Click(game.Page.offer.infoButton!);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [ButtonPopUp { SceneObject.IsActiveInScene: true }]);
        game.Run(1f);
        game.Click(((ButtonPopUp)game.Router.popUps.OpenPopups[0]).button!);
        game.RunUntil(() => pages.Opened.Count > 0);
        Assert.EndsWith("/pages/cards.html", pages.Opened[0].AbsolutePath);
        WebPages.AssertExists(pages.Opened[0]);
    }

    /// <summary>A press on the coins leads past the gifts.</summary>
    [Fact]
    public void TellOfItsGiftsUntilThePlayerHasSeenThem()
    {
        using PlayedStore game = OpenStore();
        MenuTab board = game.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!;
        void Leave()
        {
            game.Click(board);
            game.Run(2f);
        }

        Leave();
        game.Shop.RenderStore(updateBadge: true);
        game.Click(game.Router.topPanel.gems);
        game.Run(2f);
        Assert.True(game.Tab.IsSelected() && game.Page.scrollRect.Position.Y < 0.5f);
        Leave();
        Assert.True(game.Tab.badge!.IsShown);

        game.Open();
        Assert.Equal(1f, game.Page.scrollRect.Position.Y, 0.01f);
        Assert.False(game.Tab.badge!.IsShown);
    }

    [Fact]
    public void HaveAGiftEachDayAndSayWhenTheNextOneComes()
    {
        using PlayedStore game = OpenStore(at: "2026-01-10T22:30:00Z");
        game.Run(60f);
        var gift = (StoreDailyItem)game.Find("daily_gems")!;
        game.Press("daily_gems");
        game.RunUntil(() => !gift.clickButton!.SceneObject.IsActive);
        TimeSpan untilTomorrow = TimeSpan.FromDays(1) - game.Host.Clock.Provider.GetUtcNow().TimeOfDay;
        TimeSpan shown = TimeSpan.Parse(gift.timer!.text!.Text["again in ".Length..], CultureInfo.InvariantCulture);
        Assert.InRange((shown - untilTomorrow).TotalSeconds, -2, 2);

        game.RunToEnd();

        // The player has seen the day's free advert, too.
        Assert.False(game.Tab.badge!.IsShown);
        game.Press("film");
        game.RunToEnd();
        game.Press("film");
        game.RunToEnd();
        Assert.False(game.Tab.badge!.IsShown);

        game.Run(5400f);
        game.RunToEnd();
        Assert.True(game.Tab.badge!.IsShown);

        // The player has seen the gift, and may leave it there.
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!);
        game.Run(2f);
        Assert.False(game.Tab.badge!.IsShown);
        game.Open();
        game.Press("daily_gems");
        game.RunToEnd();
        Assert.Equal(Enumerable.Repeat(PurchaseEnd.Bought, 4), ends);
        game.AssertEqualBooks();
    }

    [Fact]
    public void OpenAtTheCurrencyThatWasPressed()
    {
        using var game = new PlayedStore();
        game.CloseNews();
        game.RunUntil(() => !game.Managers.UiEvents.IsBlocked);
        game.Click(game.Router.topPanel.coins);
        game.Run(2f);

        Assert.True(game.Tab.IsSelected());
        Assert.True(game.Page.scrollRect.Position.Y < 1f);
        IReadOnlyDictionary<string, string> opened = Assert.Single(game.Events, sent => sent["event"] == "store_opened");
        Assert.Equal(("top_bar_clicked", "coins"), (opened["source"], opened["top_bar_clicked"]));
    }

    private static void SetGems(PlayedStore game, long amount) =>
        game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances["GM"] = amount);

    private PlayedStore OpenStore(string? at = null, long gems = 200)
    {
        var game = new PlayedStore(
            player =>
            {
                player.Balances["GM"] = gems;
                player.Balances["CN"] = 10_000;
            },
            network, at);
        game.Open();
        game.Shop.OnPurchaseEnded += (_, end) => ends.Add(end);
        return game;
    }
}
