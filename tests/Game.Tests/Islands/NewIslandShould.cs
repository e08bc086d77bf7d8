using System.Net;
using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tests.Backend;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Islands;

/// <summary>What players see between an island's last building and the first bridges of the next island.</summary>
public sealed class NewIslandShould
{
    private const int MOST_POPUPS = 3;

    /// <summary>With less energy, a higher bet could open on the new island, and be announced in a further popup.</summary>
    private const int ENERGY_FOR_ALL_BETS = 5000;
    private const float SECONDS_OF_QUIET = 4f;
    private const long PLENTY = 10_000_000_000;

    [Theory]
    [InlineData(4)]
    [InlineData(5)]
    [InlineData(6)]
    [InlineData(7)]
    [InlineData(8)]
    [InlineData(9)]
    [InlineData(10)]
    [InlineData(12)]
    [InlineData(14)]
    public void OpenFewPopups(int level)
    {
        using var game = new PlayedBoard(
            player => (player.Level, player.Balances["CN"], player.Balances["ST"]) = (level - 1, PLENTY, ENERGY_FOR_ALL_BETS),
            device => device.SetInt("HasSeenAutoPlayPopup", level > 4 ? 1 : 0),
            addFeatures: [typeof(KnownEvents)], at: "2026-02-04T19:00:00Z", content: new() { ["title-data"] = "{}" });
        game.CloseNews();

        List<string> seen = GoToNextIsland(game);

        Assert.True(seen.Count is > 1 and <= MOST_POPUPS, $"Expected at most {MOST_POPUPS} popups, but there were: {string.Join(", ", seen)}");
    }

    /// <summary>
    /// Whoever buys coins can finish the first island within a few bridges. The raids that the tutorial still has for them would bring no corn, which
    /// the next level's event promises for each.
    /// </summary>
    [Fact]
    public void HaveNoMoreRaidsOfTheTutorial()
    {
        using var game = new PlayedBoard(
            player =>
            {
                (player.Level, player.Balances["CN"]) = (1, PLENTY);
                player.Write("validated_tutorial", new { IsActive = true, Index = 2 });
            }, events: []);
        game.CloseNews();
        Assert.True(game.Player.IsInValidatedTutorial);

        GoToNextIsland(game);
        Assert.Equal((2, false), (game.Player.Level, game.Player.IsInValidatedTutorial));
        game.Build();
        game.AssertEqualBooks();
    }

    /// <summary>Content chooses by two settings whether players stay on the new island until its popups have closed.</summary>
    [Theory]
    [InlineData(false, false, 0)]
    [InlineData(true, false, 1)]
    [InlineData(false, true, 1)]
    public void LetPopupsOpenOnTheIslandWhereTheSettingsWaitForThem(bool waits, bool stays, int times)
    {
        using var game = new PlayedBoard(
            player => (player.Level, player.Balances["CN"]) = (3, PLENTY), events: [], content: new()
            {
                ["title-data"] = $$"""
                    { "json": {
                      "island_rush_configuration": { "use_new_flow": {{(waits ? "true" : "false")}} },
                      "island_construction": { "stay_on_island_scene_after_complete": {{(stays ? "true" : "false")}} }
                    } }
                    """
            });
        game.CloseNews();
        int unlocked = 0, completed = 0;
        game.Managers.Islands.OnNewIslandUnlocked += () => unlocked++;
        game.Managers.Islands.OnIslandFlowCompleted += () => completed++;
        GoToNextIsland(game, until: () => completed > 0);
        Assert.Equal((times, 1), (unlocked, completed));
    }

    /// <summary>The island rush opens at level 5. The bank holds the prize before, but the player doesn't see its coins yet.</summary>
    [Fact]
    public void BringAPrizeOfTheIslandRushWithTheFirstBridge()
    {
        using var game = new PlayedBoard(
            player => (player.Level, player.Balances["CN"]) = (5, PLENTY),
            device => device.SetInt("HasSeenAutoPlayPopup", 0), at: "2026-02-04T19:00:00Z",
            content: new() { ["title-data"] = "{}" }, events: []);
        game.AnswerNews();
        int last = Length.Of(brief: 7, full: 10);
        for (int level = 6; level <= last; level++)
        {
            GoToNextIsland(game);
            Assert.True(game.Router.topPanel.coins.Value < game.Player.GetCoins(), "The prize's coins should be counted only after its popup.");
            bool wasPaid = false;
            game.Router.popUps.OnPopupOpens += id => wasPaid |= id == "islandRushRewardsV2";
            game.Build();
            game.AnswerNews();
            Assert.True(wasPaid, $"Island {level} should bring a prize of the island rush.");
        }

        Assert.All(game.Events.Where(sent => sent["event"] is "Island_rush_reward_granted" or "Island_rush_reward_popup_opened"), sent =>
            Assert.Contains(sent.Keys, key => key == "gift" || key.StartsWith("reward_", StringComparison.Ordinal)));
        game.AssertEqualBooks();
    }

    /// <summary>The player goes back to the old board by its tab. The bank, which the next island would have read, lacks the prize there.</summary>
    /// <param name="failing">A call over which the server fails until the player is back on the old board.</param>
    [Theory]
    [InlineData(null)]
    [InlineData("/v2/rpc/UpdateLevel")]
    public void BringAPrizeOfTheIslandRushOnTheOldBoardToo(string? failing)
    {
        var network = new FaultyNetwork();
        using var game = new PlayedBoard(
            player => (player.Level, player.Balances["CN"]) = (5, PLENTY), at: "2026-02-04T19:00:00Z", events: [], wrapTransport: network.Wrap);
        game.AnswerNews();
        game.ExpectsErrors = failing != null;
        network.Answer = request =>
            request.RequestUri!.AbsolutePath == failing ? FaultyNetwork.Reply(HttpStatusCode.InternalServerError) : null;
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!);
        game.Run(2f);
        game.Click(game.Router.islandPage.buildAllButton.button);
        game.RunUntil(() => game.Router.islandPage.continueBtn.SceneObject.IsActiveInScene && game.Router.popUps.HasEventsInStack(), 120f);
        game.AnswerNews();
        game.Run(2f);
        bool wasPaid = false;
        game.Router.popUps.OnPopupOpens += id => wasPaid |= id == "islandRushRewardsV2";

        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!);
        game.AnswerNews();
        if (failing != null)
            game.Run(40f);
        network.Answer = _ => null;
        if (failing != null)
            game.Run(60f);
        game.Build();
        game.AnswerNews();
        game.Run(3f);

        Assert.True(wasPaid);
        game.AssertEqualBooks();
    }

    /// <summary>An earlier player of this device may have seen the introduction; the bar must appear all the same.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void BringTheAutoPlayBarWithAndWithoutItsIntroduction(bool isSeen)
    {
        using var game = new PlayedBoard(
            player => (player.Level, player.Balances["CN"]) = (3, PLENTY), device => device.SetInt("HasSeenAutoPlayPopup", isSeen ? 1 : 0),
            at: "2026-02-04T19:00:00Z", content: new() { ["title-data"] = "{}" }, events: []);
        game.AnswerNews();
        Assert.False(game.Router.autoPlayBar.SceneObject.IsActiveInScene);

        Assert.Equal(!isSeen, GoToNextIsland(game).Contains("autoPlayIntroPopup"));
        game.Build();
        game.Run(2f);

        Assert.True(game.Router.autoPlayBar.SceneObject.IsActiveInScene);
        Assert.Equal("1/10", game.Router.autoPlayBar.amountCounter.text!.Text);
    }

    /// <summary>
    /// The fourth island brings nothing, so no bar leads there and nothing is announced. The fifth brings steps, and a character that isn't part
    /// of that prize.
    /// </summary>
    [Fact]
    public void BringOnlyThePrizesOfItsContent()
    {
        Dictionary<string, string> content = new()
        {
            ["title-data"] = """
                { "json": { "unlock_config": { "unlocks": [
                    { "level": 5, "unlockId": 5, "popupText": "Hello!", "characterId": "pig", "prizeBundleId": "unlock_steps_20" },
                    { "level": 7, "unlockId": 9 }
                ] } } }
                """,
        };
        using var game = new PlayedBoard(
            player => (player.Level, player.Balances["CN"]) = (3, PLENTY), events: [], at: "2026-02-04T19:00:00Z", content: content);
        game.AnswerNews();
        SceneObject bar = game.Router.Find<UnlockProgress>("unlockBar")!.SceneObject;
        Assert.False(bar.IsActive);
        Assert.DoesNotContain("unlockFeaturePopup", GoToNextIsland(game));
        Assert.True(bar.IsActive);

        Assert.Contains("unlockFeaturePopup", GoToNextIsland(game));
        Assert.False(bar.IsActive);
        Assert.True(game.Models.Characters.ById("pig")!.isOwned);
        game.AssertEqualBooks();
    }

    /// <summary>In this content the player sees the new island before its board.</summary>
    [Fact]
    public void BeShownBeforeItsBoardIfTheContentSaysSo()
    {
        Dictionary<string, string> content = new()
        {
            ["title-data"] = """
                { "json": { "island_construction": { "stay_on_island_scene_after_complete": true, "build_multiple_items": true } } }
                """,
        };
        using var game = new PlayedBoard(
            player => (player.Level, player.Balances["CN"]) = (4, PLENTY), events: [], at: "2026-02-04T19:00:00Z", content: content);
        game.AnswerNews();
        IslandPage page = game.Router.islandPage;
        GoToNextIsland(game, () => page.itemPopUp.currentSelectedItem?.Id == "island_5_item_1" && game.Router.popUps.IsQuiet);
        Assert.True(game.Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!.IsSelected());
        game.Run(2f);
        game.Click(page.itemPopUp.buyButton);
        game.RunUntil(() => page.FindIslandItem("island_5_item_1")!.IsIntact);

        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!);
        game.AnswerNews();
        game.Build();
        game.AnswerNews();
        game.AssertEqualBooks();
    }

    /// <summary>There were more islands when the player came this far.</summary>
    [Fact]
    public void HoldTreasuresBeyondTheLastOne()
    {
        using var game = new PlayedBoard(player => player.Level = 40, content: new() { ["outcomes"] = """{ "first": ["sog", "sog"] }""" });
        long coins = game.Player.GetCoins();
        game.Build();
        Assert.True(game.Player.GetCoins() > coins);
        game.AssertEqualBooks();
    }

    /// <summary>The content has fewer islands than the game, and perhaps than the player has finished with other content.</summary>
    [Theory]
    [InlineData(24)]
    [InlineData(28)]
    public void SayThatMoreAreOnTheirWayAfterTheLastOne(int level)
    {
        using var game = new PlayedBoard(player => player.Level = level, content: new() { ["islands"] = """{ "maxLevel": 24 }""" });
        game.AnswerNews();
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!);
        game.Run(2f);
        Assert.True(game.Router.islandPage.outlook.SceneObject.IsActiveInScene);
        Assert.Equal("Coming soon", game.Router.islandPage.islandNameText.Text);
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!);
        game.Run(1f);
        game.Build();
        game.AssertEqualBooks();
    }

    /// <summary>A server that is older or newer than the game has another island there, which the player has to be able to finish.</summary>
    [Theory]
    [InlineData(8, 1)]
    [InlineData(1, 8)]
    public void HaveAPlaceForEachBuildingThatIsForSale(int levelOfServer, int levelOfGame)
    {
        using var game = new PlayedBoard(player => player.Level = levelOfServer, events: []);
        List<IPlayerIslandItem> sold = game.Managers.Islands.GetPlayerIslandItemList();
        IslandPage page = game.Router.islandPage;
        page.RemoveCurrentIsland();
        game.Await(page.Render(sold, levelOfGame));
        Assert.Equal(sold.Count, page.currentIsland!.Items.Count);
    }

    /// <summary>What isn't built yet covers no ground behind it, however high it will be.</summary>
    [Fact]
    public void LetThePlayerChooseEachFreePlot()
    {
        using var game = new PlayedBoard(player => player.Level = 2, events: []);
        IslandPage page = game.Router.islandPage;
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!);
        for (int level = 1; level < game.Managers.Islands.MaxLevel; level++)
        {
            page.RemoveCurrentIsland();
            game.Await(page.Render(
                [.. game.Server.Get<IslandStores>()[level].Items.Select(item => new RaidedItem(new PlayerIslandItemRecord { id = item.Id }))], level));
            game.Run(1f);
            Assert.All(page.currentIsland!.Items, plot => Assert.True(HeadlessGame.CanClick(plot), $"island {level}, {plot.id}"));
        }
    }

    /// <summary>Finishes the island, and presses buttons until the new board is quiet or a minigame begins.</summary>
    /// <returns>The names of the popups on the way.</returns>
    internal static List<string> GoToNextIsland(PlayedBoard game, Func<bool>? until = null)
    {
        Router router = game.Router;
        int level = game.Player.Level + (game.Player.IsLevelSaved ? 1 : 0);
        List<string> seen = [];
        void See(string id)
        {
            // The message about a raised bet disappears by itself.
            if (id is not ("loading" or "updateBet") && !router.popUps.popUps.Any(popup => popup.id == id && popup.isBackgroundPopup))
                seen.Add(id);
        }

        router.popUps.OnPopupOpens += See;
        float quiet = 0f;
        game.RunUntil(() =>
        {
            if (FindNext() is { } next)
            {
                quiet = 0f;
                game.Run(0.4f);
                if (FindNext() == next && HeadlessGame.CanClick(next))
                    game.Click(next);
            }
            else if (game.Player.Level == level && router.menuTabs.GetCurrentTab()?.id == MenuTabConstants.GAME_TAB_NAME)
            {
                game.Run(0.5f);
                quiet += 0.5f;
            }
            return quiet > SECONDS_OF_QUIET || !game.IsOnBoard || until?.Invoke() == true;
        }, 300f);
        router.popUps.OnPopupOpens -= See;
        return seen;

        Component? FindNext()
        {
            if (router.popUps.FindShown() is { } popup)
                return popup.close is { SceneObject.IsActiveInScene: true } cross ? cross : popup.FindPress();

            IslandPage page = router.islandPage;
            if (router.islandsMap.SceneObject.IsActiveInScene || (game.Player.Level == level && !page.continueBtn.SceneObject.IsActiveInScene))
                return null;

            MenuTab island = router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!;
            return !island.IsSelected() ? island : new Component[] { page.continueBtn, page.buildAllButton.button, page.itemPopUp.buyButton }
                .FirstOrDefault(button => button.SceneObject.IsActiveInScene);
        }
    }
}
