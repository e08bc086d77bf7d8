using System.Globalization;
using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tests.Backend;

namespace Kestrane.Tests.Turn;

public sealed class TurnShould
{
    [Theory]
    [InlineData(0f, "3")]
    [InlineData(0.16f, "2")]
    [InlineData(-0.6f, "1")]
    [InlineData(-1.5f, "0")]
    [InlineData(1.3f, "0")]
    public void CostAndPayTheSameOnBothSides(float excess, string score)
    {
        using var game = new PlayedBoard();
        long coins = game.Player.GetCoins(), steps = game.Player.GetSteps();

        game.Build(excess);

        IReadOnlyDictionary<string, string> step = game.Events.Last(sent => sent["event"] == "step");
        Assert.Equal(score, step["score"]);
        Assert.Equal(steps - 1, game.Player.GetSteps());
        Assert.Equal(long.Parse(step["step_CN"]) + long.Parse(step.GetValueOrDefault("reward_CN", "0")), game.Player.GetCoins() - coins);
        game.AssertEqualBooks();
    }

    /// <summary>Gems and shields grow with the level in this content, and some coins grow otherwise than usual.</summary>
    [Fact]
    public void BringTreasuresThatGrowAsTheContentSays()
    {
        using var game = new PlayedBoard(player => player.Level = 6, at: "2026-02-04T19:00:00Z", events: [], content: new()
        {
            ["outcomes"] = """{ "first": ["gems", "sog", "shield"] }""",
            ["title-data"] = """
                { "json": { "unlock_config": { "unlockBarIsActive": false }, "collectable_multiplier": {
                    "gems": { "GM": { "1": 2, "5": 7 } }, "sog": { "CN": { "1": 1000 } }, "shield": { "SH": { "1": 5 } }
                } } }
                """,
        });
        game.AnswerNews();
        (long gems, long coins) = (game.Player.GetGems(), game.Player.GetCoins());
        for (int treasure = 0; treasure < 3; treasure++)
        {
            game.Build();
            game.AnswerNews();
            game.AssertEqualBooks();
        }

        Assert.Equal((gems + 7, 3), (game.Player.GetGems(), game.Player.GetShields()));
        Assert.True(game.Player.GetCoins() - coins > 3_000);
    }

    [Fact]
    public void BePlayedWithTheSpaceBar()
    {
        using var game = new PlayedBoard();
        long steps = game.Player.GetSteps();
        game.HoldKey(Keys.Space, 0.5f);
        game.RunToEndOfTurn();
        Assert.Equal(steps - 1, game.Player.GetSteps());

        // A popup over the build button blocks the button's key, too.
        game.Router.popUps.Open("settingsPopup").Forget("Opening a popup");
        game.Run(1f);
        game.HoldKey(Keys.Space, 0.5f);
        game.Run(1f);
        Assert.Equal(steps - 1, game.Player.GetSteps());
    }

    [Fact]
    public void ReportItsTreasureOnceAndAllowItToBeRevoked()
    {
        using var game = new PlayedBoard(content: new() { ["outcomes"] = """{ "first": ["pog"] }""" });
        Tolvik.Collectable treasure = game.Models.Collectables.ById("pog")!;
        int told = 0;
        treasure.OnGranted += _ => told++;
        game.Build();
        Assert.Equal(1, told);
        game.Await(treasure.Revoke(game.Managers.Features.Get<Tarnhold.EventFrame>().Client));
    }

    /// <summary>The server lets only a few pillars of a pack be skipped, whose turns it doesn't know of.</summary>
    [Fact]
    public void CountWhatTheServerCountsAfterSeveralLostReports()
    {
        var network = new FaultyNetwork();
        using var game = new PlayedBoard(
            wrapTransport: network.Wrap, content: new() { ["outcomes"] = """{ "first": ["sog", "mog", "pog", "sog", "mog", "pog"] }""" });
        game.ExpectsErrors = true;

        for (int turn = 1; turn <= 6; turn++)
        {
            network.RefusedPath = turn % 3 == 0 ? null : "/v2/rpc/ProcessTurn";
            game.Build();
            game.AssertEqualBooks();
        }
    }

    /// <summary>The game reads its balances during the turn, as the island's page does after a failed call.</summary>
    [Theory]
    [InlineData(0f)]
    [InlineData(0.5f)]
    [InlineData(1f)]
    [InlineData(1.5f)]
    public void CountOnceWhenTheBankIsReadMeanwhile(float secondsAfterRelease)
    {
        using var game = new PlayedBoard(content: new() { ["outcomes"] = """{ "first": ["pog"] }""" });

        game.StartBuilding();
        game.Run(secondsAfterRelease);
        game.Await(game.Player.LoadVirtualCurrencies());
        game.RunToEndOfTurn();

        game.AssertEqualBooks();
    }

    [Theory]
    [InlineData(1.3f, "passed")]
    [InlineData(-0.85f, "nearly")]
    [InlineData(-2f, "")]
    public void ReportHowABridgeHasMissedInEachDirection(float excess, string expected)
    {
        using var game = new PlayedBoard();
        Assert.Equal(expected, Miss());

        // The path continues either to the right or upwards.
        float start = game.Board.playerController.Transform.Position.Z;
        while (FindTarget().Transform.Position.Z == start)
            game.Build();

        Assert.Equal(expected, Miss());

        PillarScript FindTarget() =>
            game.Host.Scenes.FindAll<PillarScript>().MaxBy(pillar => pillar.Transform.Position.X + pillar.Transform.Position.Z)!;

        string Miss()
        {
            string told = "";
            game.Board.OnPassed.Add(() => told = "passed");
            game.Board.OnNearlyReached.Add(() => told = "nearly");
            game.Build(excess);
            return told;
        }
    }

    [Fact]
    public void BePaidInTheFirstLessonsOnlyWhenTheBridgeHolds()
    {
        using var game = new PlayedBoard();
        game.Board.SetBabyStep(true);
        game.Click(game.Router.buildButton);
        game.RunToEndOfTurn();
        Assert.Equal(100, game.Player.GetSteps());

        game.Press(game.Router.buildButton);
        game.Run(2f);
        game.Release();
        game.RunToEndOfTurn();
        Assert.Equal(99, game.Player.GetSteps());
        Assert.Equal(["-1", "3"], game.Events.Where(sent => sent["event"] == "step").Select(sent => sent["score"]));
        game.AssertEqualBooks();
    }

    /// <summary>A reel that is hidden while it spins still ends, and so does the turn.</summary>
    [Fact]
    public void EndAlsoWhenItsReelWasHidden()
    {
        using var game = new PlayedBoard();
        game.StartBuilding();
        Slot? reel = null;
        game.RunUntil(() => (reel = game.Host.Scenes.FindAll<Slot>().FirstOrDefault(slot => slot.IsSpinning)) != null);
        reel!.Hide();
        game.Run(2f);
        reel!.Show();
        game.RunToEndOfTurn();
    }

    /// <summary>The content has an unreadable greeting, a character without a model, and a level without a coin value.</summary>
    [Fact]
    public void BePlayableWhateverSettingsAreWrong()
    {
        using var game = new PlayedBoard(player => player.Level = 4, changeContent: (_, text) => text
            .Replace("\"delay0\": 0.2", "\"delay0\": \"soon\"")
            .Replace("Characters/Fox", "Characters/Unicorn").Replace("\"4\": 150", "\"44\": 9000"));
        long coins = game.Player.GetCoins();
        game.Build();
        Assert.True(game.Player.GetCoins() > coins);
        Assert.NotEmpty(game.Board.SceneObject.GetAllBelow<Character>());
        game.AssertEqualBooks();
    }

    [Fact]
    public void BeginWhenTheButtonIsAlreadyHeld()
    {
        using var game = new PlayedBoard();
        game.StartBuilding();
        game.Run(1.5f);
        game.Press(game.Router.buildButton);
        game.Run(0.2f);
        Assert.Equal(99, game.Player.GetSteps());

        game.RunToEndOfTurn();
        game.Run(1f);
        Assert.True(game.Board.IsTurnInProgress);
        game.Release();
        game.RunToEndOfTurn();
        Assert.Equal(2, game.Events.Count(sent => sent["event"] == "step"));

        // The button is released too early for the press to count.
        game.StartBuilding();
        game.Run(1.5f);
        game.Click(game.Router.buildButton);
        game.RunToEndOfTurn();
        game.Run(1f);
        Assert.False(game.Board.IsTurnInProgress);

        // Something lies on the button before the turn can begin.
        game.StartBuilding();
        game.Run(1.5f);
        game.Press(game.Router.buildButton);
        game.Router.buildButton.Transform.Parent!.Button().Fill();
        game.RunToEndOfTurn();
        game.Run(1f);
        Assert.False(game.Board.IsTurnInProgress);
    }

    /// <summary>During the turn the build button is grey.</summary>
    [Fact]
    public void LeadToTheTabThatWasPressedMeanwhile()
    {
        using var game = new PlayedBoard();
        Image face = game.Router.buildButton.SceneObject.GetAllBelow<Image>().First();
        MenuTab island = game.Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!;
        game.StartBuilding();
        game.Run(1.5f);
        game.Click(island);
        game.Run(0.2f);
        Assert.Equal((false, Color.LightGray), (island.IsSelected(), face.Color));

        game.RunToEndOfTurn();
        game.RunUntil(island.IsSelected, 3f);
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!);
        game.Run(1f);
        Assert.Equal(Color.White, face.Color);
    }

    /// <summary>The connection is lost while the reel spins, or while the character is about to fall.</summary>
    [Theory]
    [InlineData(0f)]
    [InlineData(-1.5f)]
    public void GoOnAfterALostConnection(float excess)
    {
        using var game = new PlayedBoard();
        game.ExpectsErrors = true;
        game.StartBuilding(excess);
        game.Server.Stop();
        game.RunUntil(() => game.Sees<ConnectionLostPopup>(), 60f);
        Assert.True(game.Board.IsTurnInProgress);

        game.Server.Start();
        game.Run(0.5f);
        game.Click(game.Find<ConnectionLostPopup>().retry);
        game.RunToEndOfTurn();
        game.AssertEqualBooks();
    }

    [Fact]
    public void GiveTheBetBackWhenTheServerNeverHeardOfIt()
    {
        var network = new FaultyNetwork();
        using var game = new PlayedBoard(wrapTransport: network.Wrap);
        game.ExpectsErrors = true;
        network.RefusedPath = "/v2/rpc/ProcessTurn";

        game.Build();
        Assert.Equal(100, game.Player.GetSteps());
        game.Build(excess: -1.5f);
        Assert.Equal(100, game.Player.GetSteps());
        game.AssertEqualBooks();
    }

    /// <summary>The balances were to be read because they had changed, so the game has to retry after the failure.</summary>
    [Fact]
    public void TakeOverABankThatCouldNotBeRead()
    {
        var network = new FaultyNetwork();
        using var game = new PlayedBoard(wrapTransport: network.Wrap) { ExpectsErrors = true };
        game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances.Add("GM", 5));
        network.RefusedPath = "/v2/rpc/GetPlayerVirtualCurrency";
        game.Player.LoadVirtualCurrencies().Forget("Reading the bank");
        game.Run(50f);

        network.RefusedPath = null;
        game.Run(25f);
        game.AssertEqualBooks();
    }

    /// <summary>The game has shown new steps that the server refused to grant, so it asks again.</summary>
    [Fact]
    public void SettleEnergyThatTheServerHasRefused()
    {
        var network = new FaultyNetwork();
        using var game = new PlayedBoard(wrapTransport: network.Wrap, steps: 50);
        game.ExpectsErrors = true;
        network.RefusedPath = "/v2/rpc/GrantRegeneratedEnergy";
        game.Run(601f);
        Assert.Equal(55, game.Player.GetSteps());

        network.RefusedPath = null;
        game.Build();
        game.Run(1f);
        Assert.Equal(54, game.Player.GetSteps());
        game.AssertEqualBooks();
    }

    /// <summary>The player may build no bridge for a long time, so the retry must not depend on one.</summary>
    [Fact]
    public void SettleEnergyThatWasRefusedWithoutAnotherTurn()
    {
        var network = new FaultyNetwork();
        using var game = new PlayedBoard(wrapTransport: network.Wrap, steps: 95);
        game.ExpectsErrors = true;
        network.RefusedPath = "/v2/rpc/GrantRegeneratedEnergy";
        game.Run(601f);
        network.RefusedPath = null;
        game.Run(25f);

        Assert.Equal(100, game.Player.GetSteps());
        game.AssertEqualBooks();
    }

    /// <summary>The server may be newer than the game, and its list of outcomes goes on after the unknown ones.</summary>
    [Fact]
    public void RevealNothingInPlaceOfOutcomesThatTheGameDoesNotKnow()
    {
        using var game = new PlayedBoard(content: new()
        {
            ["catalog"] = """{ "items": [{ "id": "novelty", "class": "Novelty", "name": "Novelty" }] }""",
            ["outcomes"] = """{ "first": ["sog", "novelty", "novelty", "novelty", "novelty", "pog"], "usual": { "novelty": 0 } }""",
        });
        game.ExpectsErrors = true;

        // While the game asks for more outcomes, one pillar stays empty.
        for (int i = 0; i < 7; i++)
            game.Build();

        Assert.Equal("Pack Of Gold", game.Events.Last(sent => sent["event"] == "step")["result"]);
        game.AssertEqualBooks();
    }

    /// <summary>The server may withdraw an outcome that it has announced.</summary>
    [Fact]
    public void RevealTheUsualOutcomeInPlaceOfOneThatWasTakenBack()
    {
        using var game = new PlayedBoard();
        game.Managers.Buckets.SetOverrides([game.Board.TargetCollectableId, "something else"]);
        game.Build();
        game.Build();
        Assert.Equal(["", "Pile Of Gold"], game.Events.Where(sent => sent["event"] == "step").Select(step => step["result"]));
    }

    /// <summary>However long a turn takes, game and server count the same time for new energy.</summary>
    [Theory]
    [InlineData(100, 25)]
    [InlineData(100, 590)]
    [InlineData(100, 3600)]
    [InlineData(98, 610)]
    [InlineData(40, 3600)]
    public void BringEnergyBackForTheTimeOfALongTurn(int steps, int seconds)
    {
        using var game = new PlayedBoard(steps: steps);
        game.Run(2f);
        game.StartBuilding(excess: 1.3f);
        game.Leave(seconds);
        game.RunToEndOfTurn();
        game.Run(1f);

        long expected = Math.Min(steps - 1 + (seconds / 600 * 5), 100);
        Assert.Equal(expected, game.Player.GetSteps());
        game.AssertEqualBooks();

        game.Run(600f);
        Assert.Equal(Math.Min(expected + 5, 100), game.Player.GetSteps());
        game.AssertEqualBooks();
    }

    [Fact]
    public void SayWhenEnergyComesBack()
    {
        using var game = new PlayedBoard(steps: 1);
        game.Build(excess: -1.5f);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [KeepPlayingOffer { SceneObject.IsActive: true }]);
        game.Run(0.5f);
        PopUp popup = game.Router.popUps.OpenPopups[0];
        Assert.StartsWith("More in 09:5", popup.timeText!.Text);

        // The popup closes by itself when there is energy again.
        game.RunUntil(() => !popup.SceneObject.IsActive, 601f);
        Assert.Equal(5, game.Player.GetSteps());
        game.Run(1f);
        game.RunUntil(() => !game.Managers.UiEvents.IsBlocked);
        game.Build();
        game.AssertEqualBooks();
    }

    /// <summary>The last energy completes a mission, which brings new energy.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void SayWhenEnergyComesBackOnlyIfTheTurnBringsNone(bool isAutoPlay)
    {
        const string START = "2026-01-06T12:30:00Z";
        using var game = new PlayedBoard(
            player => player.Level = 7,
            preferences =>
            {
                preferences.SetInt("auto_playScore", 10);
                preferences.SetText(
                    "auto_playDate", DateTimeOffset.Parse(START, CultureInfo.InvariantCulture).Ticks.ToString(CultureInfo.InvariantCulture));
            },
            steps: 1, at: START, events: ["Gae"], content: new()
            {
                ["outcomes"] = """{ "first": ["gae_collectable_large"] }""",
                ["gae/event"] = """{ "GaeBase": { "missions": [{ "goal": 10, "prize_bundle": { "virtual_currencies": { "ST": 30 } } }] } }"""
            });
        List<string> opened = [];
        game.Router.popUps.OnTriggerPopup += (popup, _) => opened.Add(popup.id);
        if (isAutoPlay)
        {
            game.Click(game.Router.autoPlayBar);
            game.RunUntil(() => game.Board.IsTurnInProgress);
        }
        else
            game.StartBuilding();

        game.RunToEndOfTurn();
        game.Run(1f);
        Assert.Empty(opened);
        Assert.Equal(isAutoPlay, game.Managers.AutoPlay.IsAutoPlayActive);
        game.RunToEndOfTurn();
        game.AssertEqualBooks();
    }
}
