using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;
using Kestrane.Tests.Shop;

namespace Kestrane.Tests.Islands;

/// <summary>In this content, buildings take time, and players can pay to finish them sooner.</summary>
public sealed class SlowBuildingsShould
{
    private const string SLOW = """{ "buildSeconds": { "1": [1800, 86400] } }""";
    private const string ONE_BY_ONE = """
        { "json": { "island": { "available_boost_from_level": 2, "island_item_boost_duration": 300, "island_item_boost_speed": 3 },
            "island_construction": { "build_multiple_items": false }, "unlock_config": { "unlockBarIsActive": false } } }
        """;

    [Fact]
    public void BeBuiltFasterForAPostcard()
    {
        using PlayedBoard game = Open(level: 2);
        Ombrix.IslandItem building = Buy(game);
        ItemPopUp panel = Select(game, building);
        Assert.StartsWith("29m 5", panel.remainingtime.Text, StringComparison.Ordinal);
        Tolvik.PlayerIslandItem record = game.Player.island!.PlayerIslandItems.Single();

        game.Click(panel.boostButton);
        PostcardPopup? card = null;
        game.RunUntil(() => (card = game.Router.popUps.FindShown<PostcardPopup>())?.thanks.SceneObject.IsActiveInScene == true);
        game.Run(0.5f);
        game.Click(card!.thanks);
        game.RunUntil(() => building.isBoosted);
        game.Run(1f);
        Assert.False(panel.boostButton.IsInteractable);
        Assert.Equal("True", game.Events.Single(sent => sent["event"] == "boost_ad_ended")["isAdRewarded"]);
        Assert.Single(game.Events, sent => sent["event"] == "item_start_boost");

        int left = record.RemainingBuildTime;
        game.Run(20f);
        Assert.InRange(left - record.RemainingBuildTime, 58, 62);
        game.RunUntil(() => !building.isBoosted, 400f);
        game.RunFrame();
        Assert.True(panel.boostButton.IsInteractable);

        // The server must know about the shorter time, too.
        left = record.RemainingBuildTime;
        game.Await(game.Player.island!.RefreshPlayerItems());
        Assert.InRange(game.Player.island.PlayerIslandItems.Single().RemainingBuildTime, left - 3, left + 3);
    }

    /// <summary>The first time was paid for on the server, and only its answer was lost. The second one doesn't get that answer.</summary>
    [Fact]
    public void BeBuiltFasterAgainWhileTheLastTimeIsOpen()
    {
        var network = new FaultyNetwork();
        using PlayedBoard game = Open(level: 2, network: network);
        Buy(game);
        Tolvik.Island island = game.Player.island!;
        network.FailOver("StartBoostIslandItem", isCarriedOut: true, canSay: false);
        Task first = island.PlayerIslandItems.Single().StartBoost();
        game.RunUntil(() => first.IsCompleted, 60f);
        Assert.True(first.IsFaulted);
        network.Mend();

        game.Await(island.RefreshPlayerItems());
        game.RunUntil(() => !island.PlayerIslandItems.Single().InBoost, 400f);
        game.Await(island.PlayerIslandItems.Single().StartBoost());
        game.Await(island.RefreshPlayerItems());
        Assert.Equal((2, true), (island.PlayerIslandItems.Single().Boosts, island.PlayerIslandItems.Single().InBoost));
    }

    /// <summary>
    /// The player sees what a building gives before buying it, and gets it when the building is finished. Shields are also shown at the
    /// top.
    /// </summary>
    [Fact]
    public void BeFinishedWhenThePlayerComesBack()
    {
        Dictionary<string, string> content = new()
        {
            ["islands"] = """{ "buildSeconds": { "1": [1800] }, "buildingRewards": { "2": [{ "SH": 1 }] } }""",
            ["title-data"] = ONE_BY_ONE,
        };
        using var game = new PlayedBoard(
            player => (player.Level, player.Balances["CN"]) = (2, 1_000_000), at: "2026-02-04T19:00:00Z", events: [], content: content);
        game.AnswerNews();
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!);
        game.Run(2f);
        IslandPage page = game.Router.islandPage;
        foreach (Ombrix.IslandItem building in page.currentIsland!.Items)
        {
            if (page.itemPopUp.currentSelectedItem != building)
                Select(game, building);
            Assert.Contains(page.itemPopUp.prizePanel.Items, prize => prize.id == "SH" && prize.prizeItem!.SceneObject.IsActive);
            game.Click(page.itemPopUp.buyButton);
            game.Run(1f);
        }

        game.Run(2f);
        game.AssertEqualBooks();
        game.ComeBackAt("2026-02-04T23:00:00Z");
        game.AnswerNews();
        NewIslandShould.GoToNextIsland(game);
        Assert.Equal(3, game.Player.Level);
        game.AssertEqualBooks();
    }

    /// <summary>The next island appears before the player has closed the postcard.</summary>
    [Fact]
    public void BeFinishedWhileThePlayerReadsAPostcard()
    {
        using var game = new PlayedBoard(player =>
        {
            player.Level = 2;
            player.Write("island", "island_2", Enumerable.Range(1, 5).ToDictionary(
                place => $"island_2_item_{place}", place => new { Start = player.Created.AddSeconds(-1_770), IsBuilt = place > 1 }));
        }, content: new() { ["islands"] = SLOW, ["title-data"] = ONE_BY_ONE });
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!);
        game.Run(2f);
        game.Click(Select(game, game.Router.islandPage.currentIsland!.Items[0]).boostButton);
        PostcardPopup? card = null;
        game.RunUntil(() => (card = game.Router.popUps.FindShown<PostcardPopup>())?.thanks.SceneObject.IsActiveInScene == true);
        game.RunUntil(() => game.Player.island!.FindItem("island_3_item_1") != null);
        game.Click(card!.thanks);
        game.RunUntil(() => game.Events.Any(sent => sent["event"] == "boost_ad_ended"));
    }

    /// <summary>This content offers one repair for a postcard, so only the first broken building shows it.</summary>
    [Fact]
    public void BeRepairedForAPostcardAsOftenAsItMayBeSeen()
    {
        using var game = new PlayedBoard(player =>
        {
            (player.Level, player.Balances["CN"]) = (2, 1_000_000);
            player.Write("island", "island_2", Enumerable.Range(1, 2).ToDictionary(
                place => $"island_2_item_{place}", _ => new { Start = DateTimeOffset.UnixEpoch, IsBuilt = true, IsBroken = true }));
        }, content: new()
        {
            ["shop/store"] = """
                [{ "id": "island_repair_promotion", "bundle_id": "postcard_repair", "is_ad": true, "is_daily": true,
                   "limits": { "availability": 5, "views_limit": 1 } }]
                """,
        });
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!);
        game.Run(2f);
        Ombrix.IslandItem[] broken = [.. game.Router.islandPage.currentIsland!.SceneObject.GetAllBelow<Ombrix.IslandItem>()
            .Where(item => item.isBroken)];
        Assert.Equal([true, false], broken.Select(item => item.isPromotionFixable));

        game.Click(Select(game, broken[0]).repairButton);
        game.Run(2f);
        Assert.Equal([false, true], broken.Select(item => item.isBroken));
        Assert.False(broken[1].isPromotionFixable);
        game.AssertEqualBooks();
    }

    [Fact]
    public void SayWhatARepairCostsWhereNoPostcardPaysForIt()
    {
        using var game = new PlayedBoard(player =>
        {
            (player.Level, player.Balances["GM"]) = (2, 10);
            player.Write("island", "island_2", new Dictionary<string, object>
            {
                ["island_2_item_1"] = new { Start = DateTimeOffset.UnixEpoch, IsBuilt = true, IsBroken = true },
            });
        }, content: new() { ["shop/store"] = """[{ "id": "island_repair_promotion", "bundle_id": "postcard_repair", "price": { "GM": 3 } }]""" });
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!);
        game.Run(2f);
        ItemPopUp panel = game.Router.islandPage.itemPopUp;
        Assert.Equal("3", panel.postcardText.Text);
        game.Click(panel.postcardButton);
        game.Run(4f);
        Assert.Equal(7, game.Player.GetGems());
        Assert.True(game.Router.islandPage.currentIsland!.Items[0].IsIntact);
        game.AssertEqualBooks();
    }

    /// <summary>The price depends on the minutes left when the player confirms.</summary>
    [Fact]
    public void BeFinishedAtOnceForGems()
    {
        using PlayedBoard game = Open(level: 2);
        long gems = game.Player.GetGems();
        Ombrix.IslandItem building = Buy(game);
        ItemPopUp panel = Select(game, building);
        Assert.Equal("30", panel.price.Text);

        game.Click(panel.finishButton);
        game.RunUntil(() => game.Router.popUps.FindShown<ConfirmationItemPopUp>() != null);
        ConfirmationItemPopUp question = game.Router.popUps.FindShown<ConfirmationItemPopUp>()!;
        game.Run(65f);
        Assert.Equal("29", question.price.Text);
        game.Click(question.finalFinishButton);
        game.RunUntil(() => building.IsIntact);
        game.Run(2f);

        Assert.Equal(gems - 29, game.Player.GetGems());
        Assert.True(game.Player.island!.PlayerIslandItems.Single().Completed);
        Assert.NotEqual(building, panel.currentSelectedItem);
        Assert.Equal(
            ["finish_now_clicked", "finish_now_confirmed", "item_finish_now"],
            game.Events.Select(sent => sent["event"]).Where(name => name.Contains("finish_now", StringComparison.Ordinal)));
        game.AssertEqualBooks();
    }

    /// <summary>
    /// The server counts the building time from half a minute later than the game, and therefore charges for one more minute.
    /// </summary>
    [Fact]
    public void CostTheSameInTheGameAndOnTheServer()
    {
        using PlayedBoard game = Open(level: 2, hasCable: true);
        game.MeetsSilence = true;
        var line = new TaskCompletionSource();
        game.Cable!.Pause = line.Task;
        Ombrix.IslandItem building = Buy(game);
        game.Run(24f);
        line.SetResult();
        Tolvik.PlayerIslandItem record = game.Player.island!.PlayerIslandItems.Single();
        game.RunUntil(() => record.RemainingBuildTime <= 1_740, 120f);

        game.Click(Select(game, building).finishButton);
        game.RunUntil(() => game.Router.popUps.FindShown<ConfirmationItemPopUp>() != null);
        game.Run(0.5f);
        game.Click(game.Router.popUps.FindShown<ConfirmationItemPopUp>()!.finalFinishButton);
        game.RunUntil(() => building.IsIntact);
        game.Run(3f);
        Assert.Equal(100 - 30, game.Player.GetGems());
        game.AssertEqualBooks();
    }

    [Fact]
    public void SayHowManyGemsAreMissing()
    {
        using PlayedBoard game = Open(level: 2, gems: 10);
        ItemPopUp panel = Select(game, Buy(game));
        game.Click(panel.finishButton);
        game.RunUntil(() => game.Router.popUps.FindShown<InsufficientFundsPopUp>() != null);
        Assert.Equal("20", game.Router.popUps.FindShown<InsufficientFundsPopUp>()!.amount.Text);
        Assert.Equal("gems", game.Events.Single(sent => sent["event"] == "view_store_redirect")["store_section"]);
    }

    /// <summary>In this content, boosts open on a later island.</summary>
    [Fact]
    public void OfferOnlyToBeFinishedWhereBoostsAreLocked()
    {
        using PlayedBoard game = Open(level: 1);
        ItemPopUp panel = Select(game, Buy(game));
        Assert.True(panel.finishButton.SceneObject.IsActiveInScene);
        Assert.False(panel.boostButton.SceneObject.IsActiveInScene);
    }

    private static PlayedBoard Open(int level, int gems = 100, bool hasCable = false, FaultyNetwork? network = null)
    {
        var game = new PlayedBoard(player =>
        {
            player.Level = level;
            player.Balances["CN"] = 1_000_000;
            player.Balances["GM"] = gems;
        }, content: new() { ["islands"] = SLOW, ["title-data"] = ONE_BY_ONE }, hasCable: hasCable,
            wrapTransport: network == null ? null : network.Wrap, expectsErrors: network != null);
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!);
        game.RunUntil(() => game.Router.islandPage.itemPopUp.currentSelectedItem != null);
        game.Run(0.5f);
        return game;
    }

    private static Ombrix.IslandItem Buy(PlayedBoard game)
    {
        ItemPopUp panel = game.Router.islandPage.itemPopUp;
        Ombrix.IslandItem building = panel.currentSelectedItem!;
        Assert.Equal("30m", panel.time.Text);
        game.Click(panel.buyButton);
        game.Run(1f);
        return building;
    }

    private static ItemPopUp Select(PlayedBoard game, Ombrix.IslandItem building)
    {
        game.Click(building.button);
        game.Run(0.5f);
        Assert.Equal(building, game.Router.islandPage.itemPopUp.currentSelectedItem);
        return game.Router.islandPage.itemPopUp;
    }
}
