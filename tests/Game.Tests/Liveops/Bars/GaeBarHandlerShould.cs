using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Liveops;

public class GaeBarHandlerShould
{
    [Fact]
    public void FillFromStopToStopAndGiveThePrizesThere()
    {
        using var game = new PlayedBar();
        (long steps, long gems) = (game.Player.GetSteps(), game.Player.virtualCurrency["GM"]);

        game.Grant(game.Bar.GrantGae(renewBar: true, 12));
        Assert.Equal(
            ["milestone 5", "end of 10 after 5", "new 20 with 2", "filled", "2 prizes"], game.Happened);
        Assert.Equal((steps + 2, gems + 3, 2, 12), (game.Player.GetSteps(), game.Player.virtualCurrency["GM"], game.Model.Score, game.Model.Total));
        game.Run(1f);
        Assert.Equal("2/20", game.View.amountCounter.text!.Text);

        // Two grants at once: the second waits for the first, and then reaches the end of the repeating mission.
        Task first = game.Bar.GrantGae(renewBar: true, 17), second = game.Bar.GrantGae(renewBar: true, 22);
        game.Run(1.5f);
        Assert.Equal(19, game.Model.Score);
        game.Grant(Task.WhenAll(first, second));
        Assert.Equal((1, 51), (game.Model.Score, game.Model.Total));

        // Points beyond the mission's end are counted, but not shown.
        game.Happened.Clear();
        game.Grant(game.Bar.GrantGae(renewBar: false, 25, showGaeEffect: false, showPrizesPopup: false));
        Assert.Equal(["end of 20 after 19", "filled", "1 prizes"], game.Happened);
        Assert.Equal((0, 76), (game.Model.Score, game.Model.Total));
    }

    /// <summary>The server has paid already, but the player can't go on until the bar is full, so that must not take long.</summary>
    [Fact]
    public void NotKeepThePlayerWaitingHoweverManyStopsArePassed()
    {
        using var game = new PlayedBar();
        long coins = game.Player.GetCoins();
        Task grant = game.Bar.GrantGae(renewBar: true, 10 + (20 * 60) + 7);
        game.RunUntil(() => game.Claim != null, seconds: 20f);
        game.Grant(grant);

        Assert.Equal((coins + (60 * 700), 7, 61), (game.Player.GetCoins(), game.Model.Score, game.Model.Mission));
        Assert.Equal("7/20", game.View.amountCounter.text!.Text);
    }

    [Fact]
    public void AskForATapOnlyWhereAPrizeIsLarge()
    {
        using var game = new PlayedBar(lastPrize: "ST");
        Task small = game.Bar.GrantGae(renewBar: true, 10);
        game.RunUntil(() => small.IsCompleted);

        Task large = game.Bar.GrantGae(renewBar: true, 20);
        game.Run(20f);
        Assert.False(large.IsCompleted);
        game.Grant(large);

        // While auto-play runs, the player isn't watching, so nothing is shown.
        game.Router.autoPlayBar.Render(1, 1, time: 600, remainingTimeInSeconds: 600);
        game.Router.autoPlayBar.OnClick.Raise();
        Task unseen = game.Bar.GrantGae(renewBar: true, 20);
        game.RunUntil(() => unseen.IsCompleted);
    }

    /// <summary>Whatever happens to the views, the grant ends, the prizes arrive, and the bar takes the next points.</summary>
    [Theory]
    [InlineData("hidden before")]
    [InlineData("hidden while it fills")]
    [InlineData("gone while points fly")]
    [InlineData("popup closed by others")]
    [InlineData("too few prizes named")]
    [InlineData("a report fails")]
    public void GiveThePrizesWhateverHappensToTheBar(string fault)
    {
        using var game = new PlayedBar();
        long gems = game.Player.virtualCurrency["GM"];
        if (fault == "hidden before")
            game.View.Hide();
        game.ExpectsErrors = fault == "a report fails";
        if (game.ExpectsErrors)
            game.Bar.OnGaePrizeGrantStart += (_, _, _, _) => throw new InvalidOperationException("No report");

        List<CatalogItem>? named = fault == "too few prizes named" ? [] : null;
        Task grant = game.Bar.GrantGae(renewBar: true, 10, prizeItems: named);
        switch (fault)
        {
            case "hidden while it fills":
                game.RunUntil(() => game.View.amountCounter.Value > 0);
                game.View.Hide();
                break;
            case "gone while points fly":
                game.Run(0.2f);
                game.View.SceneObject.Destroy();
                break;
            case "popup closed by others":
                game.RunUntil(() => game.Claim != null);
                game.Router.popUps.CloseAllOpenPopups().Forget("Closing all");
                break;
        }

        game.Grant(grant);
        Assert.Equal(gems + 3, game.Player.virtualCurrency["GM"]);
        game.Grant(game.Bar.GrantGae(renewBar: true, 5));
        Assert.Equal((5, 1), (game.Model.Score, game.Model.Mission));
    }

    /// <summary>The event of the currency may have ended while the prize was on its way. The game must count it like the server.</summary>
    [Fact]
    public void GiveACurrencyWhoseEventHasEnded()
    {
        using var game = new PlayedBar();
        long coins = game.Player.GetCoins();
        CatalogItem paid = game.Models.Catalog.NewCatalogItemFromBundle(new PrizeBundle { virtual_currencies = new() { ["CN"] = 50, ["AT"] = 3 } });
        Assert.False(paid.IsValid());
        game.Grant(game.Bar.GrantGae(renewBar: true, 5, prizeItems: [paid]));
        Assert.Equal((coins + 50, 3), (game.Player.GetCoins(), game.Player.GetCurrency("AT")));
    }

    [Fact]
    public void GoOnAfterATurnThatFailed()
    {
        using var game = new PlayedBar();
        long steps = game.Player.GetSteps();
        Task failed = game.Bar.GrantGae(
            renewBar: true, 5, processTurnTask: Task.FromException<ProcessTurnResult>(new InvalidOperationException("No turn")));
        game.RunUntil(() => failed.IsCompleted);
        Assert.Equal("No turn", failed.Exception!.InnerException!.Message);
        Assert.Contains(game.Events, sent => sent["event"] == "ProcessTurn_exception" && sent["error"].Contains("No turn"));
        Assert.True(game.Bar.WhenIdle.IsCompleted);

        // The server hasn't paid the prize either.
        game.Grant(game.Bar.GrantGae(renewBar: true, 5));
        Assert.Equal((steps, 1), (game.Player.GetSteps(), game.Model.Mission));
    }

    /// <summary>An extra reward that arrives with a turn counts from the next turn on, as on the server.</summary>
    [Fact]
    public void GiveAnExtraRewardWithTheGrantAfterTheOneThatBroughtIt()
    {
        using var game = new PlayedBar();
        long coins = game.Player.GetCoins();
        var turn = new TaskCompletionSource<ProcessTurnResult>();
        Task grant = game.Bar.GrantGae(renewBar: true, 10, processTurnTask: turn.Task);
        game.Run(2.5f);
        Stage(missionIndex: 1);
        turn.SetResult(default);
        game.Grant(grant);
        Assert.Equal(coins, game.Player.GetCoins());
        GaeExtraRewardPanel panel = game.View.extraRewardPanel!;
        Assert.True(panel.SceneObject.IsActive);
        game.Click(panel);
        Assert.True(panel.SceneObject.GetAllBelow<Tooltip>().Single().SceneObject.IsActive);

        game.Grant(game.Bar.GrantGae(renewBar: true, 20));
        Assert.Equal(coins + 700 + 90, game.Player.GetCoins());
        game.Run(1f);
        Assert.False(panel.SceneObject.IsActive);

        void Stage(int missionIndex) => game.Model.AddExtraReward(
            new MissionExtraReward(new GaeExtraReward
            {
                prize_bundle = new PrizeBundle { virtual_currencies = new() { ["CN"] = 90 } },
                mission_index = missionIndex,
                end_time = game.Player.ServerTime.AddHours(1).ToString("yyyy-MM-ddTHH:mm:ssZ", System.Globalization.CultureInfo.InvariantCulture),
            }),
            isActive: false);
    }

    [Fact]
    public void ReportTheNextStop()
    {
        using var game = new PlayedBar();
        Mission mission = PlayedBar.Stop(20, "CN", 100, PlayedBar.Stop(5, "ST", 1), PlayedBar.Stop(12, "GM", 2));
        (int Score, int? Asked, string Expected)[] cases =
        [
            (7, null, """2: 12 after 5 for {"gm":2}"""), (13, null, """3: 20 after 12 for {"cn":100}"""),
            (7, 5, """1: 5 after  for {"st":1}"""), (7, -1, """3: 20 after 12 for {"cn":100}"""),
        ];
        foreach ((int score, int? asked, string expected) in cases)
        {
            game.Model.Score = score;
            Assert.Equal(expected, Tell(mission, asked));
        }

        Assert.Equal(""": 20 after  for {"cn":100}""", Tell(PlayedBar.Stop(20, "CN", 100), null));

        string Tell(Mission mission, int? asked)
        {
            Dictionary<string, string> data = game.Bar.BuildDataForEvent(mission, asked);
            return $"{data.GetValueOrDefault("current_milestone")}: {data["current_requirement"]} after "
                + $"{data.GetValueOrDefault("previous_milestone_requirement")} for {data["milestone_reward"]}";
        }
    }
}
