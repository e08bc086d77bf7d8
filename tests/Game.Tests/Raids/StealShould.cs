using Kestrane.Ombrix;
using Kestrane.Rules;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tests.Raids;

public sealed class StealShould
{
    private readonly FaultyNetwork network = new();

    /// <param name="pause">Seconds between two chests: no press may be lost, however fast they come.</param>
    [Theory]
    [InlineData(1f)]
    [InlineData(0.15f)]
    public void PayTheCoinsOfTheChests(float pause)
    {
        using var game = new RaidingBoard();
        long before = game.Player.GetCoins();

        StealMiniGame steal = game.GoStealing();
        Assert.Matches(@"^Jackpot \d+,\d{3}$", steal.avatarCard.line!.Text);
        game.OpenChests(steal, pause);
        double shown = steal.score.counter.Value;
        int taken = 0;
        foreach (Slot reel in game.Router.board.SceneObject.GetAllBelow<Slot>())
            reel.OnCollect.Add(() => taken++);
        game.GoHome(steal);

        // The chest disappears from its pillar.
        Assert.Equal(1, taken);
        Assert.True(shown > 0);
        Assert.Equal(shown, game.Player.GetCoins() - before);
        game.AssertEqualBooks();
        game.Build();
        game.AssertEqualBooks();
    }

    /// <summary>The server is newer than the game, and has animals that the game lacks.</summary>
    [Fact]
    public void BePlayedWhoeverTheNeighbourIs()
    {
        using var game = new PlayedBoard(
            player => player.Level = 2, expectsErrors: true, events: [], content: new() { ["outcomes"] = """{ "first": ["Steal"] }""" },
            changeContent: (_, text) => text.Replace("\"Characters/", "\"Characters/New", StringComparison.Ordinal));
        game.StartBuilding();
        game.RunUntil(game.Sees<StealMiniGame>, 30f);
        game.Run(1.5f);
        Assert.Contains(game.Find<StealMiniGame>().stealGameItem, chest => HeadlessGame.CanClick(chest.button));
    }

    /// <summary>A booster changes the picture of steals on the reel, but reports must go on calling them by the same name.</summary>
    [Fact]
    public void KeepTheirNameInReports()
    {
        using var game = new RaidingBoard();
        game.Managers.Features.Get<SocialManager>().ActivateBooster(2);
        game.Build(excess: -1.5f);
        Assert.Equal("Steal", game.Events.Single(sent => sent["event"] == "step")["next_result"]);
    }

    /// <summary>The player may change to such a network in the middle of a steal. The server may have opened a chest already.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ContinueWithoutTheConnectionItBeganOn(bool isRefused)
    {
        using var game = new RaidingBoard(hasCable: true);
        long before = game.Player.GetCoins();
        StealMiniGame steal = game.GoStealing();
        game.RunUntil(() => HeadlessGame.CanClick(steal.stealGameItem[0].button));
        (game.Cable!.RefusesSockets, game.Cable.EndsSockets) = (isRefused, !isRefused);
        game.Cable.Cut();
        game.OpenChests(steal);
        double shown = steal.score.counter.Value;
        game.GoHome(steal);

        Assert.Equal(shown, game.Player.GetCoins() - before);
        game.AssertEqualBooks();
    }

    /// <summary>The jackpot is certain here, so a player who leaves early must get only what is in the sack.</summary>
    [Fact]
    public void PayTheSackWhenThePlayerLeaves()
    {
        using var game = new RaidingBoard(jackpotOneIn: 1);
        long before = game.Player.GetCoins();
        StealMiniGame steal = game.GoStealing();
        Assert.False(HeadlessGame.CanClick(steal.leaveButton));
        game.Click(steal.stealGameItem[0].button);
        game.Run(2f);
        game.Click(steal.leaveButton);
        game.RunUntil(() => steal.quitButton.SceneObject.IsActive, 15f);
        game.Run(1f);
        double shown = steal.score.counter.Value;
        game.Click(steal.stealGameItem[^1].button);
        game.GoHome(steal);

        Assert.True(shown > 0);
        Assert.Equal(shown, game.Player.GetCoins() - before);
        Assert.Equal("False", game.Events.Last(sent => sent["event"] == "step")["steal_is_doubled"]);
        IReadOnlyDictionary<string, string> end = game.Events.Single(sent => sent["event"] == "steal_end");
        Assert.Equal(("CashOut", "1"), (end["steal_result"], end["guess_count"]));
        game.AssertEqualBooks();
    }

    /// <summary>The game was closed before the raid began, and the server has paid for it.</summary>
    [Fact]
    public void ShowAtTheNextStartWhatTheServerHasPaid()
    {
        using var game = new RaidingBoard();
        game.Server.Change(game.Player.GetPlayFabId(), player => RaidTicket.Replace(player, new RaidTicket(OutcomeIds.STEAL, 1)));
        long before = game.Player.GetCoins();
        foreach (bool isNew in new[] { true, false })
        {
            game.ComeBackAt(game.Host.Clock.Provider.GetUtcNow().AddHours(8).ToString("O"));
            game.Run(3f);

            // The counter leaves the coins out until they fly in.
            if (isNew)
                Assert.Equal(before, (long)game.Router.topPanel.coins.Value);
            game.AnswerNews();
            game.Run(3f);
            Assert.Equal(isNew, game.Router.popUps.SceneObject.GetAllBelow<RewardClaimPopup>().Any(popup => popup.id == RaidCutOffLayout.ID));
            Assert.True(game.Player.GetCoins() > before);
            game.AssertEqualBooks();
        }
    }

    /// <summary>To a player who hesitates in a tutorial, the game points out one chest after the other.</summary>
    [Fact]
    public void PointAtTheNextChestOfAScript()
    {
        using var game = new RaidingBoard();
        StealMiniGame steal = game.GoStealing();
        game.Await(steal.RenderUI(new TutorialStealGame(
            new ScriptedSteal { turns = [.. Enumerable.Repeat(new ScriptedBox { id = "steal_empty", prize = 1 }, 5)] }, TimeProvider.System)));
        for (int chest = 0; chest < 3; chest++)
        {
            game.Run(6.5f);
            Assert.True(steal.hint.SceneObject.IsActiveInScene);
            Assert.Equal(steal.stealGameItem[chest].Transform, steal.hint.Transform.Parent);
            game.Click(steal.stealGameItem[chest].button);
            Assert.False(steal.hint.SceneObject.IsActiveInScene);
        }
    }

    /// <summary>The content may fill more boxes than there are chests on the beach.</summary>
    [Fact]
    public void EndWithTheLastChest()
    {
        using var game = new RaidingBoard(mostBoxes: 1_000, jackpotOneIn: 1_000);
        long before = game.Player.GetCoins();
        StealMiniGame steal = game.GoStealing();
        game.OpenChests(steal);
        double shown = steal.score.counter.Value;
        game.GoHome(steal);

        Assert.Equal(shown, game.Player.GetCoins() - before);
        game.AssertEqualBooks();
    }

    [Fact]
    public void ShowTheNeighbourOnThePillarOnlyDuringTheRaid()
    {
        using var game = new RaidingBoard();
        PillarScript pillar = game.Board.Target;
        Assert.False(pillar.neighbour.SceneObject.IsActive);

        StealMiniGame steal = game.GoStealing();
        game.OpenChests(steal);
        Assert.True(pillar.neighbour.SceneObject.IsActive);
        game.GoHome(steal);
        game.RunUntil(() => !pillar.neighbour.SceneObject.IsActive);
        Assert.Same(pillar, game.Board.Current);
    }

    [Fact]
    public void BeCountedAndReported()
    {
        using var game = new RaidingBoard();
        List<EventType> moments = [];
        game.Managers.Triggers.OnActivation += moments.Add;
        StealMiniGame steal = game.GoStealing();
        game.OpenChests(steal);
        game.GoHome(steal);

        Assert.Equal(1, game.Player.statistics["steal_count"]);
        Assert.Equal(1, game.Server.Look(game.Player.GetPlayFabId(), player => player.Statistics["steal_count"]));
        Assert.Equal("Steal", game.Events.Single(sent => sent["event"] == "steal_start")["table"]);

        IReadOnlyDictionary<string, string> end = game.Events.Single(sent => sent["event"] == "steal_end");
        Assert.Equal("steal", end["table"]);
        Assert.Equal(game.Events.Count(sent => sent["event"] == "steal_guess").ToString(), end["guess_count"]);
        Assert.True(double.Parse(end["duration"], System.Globalization.CultureInfo.InvariantCulture) > 0);
        Assert.Equal([EventType.StealEndGameScene, EventType.OnBackFromSocialIncludingValidatedTutorial], moments.Take(2));
    }

    [Fact]
    public void GiveTheBoardBackWhenTheServerMakesNoMatch()
    {
        network.RefusedPath = "/v2/rpc/CreateMatch";
        using var game = new RaidingBoard(wrapTransport: network.Wrap) { ExpectsErrors = true };
        long before = game.Player.GetCoins();

        game.Build();

        Assert.False(game.Sees<StealMiniGame>());
        Assert.Equal(before, game.Player.GetCoins());
        game.AssertEqualBooks();
        game.Build();
        game.AssertEqualBooks();
    }

    /// <summary>By then the server has begun the steal, and pays for it at once.</summary>
    [Fact]
    public void BePaidThoughTheGameCouldntReadItsMatch()
    {
        network.GarblesAnswer = request => request.RequestUri!.AbsolutePath == "/v2/rpc/CreateMatch";
        using var game = new RaidingBoard(wrapTransport: network.Wrap) { ExpectsErrors = true };
        long before = game.ServerBank["CN"];

        game.Build();
        game.Run(30f);

        Assert.True(game.ServerBank["CN"] > before);
        game.AssertEqualBooks();
        game.Build();
        game.AssertEqualBooks();
    }

    /// <summary>
    /// If the server refuses the turn, the steal is played anyway, but the server's missions don't count it, so the game's mustn't
    /// either.
    /// </summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void CountOnlyWhenTheServerKnowsOfItsTurn(bool isTurnRefused, int expected)
    {
        using var game = new RaidingBoard(wrapTransport: network.Wrap) { ExpectsErrors = isTurnRefused };
        int counted = 0;
        game.Managers.PlayerActions.OnPlayerAction += action => counted += action.Type == PlayerActionType.STEAL ? 1 : 0;
        network.RefusedPath = isTurnRefused ? "/v2/rpc/ProcessTurn" : null;
        StealMiniGame steal = game.GoStealing();
        network.RefusedPath = null;
        game.OpenChests(steal);
        game.GoHome(steal);

        Assert.Equal(expected, counted);
        game.AssertEqualBooks();
    }

    /// <summary>The message with the steal's end is lost, so the game reports the end with a call.</summary>
    [Fact]
    public void BePaidThoughTheServerNeverHearsOfItsEnd()
    {
        using var game = new RaidingBoard(hasCable: true) { ExpectsErrors = true };
        long before = game.Player.GetCoins();
        StealMiniGame steal = game.GoStealing();
        game.OpenChests(steal);
        double shown = steal.score.counter.Value;

        game.Cable!.EndsSockets = true;
        game.Cable.Cut();
        game.GoHome(steal);
        game.Cable.EndsSockets = false;

        Assert.Equal(shown, game.Player.GetCoins() - before);
        game.AssertEqualBooks();
    }

    /// <summary>The server pays only with the next turn, long after the game has read its balances.</summary>
    [Fact]
    public void LeaveEqualBooksWhenTheServerRefusesItsEnd()
    {
        using var game = new RaidingBoard(wrapTransport: network.Wrap, hasCable: true) { ExpectsErrors = true };
        StealMiniGame steal = game.GoStealing();
        game.OpenChests(steal);
        network.RefusedPath = "/v2/rpc/EndSteal";
        game.Cable!.EndsSockets = true;
        game.Cable.Cut();
        game.GoHome(steal);
        game.Cable.EndsSockets = false;

        // The game reads its balances within this time.
        game.Run(30f);
        long before = game.ServerBank["CN"];
        Assert.Equal(before, game.Player.GetCoins());
        game.Build();
        Assert.True(game.ServerBank["CN"] > before);
        game.AssertEqualBooks();
    }

    /// <summary>The server has counted the steal for the mission bar, and paid the prize that its points have reached.</summary>
    [Fact]
    public void LeaveEqualBarsWhenTheAnswersAtItsEndAreLost()
    {
        using var game = new RaidingBoard(hasCable: true) { ExpectsErrors = true };
        StealMiniGame steal = game.GoStealing();
        game.OpenChests(steal);
        game.Cable!.LosesAnswers = game.MeetsSilence = true;
        game.Click(steal.quitButton);
        game.Run(40f);
        game.Cable.LosesAnswers = false;
        game.Cable.Cut();
        game.RunUntil(() => !game.Board.IsTurnInProgress, 90f);
        game.MeetsSilence = false;
        game.Run(30f);
        game.AssertEqualBooks();
    }

    /// <summary>The jackpot is certain here, but a lost connection must bring no more than leaving, also after a restart.</summary>
    [Fact]
    public void PayTheSackWhenTheConnectionBreaksOnTheWayHome()
    {
        using var game = new RaidingBoard(jackpotOneIn: 1, hasCable: true) { ExpectsErrors = true };
        long before = game.Player.GetCoins();
        StealMiniGame steal = game.GoStealing();
        game.Click(steal.stealGameItem[0].button);
        game.Run(2f);
        game.Cable!.EndsSockets = true;
        game.Cable.Cut();
        game.Click(steal.leaveButton);
        game.RunUntil(() => steal.quitButton.SceneObject.IsActive, 15f);
        game.Run(1f);
        double sack = steal.score.counter.Value;
        game.Click(steal.quitButton);
        game.RunUntil(() => !game.Board.IsTurnInProgress, 90f);
        long shown = game.Player.GetCoins();
        Assert.Equal(sack, shown - before);
        game.AssertEqualBooks();

        game.Cable.EndsSockets = false;
        game.Find<GameManager>().ReloadScene();
        game.RunUntil(() => !game.IsOnBoard);
        game.RunToBoard();
        Assert.Equal(shown, game.Player.GetCoins());
        Assert.Equal(game.ServerBank["CN"], game.Player.GetCoins());
    }

    /// <summary>Some networks let calls through, but refuse a web socket, or end it soon.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void BePlayedWithoutAWebSocket(bool isRefused)
    {
        using var game = new RaidingBoard(hasCable: true);
        int counted = 0;
        game.Managers.PlayerActions.OnPlayerAction += action => counted += action.Type == PlayerActionType.STEAL ? 1 : 0;
        (game.Cable!.RefusesSockets, game.Cable.EndsSockets) = (isRefused, !isRefused);
        game.Cable.Cut();
        game.Run(1f);
        long before = game.Player.GetCoins();
        StealMiniGame steal = game.GoStealing();
        game.RunUntil(() => HeadlessGame.CanClick(steal.stealGameItem[0].button));
        game.OpenChests(steal);
        double shown = steal.score.counter.Value;
        game.GoHome(steal);

        Assert.Equal((shown, 1), (game.Player.GetCoins() - before, counted));
        Assert.False(game.Sees<ConnectionLostPopup>());
        game.AssertEqualBooks();
    }

    /// <summary>The jackpot is certain here, but closing the game must bring no more than leaving.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void PayTheSackWhenTheGameRestartsInTheMiddle(int chests)
    {
        using var game = new RaidingBoard(jackpotOneIn: 1);
        long before = game.Player.GetCoins();
        StealMiniGame steal = game.GoStealing();
        foreach (StealGameItem chest in steal.stealGameItem.Take(chests))
        {
            game.Click(chest.button);
            game.Run(2f);
        }

        double shown = steal.score.counter.Value;
        game.Find<GameManager>().ReloadScene();
        game.RunUntil(() => !game.IsOnBoard);
        game.RunToBoard();

        Assert.True(shown > 0);
        Assert.Equal(shown, game.Player.GetCoins() - before);
        Assert.Equal(game.ServerBank["CN"], game.Player.GetCoins());
    }

    /// <summary>After the steal an offer opens. Pressing the button again meanwhile changes nothing.</summary>
    [Fact]
    public void WaitForTheOfferThatFollowsAndPayOnce()
    {
        using var game = new RaidingBoard(addFeatures: [typeof(Offer), typeof(Counting)]);
        long before = game.Player.GetCoins();
        StealMiniGame steal = game.GoStealing();
        game.OpenChests(steal);
        double shown = steal.score.counter.Value;

        game.Click(steal.quitButton);
        game.Click(steal.quitButton);
        game.RunUntil(() => game.Router.popUps.OpenPopupsAmount > 0);
        game.Run(5f);
        Assert.True(game.Board.IsTurnInProgress);
        Assert.Empty(game.Managers.Features.Get<Counting>().Heard);

        game.Router.popUps.CloseAllOpenPopups().Forget("Closing the offer");
        game.RunToEndOfTurn();

        Assert.Equal(shown, game.Player.GetCoins() - before);
        Assert.Equal([("Steal", game.Managers.Turns.Bet)], game.Managers.Features.Get<Counting>().Heard);
        game.AssertEqualBooks();
    }

    /// <summary>Only the first of two matching offers is shown, and what is bought during a raid arrives at home.</summary>
    [Fact]
    public void EndWithTheOfferThatIsMadeForIt()
    {
        const string OFFER = """
            [{ "id": "another", "type": "pack", "price": { "GM": 5 }, "triggers": [{ "id": "StealEnd", "properties": {}, "priority": 2 }],
               "prize_bundle": { "virtual_currencies": { "ST": 9 } }, "backup_prize_bundle": { "virtual_currencies": { "ST": 9 } } },
             { "id": "journey", "type": "pack", "price": { "GM": 5 }, "triggers": [{ "id": "StealEnd", "properties": {}, "priority": 1 }],
               "prize_bundle": { "virtual_currencies": { "ST": 9, "CN": 7000 } }, "backup_prize_bundle": { "virtual_currencies": { "ST": 9 } } }]
            """;
        using var game = new RaidingBoard(store: OFFER);
        long gems = game.Player.GetGems();
        StealMiniGame steal = game.GoStealing();
        game.OpenChests(steal);
        game.Click(steal.quitButton);

        game.RunUntil(() => game.Router.popUps.OpenPopups is [CommercialPopup { iapItemId: "journey", SceneObject.IsActive: true }]);
        game.Run(1f);
        game.Pay(((CommercialPopup)game.Router.popUps.OpenPopups[0]).price!.button);
        game.RunToEndOfTurn();
        Assert.Equal(gems - 5, game.Player.GetGems());
        game.AssertEqualBooks();
    }

    [Follows(EventType.StealEnd)]
    public sealed class Offer(Router router) : PredicateRender
    {
        public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) => Task.FromResult(1);
        public override Task<PopUp?> Render(EventType eventsType) => router.popUps.FindAsync("gameQuitPopup");
    }

    public sealed class Counting : IFeature, ISocialRewardGranter
    {
        public List<(string Id, int Bet)> Heard { get; } = [];

        public Task GrantSocialReward(Raid raid)
        {
            Heard.Add((raid.Id, raid.Terms.Bet));
            return Task.CompletedTask;
        }
    }
}
