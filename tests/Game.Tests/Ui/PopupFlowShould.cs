using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;

namespace Kestrane.Tests.Ui;

/// <summary>Tests the order of popups as a player sees them.</summary>
public sealed class PopupFlowShould
{
    /// <summary>The levels that unlock bets and auto-play.</summary>
    private const int BET_LEVEL = 3, AUTO_PLAY_LEVEL = 4;
    private const float MOMENT = 0.6f;

    [Fact]
    public void OpenThePopupsOfTheStartOneByOne()
    {
        using PlayedBoard game = Open(AUTO_PLAY_LEVEL, player => player.Write<object>("calendar", null));
        Assert.False(game.Router.buildButton.isInteractable);
        Assert.Equal(["dailyRewardPopup", "betIntroPopup", "autoPlayIntroPopup"], AnswerAll(game));
        game.Build();
        game.AssertEqualBooks();
    }

    [Fact]
    public void LeadToAnIslandThatCanBeFinishedAndToWhatTheNextLevelBrings()
    {
        // The island's reward has steps for a higher bet, but bets haven't been introduced yet.
        using PlayedBoard game = Open(BET_LEVEL - 1, player => player.Balances["CN"] = 1_000_000, steps: 62);
        List<string> opened = [];
        game.Router.popUps.OnPopupOpens += opened.Add;
        for (int turn = 0; turn < 20 && !IsSeen(game, "buildReminderPopup"); turn++)
        {
            game.Build();
            game.Run(MOMENT);
        }

        Assert.Equal(["buildReminderPopup"], AnswerAll(game));
        Assert.Equal("island", game.Router.menuTabs.GetCurrentTab()!.id);

        game.Run(1f);
        game.Click(game.Router.islandPage.buildAllButton.button);
        game.RunUntil(() => IsSeen(game, "islandReward"), 120f);
        Assert.Equal(["islandReward"], AnswerAll(game));

        game.Run(2f);
        game.Click(game.Router.islandPage.continueBtn);
        game.RunUntil(() => IsSeen(game, "betIntroPopup"));
        Assert.Equal("game", game.Router.menuTabs.GetCurrentTab()!.id);
        Assert.Equal(["betIntroPopup"], AnswerAll(game));
        Assert.Equal(["buildReminderPopup", "islandReward", "betIntroPopup"], opened.Where(id => id != "loading"));
        game.Build();
        game.AssertEqualBooks();
    }

    [Fact]
    public void SayWhenEnergyComesBackAndCloseThen()
    {
        using var game = new PlayedBoard(steps: 1);
        game.Build();
        game.Run(MOMENT);
        Assert.Equal(["commercial_keep_playing_lite_mode"], AnswerAll(game));

        game.Press(game.Router.buildButton);
        game.Release();
        game.Run(MOMENT);
        PopUp popup = Assert.Single(game.Router.popUps.OpenPopups);
        Assert.Matches("^More in 0[0-9]:[0-5][0-9]$", popup.timeText!.Text);

        game.RunUntil(() => game.Player.GetSteps() > 0, 601f);
        game.Run(MOMENT);
        Assert.Empty(game.Router.popUps.OpenPopups);
        game.RunUntil(() => !game.Managers.UiEvents.IsBlocked, 1f);
        game.Build();
        game.AssertEqualBooks();
    }

    [Fact]
    public void ReportTheWholeFailureOfWorkUnderTheLoadingPopup()
    {
        using var game = new PlayedBoard(events: [], expectsErrors: true);
        string message = new('x', 300);
        game.Await(game.Router.popUps.TryWithLoader(() => throw new FormatException(message)));
        Assert.Equal(message, game.Events.Single(sent => sent["event"] == "loading_popup_failed")["error_message"]);
    }

    [Fact]
    public void LeadFromMissingCoinsToTheBoard()
    {
        using PlayedBoard game = Open(1, player => player.Balances["CN"] = 10);
        game.Click(game.Router.menuTabs.GetTab("island")!);
        game.RunUntil(() => game.Router.islandPage.itemPopUp.currentSelectedItem != null);
        game.Run(MOMENT);
        game.Click(game.Router.islandPage.itemPopUp.buyButton);
        game.Run(MOMENT);
        Assert.Equal(["insufficientFunds"], AnswerAll(game));
        Assert.Equal("game", game.Router.menuTabs.GetCurrentTab()!.id);
        game.Build();
    }

    private static PlayedBoard Open(int level, Action<PlayerSession> prepare, int steps = 100) => new(
        player =>
        {
            player.Level = level;
            prepare(player);
        },
        preferences =>
        {
            preferences.Delete("HasSeenBetPopup");
            preferences.Delete("HasSeenAutoPlayPopup");
        },
        steps);

    private static bool IsSeen(PlayedBoard game, string id) =>
        game.Router.popUps.OpenPopups is [{ SceneObject.IsActiveInScene: true } first, ..] && first.id == id;

    /// <summary>Presses the main button of each popup until the board is free. There must never be more than one popup.</summary>
    private static List<string> AnswerAll(PlayedBoard game)
    {
        List<string> answered = [];
        while (game.Router.popUps.OpenPopups is [var popup, ..])
        {
            game.RunUntil(() => popup.SceneObject.IsActiveInScene, 2f);
            game.Run(1.5f);
            Assert.Single(game.Router.popUps.OpenPopups);
            answered.Add(popup.id);
            game.Click(popup switch
            {
                DailyRewardPopup calendar => calendar.button,
                RewardClaimPopup reward => reward.claim,
                CommercialPopup offer => offer.close!,
                InsufficientFundsPopUp missing => missing.Okbutton,
                _ => popup.actionButton!
            });
            game.RunUntil(() => !popup.SceneObject.IsActive, 5f);
            game.Run(2f);
        }

        Assert.False(game.Managers.UiEvents.IsBlocked);
        return answered;
    }
}
