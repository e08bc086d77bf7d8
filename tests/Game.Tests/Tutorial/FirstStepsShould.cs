using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Tests.Tutorial;

/// <summary>Starts from an empty folder, and plays by clicks.</summary>
public sealed class FirstStepsShould(ITestOutputHelper output)
{
    /// <summary>The coins left after the tutorial. They vary only with the distances between pillars.</summary>
    private const int LEAST_COINS = 11_000, MOST_COINS = 12_900;

    /// <summary>Hasty, slow and clumsy players all get through, and lose nothing.</summary>
    /// <param name="plan">The minutes in which regular players reach the second level and the next ones.</param>
    [Theory]
    [InlineData(2.5f, 8, 7, 13, 18)]
    [InlineData(0.1f, 10)]
    [InlineData(20f, 4)]
    public void LeadPlayersThroughTheFirstHour(float secondsToThink, double goodBridges, params int[] plan)
    {
        using var player = new Newcomer(secondsToThink, goodBridges);
        Guide guide = player.Game.Find<Guide>();
        Component? pressable = null;
        player.Router.board.OnTurnEnded.Add(() => pressable = guide.target);
        while (player.IsInTutorial)
            Tell(player, player.Act());

        // A press right after the last turn would begin another one, which the server doesn't count to the tutorial.
        Assert.Null(pressable);
        CheckEnd(player);

        List<double> reached = [];
        string done = "";
        while (done != Newcomer.OUT_OF_ENERGY && player.Played < TimeSpan.FromMinutes(Length.Of(brief: plan.Length == 0 ? 0 : 9, full: 80)))
        {
            done = player.Act();
            if (player.Game.Player.Level > reached.Count + 1 || done == Newcomer.OUT_OF_ENERGY)
            {
                reached.Add(player.Played.TotalMinutes);
                Tell(player, $"level {player.Game.Player.Level}, {player.Game.Player.GetSteps()} steps");
            }
        }

        Assert.All(reached.Zip(plan), minute => Assert.InRange(minute.First, minute.Second * 2 / 3.0, minute.Second * 4 / 3.0));
        Assert.True(reached.Count >= Math.Min(plan.Length, Length.Of(brief: 1, full: 3)),
            $"The player has only reached {reached.Count} new levels.");
    }

    /// <summary>No panel opens by itself. The hand waits at the plot.</summary>
    [Fact]
    public void LetThePlayerSelectEachBuilding()
    {
        using var player = new Newcomer(secondsToThink: 0.1f);
        ItemPopUp panel = player.Router.islandPage.itemPopUp;
        Guide guide = player.Game.Find<Guide>();
        foreach (string id in (string[])["island_1_item_1", "island_1_item_2"])
        {
            while (guide.target?.SceneObject.GetAbove<IslandItem>()?.Id != id)
                player.Act();
            player.Game.Run(5f);
            Assert.Null(panel.currentSelectedItem);
            while (panel.currentSelectedItem?.Id != id)
                player.Act();
        }
    }

    /// <summary>Until the next bridge, the advice would stand beside the button.</summary>
    [Fact]
    public void NotAskWhoeverHasLetGoToLetGo()
    {
        using var player = new Newcomer(secondsToThink: 0.1f);
        while (!player.Router.board.IsBabySteps || !HeadlessGame.CanClick(player.Router.buildButton))
            player.Act();

        bool wasAsked = false;
        player.Router.board.OnRoadOnMaxLength += () => wasAsked = IsAsked();
        player.Game.HoldKey(Keys.Space, 3f);
        player.Game.Run(0.5f);
        Assert.Equal((true, true, false), (player.Router.board.IsTurnInProgress, wasAsked, IsAsked()));

        bool IsAsked() => player.Game.Host.Scenes.FindAll<Label>().Any(label => label.Text == "Let go!");
    }

    /// <summary>Other content may begin with less energy than its lessons take, and nobody gets any more on the way.</summary>
    [Fact]
    public void EndForThoseWhoseEnergyIsUsedUp()
    {
        using var player = new Newcomer(content: new()
        {
            ["title-data"] = """{ "json": { "tutorial_new_end_values": { "start_vc": { "ST": 3 } } } }""",
        });
        while (player.IsInTutorial)
        {
            player.Act();
            Assert.True(player.Played < TimeSpan.FromMinutes(30), "The player is stuck in the tutorial.");
        }

        Assert.Equal(100, player.Game.Player.GetSteps());
        Assert.Matches(@"^\+(9[7-9]|100)$", player.Router.prizeGranter.FindGrantablePrize("ST")!.effect!.effectText.Text);
    }

    /// <summary>
    /// Other content may have higher bets and auto-play from the first level on. They begin after the tutorial, whose bridges cost 1.
    /// </summary>
    [Fact]
    public void ComeBeforeBetsAndAutoPlayOfTheFirstLevel()
    {
        using var player = new Newcomer(secondsToThink: 0.1f, goodBridges: 10, content: new()
        {
            ["title-data"] = """
                { "json": { "bet_per_level_new": { "levelStartLock": 1, "levelUnlockBets": 1, "levelGroupBets": [
                    { "startLevel": 0, "possibleBets": [{ "betNumber": 10, "stepOpens": 0, "type": 0 }] }] },
                    "gameplay_challenges": [{ "ChallengeKey": "auto_play", "Score": 0, "Goal": 10, "Time": 40, "SpeedArr": [1, 2],
                        "StartingLevel": 1, "UsePlayerPrefs": true, "OpenRewardPopup": false, "UseTime": true, "MetaData": {} }] } }
                """,
        });
        while (player.IsInTutorial)
            player.Act();
        CheckEnd(player);
        Assert.Equal(10, player.Game.Find<GameManager>().Models.Game.bet.value);
        Assert.True(player.Router.autoPlayBar.SceneObject.IsActive);
    }

    [Fact]
    public void LetThePlayerBuildAloneAfterTheLessons()
    {
        using var player = new Newcomer(goodBridges: 10);
        int helped = 0;
        player.Router.board.playerController.OnBabyStep.Add(() => helped++);
        bool isThere = false;
        player.Router.buildButton.SceneObject.GetAllBelow<MainTab>().Single().OnBabyStepEnd.Add(() => isThere = true);
        while (!isThere)
        {
            Assert.True(player.IsInTutorial);
            player.Act();
        }

        player.Game.RunFrame();
        Assert.Contains(player.Game.Host.Scenes.FindAll<Label>(), word => word.Text == "Your turn!");
        Assert.False(player.Router.board.IsTurnInProgress);
        Assert.Equal(2, helped);
    }

    /// <summary>The bar above the island is introduced once, on the first way to the board, if there is one.</summary>
    [Theory]
    [InlineData("{}", 1)]
    [InlineData("""{ "json": { "unlock_config": { "unlockBarIsActive": false } } }""", 0)]
    public void IntroduceTheGiftsOfTheNextIslands(string settings, int times)
    {
        using var player = new Newcomer(secondsToThink: 0.1f, goodBridges: 10, content: new() { ["title-data"] = settings });
        int seen = 0;
        player.Router.popUps.OnPopupOpens += id => seen += id == "tutorialUnlocksPopup" ? 1 : 0;
        while (player.IsInTutorial)
            player.Act();

        Assert.Equal(times, seen);
    }

    /// <summary>
    /// Wherever the game is closed, nothing is built or paid twice, and the tutorial doesn't start again. The first player closes
    /// the game after every step, others now and then, also during a raid. A selected plot isn't remembered.
    /// </summary>
    [Fact]
    public void GoOnWhereTheGameWasClosed()
    {
        for (int seed = 1; seed <= Length.Of(brief: 1, full: 12); seed++)
        {
            output.WriteLine($"Seed {seed}");
            var luck = new Random(seed);
            using var player = new Newcomer();
            while (player.IsInTutorial)
            {
                string done = player.Act();
                Tell(player, done);
                Assert.True(player.Played < TimeSpan.FromHours(1), "The player should have finished the tutorial within an hour.");
                if (done is "" or Newcomer.PLOT || (seed == 1 ? player.IsAsked : luck.Next(3) > 0))
                    continue;

                player.Game.Run(luck.NextSingle() * 4f);
                player.Restart();
            }

            CheckEnd(player);
        }
    }

    /// <summary>A building is paid and kept at the press, even if the game is closed right after it.</summary>
    [Fact]
    public void KeepABuildingThatWasJustBegun()
    {
        using var player = new Newcomer();
        while (!player.Game.Player.island!.PlayerIslandItems.Any())
            player.Act();

        player.Game.Run(0.1f);
        (string building, long coins) = (player.Game.Player.island.PlayerIslandItems.Single().Id, player.Game.Player.GetCoins());
        player.Restart();
        Assert.Equal(building, player.Game.Player.island!.PlayerIslandItems.Single().Id);
        Assert.Equal(coins, player.Game.Player.GetCoins());
    }

    /// <summary>Content may have buildings that take a day. New players pay for one minute of each; without gems, they don't wait at all.</summary>
    [Theory]
    [InlineData(5, 2)]
    [InlineData(0, 0)]
    public void PassBuildingsThatTakeADay(int gems, int spent)
    {
        using var player = new Newcomer(secondsToThink: 0.1f, goodBridges: 10, content: new()
        {
            ["new-player"] = """{ "tutorial": true, "balances": { "GM": 0 } }""",
            ["islands"] = """{ "buildSeconds": { "1": [86400] } }""",
            ["title-data"] = $$$"""
                { "json": { "island": { "island_item_finish_now_price": 1 }, "tutorial_new_end_values": { "start_vc": { "GM": {{{gems}}} } } } }
                """,
        });
        while (player.IsInTutorial)
        {
            Tell(player, player.Act());
            Assert.True(player.Played < TimeSpan.FromMinutes(20), "The player should have finished the tutorial within twenty minutes.");
        }

        player.Game.Run(5f);
        Assert.Equal(gems - spent, player.Game.Player.GetGems());
        Assert.Equal(player.ServerBank.OrderBy(entry => entry.Key), player.Game.Player.virtualCurrency.OrderBy(entry => entry.Key));
    }

    /// <summary>Content may choose other buildings, and leave out these and the bridges, down to the choice of the character.</summary>
    [Theory]
    [InlineData("\"island_1_item_1\"")]
    [InlineData("\"island_1_item_3\"")]
    [InlineData("")]
    public void EndSoonWithAShortScript(string buildings)
    {
        using var player = new Newcomer(secondsToThink: 0.1f, content: new()
        {
            ["new-player"] = """{ "tutorial": true }""",
            ["title-data"] = $$$"""{ "json": { "tutorial_new_end_values": { "completed_items": [{{{buildings}}}], "states": [] } } }""",
        });
        while (player.IsInTutorial)
        {
            Tell(player, player.Act());
            Assert.True(player.Played < TimeSpan.FromMinutes(2), "The player should have finished the tutorial within two minutes.");
        }

        player.Game.Run(5f);
        Assert.NotEqual("", player.Game.Player.character);
        Assert.Equal(player.ServerBank.OrderBy(entry => entry.Key), player.Game.Player.virtualCurrency.OrderBy(entry => entry.Key));
    }

    /// <summary>An invited player becomes friends with the inviter without another question.</summary>
    [Fact]
    public void EndAmongFriendsForAnInvitedPlayer()
    {
        const string ADA = "ada";
        using var player = new Newcomer(secondsToThink: 0.1f, goodBridges: 10);
        player.Server.Change(player.Game.Player.GetPlayFabId(), record =>
        {
            record.Players.Create(ADA, "Ada", record.Created);
            record.ReadOnlyData[Friends.INVITED_BY] = ADA;
        });
        player.Restart();
        while (player.IsInTutorial)
            player.Act();
        player.Game.RunUntil(() => player.Game.Player.FriendExists(ADA));
    }

    /// <summary>The guide's last words mustn't cover the menu or the other pages.</summary>
    [Fact]
    public void EndWithoutTheGuideOverTheMenu()
    {
        using var player = new Newcomer(secondsToThink: 0.1f, goodBridges: 10);
        while (player.IsInTutorial)
            player.Act();

        Assert.Equal("3", player.Game.Events.Single(sent => sent["event"] == "initial_ads_bids")["loaded_bids"]);
        Guide guide = player.Game.Find<Guide>();
        player.Game.RunUntil(() => player.Router.mainMenu.SceneObject.IsActiveInScene && guide.speaker.SceneObject.IsActive);
        player.Router.mainMenu.MenuTrigger();
        player.Game.RunUntil(() => !guide.speaker.SceneObject.IsActive && !guide.hand.SceneObject.IsActive);
    }

    /// <summary>The device has saved the coins that the next building cost then.</summary>
    [Fact]
    public void GoOnAfterAnUpdateThatRaisesPrices()
    {
        using var player = new Newcomer(secondsToThink: 0.1f, goodBridges: 10);
        while (player.Game.Host.Preferences.GetText("tutorial_progress") == "")
            player.Act();
        string saved = player.Game.Host.Preferences.GetText("tutorial_progress"), before = saved.Replace("\"CN\":8100", "\"CN\":7300");
        Assert.NotEqual(saved, before);
        player.Game.Host.Preferences.SetText("tutorial_progress", before);
        player.Restart();
        while (player.IsInTutorial)
        {
            player.Act();
            Assert.True(player.Played < TimeSpan.FromMinutes(30), "The player is stuck in the tutorial.");
        }

        CheckEnd(player);
    }

    private static void CheckEnd(Newcomer player)
    {
        player.Game.Run(5f);
        Dictionary<string, long> bank = player.Game.Player.virtualCurrency;
        Assert.Equal(player.ServerBank.OrderBy(entry => entry.Key), bank.OrderBy(entry => entry.Key));
        Assert.InRange(bank["CN"], LEAST_COINS, MOST_COINS);
        Assert.Equal((100, 2, 2), (bank["ST"], bank["XP"], bank["SH"]));
        Assert.Equal(2, player.Game.Player.island!.CompletedItems.Count());
    }

    private void Tell(Newcomer player, string done)
    {
        if (done != "")
            output.WriteLine($"{player.Played:hh\\:mm\\:ss} {done}");
    }
}
