using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Liveops;

/// <summary>Game and server count points and prizes separately, and have to agree.</summary>
public sealed class GaeBooksShould
{
    private const string TURN_CALL = "/v2/rpc/ProcessTurn";

    private static readonly string[] treasures = ["gae_collectable_large", "gae_collectable_medium", "gae_collectable_large", "sog"];

    private readonly FaultyNetwork network = new();

    [Fact]
    public void AgreeOverAWeekAndIntoTheNext()
    {
        using PlayedBoard game = Open("2026-01-09T13:00:00Z");
        Play(game, turns: 12);
        int friday = Find(game).Event!.GaeBase.Total;
        Assert.True(Find(game).Event!.GaeBase.Mission > 0);

        ComeBackAt(game, "2026-01-10T09:00:00Z");
        Assert.Equal(friday, Find(game).Event!.GaeBase.Total);
        network.LosesAnswer = request => LosesOnce(request, TURN_CALL);
        Play(game, turns: 6);

        PlayWithoutEnergy(game);
        Play(game, turns: 4);

        ComeBackAt(game, "2026-01-12T12:30:00Z");
        Assert.Equal(0, Find(game).Event!.GaeBase.Total);
        Play(game, turns: 6);
        Assert.NotEqual(0, Find(game).Event!.GaeBase.Total);
    }

    /// <summary>When a purchase is refused, for example, the game reads its balances, which already include the prize.</summary>
    [Fact]
    public void CountAPrizeOnceWhenTheBankIsReadBeforeItIsTaken()
    {
        using var game = new PlayedBar();
        Task grant = game.Bar.GrantGae(renewBar: true, 10);
        game.RunUntil(() => game.Claim != null);
        game.Server.Change(game.Player.GetPlayFabId(), player =>
        {
            player.Balances.Add("GM", 3);
            player.Balances.Add("ST", 2);
        });
        game.Await(game.Player.LoadVirtualCurrencies());
        game.Grant(grant);
        game.Run(2f);
        game.AssertEqualBooks();
    }

    /// <summary>Points beyond the last mission bring nothing, also when the game is started again.</summary>
    [Fact]
    public void AgreeOnABarWithAnEnd()
    {
        using PlayedBoard game = Open("2026-01-09T13:00:00Z", level: 10, ["Gae"], bar: """
            {
              "GaeBase": {
                "loopLastMission": false,
                "missions": [
                  { "goal": 10, "prize_bundle": { "virtual_currencies": { "GM": 1 } } },
                  { "goal": 20, "prize_bundle": { "virtual_currencies": { "GM": 2 } },
                    "milestones": [{ "goal": 5, "prize_bundle": { "virtual_currencies": { "CN": 1 } } }] }
                ]
              }
            }
            """);
        long gems = game.Player.GetGems();
        Play(game, turns: 5);
        Assert.Equal(gems + 3, game.Player.GetGems());
        AssertFull();

        ComeBackAt(game, "2026-01-10T09:00:00Z");
        AssertFull();
        Play(game, turns: 5);
        const int PRESENT_OF_THE_DAY = 10;
        Assert.Equal(gems + 3 + PRESENT_OF_THE_DAY, game.Player.GetGems());
        Assert.Equal(PointsOnServer(game), Find(game).Event!.GaeBase.Total);

        void AssertFull() => Assert.Equal((true, 20), (Find(game).Event!.GaeBase.AreAllMissionsCompleted(), Find(game).Event!.GaeBase.Score));
    }

    /// <summary>A group's factors apply from a start of the game to the next one, whatever the player's level is by then.</summary>
    [Fact]
    public void AgreeOnPrizesOfAGroup()
    {
        using PlayedBoard game = Open("2026-01-09T13:00:00Z", level: 10, ["Gae"], bar: """
            {
              "GaeBase": {
                "vcmultipliers_id": "generous", "loopLastMission": true,
                "missions": [{ "goal": 1, "prize_bundle": { "virtual_currencies": { "GM": 2 } },
                  "backup_prize_bundle": { "virtual_currencies": { "GM": 2 } } }]
              }
            }
            """, settings: """
            { "groups": [
                { "id": "tenth", "from": 10, "to": 10, "multipliers": { "VCMultipliers": { "generous": { "GM": { "-1": 5 } } } } }
            ] }
            """);
        long gems = game.Player.GetGems();
        Play(game, turns: 1);
        long won = game.Player.GetGems() - gems;
        Assert.True(won > 0 && won % 10 == 0, $"{won}");

        game.Server.Change(game.Player.GetPlayFabId(), player => player.Level = 11);
        Assert.NotEmpty(FindFactors());
        game.Await(game.Managers.Metadata.GetMetadata());
        Assert.Empty(FindFactors());

        Dictionary<string, Dictionary<string, double>> FindFactors() => game.Server.Look(
            game.Player.GetPlayFabId(), player => game.Server.Get<Server.Prizes>().For(player).VCMultipliers["generous"]);
    }

    /// <summary>In an animal's last hour the bar's prizes contain no more tokens for it, for players who play on and for those who return.</summary>
    [Theory]
    [InlineData("2026-01-24T09:58:00Z", null)]
    [InlineData("2026-01-24T07:00:00Z", "2026-01-24T10:15:00Z")]
    public void AgreeOnTokensOfAnEndingEvent(string at, string? later)
    {
        using PlayedBoard game = Open(at, level: 13, ["Gae", "AnimalChallenge"]);
        game.AnswerNews();
        if (later != null)
        {
            ComeBackAt(game, later);
        }
        else
        {
            // The popup has opened the animal's page, on which the player may stay after the end.
            game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!);
            game.RunUntil(() => game.Managers.Features.Get<AnimalChallengeManager>().Event == null, seconds: 150f);
        }

        Play(game, turns: 12);
        Assert.True(Find(game).Event!.GaeBase.Mission > 0);
    }

    /// <summary>
    /// The seconds of the event that are left when the player presses the button. From there to the prize, a turn takes about five.
    /// </summary>
    [Theory]
    [InlineData(0.5f, false)]
    [InlineData(2f, null)]
    [InlineData(2.5f, null)]
    [InlineData(3f, null)]
    [InlineData(5f, true)]
    public void AgreeOnTheLastTurn(float secondsLeft, bool? isCounted)
    {
        using PlayedBoard game = Open("2026-01-12T10:58:30Z");
        GAEEventManager gae = Find(game);
        Tolvik.Gae run = gae.Event!;
        game.AnswerNews();
        game.Build();
        int before = run.GaeBase.Total;
        game.RunUntil(() => (run.EndDate - game.Player.ServerTime).TotalSeconds < secondsLeft, seconds: 100f);

        game.Build();
        game.Run(2f);
        Assert.False(gae.IsConfigFetched);
        Assert.False(game.Router.Find<GaeBar>("gaeBar")!.SceneObject.IsActiveInScene);
        Assert.Equal(PointsOnServer(game), run.GaeBase.Total);
        if (isCounted is { } expected)
            Assert.Equal(expected, run.GaeBase.Total > before);
        game.AssertEqualBooks();
    }

    private PlayedBoard Open(string at) => Open(at, level: 10, ["Gae"]);

    private PlayedBoard Open(string at, int level, string[] events, string bar = "{}", string settings = "{}") => new(
        player => (player.Level, player.Balances["ST"]) = (level, 5000),
        preferences => preferences.SetInt(BetManager.BET_UNLOCKED_KEY, 1), steps: 100, wrapTransport: network.Wrap, at: at, events: events,
        content: new()
        {
            ["gae/event"] = bar,
            ["title-data"] = settings,
            ["outcomes"] = Tolvik.Json.Write(new { first = Enumerable.Range(0, 100).Select(pillar => treasures[pillar % treasures.Length]) })
        });

    private static GAEEventManager Find(PlayedBoard game) => game.Managers.Features.Get<GAEEventManager>();

    private static void Play(PlayedBoard game, int turns)
    {
        for (int turn = 0; turn < turns; turn++)
        {
            game.AnswerNews();
            if (turn % 3 == 1)
                game.Click(game.Router.betButton);

            game.Build();
            game.AssertEqualBooks();
        }
    }

    private static void ComeBackAt(PlayedBoard game, string date)
    {
        game.ComeBackAt(date);
        game.AnswerNews();
        game.AssertEqualBooks();
    }

    /// <summary>Plays with light steps, which bring no points, so the bar is hidden.</summary>
    private static void PlayWithoutEnergy(PlayedBoard game)
    {
        int before = Find(game).Event!.GaeBase.Total;
        SetSteps(game, 0);
        game.Await(game.Managers.LiteMode.EnterLiteMode());
        game.AnswerNews();
        for (int turn = 0; turn < 3; turn++)
            game.Build();

        Assert.Equal(before, Find(game).Event!.GaeBase.Total);
        game.Click(game.Router.exitLiteModeBadge);
        game.Run(3f);
        game.AnswerNews();
        SetSteps(game, 1000);
        game.AssertEqualBooks();
    }

    private static void SetSteps(PlayedBoard game, long steps)
    {
        game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances["ST"] = steps);
        game.Await(game.Player.LoadVirtualCurrencies());
        game.Router.steps.SetValue(steps, 0);
        game.Player.GiveSteps(0);
    }

    private static int PointsOnServer(PlayedBoard game) => game.Server.Look(
        game.Player.GetPlayFabId(), player => player.Read<TimedEvent.Stored<MissionBar.Progress>>("event", "Gae")!.State.Points);

    private int lost;

    private bool LosesOnce(HttpRequestMessage request, string path) =>
        request.RequestUri!.AbsolutePath == path && Interlocked.Increment(ref lost) == 1;
}
