using System.Net;
using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;
using Kestrane.Tests.Islands;
using Kestrane.Tests.Shop;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tests.Liveops;

/// <summary>Duels run for two days from the season's fourth day on, for players from level 9 on.</summary>
public sealed class DuelShould
{
    private const string SECOND_DAY = "2026-01-09T12:30:00Z", PRIZE = "\"prize_bundle\": { \"virtual_currencies\": { \"GM\": 3 }";

    /// <summary>A raid among the first bridges would wait for answers that nobody gives here.</summary>
    private const string NO_RAIDS = """{ "first": ["sog", "mog", "shield", "sog", "steps", "pog", "sog", "mog", "sog", "steps"] }""";

    private static readonly string shortTasks = $$"""
        { "config": { "target_wins": 2, "duel_duration_seconds": 60, "steps": [{{string.Join(',', Enumerable.Range(1, 5).Select(i => $$"""
            { "id": "step_{{i}}", "order": {{i}}, "task_pool": [{ "id": "t", "mission_type": "BET", "effort": 2, "description": "Build {0}",
              "prize_bundle": { "virtual_currencies": { "GM": 3 } }, "backup_prize_bundle": { "virtual_currencies": { "GM": 3 } } }] }
            """))}}] } }
        """;

    [Fact]
    public void LeadFromTheFirstDuelOverBothGrandPrizesToTheEnd()
    {
        using PlayedBoard game = Open();
        DuelEventsManager duels = Find(game);
        long gems = game.Player.GetGems();
        for (int phase = 1; phase <= 2; phase++)
        {
            for (int win = 1; win <= 2; win++)
            {
                RunTo(game, DuelStateType.Active);
                Assert.Equal(phase, duels.Event!.ChainIndex);
                game.Build();
                game.Build();
                RunTo(game, DuelStateType.Win);
            }
        }

        game.RunUntil(() => Answer(game) && !Find(game).ShownBadge.SceneObject.IsActive && !game.Managers.UiEvents.IsBlocked, 120f);
        Assert.True(game.Player.GetGems() >= gems + 4 * 3 + 5);
        game.AssertEqualBooks();
        Assert.Equal((4, 2), (Count(game, "duel_reward_collected"), Count(game, "grand_prize_reward_collected")));
        Assert.Equal(1, Count(game, "duel_event_joined"));
        Assert.Equal("""{"gm":3}""", game.Events.First(sent => sent["event"] == "duel_reward_collected")["reward"]);
        Assert.Contains(game.Router.popUps.SceneObject.GetAllBelow<RewardClaimPopup>(), popup => popup.id == "grand_prize_collect_popup");

        game.ComeBackAt("2026-01-09T20:00:00Z");
        game.Run(5f);
        Assert.False(Find(game).IsEventActive);
        game.AssertEqualBooks();
    }

    /// <summary>The duel's panel closes for the game that the prize brings, and opens again when the player is back.</summary>
    [Fact]
    public void LetThePlayerPlayTheGameThatAWinHasBrought()
    {
        using PlayedBoard game = Open(ticket: "guess_ticket_bundle");
        RunTo(game, DuelStateType.Active);

        Assert.All(Find(game).Panel.milestonesPanelView.milestones.Take(2), step => Assert.True(step.prizes.IsShowingPrizes));
        game.Build();
        game.Build();
        game.RunUntil(() => Answer(game, goesOn: false) && FindChoice() != null, 120f);
        Assert.False(Find(game).Panel.IsShowing);

        GuessingCanvas canvas = game.Find<GuessingCanvas>();
        do
        {
            // After a wrong guess the player has paid for another one, and can't leave before it.
            game.Click(FindChoice()!);
            game.Run(0.5f);
            game.GoOn(() => FindChoice() != null, popup => (popup as LosePopup)?.price.button);
        }
        while (!canvas.backButton.IsInteractable);

        game.PressBack();
        game.RunUntil(() => canvas.popUps.OpenPopups is [GuessingConfirmPopup { SceneObject.IsActiveInScene: true }]);
        game.Run(0.5f);
        game.Click(canvas.popUps.OpenPopups[0].actionButton!);
        game.GoOn(() => Find(game).Panel.IsShowing);
        Rest(game);
        Assert.Equal(1, Count(game, "duel_reward_collected"));
        game.AssertEqualBooks();

        Button? FindChoice() => game.Host.Scenes.Find<GuessingCanvas>()?.board.Choices
            .Find(choice => choice.IsInteractable && HeadlessGame.CanClick(choice));
    }

    /// <param name="isBuilding">During auto-play, the press only ends that.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ReportPressesOnThePadlockedBadge(bool isBuilding)
    {
        using PlayedBoard game = Open(level: 8);
        game.AnswerNews();
        if (isBuilding)
            game.StartAutoPlay();
        game.Click(Find(game).ShownBadge.clickButton!);
        game.RunUntil(() => isBuilding ? !game.Managers.AutoPlay.IsAutoPlayActive : game.Router.popUps.OpenPopups is [{ id: "Unlock_Popups" }]);
        Assert.Equal("locked", game.Events.Single(sent => sent["event"] == "badge_clicked")["badge_state"]);
        Assert.Equal(1, Count(game, "duel_login_status"));
    }

    /// <summary>The duel's panel lies below the menu, and would wait there for a press.</summary>
    [Fact]
    public void WaitUntilTheMenuIsClosed()
    {
        using PlayedBoard game = Open();
        MainMenu menu = game.Router.mainMenu;
        game.RunUntil(() =>
        {
            Answer(game);
            if (!menu.IsOpen && HeadlessGame.CanClick(menu.menuButton.clickButton!))
                game.Click(menu.menuButton);
            return menu.IsOpen;
        }, 60f);
        game.Run(30f);
        Assert.Equal((DuelStateType.EventLaunch, false), (Find(game).View!.StateType, Find(game).Panel.IsShowing));

        game.Click(menu.menuButton);
        RunTo(game, DuelStateType.Active);
    }

    /// <summary>
    /// The player has reached the duel's level on the island. On the board, the badge is still locked until it opens before their eyes.
    /// </summary>
    [Fact]
    public void OpenWhereThePlayerSeesIt()
    {
        using var game = new PlayedBoard(
            player => (player.Level, player.Balances["CN"]) = (8, 10_000_000_000), at: SECOND_DAY,
            content: new() { ["duels"] = shortTasks }, events: ["Duel"]);
        game.AnswerNews();
        DuelBadge badge = Find(game).ShownBadge;
        Assert.True(badge.IsLocked);
        string? seen = null;
        badge.OnUnlock.Add(() => seen ??=
            $"{game.Router.menuTabs.GetCurrentTab()?.id}, {string.Join(' ', game.Router.popUps.OpenPopups.Select(popup => popup.id))}");
        NewIslandShould.GoToNextIsland(game, until: () => seen != null);
        Assert.Equal($"{MenuTabConstants.GAME_TAB_NAME}, duelForceCeremonyPopup", seen);
    }

    /// <summary>
    /// The clock starts when the player presses the button. If they close the question, or press the build button or a tab instead, the duel
    /// waits behind its badge.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("build")]
    [InlineData(MenuTabConstants.ISLAND_TAB_NAME)]
    public void BeginWithAPressAndNotBefore(string instead)
    {
        using PlayedBoard game = Open();
        DuelBadgePanel panel = Find(game).Panel;
        game.RunUntil(() => panel.startButton.SceneObject.IsActiveInScene || (Answer(game) && panel.startButton.SceneObject.IsActiveInScene), 60f);
        game.Run(30f);
        Assert.Equal((DuelStateType.EventLaunch, "1:00"), (Find(game).View!.StateType, panel.clock.Text));
        Assert.All(panel.milestonesPanelView.milestones, step => Assert.False(step.tick.SceneObject.IsActive));

        MenuTabs tabs = game.Router.menuTabs;
        game.Click(tabs.GetTab(instead) ?? (Component)(instead == "build" ? game.Router.buildButton : panel.closeButton));
        game.Run(30f);
        Assert.Equal((DuelStateType.EventLaunch, false), (Find(game).View!.StateType, panel.IsShowing));
        if (tabs.GetTab(instead) is { } chosen)
        {
            Assert.True(chosen.IsSelected());
            game.Click(tabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!);
            game.Run(1.5f);
        }

        game.Build();

        game.Click(Find(game).ShownBadge.clickButton!);
        RunTo(game, DuelStateType.Active);
    }

    /// <summary>Popups wait during a duel's first seconds, because the player has pressed the button to build.</summary>
    [Fact]
    public void HaveTheirFirstSecondsForThemselves()
    {
        using PlayedBoard game = Open();
        RunTo(game, DuelStateType.Active);
        Task free = Find(game).WaitUntilFree(TriggerEventsManager.EventType.GameEntered);
        Assert.True(Find(game).WaitUntilFree(TriggerEventsManager.EventType.OutOfSteps).IsCompleted);
        game.Run(3f);
        Assert.False(free.IsCompleted);
        game.Run(8f);
        Assert.True(free.IsCompleted);
    }

    /// <summary>The rules are shown once, after the first rival was found. They mention wins in a row only for duels that require them.</summary>
    [Theory]
    [InlineData("streak", "duelStreakBadge", "2 wins in a row bring the grand prize!")]
    [InlineData("", "duelBadge", "2 wins bring the grand prize!")]
    public void ExplainTheRulesByThemselves(string variant, string badge, string rules)
    {
        using PlayedBoard game = Open(variant: variant);
        DuelBadgePanel panel = Find(game).Panel;
        game.RunUntil(() => panel.words.SceneObject.IsActiveInScene || (game.Router.FindFront() != null && Answer(game)), 60f);
        Assert.EndsWith(rules, panel.lesson.Text, StringComparison.Ordinal);
        Assert.Equal(game.Player.DisplayName, panel.playerView.score.Text.Split(':')[0]);

        // They stay until they are read, and the next button lies elsewhere. They count as read even if the player puts the duel off.
        game.Run(10f);
        Vector2 place = panel.continueButton.Transform.WindowPoint;
        game.Click(variant == "" ? (Component)game.Router.buildButton : panel.continueButton);
        game.RunUntil(() => panel.startButton.SceneObject.IsActiveInScene, 10f);
        Assert.True(MathF.Abs(panel.startButton.Transform.WindowPoint.X - place.X) > panel.startButton.Rect.Size.X / 2f);
        game.Click(panel.closeButton);
        game.Run(3f);
        Assert.Equal((badge, "0/2"), (Find(game).ShownBadge.SceneObject.Name, Find(game).ShownBadge.stepsCounter.Text));
        game.Click(Find(game).ShownBadge.clickButton!);
        game.RunUntil(() => panel.startButton.SceneObject.IsActiveInScene, 10f);
        Assert.Equal("ftue_auto", game.Events.Single(sent => sent["event"] == "info_page_opened")["source"]);

        // The badges behind the panel are hidden as long as it is open.
        CanvasGroup behind = Find(game).ShownBadge.SceneObject.Get<CanvasGroup>()!;
        game.RunUntil(() => behind.Alpha == 0f, 2f);
        game.PressBack();
        game.Run(3f);
        Assert.Equal((1f, false), (behind.Alpha, panel.IsShowing));
        game.Click(Find(game).ShownBadge.infoButton);
        game.RunUntil(() => panel.words.SceneObject.IsActiveInScene, 5f);
        game.Run(1f);
        game.Click(panel.continueButton);
        game.RunUntil(() => !panel.IsShowing, 10f);
    }

    /// <summary>In a wide window, the badges that the panel hides stand out at its sides.</summary>
    [Fact]
    public void TakeNoPressesOnHiddenBadges()
    {
        using PlayedBoard game = Open(level: 8);
        game.Host.App.WindowSize = new Vector2(1440f, 1920f);
        game.AnswerNews();
        (DuelBadgePanel panel, DuelBadge badge) = (Find(game).Panel, Find(game).ShownBadge);
        game.Await(panel.Show());
        game.Run(0.5f);
        Assert.False(HeadlessGame.CanClick(badge));
        game.Await(panel.Hide());
        game.Run(0.5f);
        Assert.True(HeadlessGame.CanClick(badge));
    }

    /// <summary>The rules of the first duel lie over the board, not over the tabs. The duel waits behind its badge.</summary>
    [Fact]
    public void LetThePlayerLeaveDuringTheRules()
    {
        using PlayedBoard game = Open();
        DuelBadgePanel panel = Find(game).Panel;
        game.RunUntil(() => panel.words.SceneObject.IsActiveInScene || (game.Router.FindFront() != null && Answer(game)), 60f);
        game.Run(1f);
        MenuTab store = game.Router.menuTabs.GetTab(MenuTabConstants.STORE_TAB_NAME)!;
        game.Click(store);
        game.RunUntil(() => store.IsSelected(), 5f);
        Assert.False(panel.IsShowing);

        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!);
        game.Run(1.5f);
        game.Click(Find(game).ShownBadge.clickButton!);
        RunTo(game, DuelStateType.Active);
    }

    /// <summary>The panel stays open on the board while the player looks around in the store.</summary>
    [Fact]
    public void LeaveTheBackKeyToThePageThatIsSeen()
    {
        using PlayedBoard game = Open();
        RunTo(game, DuelStateType.Active);
        DuelBadgePanel panel = Find(game).Panel;
        if (!panel.IsShowing)
            game.Click(Find(game).ShownBadge.clickButton!);
        game.RunUntil(() => panel.IsShowing);
        game.Run(1f);
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.STORE_TAB_NAME)!);
        game.Run(1f);

        game.PressBack();
        game.RunUntil(() => game.Router.popUps.FindShown()?.id == "gameQuitPopup", 5f);
        Assert.True(panel.IsShowing);
    }

    [Fact]
    public void SaveAStreakForNothingWhereItCostsNothing()
    {
        const string OFFER = """
            [{ "id": "duel_restore", "type": "pack", "event": "Duel", "display_name": "Save your streak", "price": {},
               "limits": { "availability": 9 }, "prize_bundle": { "bundle_id": "duel_restore", "virtual_currencies": {} },
               "backup_prize_bundle": { "virtual_currencies": { "GM": 20 } } }]
            """;
        using PlayedBoard game = Open(gems: 0, content: new() { ["duel/store"] = OFFER });
        Win(game);
        RunTo(game, DuelStateType.Active);
        long gems = game.Player.GetGems();
        game.Run(61f);
        PriceButton save = Find(game).Panel.restoreAcceptButton;
        game.RunUntil(() => save.SceneObject.IsActiveInScene && HeadlessGame.CanClick(save.button), 60f);
        Assert.Equal(("Free", false), (save.price.Text, save.currency.SceneObject.IsActive));
        game.Click(save.button);
        game.Run(3f);
        Rest(game);
        Assert.Equal((1, gems), (Find(game).View!.CurrentState!.wins, game.Player.GetGems()));
        game.AssertEqualBooks();
    }

    /// <summary>After a loss the wins so far are lost, unless the player pays to keep them. The offer stays open over a restart.</summary>
    [Theory]
    [InlineData(100, true, 1)]
    [InlineData(100, true, 1, "2026-01-09T20:00:00Z")]
    [InlineData(100, false, 0)]
    [InlineData(19, true, 0)]
    public void OfferToSaveAStreak(int gems, bool wantsIt, int winsLeft, string? comesBack = null)
    {
        using PlayedBoard game = Open(gems: gems - 3);
        Win(game);
        RunTo(game, DuelStateType.Active);
        game.Run(61f);
        PriceButton save = WaitForOffer(game);
        if (comesBack != null)
        {
            game.ComeBackAt(comesBack);
            save = WaitForOffer(game);
            Assert.DoesNotContain(Find(game).Panel.playerView.planks, plank => plank.SceneObject.IsActive);
        }

        if (wantsIt)
            game.Click(save.button);
        game.Run(3f);
        if (gems < 20)
            Assert.Equal("1 missing", Find(game).Panel.shortage.Text);
        else if (wantsIt)
            Assert.Equal("1 win kept! Try again?", Find(game).Panel.task.Text);

        Rest(game);
        Assert.Equal(winsLeft, Find(game).View!.CurrentState!.wins);
        Assert.Equal(winsLeft > 0 ? gems - 20 : gems, game.Player.GetGems());
        game.AssertEqualBooks();
    }

    /// <summary>The event ends at 11 o'clock, and a duel takes a minute. An offer that is open by then closes by itself.</summary>
    [Theory]
    [InlineData("2026-01-10T10:57:50Z", true)]
    [InlineData("2026-01-10T10:58:30Z", false)]
    public void OfferNoStreakThatCannotGoOn(string startOfLastDuel, bool isOffered)
    {
        using PlayedBoard game = Open("2026-01-10T10:55:00Z");
        Win(game);
        game.RunUntil(() => game.Player.ServerTime >= Dates.ReadServerDate(startOfLastDuel), 200f);
        RunTo(game, DuelStateType.Active);
        long gems = game.Player.GetGems();
        PriceButton save = Find(game).Panel.restoreAcceptButton;
        bool wasOffered = false;
        game.RunUntil(() =>
        {
            wasOffered |= save.SceneObject.IsActiveInScene;
            return Find(game).View!.CurrentState!.wins == 0;
        }, 130f);
        Assert.Equal(isOffered, wasOffered);
        Rest(game);
        Assert.Equal((gems, isOffered ? 1 : 0), (game.Player.GetGems(), Count(game, "streak_restore_offer_opened")));
        game.AssertEqualBooks();
    }

    /// <summary>Otherwise the next press on the board, which closes them, would close the offer in their place.</summary>
    [Fact]
    public void CloseTheRulesWhenAStreakIsLost()
    {
        using PlayedBoard game = Open();
        Win(game);
        RunTo(game, DuelStateType.Active);
        game.Run(12f);
        game.Click(Find(game).ShownBadge.infoButton);
        game.RunUntil(() => Find(game).Panel.words.SceneObject.IsActiveInScene, 5f);
        game.Run(50f);
        PriceButton save = WaitForOffer(game);
        game.Click(game.Router.buildButton);
        game.Run(1f);
        Assert.True(save.SceneObject.IsActiveInScene);
    }

    [Fact]
    public void SaveAStreakForMoneyWhereThatIsTaken()
    {
        using PlayedBoard game = Open(gems: 0);
        game.TakeMoney("2026-01-09T18:00:00Z");
        Win(game);
        RunTo(game, DuelStateType.Active);
        long gems = game.Player.GetGems();
        game.Run(61f);
        PriceButton save = Find(game).Panel.restoreAcceptButton;
        game.RunUntil(() => save.SceneObject.IsActiveInScene && HeadlessGame.CanClick(save.button), 60f);
        Assert.Equal("$1.99", save.price.Text);

        game.Click(save.button);
        game.AnswerPayment(popup => popup.refuse);
        game.RunUntil(() => HeadlessGame.CanClick(save.button));
        game.Run(0.5f);
        game.Click(save.button);
        game.AnswerPayment(popup => popup.pay);
        game.Run(3f);
        Rest(game);
        Assert.Equal((1, gems), (Find(game).View!.CurrentState!.wins, game.Player.GetGems()));
        game.AssertEqualBooks();
    }

    /// <summary>The streak was paid for, and the connection broke before the game knew that it is saved.</summary>
    /// <param name="hasArrived">Whether the server has got the purchase.</param>
    [Theory]
    [InlineData(false, true, 1)]
    [InlineData(false, false, 0)]
    [InlineData(true, false, 1)]
    public void SaveAPaidStreakOrGiveAReplacement(bool hasArrived, bool wantsIt, int winsLeft)
    {
        var network = new FaultyNetwork();
        using PlayedBoard game = Open(gems: 0, wrapTransport: network.Wrap);
        TrialAppStore store = game.TakeMoney("2026-01-09T18:00:00Z");
        game.ExpectsErrors = hasArrived;
        Win(game);
        RunTo(game, DuelStateType.Active);
        long gems = game.Player.GetGems();
        game.Run(61f);
        PriceButton save = Find(game).Panel.restoreAcceptButton;
        game.RunUntil(() => save.SceneObject.IsActiveInScene && HeadlessGame.CanClick(save.button), 60f);

        network.GarblesAnswer = request => request.RequestUri!.AbsolutePath == "/v2/rpc/GrantStorePurchase";
        game.Click(save.button);
        game.AnswerPayment(popup => hasArrived ? popup.pay : popup.breakOff);
        game.RunUntil(() => save.price.Text == "Paid" && HeadlessGame.CanClick(save.button), 120f);

        network.GarblesAnswer = _ => false;
        game.Run(0.5f);
        game.Click(wantsIt ? save.button : Find(game).Panel.restoreDeclineButton);
        game.Run(3f);
        Rest(game);
        game.RunUntil(() => Answer(game, goesOn: false) && store.OpenReceipts.Count == 0 && game.Managers.Features.Get<ShopManager>().IsIdle, 60f);
        game.Run(3f);
        Assert.Equal((winsLeft, winsLeft == 0), (Find(game).View!.CurrentState!.wins, game.Player.GetGems() > gems));
        game.AssertEqualBooks();
    }

    /// <summary>When the player returns, the event is over, or has begun anew.</summary>
    [Theory]
    [InlineData("2026-01-10T18:00:00Z")]
    [InlineData("2026-01-22T18:00:00Z")]
    public void ShowTheResultOfADuelThatEndedWhileTheGameWasClosed(string comesBack)
    {
        using PlayedBoard game = Open();
        RunTo(game, DuelStateType.Active);
        game.ComeBackAt(comesBack);
        Label words = Find(game).Panel.task;
        game.RunUntil(() => Answer(game) && words.Text == "So close!" && words.SceneObject.IsActiveInScene, 60f);
        game.RunUntil(() => Find(game).Event == null && !game.Managers.UiEvents.IsBlocked, 20f);
        Assert.False(Find(game).ShownBadge.SceneObject.IsActive);
        game.AssertEqualBooks();
    }

    /// <summary>The server has paid for the last bridge, but the player sees that they have won only after the event.</summary>
    [Fact]
    public void ShowAWinAfterTheEventToWhoeverLeftBeforeSeeingIt()
    {
        using PlayedBoard game = Open("2026-01-10T10:58:00Z");
        RunTo(game, DuelStateType.Active);
        long gems = game.Player.GetGems();
        game.Build();
        game.StartBuilding();
        game.RunUntil(() => Find(game).View!.StateType == DuelStateType.Win, 10f);
        game.ComeBackAt("2026-01-10T18:00:00Z");
        Label words = Find(game).Panel.task;
        game.RunUntil(() => Answer(game) && words.Text == "You were first!" && words.SceneObject.IsActiveInScene, 60f);
        game.RunUntil(() => Answer(game) && Find(game).Event == null && !game.Managers.UiEvents.IsBlocked, 30f);
        Assert.Equal((gems + 3, 1), (game.Player.GetGems(), Count(game, "duel_reward_collected")));
        game.AssertEqualBooks();
    }

    /// <summary>The balances hold it since the game's start, which also opens packs that are left over.</summary>
    [Theory]
    [InlineData("box")]
    [InlineData("pack_1")]
    public void GiveThePrizeOfAnUnseenWinOnce(string prize)
    {
        using PlayedBoard game = Open(ticket: prize, content: new()
        {
            ["catalog"] = """
                { "items": [
                    { "id": "box", "class": "Gift", "name": "Box", "data": { "Id": "Gift", "ItemId": "box_content", "image_url": "gift" } },
                    { "id": "box_content", "class": "Reward", "name": "Its content", "grants": { "GM": 70 } }] }
                """,
        });
        RunTo(game, DuelStateType.Active);
        game.Build();
        game.StartBuilding();
        game.RunUntil(() => Find(game).View!.StateType == DuelStateType.Win, 10f);
        game.ComeBackAt("2026-01-09T20:00:00Z");
        game.RunUntil(() => Answer(game, goesOn: false) && Count(game, "duel_reward_collected") == 1 && !game.Managers.UiEvents.IsBlocked, 60f);
        game.AssertEqualBooks();
    }

    /// <summary>The event ends while the player still watches how their duel begins.</summary>
    [Theory]
    [InlineData(1.5)]
    [InlineData(2.3)]
    public void ShowTheResultOfADuelThatBeganInTheLastSeconds(double secondsLeft)
    {
        using PlayedBoard game = Open("2026-01-10T10:58:00Z");
        Button start = Find(game).Panel.startButton;
        game.RunUntil(() => Answer(game, except: start) && start.SceneObject.IsActiveInScene, 60f);
        game.RunUntil(() => (Dates.ReadServerDate("2026-01-10T11:00:00Z") - game.Player.ServerTime).TotalSeconds <= secondsLeft, 120f);
        game.Click(start);
        game.RunUntil(() => Find(game).Event == null || Find(game).Panel is { IsShowing: true, task.Text: "So close!" }, 10f);
        Assert.NotNull(Find(game).Event);
        game.RunUntil(() => Find(game).Event == null && !game.Managers.UiEvents.IsBlocked, 20f);
        Assert.False(Find(game).ShownBadge.SceneObject.IsActive);
        game.Build();
        game.AssertEqualBooks();
    }

    /// <summary>A duel that began before the event's end is finished, and no other one is offered.</summary>
    [Theory]
    [InlineData("2026-01-10T10:58:00Z")]
    [InlineData("2026-01-10T10:58:40Z")]
    public void EndWithTheEvent(string start)
    {
        using PlayedBoard game = Open(start);
        RunTo(game, DuelStateType.Active);
        game.RunUntil(() => Find(game).Panel.task.Text == "So close!", 100f);
        game.RunUntil(() => Find(game).Event == null && !game.Managers.UiEvents.IsBlocked, 100f);
        Assert.False(Find(game).ShownBadge.SceneObject.IsActive);
        game.Build();
    }

    [Fact]
    public void GoOnWhileTheDeviceSleeps()
    {
        using PlayedBoard game = Open();
        RunTo(game, DuelStateType.Active);
        game.Sleep(65f);
        game.Run(5f);
        Assert.NotEqual(DuelStateType.Active, Find(game).View!.StateType);
    }

    /// <summary>The time runs out during a turn: the ceremony waits for the bridge, and all other popups wait for the ceremony.</summary>
    [Fact]
    public void WaitUntilTheBoardIsQuiet()
    {
        using PlayedBoard game = Open();
        RunTo(game, DuelStateType.Active);
        game.RunUntil(() => Find(game).View!.SecondsRemaining < 2, 70f);
        game.StartBuilding();
        game.RunUntil(() => Find(game).View!.StateType == DuelStateType.Lose, 10f);
        Assert.True(game.Board.IsTurnInProgress);
        Assert.False(Find(game).Panel.IsShowing);
        game.RunUntil(() => Find(game).Panel.IsShowing, 20f);
        Assert.False(game.Board.IsTurnInProgress);
        Rest(game);
        game.Build();
        game.AssertEqualBooks();
    }

    /// <summary>The prizes that fly to the counters here don't belong to the duel, so its ceremony waits for them.</summary>
    [Fact]
    public void WaitUntilAPrizeIsThere()
    {
        using PlayedBoard game = Open();
        RunTo(game, DuelStateType.Active);
        game.RunUntil(() => Find(game).View!.SecondsRemaining < 1, 70f);
        var grants = new List<Task>();
        for (int i = 0; i < 4; i++)
        {
            grants.Add(game.Managers.Prizes.GrantPrizes(game.Models.Catalog.Find("gems")!, null, RewardGainSource.Race));
            game.Run(0.5f);
        }

        Assert.False(Find(game).Panel.IsShowing);
        game.RunUntil(() => Find(game).Panel.IsShowing, 10f);
        Assert.All(grants, grant => Assert.True(grant.IsCompleted));
    }

    /// <summary>On the island the duel's result isn't shown. Back on the board it comes at once, without another bridge.</summary>
    [Fact]
    public void WaitUntilThePlayerIsBackOnTheBoard()
    {
        using PlayedBoard game = Open();
        RunTo(game, DuelStateType.Active);
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!);
        game.Run(65f);
        Assert.Equal((DuelStateType.Lose, false), (Find(game).View!.StateType, Find(game).Panel.IsShowing));

        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!);
        game.RunUntil(() => Find(game).Panel.IsShowing, 5f);
        Rest(game);
        game.AssertEqualBooks();
    }

    /// <summary>
    /// On the way to an event's scene, the board is still there for a while. A result that is shown then would lie over that scene.
    /// </summary>
    [Fact]
    public void WaitUntilThePlayerIsBackFromAnEvent()
    {
        using PlayedBoard game = Open(addFeatures: [typeof(SceneVisitShould.Fair)]);
        game.Host.Assets.AddClasses(typeof(SceneVisitShould).Assembly);
        RunTo(game, DuelStateType.Active);
        game.RunUntil(() => Find(game).View!.SecondsRemaining < 1, 70f);
        game.Managers.Features.Get<SceneVisitShould.Fair>().Visit.Start().Forget("Visiting the fair");
        game.RunUntil(() => Find(game).View!.StateType == DuelStateType.Lose, 2f);
        Assert.True(game.Router.transitions.IsGameSceneActive());
        game.Router.popUps.ActivatePopupsFromEvent(EventType.GameEntered, null, "").Forget("Showing popups");
        game.Run(5f);
        Assert.False(Find(game).Panel.IsShowing);

        game.PressBack();
        game.RunUntil(() => Find(game).Panel.IsShowing, 10f);
        Rest(game);
        game.Build();
        game.AssertEqualBooks();
    }

    /// <summary>Bridges built by auto-play count for duels, too. Auto-play pauses during the ceremony.</summary>
    [Fact]
    public void HoldAutoPlayForACeremony()
    {
        using PlayedBoard game = Open();
        RunTo(game, DuelStateType.Active);
        game.StartAutoPlay();
        Button rest = Find(game).Panel.restAcceptButton;
        game.RunUntil(() => Answer(game, goesOn: false, except: rest) && rest.SceneObject.IsActiveInScene && HeadlessGame.CanClick(rest), 60f);
        long steps = game.Player.GetSteps();
        game.Run(5f);
        Assert.Equal((steps, true), (game.Player.GetSteps(), game.Managers.AutoPlay.IsAutoPlayActive));

        game.Click(rest);
        game.RunUntil(() => game.Board.IsTurnInProgress, 10f);
        int presses = Count(game, "badge_clicked");
        game.Click(Find(game).ShownBadge.clickButton!);
        Assert.Equal((presses + 1, false), (Count(game, "badge_clicked"), game.Managers.AutoPlay.IsAutoPlayActive));
        game.RunToEndOfTurn();
        game.Run(1f);
        game.AssertEqualBooks();
    }

    /// <summary>A lost answer must neither block the board nor cost a win.</summary>
    [Theory]
    [InlineData("StartDuel")]
    [InlineData("GetDuelState")]
    [InlineData("AcknowledgeDuelResult")]
    public void GoOnAfterAFailedCall(string procedure)
    {
        (var network, int spoilt) = (new FaultyNetwork(), 0);
        using PlayedBoard game = Open(wrapTransport: network.Wrap);
        game.ExpectsErrors = true;
        network.GarblesAnswer = request =>
            request.RequestUri!.AbsolutePath.EndsWith(procedure, StringComparison.Ordinal) && Interlocked.Increment(ref spoilt) == 1;
        Win(game);
        game.RunUntil(() => Answer(game) && Find(game).View is { StateType: not DuelStateType.None }, 120f);
        Rest(game);
        game.Build();
        game.AssertEqualBooks();
        Assert.InRange(spoilt, 1, 100);
    }

    /// <summary>The server has counted the winning bridge, but the game couldn't read the answer. The duel must end without another bridge.</summary>
    [Fact]
    public void BeWonWithATurnWhoseAnswerIsUnreadable()
    {
        var network = new FaultyNetwork();
        using PlayedBoard game = Open(wrapTransport: network.Wrap);
        game.ExpectsErrors = true;
        RunTo(game, DuelStateType.Active);
        game.Build();
        network.GarblesAnswer = request => request.RequestUri!.AbsolutePath == "/v2/rpc/ProcessTurn";
        game.Build();
        network.GarblesAnswer = _ => false;
        game.Run(5f);
        Assert.Equal(DuelStateType.Win, Find(game).View!.StateType);
        Rest(game);
        Assert.Equal(1, Count(game, "duel_reward_collected"));
        game.AssertEqualBooks();
    }

    /// <summary>The server has refused and changed nothing, so the ceremony is repeated.</summary>
    [Fact]
    public void EndACeremonyThatTheServerRefuses()
    {
        (var network, int refused) = (new FaultyNetwork(), 0);
        using PlayedBoard game = Open(wrapTransport: network.Wrap);
        game.ExpectsErrors = true;
        network.Answer = request => request.RequestUri!.AbsolutePath.EndsWith("AcknowledgeDuelResult", StringComparison.Ordinal)
            && Interlocked.Increment(ref refused) == 1
            ? FaultyNetwork.Reply(HttpStatusCode.NotFound, """{"code":5,"message":"Not here","number":5}""") : null;
        Win(game);
        Rest(game);
        game.Build();
        game.AssertEqualBooks();
        Assert.True(refused > 1);
    }

    /// <summary>The server refuses to tell how the event stands. It's asked again later, without a restart.</summary>
    [Fact]
    public void ComeLaterWhenTheServerRefusesAtTheStart()
    {
        var network = new FaultyNetwork();
        using PlayedBoard game = Open(wrapTransport: network.Wrap);
        game.ExpectsErrors = true;
        network.RefusedPath = "/v2/rpc/GetDuelState";
        game.ComeBackAt("2026-01-09T20:00:00Z");
        game.Run(10f);
        Assert.False(Find(game).ShownBadge.SceneObject.IsActive);
        network.RefusedPath = null;
        game.RunUntil(() => Answer(game, goesOn: false) && Find(game).ShownBadge.SceneObject.IsActive, 90f);
    }

    /// <summary>The server hears only later that the last win was seen, and pays the grand prize then.</summary>
    [Fact]
    public void BringTheGrandPrizeWhenTheServerPaysItLate()
    {
        (var network, int refused) = (new FaultyNetwork(), 0);
        using PlayedBoard game = Open(wrapTransport: network.Wrap);
        game.ExpectsErrors = true;
        Win(game);
        RunTo(game, DuelStateType.Active);
        network.Answer = request => request.RequestUri!.AbsolutePath.EndsWith("AcknowledgeDuelResult", StringComparison.Ordinal)
            && Interlocked.Increment(ref refused) <= 2
            ? FaultyNetwork.Reply(HttpStatusCode.NotFound, """{"code":5,"message":"Not here","number":5}""") : null;
        game.Build();
        game.Build();
        game.RunUntil(() => Answer(game, goesOn: false) && Find(game).Event is { ChainIndex: 2 }, 120f);
        Rest(game);
        Assert.True(refused > 2);
        game.AssertEqualBooks();
    }

    private static PriceButton WaitForOffer(PlayedBoard game)
    {
        PriceButton save = Find(game).Panel.restoreAcceptButton;
        game.RunUntil(() => save.SceneObject.IsActiveInScene && HeadlessGame.CanClick(save.button), 60f);
        return save;
    }

    private static void Win(PlayedBoard game)
    {
        for (int bridges = 0; Find(game).View?.CurrentState is not { wins: > 0 }; bridges++)
        {
            Assert.InRange(bridges, 0, 6);
            RunTo(game, DuelStateType.Active);
            game.Build();
            game.Run(2f);
        }
    }

    private static PlayedBoard Open(
        string at = SECOND_DAY, int gems = 100, Action<Preferences>? remember = null,
        Func<HttpMessageHandler, HttpMessageHandler>? wrapTransport = null, int level = 9,
        string variant = "streak", Dictionary<string, string>? content = null, string ticket = "", Type[]? addFeatures = null) => new(
        player => (player.Level, player.Balances["GM"]) = (level, gems), remember, at: at,
        content: new(content ?? [])
        {
            ["outcomes"] = NO_RAIDS,
            ["duels"] = shortTasks.Replace("\"target_wins\"", $"\"variant\": \"{variant}\", \"target_wins\"", StringComparison.Ordinal)
                .Replace(PRIZE, ticket == "" ? PRIZE : $"\"prize_bundle\": {{ \"bundle_id\": \"{ticket}\"", StringComparison.Ordinal),
        },
        wrapTransport: wrapTransport, events: ["Duel"], addFeatures: addFeatures);

    private static DuelEventsManager Find(PlayedBoard game) => game.Managers.Features.Get<DuelEventsManager>();

    private static void RunTo(PlayedBoard game, DuelStateType state) => game.RunUntil(
        () => Answer(game) && Find(game).View?.StateType == state && (state != DuelStateType.Active || !game.Managers.UiEvents.IsBlocked), 120f);

    /// <summary>Runs until the board is free and no other duel has begun.</summary>
    private static void Rest(PlayedBoard game) => game.RunUntil(
        () => Answer(game, goesOn: false) && !game.Managers.UiEvents.IsBlocked && !game.Router.popUps.HasEventsInStack(), 60f);

    /// <summary>Presses the main button of whatever is open, and goes on to the next duel.</summary>
    /// <param name="except">A button to leave alone.</param>
    private static bool Answer(PlayedBoard game, bool goesOn = true, Button? except = null)
    {
        Button? next = game.Router.FindFront() is { } popup
            ? popup.SceneObject.GetAllBelow<Button>().LastOrDefault(button => button.SceneObject.IsActiveInScene)
            : game.Managers.FindDuelPress(goesOn);
        if (next == null || next == except)
            return true;

        game.Run(0.5f);
        if (next.SceneObject.IsActiveInScene && HeadlessGame.CanClick(next))
            game.Click(next);
        return false;
    }

    private static int Count(PlayedBoard game, string report) => game.Events.Count(sent => sent["event"] == report);
}
