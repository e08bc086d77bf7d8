using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Liveops;

/// <summary>The sample event, a parade, begins each Monday at 12:00 for players from level 2 on, and ends a week later at 11:00.</summary>
public sealed class TimedEventShould
{
    private const string CALENDAR = """{ "runs": [{ "slot": "bar", "ids": ["Parade"], "days": [0, 7, 14, 21], "lasts": 7 }] }""";

    [Fact]
    public void EndWithItsTimeButNotInATurn()
    {
        using PlayedBoard game = Open(level: 10, at: "2026-01-12T10:57:00Z");
        (ParadeManager parade, Sticker badge) = Find(game);
        Assert.Equal(["shown", "joined"], parade.Heard);
        Assert.StartsWith("00:02:", badge.timerText!.Text, StringComparison.Ordinal);

        game.RunUntil(() => parade.Event!.GetSecondsRemaining(game.Player.ServerTime) < 2, seconds: 200f);
        game.StartBuilding();
        game.Run(2f);
        Assert.Equal((0, true), (parade.Event!.GetSecondsRemaining(game.Player.ServerTime), game.Board.IsTurnInProgress));
        Assert.False(parade.IsAvailable());

        game.RunToEndOfTurn();
        game.Run(1f);
        Assert.Equal(["shown", "joined", "over"], parade.Heard);
        Assert.False(badge.SceneObject.IsActive);
    }

    [Fact]
    public void ComeWhileThePlayerPlays()
    {
        using PlayedBoard game = Open(level: 10, at: "2026-01-12T11:59:30Z");
        (ParadeManager parade, Sticker badge) = Find(game);
        Assert.Empty(parade.Heard);

        game.Run(65f);
        Assert.Equal(["shown", "joined"], parade.Heard);
        Assert.True(badge.SceneObject.IsActiveInScene);
    }

    [Fact]
    public void OpenWithItsLevel()
    {
        using PlayedBoard game = Open(level: 1, at: "2026-01-10T11:30:00Z", coins: 1_000_000);
        (ParadeManager parade, Sticker badge) = Find(game);
        Assert.Equal(["shown"], parade.Heard);
        Assert.True(badge.IsLocked);
        game.Click(badge.clickButton!);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [{ id: "Unlock_Popups", bodyTextHolder.textEl.Text: "Island 2" }]);
        game.Run(0.5f);
        game.Click(game.Router.popUps.OpenPopups[0].actionButton!);
        game.Run(1f);

        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!);
        game.Run(1.5f);
        game.Click(game.Router.islandPage.buildAllButton.button);
        game.RunUntil(() => parade.Heard.Count > 1);
        Assert.Equal(["shown", "joined"], parade.Heard);
        Assert.False(badge.IsLocked);
    }

    [Fact]
    public void IntroduceItselfOnceInEachRun()
    {
        using PlayedBoard game = Open(
            level: 10, at: "2026-01-05T12:30:00Z", configuration: """{ "trigger_entry_popup": true }""", closesNews: false);
        game.CloseNews(until: "gae");
        Assert.False(Find(game).Parade.ShowEntryPopup());
    }

    [Fact]
    public void BeginWithItsTrigger()
    {
        using PlayedBoard game = Open(
            level: 10, at: "2026-01-05T12:30:00Z", configuration: """{ "triggers": [{ "id": "TurnEnded" }] }""");
        (ParadeManager parade, Sticker badge) = Find(game);
        game.Run(65f);
        Assert.Empty(parade.Heard);
        Assert.False(badge.SceneObject.IsActiveInScene);

        game.Build();
        game.RunUntil(() => badge.SceneObject.IsActiveInScene);
        Assert.Equal(["shown", "joined"], parade.Heard);
        game.ComeBackAt("2026-01-06T12:30:00Z");
        Assert.Equal(["shown", "open"], Find(game).Parade.Heard);
    }

    [Fact]
    public void GivePrizesForItsPoints()
    {
        using PlayedBoard game = Open(level: 10, at: "2026-01-06T12:30:00Z");
        ParadeManager parade = Find(game).Parade;
        for (int points = 30; points <= 90; points += 30)
        {
            game.Build();
            Assert.Contains(game.Host.Scenes.FindAll<Slot>(), reel => reel.chosenImages.Picture == game.Host.Assets.GetPicture("balloon"));
            Assert.Equal(points, parade.Event!.GaeBase.Total);
            game.AssertEqualBooks();
        }

        game.ComeBackAt("2026-01-07T12:30:00Z");
        Assert.Equal(90, Find(game).Parade.Event!.GaeBase.Total);
    }

    /// <summary>
    /// The game lacks points that the server has counted, and can't ask for them at first. It takes them over while no others fly to the bar.
    /// </summary>
    [Fact]
    public void TakeOverMissedPointsBetweenTwoTurns()
    {
        var network = new FaultyNetwork();
        using PlayedBoard game = Open(level: 10, at: "2026-01-06T12:30:00Z", treasures: 10, network: network);
        game.ExpectsErrors = true;
        game.Build();
        MissionHandler bar = Find(game).Parade.Event!.GaeBase;
        bar.Reset(0);
        network.FailOver("FetchAndActivateLiveopsEvents", isCarriedOut: false, canSay: true);
        game.Managers.Turns.Settle();
        for (int turn = 2; turn <= 8; turn++)
        {
            if (turn == 4)
                network.Mend();
            game.Build();
        }

        (int, int, int) shown = (bar.Total, bar.Mission, bar.Score);
        bar.Reset(8 * 30);
        Assert.Equal((bar.Total, bar.Mission, bar.Score), shown);
    }

    /// <summary>The parade has no settings of its own here, so the common ones hold for it.</summary>
    [Theory]
    [InlineData("Parade", true, 0)]
    [InlineData("Late", true, 3)]
    [InlineData("Still", false, 0)]
    public void LetTreasuresFlyAsItsSettingsSay(string settings, bool isSeen, double seconds)
    {
        using PlayedBoard game = Open(level: 10, at: "2026-01-06T12:30:00Z");
        game.Host.Assets.AddClasses(typeof(ParadeManager).Assembly);
        ParadeManager parade = Find(game).Parade;
        parade.ShowsLike = settings;
        (double counted, double flew) = (0, 0);
        game.Managers.RewardsSequence.OnGaeEventsFlowStartedWithId += id =>
            counted = id == SampleEvent.TREASURE ? game.Host.Clock.RealTime : counted;
        foreach (bool isSwarm in (bool[])[false, true])
            game.Router.prizeGranter.FindGrantablePrize("PP")!.GetParticle(isSwarm)!.OnStartMoving.Add(() => flew = game.Host.Clock.RealTime);

        game.Build();
        Assert.Equal((30, isSeen), (parade.Event!.GaeBase.Total, flew > 0));
        if (isSeen)
            Assert.InRange(Math.Round(flew - counted, 3), seconds, seconds + 1);
    }

    /// <summary>The game may restart at any moment.</summary>
    [Fact]
    public void StopAskingDuringARequest()
    {
        using PlayedBoard game = Open(level: 10, at: "2026-01-10T12:30:00Z");
        LiveopsManager liveops = game.Managers.Features.Get<LiveopsManager>();
        game.RunUntil(() => !liveops.WaitForPull().IsCompleted, seconds: 70f);
        liveops.Dispose();
        game.RunUntil(() => liveops.WaitForPull().IsCompleted);
        game.Run(1f);
    }

    /// <summary>The season pass opens with the next level, so its badge has a padlock here.</summary>
    [Theory]
    [InlineData("Gae", "gaeBar")]
    [InlineData("SeasonPass", "passBadge")]
    public void StopAutoPlayInsteadOfOpening(string id, string badge)
    {
        using var game = new PlayedBoard(player => player.Level = 10, at: "2026-01-08T12:30:00Z", events: [id]);
        game.StartAutoPlay();
        game.Click(game.Router.Find<Interactable>(badge)!);
        game.RunToEndOfTurn();
        Assert.Equal((false, 0), (game.Managers.AutoPlay.IsAutoPlayActive, game.Router.popUps.OpenPopupsAmount));
    }

    /// <summary>Any event can run beside any other. Those that come first by the game's order keep their places.</summary>
    [Fact]
    public void LeaveOtherEventsBadgesVisible()
    {
        string runs = string.Join(", ", ((string[])["Trail", "Pinata", "Dice", "Duel", "TournamentA", "TournamentB"]).Select(
            id => $$"""{ "slot": "adventure", "ids": ["{{id}}"], "days": [0, 7, 14, 21], "lasts": 7 }"""));
        using var game = new PlayedBoard(
            player => player.Level = 10, at: "2026-01-14T19:00:00Z", content: new() { ["calendar"] = $$"""{ "runs": [{{runs}}] }""" });
        game.CloseNews();
        Sticker[] badges = [.. game.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!.canvasGroup!.SceneObject.GetAllBelow<Sticker>()
            .Where(badge => badge.SceneObject.IsActiveInScene)];
        Assert.InRange(badges.Length, 6, 12);
        Assert.All(badges, badge =>
            Assert.Single(badges, other => Vector3.Distance(badge.Transform.Position, other.Transform.Position) < badge.Rect.Size.Y * 0.9f));
    }

    private static PlayedBoard Open(int level, string at, long coins = 0, string configuration = "{}", bool closesNews = true, int treasures = 3,
        FaultyNetwork? network = null)
    {
        var game = new PlayedBoard(
            player => (player.Level, player.Balances["CN"]) = (level, coins), at: at,
            content: new()
            {
                ["calendar"] = CALENDAR,
                ["catalog"] = $$"""{ "collectables": [{ "id": "{{SampleEvent.TREASURE}}", "name": "Parade" }] }""",
                ["gae/event"] = $$"""
                    {
                      "config": {{configuration}},
                      "GaeBase": {
                        "rewards": [{ "id": "{{SampleEvent.TREASURE}}", "value": 30 }],
                        "possible_rewards": [{ "id": "{{SampleEvent.TREASURE}}", "section": "parade", "title": "Each one" }]
                      },
                      "art": { "images": [{ "id": "{{SampleEvent.TREASURE}}", "image_address": "balloon" }] }
                    }
                    """,
                ["outcomes"] = $$"""{ "first": [{{string.Join(", ", Enumerable.Repeat($"\"{SampleEvent.TREASURE}\"", treasures))}}] }""",
            },
            addFeatures: [typeof(ParadeManager), typeof(ParadeManager.Predicate)], wrapTransport: network == null ? null : network.Wrap);
        if (closesNews)
            game.CloseNews();
        return game;
    }

    private static (ParadeManager Parade, Sticker Badge) Find(PlayedBoard game) =>
        (game.Managers.Features.Get<ParadeManager>(), game.Router.Find<Sticker>("paradeBadge")!);
}
