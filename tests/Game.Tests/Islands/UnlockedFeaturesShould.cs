using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Ui;

namespace Kestrane.Tests.Islands;

/// <summary>Features to which the unlock bar leads, one level before they open.</summary>
public sealed class UnlockedFeaturesShould
{
    private const string DAY = "2026-01-11T12:00:00Z";

    /// <summary>Back on the board, the player sees the feature's padlock open once, before any popup about the feature.</summary>
    [Theory]
    [InlineData(2, "gaeBar", "gae_unlocked")]
    [InlineData(3, null, "bet_unlocked")]
    [InlineData(8, "PinataBadge", "pinata_unlocked")]
    [InlineData(9, "raceBBadge", "tournament_unlocked")]
    public void OpenBeforeThePlayersEyes(int level, string? badge, string flag)
    {
        using PlayedBoard game = Start(level);
        Interactable view = badge == null ? game.Router.betButton : game.Router.Find<Interactable>(badge)!;
        List<string> seen = [];
        game.Router.popUps.OnPopupOpens += seen.Add;
        view.OnUnlocking.Add(() => seen.Add($"open {game.Router.menuTabs.GetCurrentTab()!.id}"));

        NewIslandShould.GoToNextIsland(game);

        Assert.Single(seen, "open game");
        Assert.Empty(seen.SkipWhile(id => id != "unlockFeaturePopup").Skip(1).TakeWhile(id => id != "open game").Except(["loading"]));
        Assert.False(view.IsLocked);
        Assert.Equal(1, game.Host.Preferences.GetInt(flag));
    }

    /// <summary>The game was closed between the finished island and the next one, and the news follows on the board.</summary>
    [Theory]
    [InlineData(2, "gaeBar", "gae_unlocked")]
    [InlineData(3, null, "bet_unlocked")]
    [InlineData(8, "PinataBadge", "pinata_unlocked")]
    [InlineData(9, "raceBBadge", "tournament_unlocked")]
    public void OpenAfterALateAnnouncement(int level, string? badge, string flag)
    {
        using PlayedBoard game = Start(level + 1);
        game.AnswerNews();
        game.Host.Preferences.SetInt("unlock_bar_level", level - 1);
        game.Host.Preferences.SetInt(flag, 0);
        game.ComeBackAt("2026-01-12T07:00:00Z");
        game.AnswerNews();
        game.Run(3f);
        Interactable view = badge == null ? game.Router.betButton : game.Router.Find<Interactable>(badge)!;
        Assert.False(view.IsLocked);
    }

    [Fact]
    public void TellOfTheAlbumOnceAndShowItsRarestCards()
    {
        using PlayedBoard game = Start(level: 6, moreContent: new()
        {
            ["cards"] = """
                {
                  "chaseSets": 0, "onPillars": 0, "jokers": 0,
                  "sets": [{ "name": "Sweets", "rarities": [4, 1, 5, 3], "cards": ["Cake", "Milk", "Gift", "Corn"],
                    "pictures": ["cake", "gem", "gift", "coin"] }]
                }
                """,
            ["album/event"] = """
                { "config": { "gaeBase": { "missions": [{ "goal": 4, "prize_bundle": { "virtual_currencies": { "ST": 5 } } }] } } }
                """,
        });
        SeasonalAlbumsManager albums = game.Managers.Features.Get<SeasonalAlbumsManager>();
        game.Host.Preferences.SetFeatureAsSeen(albums.LiveopsID, "another");

        List<string> seen = NewIslandShould.GoToNextIsland(game);

        Assert.Single(seen, "pass_entry");
        List<FramedCard> shown = game.Router.popUps.popUps.Single(popup => popup.id == "pass_entry").SceneObject.GetAllBelow<CardFan>()[0].cards;
        Assert.Equal(["Corn", "Cake", "Gift"], shown.Select(card => card.name.Text));
        Assert.Equal(game.Host.Assets.GetPicture("gift"), shown[^1].picture.Picture);
    }

    /// <summary>
    /// A padlock opens while the player goes on building, and the bridge may lead to a raid, which the news must not disturb.
    /// </summary>
    [Theory]
    [InlineData(2)]
    [InlineData(3)]
    public void LetTheNewsOfTheLevelWaitUntilARaidIsOver(int level)
    {
        using PlayedBoard game = Start(level, moreContent: new()
        {
            ["outcomes"] = """{ "first": ["Steal"] }""",
            ["raids"] = """{ "pillars": { "Attack": 0, "Steal": 0 } }""",
        });
        NewIslandShould.GoToNextIsland(
            game, until: () => game.Router.menuTabs.GetCurrentTab()!.id == MenuTabConstants.GAME_TAB_NAME
                && HeadlessGame.CanClick(game.Router.buildButton));
        List<bool> isTurnRunning = [];
        game.Router.popUps.OnPopupOpens += id =>
        {
            if (game.Router.popUps.popUps.Find(popup => popup.id == id) is { isBackgroundPopup: false, id: not "loading" } and not TextPopup)
                isTurnRunning.Add(game.Board.IsTurnInProgress);
        };

        game.StartBuilding();
        game.RunUntil(game.Sees<StealMiniGame>, 90f);
        game.Run(3f);
        StealMiniGame steal = game.Find<StealMiniGame>();
        game.Click(steal.stealGameItem[0].button);
        game.Run(2f);
        if (HeadlessGame.CanClick(steal.leaveButton))
            game.Click(steal.leaveButton);
        game.RunUntil(() => steal.quitButton.SceneObject.IsActive, 15f);
        game.Run(1f);
        game.Click(steal.quitButton);
        game.RunUntil(() => isTurnRunning.Count > 0, 90f);
        Assert.Equal([false], isTurnRunning);
    }

    /// <summary>The unlock bar has announced bets, perhaps on another device, so they are open without a second introduction.</summary>
    [Theory]
    [InlineData(3)]
    [InlineData(4)]
    public void LeaveBetsOpenWithoutAnotherIntroduction(int level)
    {
        using PlayedBoard game = Start(level + 1, remember: preferences => preferences.Delete(BetPopUpPredicate.SEEN_KEY));
        game.Run(3f);
        Assert.DoesNotContain(game.Events, sent => sent["event"] == "bet_unlocked_popup");
        Assert.False(game.Router.betButton.IsLocked);
    }

    /// <summary>The popup says that the event has begun only if it runs. Otherwise it says that the event will come.</summary>
    [Theory]
    [InlineData(true, "Contests!")]
    [InlineData(false, "Contests come every week!")]
    public void BeAnnouncedByWhetherTheyRun(bool isRunning, string title)
    {
        using PlayedBoard game = Start(level: 9, isRunning ? null : ["Gae"]);
        string? announced = null;
        game.Router.popUps.OnPopupOpens += _ => announced ??= game.Router.popUps.FindShown<UnlockFeaturePopup>()?.bodyTextHolder!.textEl!.Text;

        NewIslandShould.GoToNextIsland(game, until: () => announced != null);

        Assert.Equal(title, announced);
    }

    private static PlayedBoard Start(
        int level, string[]? events = null, Action<Preferences>? remember = null, Dictionary<string, string>? moreContent = null)
    {
        var game = new PlayedBoard(
            player => (player.Level, player.Balances["CN"]) = (level - 1, 10_000_000_000), remember, at: DAY, events: events,
            content: new(moreContent ?? []) { ["title-data"] = "{}" });
        game.AnswerNews();
        return game;
    }

    /// <summary>A world may have any number of islands.</summary>
    [Fact]
    public void BeListedToTheLastLevel()
    {
        const int LEVELS = 64;
        using HeadlessGame game = ViewsShould.NewGame();
        var popup = game.Open<UnlockScrollPopup>("unlocks_scroll_popup");
        game.Await(popup.Render(
            [.. Enumerable.Range(1, LEVELS).Select(level => new UnlockItemViewModel([], level, $"Present {level}"))],
            barGoal: 5 * (LEVELS - 1), barScore: 5 * (LEVELS - 2), completedItems: 0, islandItemCount: 5, level: LEVELS - 1));
        game.Run(2f);
        UnlockScrollItem last = popup.SceneObject.GetAllBelow<UnlockScrollItem>().Last(row => row.SceneObject.IsActiveInScene);
        Assert.Equal($"Present {LEVELS}", last.islandInfoText.Text);
    }
}
