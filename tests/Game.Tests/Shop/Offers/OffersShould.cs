using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;
using Kestrane.Tests.Ui;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tests.Shop.Offers;

public sealed class OffersShould
{
    private const string PURCHASE = "/v2/rpc/PurchaseWithVC";

    private readonly FaultyNetwork network = new();
    private readonly List<PurchaseEnd> ends = [];

    /// <summary>
    /// Tries each kind of offer with every failure on the way to the purchase. In the end the player has the goods, and has paid once.
    /// </summary>
    [Theory]
    [InlineData("merchants_choice", "GM", 45)]
    [InlineData("coins_help", "GM", 22)]
    [InlineData("airmail", "GM", 6)]
    [InlineData("leftovers", "GM", 8)]
    [InlineData("crate_1", "GM", 0)]
    [InlineData("star_exchange_1", "BS", 30)]
    public void BeDeliveredOnceWhateverGoesWrong(string id, string currency, long price)
    {
        using var game = new PlayedStore(
            player => (player.Level, player.Balances["GM"], player.Balances["BS"], player.Balances["CN"]) = (6, 100, 50, 100_000),
            network, at: "2026-01-07T19:00:00Z");
        game.CloseNews();
        game.ExpectsErrors = true;
        game.Shop.OnPurchaseEnded += (_, end) => ends.Add(end);

        network.RefusedPath = PURCHASE;
        Buy(game, id);
        network.RefusedPath = null;
        Assert.Equal(PurchaseEnd.Refused, ends[^1]);

        if (price > 0)
        {
            game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances[currency] = 0);
            Buy(game, id);
            Assert.Equal(PurchaseEnd.TooPoor, ends[^1]);
            game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances[currency] = 100);
            game.Player.AddVirtualCurrency(new Dictionary<string, long> { [currency] = 100 });
            game.Router.topPanel.gems.SetValue(game.Player.GetGems(), 0);
        }

        int hits = 0;
        network.LosesAnswer = request => request.RequestUri!.AbsolutePath == PURCHASE && Interlocked.Increment(ref hits) == 1;
        Buy(game, id);
        Assert.Equal(PurchaseEnd.Bought, ends[^1]);
        Assert.Single(ends, end => end == PurchaseEnd.Bought);

        // A pack may contain a card twice, which returns a few stars.
        if (price > 0)
            Assert.InRange(game.Player.GetCurrency(currency), 100 - price, currency == "BS" ? 99 : 100 - price);
    }

    [Theory]
    [InlineData("airmail")]
    [InlineData("leftovers")]
    public void SayThatAPurchaseHasFailed(string id)
    {
        using var game = new PlayedStore(player => (player.Level, player.Balances["GM"]) = (6, 100), network, at: "2026-01-07T19:00:00Z");
        game.CloseNews();
        game.ExpectsErrors = true;
        Button button = game.OpenOffer(id);
        network.RefusedPath = PURCHASE;
        game.Click(button);
        game.Run(0.5f);
        if (game.Router.popUps.FindShown<ConfirmationItemPopUp>() is { } question)
            game.Click(question.finalFinishButton);
        game.RunUntil(() => game.Host.Scenes.FindAll<Label>().Any(
            label => label.SceneObject.IsActiveInScene && label.Text == "That didn't work. Please try again!"));
    }

    /// <summary>A note says that it may still come. Who is told that it failed would buy it elsewhere, and then get both.</summary>
    [Fact]
    public void NotCallWhatIsOnItsWayAFailure()
    {
        using var game = new PlayedStore(player => (player.Level, player.Balances["GM"]) = (6, 100), network, at: "2026-01-07T19:00:00Z");
        game.CloseNews();
        game.ExpectsErrors = true;
        Button button = game.OpenOffer("bargain");
        int failures = 0;
        game.Router.popUps.FindShown<CommercialPopup>()!.OnPurchaseFailed.Add(() => failures++);

        network.FailOver("PurchaseWithVC", isCarriedOut: false, canSay: false);
        game.Click(button);
        game.Run(0.5f);
        if (game.Router.popUps.FindShown<ConfirmationItemPopUp>() is { } question)
            game.Click(question.finalFinishButton);
        game.RunUntil(() => game.Router.popUps.OpenPopups.Any(popup => popup is { id: OnItsWayLayout.ID, SceneObject.IsActiveInScene: true }), 120f);
        game.RunUntil(() => game.Shop.IsIdle);
        game.Run(1f);
        Assert.Equal(0, failures);
    }

    /// <summary>The server hands on what only the game reads, so it can't find such a mistake.</summary>
    [Fact]
    public void BeSoldBesideOneThatCannotBeRead()
    {
        using var game = new PlayedBoard(player => player.Level = 5, at: "2026-01-07T19:00:00Z", expectsErrors: true, content: new()
        {
            ["offers/store"] = """
                [{ "id": "odd", "type": "pack", "limits": { "availability": 1 }, "price": { "GM": 5 },
                   "images": { "id": "badge", "image_address": "cake" }, "prize_bundle": { "virtual_currencies": { "ST": 9 } } }]
                """,
        });
        Assert.Contains(game.Errors, error =>
            error.Contains("can't be read", StringComparison.Ordinal) && error.Contains("\"odd\"", StringComparison.Ordinal));
        Assert.NotNull(game.Managers.Features.Get<ShopManager>().GetShop.FindShopItem("merchants_choice"));
    }

    /// <summary>Their badges stand above the build button. One that lay on it would keep the player from building.</summary>
    [Fact]
    public void LeaveTheBuildButtonFreeHoweverManyThereAre()
    {
        string offers = string.Join(',', Enumerable.Range(0, 9).Select(number => $$"""
            { "id": "row_{{number}}", "type": "pack", "has_badge": true, "badge_on_right": true, "limits": { "availability": 1 },
              "price": { "GM": 5 }, "prize_bundle": { "virtual_currencies": { "ST": 9 } } }
            """));
        using var game = new PlayedBoard(
            player => player.Level = 11, at: "2026-01-07T19:00:00Z", content: new() { ["offers/store"] = $"[{offers}]" });
        game.CloseNews();
        Assert.True(game.Router.Find<StickerContainer>("rightShopPacks")!.GetStickers().Count >= 9);
        Assert.True(HeadlessGame.CanClick(game.Router.buildButton));
    }

    /// <summary>While the player has no album, cards are replaced.</summary>
    [Theory]
    [InlineData("steps_50", "coins_200")]
    [InlineData("pack_1", "steps_50")]
    public void BringTheGoodsThatTheyName(string item, string backup)
    {
        using var game = new PlayedBoard(
            player => (player.Level, player.Balances["GM"]) = (5, 100), at: "2026-01-07T19:00:00Z",
            content: new() { ["store"] = $$"""
                [{ "id": "named", "type": "pack", "price": { "GM": 5 }, "bundle_id": "{{item}}", "backup_bundle_id": "{{backup}}" }]
                """ });
        game.CloseNews();
        game.RunUntil(() => !game.Managers.UiEvents.IsBlocked);
        long steps = game.Player.GetSteps();
        Assert.Equal(PurchaseEnd.Bought, game.Await(game.Managers.Features.Get<ShopManager>().Buy("named")));
        game.Run(3f);
        Assert.True(game.Player.GetSteps() > steps);
        game.AssertEqualBooks();
    }

    /// <summary>The offer names a dearer item, whose price is shown struck through.</summary>
    [Theory]
    [InlineData(false, "45")]
    [InlineData(true, "$4.99")]
    public void ShowTheUsualPriceStruckThrough(bool takesMoney, string usual)
    {
        using var game = new PlayedStore(player => player.Level = 6, at: "2026-01-07T19:00:00Z");
        if (takesMoney)
            game.TakeMoney("2026-01-08T19:00:00Z");
        game.CloseNews();
        game.OpenOffer("bargain");
        Label old = game.Router.popUps.FindShown<CommercialPopup>()!.price!.oldPrice;
        Assert.Equal((usual, true), (old.Text, old.SceneObject.IsActiveInScene));
    }

    /// <summary>Also where nothing has to be paid any more. Badges of several offers stand below each other.</summary>
    [Fact]
    public void ShowWhatAGiftUsuallyCosts()
    {
        using var game = new PlayedBoard(player => player.Level = 5, at: "2026-01-07T22:00:00Z", content: new()
        {
            ["store"] = """
                [{ "id": "usual", "type": "pack", "has_badge": true, "badge_on_right": true, "price": { "GM": 12 },
                   "prize_bundle": { "virtual_currencies": { "ST": 9 } }, "backup_prize_bundle": { "virtual_currencies": { "ST": 9 } } },
                 { "id": "gift", "type": "pack", "has_badge": true, "badge_on_right": true, "price": { "GM": 0 },
                   "limits": { "availability": 1, "item_id_before_discount": "usual" },
                   "prize_bundle": { "virtual_currencies": { "ST": 9 } }, "backup_prize_bundle": { "virtual_currencies": { "ST": 9 } } }]
                """,
        });
        game.CloseNews();
        Sticker[] badges = [.. game.Router.Find<StickerContainer>("rightShopPacks")!.GetStickers().Where(badge => badge.SceneObject.IsActiveInScene)];
        Assert.Equal(2, badges.Length);
        Assert.True(Vector3.Distance(badges[0].Transform.Position, badges[1].Transform.Position) > badges[0].Rect.Size.Y * 0.9f);

        ShopItem gift = game.Managers.Features.Get<ShopManager>().GetShop.FindShopItem("gift")!;
        PriceButton price = ((CommercialPopup)game.Await(game.Managers.Features.Get<OffersManager>().Render(gift))!).price!;
        Assert.Equal(("Free", "12", true), (price.price.Text, price.oldPrice.Text, price.currency.SceneObject.IsActive));
    }

    /// <summary>The game read the remaining times when the player came to the board, and they have become shorter since.</summary>
    [Fact]
    public void ShowTheirRemainingTimeAfterALongTimeOnTheBoard()
    {
        using var game = new PlayedBoard(player => player.Level = 5, at: "2026-01-07T22:00:00Z", content: new()
        {
            ["store"] = """
                [{ "id": "evening", "type": "pack", "is_daily": true, "show_timer": true, "price": { "GM": 5 },
                   "prize_bundle": { "virtual_currencies": { "ST": 9 } }, "backup_prize_bundle": { "virtual_currencies": { "ST": 9 } } }]
                """,
        });
        game.CloseNews();
        game.Run(1800f);
        var popup = (CommercialPopup)game.Await(game.Managers.Features.Get<OffersManager>().Render(
            game.Managers.Features.Get<ShopManager>().GetShop.FindShopItem("evening")!))!;
        TimeSpan untilTomorrow = TimeSpan.FromDays(1) - game.Host.Clock.Provider.GetUtcNow().TimeOfDay;
        Assert.InRange(popup.popupTimer!.GetTimer() - untilTomorrow.TotalSeconds, -2, 2);
    }

    /// <summary>The stock of three has shrunk to half, and the player has bought two.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(2, false)]
    public void StayAwayWhenTheirStockIsGone(int bought, bool comes)
    {
        using var game = new PlayedBoard(player => (player.Level, player.Balances["GM"]) = (5, 100), at: "2026-01-07T19:00:00Z", content: new()
        {
            ["store"] = """
                [{ "id": "leftovers", "offer_type": "limited_offer", "type": "pack", "price": { "GM": 8 }, "limits": { "availability": 3 },
                   "start_time": "2026-01-05T00:00:00Z", "end_time": "2026-01-08T00:00:00Z", "availability_reduction_rates": [100, 50],
                   "triggers": [{ "id": "GameEntered", "properties": {}, "priority": 1 }],
                   "prize_bundle": { "virtual_currencies": { "ST": 11 } }, "backup_prize_bundle": { "virtual_currencies": { "ST": 11 } } }]
                """,
        });
        game.CloseNews();
        for (int i = 0; i < bought; i++)
            game.Await(game.Managers.Features.Get<ShopManager>().Buy("leftovers"));
        Assert.Equal(comes, game.Managers.Features.Get<TriggeredOffers>().Find(EventType.GameEntered, null).Exists(item => item.ID == "leftovers"));
    }

    [Fact]
    public void FloatOverTheBoardWhileThePlayerGoesOn()
    {
        using var game = new PlayedStore(
            player => (player.Level, player.Balances["GM"], player.Balances["CN"]) = (5, 100, 0), at: "2026-01-07T19:00:00Z");
        game.Open();
        for (int i = 0; i < 2; i++)
        {
            game.Press("exchange");
            game.CloseNews();
        }

        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!);
        game.RunUntil(() => !game.Managers.UiEvents.IsBlocked);
        game.Run(2f);
        FloatingOffer balloon = game.Find<FloatingOffer>();
        Assert.True(balloon.SceneObject.IsActiveInScene);

        // What comes when the board is quiet doesn't wait for the balloon.
        game.Managers.Features.Get<DeepLinkRouter>().Route(new LinkAddress("reward", "good-morning"));
        game.RunUntil(() => game.Router.popUps.FindShown<RewardClaimPopup>() != null, 10f);
        game.GoOn(() => game.Router.IsQuiet);
        Assert.True(balloon.SceneObject.IsActiveInScene);

        game.StartBuilding();
        game.Run(0.5f);
        Assert.False(balloon.canvasGroup!.IsInteractable);
        game.RunToEndOfTurn();
        game.CloseNews();
        game.RunUntil(() => balloon.canvasGroup!.IsInteractable);
        game.Click(balloon.buy!);
        game.Run(1f);
        ConfirmationItemPopUp question = game.Router.popUps.OpenPopups.OfType<ConfirmationItemPopUp>().Single();
        Assert.Contains(question.prizes.SceneObject.GetAllBelow<Label>(), label => label.Text == "15");
        game.Click(question.finalFinishButton);
        game.RunToEnd();

        Assert.False(balloon.SceneObject.IsActive);
        Assert.Equal(99, game.Player.GetGems());
        game.AssertEqualBooks();
    }

    /// <summary>A player who can't pay needs a close button to go on.</summary>
    [Theory]
    [InlineData("\"GM\": 5", 0)]
    [InlineData("\"CN\": 5000", 0)]
    [InlineData("\"GM\": 5", 50)]
    public void LetThePlayerCloseThemWithoutBuying(string price, long gems)
    {
        using var game = new PlayedBoard(
            player => (player.Level, player.Balances["GM"], player.Balances["CN"]) = (5, gems, 0), at: "2026-01-07T19:00:00Z", content: new()
            {
                ["store"] = $$"""
                    [{ "id": "now", "type": "pack", "hide_close_button": true, "price": { {{price}} },
                       "prize_bundle": { "virtual_currencies": { "ST": 9 } }, "backup_prize_bundle": { "virtual_currencies": { "ST": 9 } } }]
                    """,
            });
        game.CloseNews();
        game.RunUntil(() => !game.Managers.UiEvents.IsBlocked);
        CommercialPopup popup = (CommercialPopup)game.Await(game.Managers.Features.Get<OffersManager>().Render(
            game.Managers.Features.Get<ShopManager>().GetShop.FindShopItem("now")!))!;
        game.Await(game.Router.popUps.Open(popup));
        game.Run(2f);
        Assert.False(popup.close!.SceneObject.IsActive);
        game.Click(popup.buy!);
        game.Run(1f);
        if (game.Router.popUps.FindShown<ConfirmationItemPopUp>() is { } question)
            game.Click(question.closeFinishNowButton);

        game.RunUntil(() =>
        {
            if (game.Router.popUps.FindShown() is { close: { SceneObject.IsActive: true } cross } && HeadlessGame.CanClick(cross))
                game.Click(cross);
            return game.Router.popUps.IsQuiet && !game.Managers.UiEvents.IsBlocked;
        });
    }

    [Fact]
    public void LeadToAnotherMomentWhenThePlayerLeavesThem()
    {
        using var game = new PlayedStore(player => (player.Level, player.Balances["CN"]) = (5, 0), at: "2026-01-07T19:00:00Z");
        List<EventType> moments = [];
        game.Managers.Triggers.OnActivation += moments.Add;

        game.Open();
        for (int i = 0; i < 2; i++)
        {
            game.Press("exchange");
            game.CloseNews();
        }

        Assert.Equal([EventType.OutOfCoins, EventType.OutOfCoins, EventType.OutOfCoinsNoPurchase], moments.Take(3));
    }

    /// <summary>
    /// The first time, the game only says that coins are missing. An offer that the player has refused isn't shown on the next occasion
    /// either.
    /// </summary>
    [Fact]
    public void RestAfterARefusal()
    {
        using var game = new PlayedStore(
            player => (player.Level, player.Balances["GM"], player.Balances["CN"]) = (6, 100, 0), at: "2026-01-07T10:00:00Z");
        game.Open();
        Assert.Equal([false, true, false], [IsOffered(), IsOffered(), IsOffered()]);
        game.ComeBackAt("2026-01-07T19:00:00Z");
        game.Open();
        Assert.Equal([false, true], [IsOffered(), IsOffered()]);

        bool IsOffered()
        {
            game.Press("exchange");
            game.RunUntil(() => game.Router.popUps.FindShown() != null);
            game.Run(0.5f);
            PopUp shown = game.Router.popUps.FindShown()!;
            game.Click(shown.close!);
            game.Run(3f);
            Assert.Null(game.Router.popUps.FindShown());
            return shown is CommercialPopup { iapItemId: "coins_help" };
        }
    }

    /// <summary>A picture can have several variants, of which an offer names one. An event gives its currency a picture for all prices.</summary>
    [Fact]
    public void ShowThePicturesThatContentHasChosen()
    {
        using var game = new PlayedBoard(player => player.Level = 13, at: "2026-01-10T11:30:00Z", events: ["MesA"], content: new()
        {
            ["market/event"] = """{ "art": { "images": [{ "id": "currency_sprite", "image_address": "cake" }] } }""",
            ["store"] = """
                [{ "id": "dressed", "type": "pack", "price": { "MA": 3 }, "show_counter": true, "variants": { "merchant": 2 },
                   "images": [{ "id": "merchant", "image_address": "pig",
                     "variants": [{ "variant": 1, "image_address": "cat" }, { "variant": 2, "image_address": "frog" }] }],
                   "prize_bundle": { "virtual_currencies": { "ST": 9 } }, "backup_prize_bundle": { "virtual_currencies": { "ST": 9 } } }]
                """,
        });
        game.AnswerNews();
        var popup = (CommercialPopup)game.Await(game.Managers.Features.Get<OffersManager>().Render(
            game.Managers.Features.Get<ShopManager>().GetShop.FindShopItem("dressed")!))!;
        game.Run(0.5f);
        Picture?[] shown = [.. popup.SceneObject.GetAllBelow<Image>().Select(image => image.Picture)];
        Assert.Contains(game.Host.Assets.GetPicture("frog"), shown);
        Assert.Equal(2, shown.Count(picture => picture == game.Host.Assets.GetPicture("cake")));
        Assert.Equal(game.Host.Assets.GetPicture("cake"), popup.price!.currency.Picture);
    }

    /// <summary>The pictures of items inside an offer are fetched too, so that the offer opens without waiting.</summary>
    [Fact]
    public void HaveTheirPicturesFetchedAhead()
    {
        // At first, the server says that the pictures are missing.
        using var game = new PlayedBoard(at: "2026-01-07T10:00:00Z", expectsErrors: true, content: new()
        {
            ["catalog"] = """
                { "items": [
                  { "id": "box", "class": "Currency", "name": "Gift", "tags": ["gems"], "contains": ["gift_1"] },
                  { "id": "gift_1", "class": "Gift", "name": "Gift",
                    "data": { "Id": "Gift", "ItemId": "gift_1_content", "image_url": "harvest/basket" } }
                ] }
                """,
            ["store"] = """
                [{ "id": "hamper", "type": "pack", "price": { "GM": 13 }, "images": [{ "id": "goods", "image_address": "harvest/cart" }],
                  "prize_bundle": { "bundle_id": "box" }, "backup_prize_bundle": { "bundle_id": "box" } }]
                """,
        });
        game.ExpectsErrors = false;
        game.Server.AddPicture("harvest/cart.png", PictureHost.Draw(40));
        game.Server.AddPicture("harvest/basket.png", PictureHost.Draw(50));
        game.Server.Kill();
        game.ComeBackAt("2026-01-07T19:00:00Z");

        DirectoryInfo fetched = Directory.CreateDirectory(Path.Combine(game.Host.App.DataFolder, "content"));
        game.RunUntil(() => fetched.GetFiles().Length == 2);
    }

    private static void Buy(PlayedStore game, string id)
    {
        // After a refusal by the server the shop is loaded again.
        game.RunUntil(() => game.Shop.GetShop.FindShopItem(id) != null);
        Button button = game.OpenOffer(id);
        game.Run(1f);
        game.Click(button);
        game.Run(0.5f);
        if (game.Router.popUps.OpenPopups.OfType<ConfirmationItemPopUp>().FirstOrDefault() is { } question)
            game.Click(question.finalFinishButton);
        game.Run(0.5f);
        game.RunToEnd();
        game.AssertEqualBooks();
    }
}
