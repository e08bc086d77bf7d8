using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;
using Kestrane.Tests.Shop;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Liveops;

/// <summary>Game and server count the day's missions separately, and have to pay the same.</summary>
public sealed class DailyMissionsShould
{
    private const string CLAIM_CALL = "/v2/rpc/ClaimDailyRewardMission";

    /// <summary>Missions that are completed by building bridges.</summary>
    private const string EASY = """
        {
          "config": {
            "daily_missions": [
              { "event_stage": "REGULAR", "mission_type": "BET", "effort": 2, "description": "Bet 2 steps",
                "daily_missions_gae_points": 15, "prize_bundle": { "virtual_currencies": { "ST": 6 } } },
              { "event_stage": "REGULAR", "mission_type": "WIN_COINS", "effort": 1, "description": "Find coins",
                "daily_missions_gae_points": 15, "prize_bundle": { "virtual_currencies": { "CN": 60 } } },
              { "event_stage": "EXTRA", "mission_type": "BET", "effort": 1, "description": "Bet a step",
                "daily_missions_gae_points": 10, "prize_bundle": { "virtual_currencies": { "GM": 3 } } }
            ]
          }
        }
        """;

    private readonly FaultyNetwork network = new();
    private int lost;

    [Fact]
    public void BePaidOnceOverSeveralDaysWithEqualBooks()
    {
        using PlayedBoard game = Open("2026-01-10T09:00:00Z");
        DailyMissionLiveopsManager missions = Find(game);
        Assert.Equal("0/2 0/350", Scores(game));
        Play(game, turns: 2);
        Assert.Equal("2/2 350/350", Scores(game));
        Assert.Equal("2", CountOnBadge(game));

        // A claim whose answer is lost is repeated, and is paid once.
        network.LosesAnswer = request => request.RequestUri!.AbsolutePath == CLAIM_CALL && Interlocked.Increment(ref lost) == 1;
        DailyMissionPopup popup = OpenMissions(game);
        long steps = game.Player.GetSteps();
        ClaimFirst(game, popup);
        Assert.Equal(steps + 6, game.Player.GetSteps());
        ClaimFirst(game, popup);
        Assert.Equal((EventStage.EXTRA, "0/1"), (missions.Event!.CurrentStage, Scores(game)));
        Leave(game, popup);
        Assert.Null(CountOnBadge(game));

        ComeBackAt(game, "2026-01-10T20:00:00Z");
        Assert.Equal((EventStage.EXTRA, "0/1"), (Find(game).Event!.CurrentStage, Scores(game)));
        Play(game, turns: 1);
        popup = OpenMissions(game);
        ClaimFirst(game, popup);
        Assert.True(popup.missionCompleteTimer.active);
        Leave(game, popup);

        // The popup must say that all missions are done until the next day begins.
        bool isEvening = false;
        popup.StartGoldMissions.Add(() => isEvening = true);
        Leave(game, OpenMissions(game));
        Assert.True(isEvening);

        ComeBackAt(game, "2026-01-11T08:00:00Z");
        Assert.Equal("0/2 0/350", Scores(game));
    }

    /// <summary>Seconds left of the day when the player presses the button. From there to the prize a turn takes about five.</summary>
    [Theory]
    [InlineData(1f)]
    [InlineData(4f)]
    public void BeginAnewAfterATurnAtMidnight(float secondsLeft)
    {
        using PlayedBoard game = Open("2026-01-10T23:57:30Z");
        DailyMissionLiveopsManager missions = Find(game);
        Play(game, turns: 1);
        game.RunUntil(() => missions.Event!.GetSecondsRemaining(game.Player.ServerTime) <= secondsLeft, seconds: 100f);
        game.Build();
        game.Run(1f);
        Assert.False(missions.IsConfigFetched);
        Assert.False(missions.DailyMissionBadge.SceneObject.IsActive);

        game.RunUntil(() => missions.IsConfigFetched, seconds: 150f);
        Assert.Equal("0/2 0/350", Scores(game));
        Play(game, turns: 1);
        Assert.Equal("1/2 350/350", Scores(game));
    }

    /// <summary>The new day's missions arrive during a turn: the server has counted its treasure, but the player hasn't reached it yet.</summary>
    /// <param name="secondsAhead">How long before the game asks for the missions the player presses the button.</param>
    [Theory]
    [InlineData(2f)]
    [InlineData(3f)]
    public void CountNoTreasureFromBeforeTheyCame(float secondsAhead)
    {
        using PlayedBoard game = Open("2026-01-10T23:57:30Z");
        DailyMissionLiveopsManager missions = Find(game);
        Play(game, turns: 1);
        game.RunUntil(() => !missions.IsConfigFetched, seconds: 100f);
        int asked = CountQuestions();
        game.RunUntil(() => CountQuestions() > asked, seconds: 70f);
        Assert.False(missions.IsConfigFetched);

        game.Run(60f - secondsAhead);
        game.Build();
        game.RunUntil(() => missions.IsConfigFetched, seconds: 10f);
        Scores(game);
        Play(game, turns: 1);
        Scores(game);

        int CountQuestions() => network.Requests.Count(request => request.Path == "/v2/rpc/FetchAndActivateLiveopsEvents");
    }

    /// <summary>The game bets 2, but the server has one step only.</summary>
    [Fact]
    public void CountThePartOfABetThatTheServerHasStepsFor()
    {
        using PlayedBoard game = Open("2026-01-10T09:00:00Z");
        Bet bet = game.Models.Game.bet;
        while (bet.value != 2)
            bet.Increase(game.Player.GetSteps(), isBoosterActive: false);
        game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances["ST"] = 1);
        game.Build();
        game.AssertEqualBooks();
        Assert.StartsWith("1/2 ", Scores(game), StringComparison.Ordinal);
    }

    /// <summary>A bet for which the server has no steps left counts for no mission.</summary>
    [Fact]
    public void CountNoTurnThatTheServerHasNoStepsFor()
    {
        using PlayedBoard game = Open("2026-01-10T09:00:00Z");
        game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances["ST"] = 0);
        game.Build();
        Assert.Equal("0/2 0/350", Scores(game));
        game.AssertEqualBooks();
    }

    /// <summary>The game has finished an island, but the server refused the new level, which sets the value of coins.</summary>
    [Fact]
    public void CountCoinsByTheLevelThatTheServerKnows()
    {
        using PlayedBoard game = Open("2026-01-10T09:00:00Z");
        game.ExpectsErrors = true;
        network.RefusedPath = "/v2/rpc/UpdateLevel";
        Assert.NotNull(game.Await(Record.ExceptionAsync(() => game.Player.SetLevel(11)).AsTask()));
        game.Build();
        game.AssertEqualBooks();
        Assert.Equal("1/2 350/350", Scores(game));
    }

    [Fact]
    public void PayAClaimThatTheEndOfTheDayInterrupts()
    {
        using PlayedBoard game = Open("2026-01-10T23:57:00Z");
        DailyMissionLiveopsManager missions = Find(game);
        Play(game, turns: 2);
        DailyMissionPopup popup = OpenMissions(game);
        ClaimFirst(game, popup);
        game.RunUntil(() => missions.Event!.GetSecondsRemaining(game.Player.ServerTime) <= 1, seconds: 150f);
        long coins = game.Player.GetCoins();
        ClaimFirst(game, popup);
        Assert.True(game.Player.GetCoins() > coins);

        game.Run(2f);
        Leave(game, popup);
        Assert.False(missions.IsConfigFetched);
    }

    /// <summary>The missions are seen for a moment longer than their day lasts.</summary>
    [Fact]
    public void PayAClaimThatComesJustAfterTheEndOfTheDay()
    {
        using PlayedBoard game = Open("2026-01-10T23:57:00Z");
        DailyMissionLiveopsManager missions = Find(game);
        Play(game, turns: 2);

        // Countdowns leave out the rest of a second. The popup's has next to none here, and so ends last.
        game.RunUntil(() => (missions.Event!.EndDate - game.Player.ServerTime).TotalSeconds % 1 is > 0.05 and < 0.15);
        DailyMissionPopup popup = OpenMissions(game);
        game.RunUntil(() => !popup.popupTimer.active, seconds: 200f);
        game.Run(popup.hideMissionsDelay - 0.1f);
        long steps = game.Player.GetSteps();
        ClaimFirst(game, popup);
        Assert.Equal(steps + 6, game.Player.GetSteps());

        Leave(game, popup);
        game.Run(1f);
        Assert.False(missions.IsConfigFetched);
    }

    [Fact]
    public void BeClaimedAgainWhenTheServerHasRefused()
    {
        using PlayedBoard game = Open("2026-01-10T09:00:00Z");
        Play(game, turns: 2);
        DailyMissionPopup popup = OpenMissions(game);
        game.ExpectsErrors = true;
        network.RefusedPath = CLAIM_CALL;
        game.Click(popup.dailyMissionRows.First(row => row.claimButton.SceneObject.IsActiveInScene).claimButton);
        game.RunUntil(() => !popup.SceneObject.IsActiveInScene && CountOnBadge(game) == "2", 30f);
        game.AssertEqualBooks();

        network.RefusedPath = null;
        game.Run(2f);
        ClaimFirst(game, OpenMissions(game));
        Leave(game, popup);
        Play(game, turns: 1);
    }

    [Fact]
    public void TakeOverTheServersCountWhenTheGameHasCountedTooMuch()
    {
        using PlayedBoard game = Open("2026-01-10T09:00:00Z");
        Play(game, turns: 1);
        game.Managers.PlayerActions.DispatchAction(new PlayerActionData(PlayerActionType.BET, 1));
        DailyMissionPopup popup = OpenMissions(game);
        game.ExpectsErrors = true;
        game.Click(popup.dailyMissionRows.First(row => row.claimButton.SceneObject.IsActiveInScene).claimButton);
        game.RunUntil(() => !popup.SceneObject.IsActiveInScene && CountOnBadge(game) == "1", 30f);
        Assert.Equal("1/2 350/350", Scores(game));
        game.AssertEqualBooks();
    }

    /// <summary>
    /// The prize of the last regular mission counts for the golden ones: on the server at once, while the game still shows the regular ones.
    /// </summary>
    [Fact]
    public void CountThePrizeThatEndsAStageForTheNextOne()
    {
        using PlayedBoard game = Open("2026-01-10T09:00:00Z", """
            {
              "config": {
                "daily_missions": [
                  { "event_stage": "REGULAR", "mission_type": "BET", "effort": 1, "description": "Bet a step",
                    "daily_missions_gae_points": 1, "prize_bundle": { "virtual_currencies": { "GM": 3 } } },
                  { "event_stage": "EXTRA", "mission_type": "COLLECT", "target_vc": "GM", "effort": 5, "description": "Get gems",
                    "daily_missions_gae_points": 1, "prize_bundle": { "virtual_currencies": { "ST": 1 } } }
                ]
              }
            }
            """);
        Play(game, turns: 1);
        DailyMissionPopup popup = OpenMissions(game);
        ClaimFirst(game, popup);
        Assert.Equal("3/5", Scores(game));
        Leave(game, popup);
    }

    /// <summary>
    /// The island rush has paid already. The game takes its coins off the balance, only to let them fly in when the player hears of the
    /// prize.
    /// </summary>
    [Fact]
    public void NotCountAPrizesCoinsAsSpentWhileTheyAreHeldBack()
    {
        using PlayedBoard game = Open("2026-01-10T09:00:00Z", """
            {
              "config": {
                "daily_missions": [
                  { "event_stage": "REGULAR", "mission_type": "SPEND", "target_vc": "CN", "effort": 1000, "description": "Spend coins",
                    "daily_missions_gae_points": 1, "prize_bundle": { "virtual_currencies": { "GM": 3 } } }
                ]
              }
            }
            """);
        game.AnswerNews();
        game.Server.Change(game.Player.GetPlayFabId(), player =>
        {
            player.Level = 11;
            game.Server.Get<Actions>().Tell(player, new IslandCompleted(10));
        });
        ComeBackAt(game, "2026-01-10T12:00:00Z");
        bool isShown = false;
        game.Router.popUps.OnPopupOpens += id => isShown |= id == "islandRushRewardsV2";
        Play(game, turns: 1);
        game.Run(1f);
        Assert.True(isShown);
        Assert.StartsWith("0/", Scores(game), StringComparison.Ordinal);
    }

    /// <summary>The content decides which missions come first.</summary>
    [Fact]
    public void WorkWhenTheGoldenOnesComeFirst()
    {
        using PlayedBoard game = Open("2026-01-10T09:00:00Z", """
            {
              "config": {
                "daily_missions": [
                  { "event_stage": "EXTRA", "mission_type": "BET", "effort": 1, "description": "Bet a step",
                    "daily_missions_gae_points": 1, "prize_bundle": { "virtual_currencies": { "GM": 3 } } },
                  { "event_stage": "REGULAR", "mission_type": "BET", "effort": 2, "description": "Bet 2 steps",
                    "daily_missions_gae_points": 1, "prize_bundle": { "virtual_currencies": { "ST": 1 } } }
                ]
              }
            }
            """);
        Play(game, turns: 1);
        DailyMissionPopup popup = OpenMissions(game);
        ClaimFirst(game, popup);
        Assert.Equal((1, false), (popup.dailyMissionRows.Count(row => row.SceneObject.IsActiveInScene), popup.missionCompleteTimer.active));
        Leave(game, popup);
        Play(game, turns: 2);
        popup = OpenMissions(game);
        ClaimFirst(game, popup);
        Assert.True(popup.missionCompleteTimer.active);
    }

    [Fact]
    public void AppearWhenTheirBarComesAMinuteLater()
    {
        bool isLate = true;
        network.Change = body => isLate ? body.Replace("\\\"DailyMissionsGae\\\"", "\\\"\\\"", StringComparison.Ordinal) : body;
        using PlayedBoard game = Open("2026-01-10T09:00:00Z");
        Assert.False(Find(game).DailyMissionBadge.SceneObject.IsActive);

        isLate = false;
        game.RunUntil(() => Find(game).DailyMissionBadge.SceneObject.IsActive, seconds: 70f);
        Assert.Contains(game.Events, sent => sent["event"] == "missions_login_status");
    }

    /// <param name="way">Where the player pays: in the store, also in lite mode, or earlier for goods that are no longer for sale.</param>
    [Theory]
    [InlineData("store")]
    [InlineData("lite mode")]
    [InlineData("earlier")]
    public void CountPurchasesForMoney(string way)
    {
        using PlayedBoard game = Open("2026-01-10T09:00:00Z", """
            {
              "config": {
                "daily_missions": [
                  { "event_stage": "REGULAR", "mission_type": "PURCHASE", "effort": 1, "description": "Buy something",
                    "daily_missions_gae_points": 1, "prize_bundle": { "virtual_currencies": { "GM": 3 } } }
                ]
              }
            }
            """, store: """
            [{ "id": "gone", "type": "pack", "money": 199, "end_time": "2026-01-02T00:00:00Z",
               "prize_bundle": { "virtual_currencies": { "ST": 9 } }, "backup_prize_bundle": { "virtual_currencies": { "ST": 9 } } }]
            """);
        TrialAppStore store = game.TakeMoney("2026-01-10T15:00:00Z");
        game.ExpectsErrors = false;
        game.AnswerNews();
        store.Ask = _ => Task.FromResult(TrialAnswer.Pay);
        ShopManager shop = game.Managers.Features.Get<ShopManager>();
        if (way == "lite mode")
        {
            game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances["ST"] = 0);
            game.Await(game.Player.LoadVirtualCurrencies());
            game.Await(game.Managers.LiteMode.EnterLiteMode());
        }

        if (way == "earlier")
        {
            game.Await(store.Pay("gone", store.FindPrice("gone", 199)));
            game.Sleep(60f);
        }
        else
            shop.Buy("merchants_choice").Forget("Buying a pack");
        game.GoOn(() => store.OpenReceipts.Count == 0 && shop.IsIdle && !game.Managers.LiteMode.IsLiteModeActive);
        game.Run(3f);
        game.AnswerNews();
        Assert.Equal("1/1", Scores(game));
        ClaimFirst(game, OpenMissions(game));
    }

    [Fact]
    public void ShowARowForEachMission()
    {
        string[] kinds = ["BET", "WIN_COINS", "BUILD", "ATTACK", "STEAL", "COMPLETE_ISLANDS", "COLLECT_CARDS"];
        string missions = string.Join(',', kinds.Select(kind => $$"""
            { "event_stage": "REGULAR", "mission_type": "{{kind}}", "effort": 1, "description": "Bet",
              "daily_missions_gae_points": 15, "prize_bundle": { "virtual_currencies": { "ST": 1 } } }
            """));
        using PlayedBoard game = Open("2026-01-10T09:00:00Z", $$"""{ "config": { "daily_missions": [{{missions}}] } }""");
        Play(game, turns: 1);
        DailyMissionPopup popup = OpenMissions(game);
        Assert.Equal(7, popup.dailyMissionRows.Count(row => row.SceneObject.IsActiveInScene));
        ClaimFirst(game, popup);
        Leave(game, popup);
    }

    /// <param name="store">Goods for money. The server refuses missions that need these until it takes money.</param>
    private PlayedBoard Open(string at, string missions = EASY, string? store = null) => new(
        player => (player.Level, player.Balances["ST"]) = (10, 5000), steps: 100, wrapTransport: network.Wrap, at: at, events: ["Gae"],
        expectsErrors: store != null, content: new()
        {
            ["missions/event"] = missions,
            ["store"] = store ?? "[]",
            ["outcomes"] = Tolvik.Json.Write(new { first = Enumerable.Repeat("sog", 40) })
        });

    private static DailyMissionLiveopsManager Find(PlayedBoard game) => game.Managers.Features.Get<DailyMissionLiveopsManager>();

    /// <summary>The missions' progress, after a check that game and server agree on it.</summary>
    private static string Scores(PlayedBoard game)
    {
        IReadOnlyList<DailyMission> missions = Find(game).Event!.GetCurrentStageMissions();
        List<MissionProgressDto> stored = game.Server.Look(
            game.Player.GetPlayFabId(), player => player.Read<TimedEvent.Stored<DailyMissions.Progress>>("event", "DailyMissions")!.State.Missions);
        foreach (DailyMission mission in missions)
            Assert.Equal(stored.Find(known => known.mission_id == mission.GetUniqueId())?.score ?? 0, mission.Score);
        return string.Join(' ', missions.Select(mission => $"{mission.Score}/{mission.Goal}"));
    }

    private static string? CountOnBadge(PlayedBoard game) => Find(game).DailyMissionBadge.badge is { IsShown: true } badge ? badge.text.Text : null;

    private static void Play(PlayedBoard game, int turns)
    {
        for (int turn = 0; turn < turns; turn++)
        {
            game.AnswerNews();
            game.Build();
            game.AssertEqualBooks();
        }
        game.AnswerNews();
    }

    private static void ComeBackAt(PlayedBoard game, string date)
    {
        game.ComeBackAt(date);
        game.AnswerNews();
        game.AssertEqualBooks();
    }

    private static DailyMissionPopup OpenMissions(PlayedBoard game)
    {
        game.Click(Find(game).DailyMissionBadge.clickButton!);
        DailyMissionPopup? popup = null;
        game.RunUntil(() => (popup = game.Router.popUps.FindShown<DailyMissionPopup>()) != null);
        game.Run(0.5f);
        return popup!;
    }

    /// <summary>Claims the first mission's prize, and runs until the player can go on.</summary>
    private static void ClaimFirst(PlayedBoard game, DailyMissionPopup popup)
    {
        game.Click(popup.dailyMissionRows.First(row => row.claimButton.SceneObject.IsActiveInScene).claimButton);
        game.RunUntil(() =>
        {
            if (game.Router.popUps.OpenPopups.OfType<RewardClaimPopup>().FirstOrDefault(open => open.claim.SceneObject.IsActiveInScene) is { } won)
            {
                game.Run(0.5f);
                if (won.claim.SceneObject.IsActiveInScene)
                    game.Click(won.claim);
            }
            return popup.SceneObject.IsActiveInScene && popup.close!.IsInteractable;
        }, 30f);
        game.AssertEqualBooks();
    }

    private static void Leave(PlayedBoard game, DailyMissionPopup popup)
    {
        game.Click(popup.close!);
        game.Run(0.5f);
        game.AssertEqualBooks();
    }
}
