using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Tests.Turn;

/// <summary>While the character walks to the next pillar, tabs and badges take no presses yet.</summary>
public sealed class EarlyChoiceShould
{
    private const string ISLAND = MenuTabConstants.ISLAND_TAB_NAME, PASS = "passBadge", BAR = "gaeBar", OFFERS = "rightShopPacks";
    private const string PASS_POPUP = "season_pass";

    /// <summary>The season pass opens on island 11, and has a padlock until then.</summary>
    [Theory]
    [InlineData(11, PASS, PASS_POPUP)]
    [InlineData(10, PASS, "Unlock_Popups")]
    [InlineData(11, BAR, "gae")]
    [InlineData(11, OFFERS, "cratesPopup")]
    [InlineData(11, ISLAND, PASS, PASS_POPUP)]
    [InlineData(11, PASS, ISLAND)]
    public void OpenWhatWasPressedLast(int level, params string[] presses)
    {
        using PlayedBoard game = Open(level);
        string expected = presses[^1];
        PressEarly(game, expected == ISLAND ? presses : presses[..^1]);
        Assert.Equal("game", Look(game));

        game.RunToEndOfTurn();
        game.Run(2f);
        Assert.Equal(expected, Look(game));
    }

    [Fact]
    public void RaiseTheBetForTheNextBridge()
    {
        using var game = new PlayedBoard(
            player => player.Level = 4, device => device.SetInt(BetManager.BET_UNLOCKED_KEY, 1), at: "2026-01-08T12:30:00Z", events: []);
        game.CloseNews();
        game.StartBuilding();
        game.Run(1.5f);
        game.Click(game.Router.betButton);
        Assert.Equal("x1", game.Router.betButton.text.Text);

        game.RunToEndOfTurn();
        game.Run(1f);
        Assert.Equal("x2", game.Router.betButton.text.Text);
        game.AssertEqualBooks();
    }

    [Theory]
    [InlineData("bridge", "game")]
    [InlineData("auto-play", "game")]
    [InlineData("raid", "game")]
    [InlineData("another page", "store")]
    [InlineData("popup", "commercial_keep_playing_lite_mode")]
    [InlineData("obstacle", "game")]
    public void BeForgottenWhenSomethingElseComesFirst(string first, string expected)
    {
        foreach (string choice in (string[])[PASS, ISLAND])
        {
            using PlayedBoard game = Open(level: 11, steps: first == "popup" ? 1 : 100);
            PressEarly(game, choice);
            switch (first)
            {
                case "bridge":
                    game.Press(game.Router.buildButton);
                    break;
                case "auto-play":
                    game.StartAutoPlay();
                    break;
                case "raid":
                    game.Router.BeginVisit(this);
                    game.RunFrame();
                    game.Router.EndVisit(this);
                    break;
                case "another page":
                    game.Router.menuTabs.GoTo(MenuTabConstants.STORE_TAB_NAME);
                    break;
                case "obstacle":
                    game.Router.controls.Button().Fill();
                    break;
            }

            game.RunToEndOfTurn();
            game.Run(1f);
            Assert.Equal(first is "bridge" or "auto-play", game.Board.IsTurnInProgress);
            Assert.Equal(first == "auto-play", game.Managers.AutoPlay.IsAutoPlayActive);
            game.Managers.AutoPlay.StopAutoPlay();
            game.Release();
            game.RunToEndOfTurn();
            game.Run(1f);
            Assert.Equal(expected, Look(game));
            if (first == "popup")
            {
                game.Click(game.Router.popUps.OpenPopups[0].close!);
                game.Run(2f);
                Assert.Equal("game", Look(game));
            }
        }
    }

    /// <summary>A badge may take no presses for another reason than the turn, and auto-play only ends with them.</summary>
    [Theory]
    [InlineData("rest")]
    [InlineData("auto-play")]
    [InlineData("blocker")]
    public void LeaveOutPressesThatAreToDoNothing(string reason)
    {
        using PlayedBoard game = Open(level: 11);
        var badge = (Sticker)Find(game, PASS);
        switch (reason)
        {
            case "rest":
                badge.cooldownClickTime = 60f;
                game.Click(badge);
                game.RunUntil(() => Look(game) == PASS_POPUP);
                game.Run(1f);
                game.Click(game.Router.popUps.OpenPopups[0].close!);
                game.RunUntil(() => game.Router.IsQuiet);
                game.Run(0.5f);
                PressEarly(game, PASS);
                break;
            case "auto-play":
                game.StartAutoPlay();
                game.RunUntil(() => game.Board.IsTurnInProgress);
                badge.SetInteractable(false);
                game.Click(badge);
                game.Managers.AutoPlay.StopAutoPlay();
                break;
            case "blocker":
                game.Managers.UiEvents.AddBlocker(this);
                game.Click(badge);
                game.Managers.UiEvents.RemoveBlocker(this);
                break;
        }

        game.RunToEndOfTurn();
        game.Run(2f);
        Assert.Equal("game", Look(game));
    }

    private static PlayedBoard Open(int level, int steps = 100)
    {
        var game = new PlayedBoard(player => player.Level = level, steps: steps, at: "2026-01-08T12:30:00Z", events: ["Gae", "SeasonPass"]);
        game.CloseNews();
        return game;
    }

    private static void PressEarly(PlayedBoard game, params string[] choices)
    {
        game.StartBuilding();
        game.Run(1.5f);
        foreach (string choice in choices)
            game.Click(Find(game, choice));
        game.Run(0.2f);
    }

    /// <summary>A tab or badge by its name, or the first badge in the column of that name.</summary>
    private static Interactable Find(PlayedBoard game, string name) => game.Router.menuTabs.GetTab(name)
        ?? game.Router.Find<Rect>(name)!.SceneObject.GetAllBelow<Interactable>().First(view => view.SceneObject.IsActiveInScene);

    /// <summary>The popup that the player sees, or else the page.</summary>
    private static string Look(PlayedBoard game) =>
        string.Join(", ", game.Router.popUps.OpenPopups.Select(popup => popup.id).DefaultIfEmpty(game.Router.menuTabs.GetCurrentTab()!.id));
}
