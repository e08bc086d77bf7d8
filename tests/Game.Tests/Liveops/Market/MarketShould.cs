using System.Text.RegularExpressions;
using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;

namespace Kestrane.Tests.Liveops;

/// <summary>The first market of a season opens on its fifth day, for players from level 13 on.</summary>
public sealed partial class MarketShould
{
    [Fact]
    public void SellForTokensFromPillarsAndCloseWhenEverythingIsSold()
    {
        using PlayedBoard game = Open("2026-01-10T11:30:00Z");
        MesManager market = Find(game);
        Assert.Equal(0, game.Player.GetCurrency(market.CurrencyItemId));
        game.AnswerNews();
        game.Build();
        Assert.Equal(1, game.Player.GetCurrency(market.CurrencyItemId));
        game.AssertEqualBooks();

        game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances[market.CurrencyItemId] = 95);
        game.Await(game.Player.LoadVirtualCurrencies());
        game.Run(0.5f);
        Assert.Equal(95d, FindBadge(game, market).Counter!.Value);
        game.AnswerNews();
        game.Click(FindBadge(game, market).clickButton!);
        game.RunUntil(() => FindPopup(game) != null);

        // A booster of thirty minutes must not read like thirty pieces.
        Assert.Contains(FindPopup(game)!.SceneObject.GetAllBelow<GoodsAmount>(), goods => goods.text.Text == "30m");
        for (int bought = 0; bought < 6; bought++)
        {
            game.Run(0.5f);
            MesPopup popup = FindPopup(game)!;
            game.Click(popup.Items.First(item => item.priceButton!.SceneObject.IsActiveInScene).priceButton!.button);
            game.RunUntil(() => FindPopup(game) is not { } open || open.close!.IsInteractable, 30f);
            game.AssertEqualBooks();
        }

        game.RunUntil(() => FindPopup(game) == null);
        game.Run(1f);
        Assert.False(market.IsAvailable());
        Assert.False(FindBadge(game, market).SceneObject.IsActive);
        Assert.Equal(0, game.Player.GetCurrency(market.CurrencyItemId));
        game.AssertEqualBooks();
        Assert.Equal(
            (6, 5, 1), (Count(game, "mes_reward_collected"), Count(game, "mes_new_mission_started"), Count(game, "final_reward_collected")));
        Assert.Contains("\"current\":\"95\"", game.Events.First(sent => sent["event"] == "shop_item_granted")["mes_status"]);

        game.ComeBackAt("2026-01-10T15:00:00Z");
        Assert.False(Find(game).IsAvailable());
    }

    /// <summary>
    /// Sells ordinary goods, one of them for gems, packs, parts of an offer, parts that are earned, and offers in a row. One part is bought
    /// elsewhere.
    /// </summary>
    [Fact]
    public void SellEverythingThatBelongsToIt()
    {
        const string more = """
            [
              { "id": "more_1", "type": "mes", "event": "MesA", "price": { "GM": 1 }, "limits": { "availability": 1 },
                "prize_bundle": { "virtual_currencies": { "ST": 1 } }, "backup_prize_bundle": { "virtual_currencies": { "ST": 1 } } },
              { "id": "more_2", "type": "pack", "event": "MesA", "price": { "MA": 1 },
                "chain_id": "row", "chain_index": 0, "limits": { "availability": 1 },
                "prize_bundle": { "virtual_currencies": { "GM": 1 } }, "backup_prize_bundle": { "virtual_currencies": { "GM": 1 } } },
              { "id": "more_3", "type": "pack", "event": "MesA", "price": { "MA": 1 },
                "chain_id": "row", "chain_index": 1, "limits": { "availability": 1 },
                "prize_bundle": { "virtual_currencies": { "GM": 1 } }, "backup_prize_bundle": { "virtual_currencies": { "GM": 1 } } },
              { "id": "piece_1", "type": "pack", "event": "MesA", "multi_offer_id": "pieces", "section_id": 1, "is_multi_offer": true,
                "offer_type": "multi_offer", "has_badge": true, "badge_on_right": true, "price": { "MA": 1 }, "limits": { "availability": 1 },
                "prize_bundle": { "virtual_currencies": { "GM": 1 } }, "backup_prize_bundle": { "virtual_currencies": { "GM": 1 } } },
              { "id": "piece_2", "type": "pack", "event": "MesA", "multi_offer_id": "pieces", "section_id": 2, "is_sequential": true,
                "is_multi_offer": true, "offer_type": "multi_offer", "is_task": true, "has_badge": true, "badge_on_right": true,
                "limits": { "availability": 1, "task_type": "BET", "task_effort": 1, "task_desc": "Use 1 energy" },
                "prize_bundle": { "virtual_currencies": { "GM": 1 } }, "backup_prize_bundle": { "virtual_currencies": { "GM": 1 } } }
            ]
            """;
        using var game = new PlayedBoard(
            player => player.Level = 13, at: "2026-01-10T11:30:00Z", events: ["MesA"], content: new() { ["market/store"] = more });
        MesManager market = Find(game);
        game.AnswerNews();
        game.Build();
        game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances[market.CurrencyItemId] = 99);
        game.Await(game.Player.LoadVirtualCurrencies());
        game.Run(0.5f);
        game.Click(FindBadge(game, market).clickButton!);
        game.RunUntil(() => FindPopup(game) != null);
        for (int bought = 0; bought < 11; bought++)
        {
            game.Run(0.5f);
            MesPopup popup = FindPopup(game)!;
            StoreItem next = popup.Items.First(item => item.clickButton!.SceneObject.IsActiveInScene && item.clickButton.IsInteractable);
            popup.SceneObject.GetAllBelow<ScrollView>().First().ScrollTo(next);
            game.Run(0.5f);
            game.Click(next.clickButton!);
            game.RunUntil(() => FindPopup(game) is not { } open || open.close!.IsInteractable, 30f);
            game.AssertEqualBooks();
        }

        game.RunUntil(() => !market.IsAvailable());
        Assert.Equal((11, 10), (Count(game, "mes_reward_collected"), Count(game, "mes_used")));
        Assert.Equal(
            ["1", "2"], game.Events.Where(sent => sent["event"] == "mes_reward_collected").Select(sent => sent["consecutive_mes_index"]).Distinct());

        // Other features' reports write the market's progress like its own.
        Assert.Contains("\"is_locked_progression\":\"0\"", string.Concat(game.Events.Select(sent => sent.GetValueOrDefault("mes_reward"))));
    }

    /// <summary>Players press the next price while the first item is still being handed over, and some press each twice.</summary>
    [Fact]
    public void SellWhatIsPressedDuringAPurchaseNext()
    {
        using PlayedBoard game = Open("2026-01-10T11:30:00Z");
        game.AnswerNews();
        game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances["MA"] = 95);
        game.Await(game.Player.LoadVirtualCurrencies());
        game.Run(0.5f);
        game.Click(FindBadge(game, Find(game)).clickButton!);
        game.RunUntil(() => FindPopup(game) != null);
        game.Run(0.5f);
        StoreItem[] items = [.. FindPopup(game)!.Items];
        game.Click(items[0].clickButton!);
        game.Tap();
        Assert.False(FindPopup(game)!.close!.IsInteractable);
        game.Click(items[1].clickButton!);
        game.Tap();
        game.Run(8f);

        Assert.Equal([false, false, true, true], items.Take(4).Select(item => item.priceButton!.SceneObject.IsActiveInScene));
        Assert.Equal(2, Count(game, "mes_reward_collected"));
        game.AssertEqualBooks();
    }

    /// <summary>These prizes open popups of their own, which need the market's place.</summary>
    [Fact]
    public void MakeRoomForGiftsCardsAndGames()
    {
        using var game = new PlayedBoard(player => player.Level = 13, at: "2026-01-10T11:30:00Z", events: ["MesA"], content: new()
        {
            ["market/catalog"] = """{ "items": [{ "id": "wrapped", "class": "Reward", "name": "Wrapped", "contains": ["gift_1"] }] }""",
            ["market/store"] = string.Join(',', new[] { "wrapped", "pack_1", "wheel_ticket_bundle" }.Select(bundle => $$"""
                { "id": "{{bundle}}_of_market", "type": "mes", "event": "MesA", "price": { "MA": 1 }, "limits": { "availability": 1 },
                  "prize_bundle": { "bundle_id": "{{bundle}}" }, "backup_prize_bundle": { "virtual_currencies": { "ST": 1 } } }
                """)).Insert(0, "[") + "]",
        });
        game.AnswerNews();
        game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances["MA"] = 3);
        game.Await(game.Player.LoadVirtualCurrencies());
        game.Run(0.5f);
        game.Click(FindBadge(game, Find(game)).clickButton!);
        for (int left = 3; left > 0; left--)
        {
            game.RunUntil(() => FindPopup(game) is { close.IsInteractable: true });
            game.Run(0.5f);
            StoreItem next = FindPopup(game)!.Items.First(item => item.clickButton!.SceneObject.IsActiveInScene && item.clickButton.IsInteractable);
            FindPopup(game)!.SceneObject.GetAllBelow<ScrollView>().First().ScrollTo(next);
            game.Run(0.5f);
            game.Click(next.clickButton!);
            game.RunUntil(() =>
            {
                PopUp? front = game.Router.FindFront();
                if (front is MesPopup { close.IsInteractable: true })
                    return true;

                if (front is not MesPopup && front?.FindPress() is { } press && HeadlessGame.CanClick(press))
                    game.Click(press);
                return false;
            }, 60f);
            Assert.Equal(left - 1, game.Player.GetCurrency("MA"));
            game.AssertEqualBooks();
        }
    }

    /// <summary>Tokens that weren't spent expire with the market, in the game and on the server.</summary>
    [Fact]
    public void TakeItsTokensWithItWhenItsTimeIsUp()
    {
        using PlayedBoard game = Open("2026-01-12T10:58:00Z");
        game.AnswerNews();
        game.Build();
        MesManager market = Find(game);
        Assert.Equal(1, game.Player.GetCurrency(market.CurrencyItemId));
        game.RunUntil(() => !market.IsConfigFetched, 400f);
        game.Run(3f);
        Assert.Equal((0L, 0L), (game.Player.GetCurrency(market.CurrencyItemId), game.ServerBank[market.CurrencyItemId]));
        game.AssertEqualBooks();
    }

    /// <summary>After a refusal the last of the goods is still for sale, and the tokens are back.</summary>
    [Fact]
    public void StayOpenWhenTheServerRefusesToSell()
    {
        var network = new FaultyNetwork();
        using PlayedBoard game = Open("2026-01-10T11:30:00Z", network.Wrap);
        game.ExpectsErrors = true;
        MesManager market = Find(game);
        game.AnswerNews();
        game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances[market.CurrencyItemId] = 95);
        game.Await(game.Player.LoadVirtualCurrencies());
        game.Run(0.5f);
        game.Click(FindBadge(game, market).clickButton!);
        game.RunUntil(() => FindPopup(game) != null);
        for (int tries = 0; tries < 7; tries++)
        {
            game.Run(0.5f);
            network.RefusedPath = tries == 5 ? "/v2/rpc/PurchaseWithVC" : null;
            game.Click(FindPopup(game)!.Items.First(item => item.priceButton!.SceneObject.IsActiveInScene).priceButton!.button);
            game.RunUntil(() => FindPopup(game) is not { } open || open.close!.IsInteractable, 30f);
            game.AssertEqualBooks();
            Assert.True(market.IsAvailable() || tries == 6);
        }

        game.RunUntil(() => !market.IsAvailable());
    }

    /// <summary>The server also sells something that the game doesn't see, because its event doesn't run.</summary>
    [Fact]
    public void KeepTheTokensWhenTheServerHasMoreToSell()
    {
        using var game = new PlayedBoard(player => player.Level = 13, at: "2026-01-10T11:30:00Z", events: ["MesA"], content: new()
        {
            ["market/store"] = """
                [{ "id": "later", "type": "pack", "event": "Trail", "price": { "MA": 1 }, "limits": { "availability": 1 },
                   "prize_bundle": { "virtual_currencies": { "ST": 1 } }, "backup_prize_bundle": { "virtual_currencies": { "ST": 1 } } }]
                """
        });
        MesManager market = Find(game);
        game.AnswerNews();
        game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances[market.CurrencyItemId] = 99);
        game.Await(game.Player.LoadVirtualCurrencies());
        game.Run(0.5f);
        BuyAll(game, market);
        game.Run(3f);
        Assert.True(market.IsAvailable());
        Assert.NotEqual(0, game.Player.GetCurrency(market.CurrencyItemId));
        game.AssertEqualBooks();
    }

    [Fact]
    public void OpenWhenTheStoreHasNotAnsweredAtFirst()
    {
        var network = new FaultyNetwork();
        using PlayedBoard game = Open("2026-01-09T11:58:00Z", network.Wrap);
        game.AnswerNews();
        game.ExpectsErrors = true;
        network.RefusedPath = "/v2/rpc/FetchStore";
        game.RunUntil(() => game.Managers.All<MesManager>().Any(each => each.IsAvailable()), seconds: 200f);
        game.Run(5f);
        game.AnswerNews();

        network.RefusedPath = null;
        game.Click(FindBadge(game, Find(game)).clickButton!);
        game.RunUntil(() => FindPopup(game) is { } popup && popup.Items.Any());
        Assert.Equal(1, Count(game, "mes_event_joined"));
    }

    [Fact]
    public void LetTokensFlyFromThePlayer()
    {
        using PlayedBoard game = Open("2026-01-10T11:30:00Z");
        PoolableManager tokens = game.Router.prizeGranter.FindGrantablePrize(Find(game).CurrencyItemId)!.GetParticle(isSwarm: false)!.poolManage;
        game.AnswerNews();
        game.StartBuilding();
        Poolable? token = null;
        game.RunUntil(() => (token = tokens.SceneObject.GetAllBelow<Poolable>().FirstOrDefault(each => each.SceneObject.IsActiveInScene)) != null);
        float away = Vector2.Distance(token!.Transform.WindowPoint, game.Board.playerController.Transform.WindowPoint);
        game.RunToEndOfTurn();
        Assert.InRange(away, 0f, 50f);
    }

    /// <summary>In this test the mission bar's first prize contains tokens.</summary>
    [Fact]
    public void ReportWhereItsTokensComeFrom()
    {
        using var game = new PlayedBoard(
            player => player.Level = 13, at: "2026-01-10T11:30:00Z", events: ["Gae", "MesA"],
            changeContent: (_, text) => FirstMilestone().Replace(text, """
                { "goal": 20, "prize_bundle": { "virtual_currencies": { "MA": 5 } }, "backup_prize_bundle": { "virtual_currencies": { "CN": 25 } } }
                """, 1),
            content: new() { ["outcomes"] = """{ "first": ["gae_collectable_large"] }""" });
        game.AnswerNews();
        game.Build();

        Assert.Equal(5, game.Player.GetCurrency("MA"));
        game.AssertEqualBooks();
        Assert.Contains("\"current_balance\":\"5\"", game.Events.Single(sent => sent["event"] == "reward_collected")["mes_reward"]);
        IReadOnlyDictionary<string, string> collected = game.Events.Single(sent => sent["event"] == "mes_collected");
        Assert.Equal(("5", "1"), (collected["amount"], collected["current_event_mission"]));
        Assert.Contains("\"source\":\"Gae\"", collected["source"]);
    }

    /// <summary>Two markets are open at once. Each sells its own goods, and closes when these are sold.</summary>
    [Fact]
    public void SellNothingOfAnotherMarket()
    {
        using var game = new PlayedBoard(player => player.Level = 13, at: "2026-01-10T11:30:00Z", content: new()
        {
            ["calendar"] = """
                {
                  "slots": { "stalls": { "lock": 12, "open": 13, "isOnBoard": true } },
                  "runs": [
                    { "slot": "market", "ids": ["MesA"], "days": [4], "lasts": 3 }, { "slot": "stalls", "ids": ["MesB"], "days": [4], "lasts": 3 }
                  ]
                }
                """
        });
        game.AnswerNews();
        game.Server.Change(game.Player.GetPlayFabId(), player => (player.Balances["MA"], player.Balances["MB"]) = (95, 7));
        game.Await(game.Player.LoadVirtualCurrencies());
        game.Run(0.5f);
        MesManager[] markets = [.. game.Managers.All<MesManager>().Where(market => market.IsConfigFetched)];
        BuyAll(game, markets[0]);
        game.RunUntil(() => !markets[0].IsAvailable());
        Assert.True(markets[1].IsAvailable());
        Assert.Equal(6, Count(game, "mes_reward_collected"));
        Assert.Equal((0L, 7L), (game.Player.GetCurrency("MA"), game.Player.GetCurrency("MB")));
        game.AssertEqualBooks();
    }

    private static void BuyAll(PlayedBoard game, MesManager market)
    {
        game.Click(FindBadge(game, market).clickButton!);
        game.RunUntil(() => FindPopup(game) != null);
        while (FindPopup(game)?.Items.FirstOrDefault(item => item.priceButton!.SceneObject.IsActiveInScene) is { } next)
        {
            game.Run(0.5f);
            game.Click(next.priceButton!.button);
            game.RunUntil(() => FindPopup(game) is not { } open || open.close!.IsInteractable, 30f);
            game.AssertEqualBooks();
        }
    }

    private static int Count(PlayedBoard game, string report) => game.Events.Count(sent => sent["event"] == report);

    [Fact]
    public void PutItsTokensOnReelsAndThoseOfNoOtherMarket()
    {
        using PlayedBoard game = Open("2026-01-10T11:30:00Z");
        game.AnswerNews();
        IReadOnlyCollection<string> omitted = game.Managers.Slots.Omitted;
        string[] markets = ["MesA", "MesB", "MesC", "MesD", "MesE", "MesF"];
        Assert.Equal([Find(game).LiveopsID], markets.Except(omitted));
        Assert.DoesNotContain("gae_collectable_small", omitted);
        Assert.Distinct(Treasures.All.Select(treasure => treasure.Name));
    }

    private static PlayedBoard Open(string at, Func<HttpMessageHandler, HttpMessageHandler>? wrapTransport = null) => new(
        player => (player.Level, player.Balances["ST"]) = (13, 5000), steps: 100, at: at, wrapTransport: wrapTransport, events: ["Gae", "MesA"],
        content: new() { ["outcomes"] = """
            { "first": ["mes_a_collectable", "mes_b_collectable", "mes_c_collectable",
              "mes_d_collectable", "mes_e_collectable", "mes_f_collectable"] }
            """ });

    private static MesManager Find(PlayedBoard game) => game.Managers.All<MesManager>().Single(market => market.IsConfigFetched);

    private static Sticker FindBadge(PlayedBoard game, MesManager market) => game.Router.Find<Sticker>(market.LiveopsID + "Badge")!;

    private static MesPopup? FindPopup(PlayedBoard game) => game.Router.popUps.FindShown<MesPopup>();

    [GeneratedRegex("""(?<="milestones": \[\s*)\{ "goal": \d+, "prize_bundle": \{ "virtual_currencies": \{[^}]*\} \} \}""")]
    private static partial Regex FirstMilestone();
}
