using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Ui;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tests.Shop.Offers;

/// <summary>An offer can open after a purchase or at another moment, and lead to further offers or pages.</summary>
public sealed class FollowingOffersShould
{
    private const string GIVES = """
        "prize_bundle": { "virtual_currencies": { "ST": 3 } }, "backup_prize_bundle": { "virtual_currencies": { "ST": 3 } } }
        """;

    private const string CHORES = """
        { "id": "chore_1", "multi_offer_id": "chores", "section_id": 0, "is_sequential": true, "is_multi_offer": true,
          "popup_name": "luckyCratesPopup", "type": "pack",
          "has_badge": true, "badge_on_right": true, "show_timer": true, "limits": { "availability": 1 }, "price": { "GM": 0 }, "score_reward": 2,
          "missions": [{ "goal": 3, "prize_bundle": { "virtual_currencies": { "GM": 7 } },
            "backup_prize_bundle": { "virtual_currencies": { "GM": 7 } } }],
        """ + GIVES + """
        , { "id": "chore_2", "multi_offer_id": "chores", "section_id": 1, "is_sequential": true, "is_multi_offer": true,
          "popup_name": "luckyCratesPopup", "type": "pack",
          "has_badge": true, "badge_on_right": true, "show_timer": true, "limits": { "availability": 1 }, "price": { "GM": 0 }, "score_reward": 2,
        """ + GIVES;

    private const string AFTERWARDS = """
        "triggers": [{ "id": "AfterPurchasePromotionIds", "preemptivePromotionIds": ["chore_1"], "priority": 1 }],
        """;

    /// <summary>The offer that follows uses the same popup.</summary>
    [Theory]
    [InlineData("""{ "id": "more", "type": "pack", "price": { "GM": 5 }, """)]
    [InlineData("""
        { "id": "more", "multi_offer_id": "more", "is_multi_offer": true, "popup_name": "luckyCratesPopup", "type": "pack", "price": { "GM": 5 },
          "limits": { "availability": 2 },
        """)]
    public void ComeAtOnceAndLeadBackToTheOfferBeforeThem(string more)
    {
        using PlayedBoard game = Start($"[{CHORES}, {more} {AFTERWARDS} {GIVES}]");
        long gems = game.Player.GetGems();
        MultiOfferPopup chores = Open(game);
        game.Click(FindPiece(chores, "chore_1"));

        CommercialPopup other = Await(game, "more");
        Assert.Single(game.Router.popUps.OpenPopups);
        game.Pay(other is MultiOfferPopup pieces ? FindPiece(pieces, "more") : other.price!.button);
        if (other is MultiOfferPopup)
        {
            game.Run(3f);
            game.RunUntil(() => CanClick(other.close!));
            game.Click(other.close!);
        }

        Assert.Same(chores, Await(game, "chores"));
        game.RunUntil(() => !chores.uiBlocker.SceneObject.IsActive, 60f);
        game.Click(FindPiece(chores, "chore_2"));
        game.RunUntil(() => game.Router.popUps.FindShown<RewardClaimPopup>() != null, 60f);
        game.Run(1f);
        game.Click(game.Router.popUps.FindShown<RewardClaimPopup>()!.claim);
        AssertFree(game);
        Assert.Equal(gems - 5 + 7, game.Player.GetGems());
        game.AssertEqualBooks();
    }

    /// <summary>The first piece fills the bar, and the second piece has points for the bar, too.</summary>
    [Fact]
    public void PayTheEndOfTheirBarOnlyOnce()
    {
        using PlayedBoard game = Start($"[{CHORES.Replace("\"goal\": 3", "\"goal\": 2", StringComparison.Ordinal)}]");
        long gems = game.Player.GetGems();
        MultiOfferPopup chores = Open(game);
        game.Click(FindPiece(chores, "chore_1"));
        game.RunUntil(() => game.Router.popUps.FindShown<RewardClaimPopup>() != null, 60f);
        game.Run(1f);
        game.Click(game.Router.popUps.FindShown<RewardClaimPopup>()!.claim);

        Assert.Same(chores, Await(game, "chores"));
        game.RunUntil(() => !chores.uiBlocker.SceneObject.IsActive, 60f);
        game.Click(FindPiece(chores, "chore_2"));
        AssertFree(game);
        Assert.Equal(gems + 7, game.Player.GetGems());
        game.AssertEqualBooks();
    }

    /// <summary>Both offers use the same kind of popup.</summary>
    [Fact]
    public void LeaveAnOfferAloneThatThePlayerReads()
    {
        using PlayedBoard game = Start($$"""
            [{ "id": "first", "type": "pack", "price": { "GM": 3 }, "triggers": [{ "id": "MenuClosed" }], {{GIVES}},
             { "id": "second", "type": "pack", "price": { "GM": 8 }, "triggers": [{ "id": "TradingPopupClosed" }], {{GIVES}}]
            """);
        Teller teller = game.Managers.Features.Get<Teller>();
        Task[] moments = [teller.Tell(EventType.MenuClosed), teller.Tell(EventType.TradingPopupClosed)];
        CommercialPopup first = Await(game, "first");
        game.Run(3f);
        Assert.Equal(("first", "3"), (first.iapItemId, first.price!.price.Text));
        game.Click(first.close!);
        game.Click(Await(game, "second").close!);
        game.RunUntil(() => Array.TrueForAll(moments, moment => moment.IsCompleted));
        AssertFree(game);
    }

    [Fact]
    public void ComeOneAfterTheOtherAlsoWhenTheirMomentComesTwice()
    {
        using PlayedBoard game = Start($$"""
            [{ "id": "first", "type": "pack", "price": { "GM": 3 }, "can_display_with_others": true, "triggers": [{ "id": "MenuClosed" }], {{GIVES}},
             { "id": "second", "type": "pack", "price": { "GM": 8 }, "can_display_with_others": true, "triggers": [{ "id": "MenuClosed" }], {{GIVES}}]
            """);
        Teller teller = game.Managers.Features.Get<Teller>();
        Task[] moments = [teller.Tell(EventType.MenuClosed), teller.Tell(EventType.MenuClosed)];
        game.GoOn(() => Array.TrueForAll(moments, moment => moment.IsCompleted), offer => offer.close);
        AssertFree(game);
        Assert.Equal(2, game.Events.Count(sent => sent["event"] == "offer_popup_opened"));
    }

    [Theory]
    [InlineData("heroOffer")]
    [InlineData("mes")]
    public void OpenInThePopupThatTheyName(string popup)
    {
        using PlayedBoard game = Start($$"""
            [{ "id": "named", "type": "pack", "popup_name": "{{popup}}", "price": { "GM": 3 }, "triggers": [{ "id": "MenuClosed" }], {{GIVES}}]
            """);
        game.Managers.Features.Get<Teller>().Tell(EventType.MenuClosed).Forget("Opening an offer");
        Assert.Equal(popup, Await(game, "named").id);
    }

    /// <summary>Two moments ask for the same offer.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("\"multi_offer_id\": \"same\", \"is_multi_offer\": true, \"popup_name\": \"cratesPopup\",")]
    public void BeShownOnlyOnceAtATime(string kind)
    {
        using PlayedBoard game = Start($$"""
            [{ "id": "same", "type": "pack", {{kind}} "price": { "GM": 3 },
               "triggers": [{ "id": "MenuClosed" }, { "id": "TradingPopupClosed" }], {{GIVES}}]
            """);
        Teller teller = game.Managers.Features.Get<Teller>();
        Task first = teller.Tell(EventType.MenuClosed);
        CommercialPopup offer = Await(game, "same");
        Task second = teller.Tell(EventType.TradingPopupClosed);
        game.Run(3f);
        game.Click(offer.close!);
        game.RunUntil(() => first.IsCompleted && second.IsCompleted);
        AssertFree(game);
        Assert.Single(game.Events, sent => sent["event"] == "offer_popup_opened");
    }

    /// <summary>Content says for how long an offer rests that the player has closed.</summary>
    [Theory]
    [InlineData(8, false)]
    [InlineData(0, true)]
    public void RestAsLongAsTheContentSays(int hours, bool comesAgain)
    {
        using PlayedBoard game = Start(
            $$"""[{ "id": "again", "type": "pack", "price": { "GM": 3 }, "triggers": [{ "id": "MenuClosed" }], {{GIVES}}]""",
            $$"""{ "json": { "refused_offers_rest_hours": {{hours}}, "unlock_config": { "unlockBarIsActive": false } } }""");
        Teller teller = game.Managers.Features.Get<Teller>();
        Task moment = teller.Tell(EventType.MenuClosed);
        game.Click(Await(game, "again").close!);
        game.RunUntil(() => moment.IsCompleted);
        moment = teller.Tell(EventType.MenuClosed);
        game.Run(3f);
        Assert.Equal(comesAgain, !moment.IsCompleted);
    }

    /// <summary>Content says whether an offer comes as soon as coins are missing, or only when the player tries again.</summary>
    [Theory]
    [InlineData(2, false)]
    [InlineData(0, true)]
    public void ComeWithTheFirstShortageIfTheContentSaysSo(int minutes, bool comesAtOnce)
    {
        using PlayedBoard game = Start(
            $$"""
            [{ "id": "dear", "type": "pack", "price": { "CN": 999999 }, {{GIVES}},
             { "id": "help", "type": "pack", "price": { "GM": 3 }, "triggers": [{ "id": "OutOfCoins" }], {{GIVES}}]
            """,
            $$"""{ "json": { "shortage_repeated_within_minutes": {{minutes}}, "unlock_config": { "unlockBarIsActive": false } } }""");
        game.Await(game.Managers.Features.Get<ShopManager>().Buy("dear"));
        game.RunUntil(() => game.Router.popUps.FindShown() != null);
        Assert.Equal(comesAtOnce, game.Router.popUps.FindShown() is CommercialPopup);
    }

    /// <summary>Each of these currencies has a moment of its own, whoever takes it.</summary>
    [Fact]
    public void ComeWhenTheCurrencyOfAnEventIsMissing()
    {
        (string Currency, string Moment)[] all =
        [
            ("RO", "OutOfRockets"), ("SV", "OutOfShovels"), ("DM", "OutOfDynamites"), ("TS", "OutOfSpinTokens"), ("PS", "OutOfPartnersSpinTokens"),
            ("DS", "OutOfDiceRolls"),
        ];
        using PlayedBoard game = Start($"[{string.Join(',', all.Select(each => $$"""
            { "id": "dear_{{each.Currency}}", "type": "pack", "price": { "{{each.Currency}}": 99 }, {{GIVES}},
            { "id": "help_{{each.Currency}}", "type": "pack", "price": { "GM": 3 }, "triggers": [{ "id": "{{each.Moment}}" }], {{GIVES}}
            """))}]");
        foreach ((string currency, _) in all)
        {
            game.Await(game.Managers.Features.Get<ShopManager>().Buy($"dear_{currency}"));
            game.Click(Await(game, $"help_{currency}").close!);
            AssertFree(game);
        }
    }

    /// <summary>The offer for those who have left another one comes in the same kind of popup, which is just closing.</summary>
    [Fact]
    public void ComeAfterAnOfferThatThePlayerLeaves()
    {
        using PlayedBoard game = Start($$"""
            [{ "id": "help", "type": "pack", "level": 5, "price": { "GM": 3 }, "triggers": [{ "id": "OutOfSteps" }], {{GIVES}},
             { "id": "more_help", "type": "pack", "level": 5, "price": { "GM": 1 }, "triggers": [{ "id": "OutOfStepsNoPurchase" }], {{GIVES}}]
            """);
        Task moment = game.Managers.Features.Get<Teller>().Tell(EventType.OutOfSteps);
        for (int i = 0; i < 5 && game.Router.popUps.FindShown<CommercialPopup>()?.iapItemId != "help"; i++)
        {
            game.RunUntil(() => game.Router.popUps.FindShown() != null);
            game.Run(0.5f);
            if (game.Router.popUps.FindShown<CommercialPopup>()?.iapItemId != "help")
                game.Click(game.Router.popUps.FindShown()!.FindWayOut()!);
        }

        game.Click(Await(game, "help").close!);
        game.Click(Await(game, "more_help").close!);
        game.RunUntil(() => moment.IsCompleted);
    }

    /// <summary>The next offer of a chain opens at once after one that was paid with an event's currency, also in the same kind of popup.</summary>
    [Fact]
    public void ComeWhenTheOneBeforeThemInTheirChainIsSoldOut()
    {
        string[] offers = [.. Enumerable.Range(0, 2).Select(i => $$"""
            { "id": "row_{{i}}", "multi_offer_id": "row_{{i}}", "is_multi_offer": true, "popup_name": "luckyCratesPopup", "type": "pack",
              "price": { "BS": 1 },
              "chain_id": "row", "chain_index": {{i}}, "triggers": [{ "id": "MenuClosed" }], "limits": { "availability": 1 }, {{GIVES}}
            """)];
        using PlayedBoard game = Start($"[{string.Join(',', offers)}]");
        game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances["BS"] = 5);
        game.Await(game.Player.LoadVirtualCurrencies());
        game.Managers.Features.Get<Teller>().Tell(EventType.MenuClosed).Forget("Opening an offer");
        game.Click(FindPiece((MultiOfferPopup)Await(game, "row_0"), "row_0"));
        game.Click(FindPiece((MultiOfferPopup)Await(game, "row_1"), "row_1"));
        AssertFree(game);
        game.AssertEqualBooks();
    }

    [Theory]
    [InlineData("pack")]
    [InlineData("mes")]
    public void NotWaitForOneOfAHigherLevelInTheirChain(string type)
    {
        using PlayedBoard game = Start($$"""
            [{ "id": "row_0", "type": "{{type}}", "level": 9, "price": { "GM": 1 }, "chain_id": "row", "chain_index": 0, {{GIVES}},
             { "id": "row_1", "type": "{{type}}", "price": { "GM": 1 }, "chain_id": "row", "chain_index": 1, {{GIVES}}]
            """);
        ShopManager shop = game.Managers.Features.Get<ShopManager>();
        Assert.True(shop.GetShop.IsOpen(shop.GetShop.FindShopItem("row_1")!));
        Assert.Equal(PurchaseEnd.Bought, game.Await(shop.Buy("row_1")));
    }

    /// <summary>Its time begins when it opens, and so does its task.</summary>
    [Fact]
    public void HaveABadgeAfterTheOneBeforeThemInTheirChain()
    {
        using PlayedBoard game = Start($$"""
            [{ "id": "row_0", "type": "pack", "price": { "BS": 1 }, "triggers": [{ "id": "MenuClosed" }],
               "chain_id": "row", "chain_index": 0, "limits": { "availability": 1 }, {{GIVES}},
             { "id": "row_1", "multi_offer_id": "row_1", "is_multi_offer": true, "popup_name": "luckyCratesPopup", "type": "pack", "is_task": true,
               "has_badge": true, "badge_on_right": true, "time_limited": true, "timer_seconds": 600, "chain_id": "row", "chain_index": 1,
               "limits": { "availability": 1, "task_type": "BET", "task_effort": 2, "task_desc": "Use 2 steps" }, {{GIVES}}]
            """);
        game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances["BS"] = 5);
        game.Await(game.Player.LoadVirtualCurrencies());
        game.Managers.Features.Get<Teller>().Tell(EventType.MenuClosed).Forget("Opening an offer");
        game.Click(Await(game, "row_0").price!.button);
        game.Click(Await(game, "row_1").close!);
        AssertFree(game);
        Assert.Contains(game.Router.Find<StickerContainer>("rightShopPacks")!.GetStickers(), badge => badge.SceneObject.IsActiveInScene);

        game.Build();
        game.CloseNews();
        Assert.Equal(1, game.Managers.Features.Get<ShopManager>().GetShop.GetMultiOfferItems("row_1")[0].TaskMission!.Score);
    }

    /// <summary>While popups follow one another, no tab takes presses, except for the page that the offer itself leads to.</summary>
    [Fact]
    public void WaitWhileThePlayerLooksIntoTheStore()
    {
        using PlayedBoard game = Start($$"""
            [{ "id": "look", "type": "sale", "triggers": [{ "id": "MenuClosed", "priority": 1 }], {{GIVES}},
             { "id": "later", "type": "pack", "price": { "GM": 5 }, "triggers": [{ "id": "MenuClosed", "priority": 2 }], {{GIVES}}]
            """);
        Task moment = game.Managers.Features.Get<Teller>().Tell(EventType.MenuClosed);
        game.Click(Await(game, "look").price!.button);
        MenuTab store = game.Router.menuTabs.GetTab(MenuTabConstants.STORE_TAB_NAME)!;
        game.RunUntil(store.IsSelected);
        game.Run(3f);
        Assert.Empty(game.Router.popUps.OpenPopups);

        game.Await(game.Managers.Features.Get<ShopManager>().Buy("coins_200"));
        game.Run(1f);
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!);
        Await(game, "later").Close();
        game.RunUntil(() => moment.IsCompleted);
        AssertFree(game);
    }

    /// <summary>The server counts the tasks from the same moment. An offer without a badge is first seen when it opens by itself.</summary>
    [Theory]
    [InlineData("\"has_badge\": true, \"badge_on_right\": true, \"time_limited\": true, \"timer_seconds\": 600,")]
    [InlineData("")]
    public void CountTheirTasksFromTheMomentInWhichTheyAreFirstSeen(string badge)
    {
        using PlayedBoard game = Start($$"""
            [{ "id": "work", "multi_offer_id": "work", "is_multi_offer": true, "popup_name": "luckyCratesPopup", "type": "pack", "is_task": true,
               {{badge}} "triggers": [{ "id": "MenuClosed" }],
               "limits": { "availability": 1, "task_type": "BET", "task_effort": 2, "task_desc": "Use 2 steps" }, {{GIVES}}]
            """);
        Task moment = game.Managers.Features.Get<Teller>().Tell(EventType.MenuClosed);
        Await(game, "work").Close();
        game.RunUntil(() => moment.IsCompleted);
        AssertFree(game);

        game.Build();
        game.CloseNews();
        Assert.Equal(1, game.Managers.Features.Get<ShopManager>().GetShop.GetMultiOfferItems("work")[0].TaskMission!.Score);
    }

    private static PlayedBoard Start(string store, string? settings = null)
    {
        Dictionary<string, string> content = new() { ["store"] = store };
        if (settings != null)
            content["title-data"] = settings;
        var game = new PlayedBoard(
            player => (player.Level, player.Balances["GM"]) = (5, 100), at: "2026-01-07T19:00:00Z", content: content,
            addFeatures: [typeof(Teller)]);
        game.CloseNews();
        game.RunUntil(() => !game.Managers.UiEvents.IsBlocked);
        game.Run(1f);
        return game;
    }

    private static MultiOfferPopup Open(PlayedBoard game)
    {
        game.Click(game.Router.Find<StickerContainer>("rightShopPacks")!.GetStickers()
            .Single(sticker => sticker.SceneObject.IsActiveInScene).clickButton!);
        return (MultiOfferPopup)Await(game, "chores");
    }

    private static CommercialPopup Await(PlayedBoard game, string id)
    {
        game.RunUntil(() => game.Router.popUps.FindShown<CommercialPopup>()?.iapItemId == id, 60f);
        game.Run(1f);
        return game.Router.popUps.FindShown<CommercialPopup>()!;
    }

    private static Button FindPiece(MultiOfferPopup offer, string id) =>
        offer.storeMultiOfferItems.Single(piece => piece.SceneObject.IsActive && piece.StoreItemId == id).clickButton!;

    private static bool CanClick(Button button) => HeadlessGame.CanClick(button);

    private static void AssertFree(PlayedBoard game)
    {
        game.RunUntil(() => game.Managers.Features.Get<ShopManager>().IsIdle && !game.Router.popUps.HasEventsInStack()
            && !game.Managers.UiEvents.IsBlocked, 60f);
        game.Run(2f);
        Assert.Empty(game.Router.popUps.OpenPopups);
    }
}
