using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;
using Timer = Kestrane.Ombrix.Timer;

namespace Kestrane.Tests.Liveops;

public sealed class EventEndShould
{
    /// <summary>
    /// The player is told of the end, may use up what they have, can't buy more, and returns with everything that was won.
    /// </summary>
    [Theory]
    [InlineData("Trail", "2026-01-10T10:57:00Z", "TS")]
    [InlineData("Pinata", "2026-01-13T10:57:00Z", "PI", false)]
    [InlineData("Dice", "2026-01-17T10:57:00Z", "DS")]
    [InlineData("FortuneChase", "2026-01-20T10:57:00Z", "SV")]
    [InlineData("Partners", "2026-01-24T10:57:00Z", "PS", true, false)]
    [InlineData("Rocket", "2026-01-27T10:57:00Z", "RO")]
    [InlineData("ZezezeRovudiriz", "2026-01-31T10:57:00Z", "DM", false)]
    [InlineData("JackInTheBox", "2026-02-03T10:57:00Z", "JB", false)]
    public void LeadPlayersHomeFromItsScene(string liveopsId, string at, string currency, bool hasOffers = true, bool canPlayOn = true)
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: at, events: [liveopsId]);
        EventCanvas canvas = Enter(game, liveopsId);
        if (hasOffers)
        {
            TellShortage(game, liveopsId);
            game.RunUntil(() => game.Router.popUps.OpenPopups is [CommercialPopup { SceneObject.IsActiveInScene: true }]);
        }

        game.FramesPerSecond = 10;
        PopUp note = WaitForNote(game, canvas);
        game.FramesPerSecond = 60;
        Assert.Empty(game.Router.popUps.OpenPopups.OfType<CommercialPopup>());
        Answer(game, note);
        if (canPlayOn)
        {
            TellShortage(game, liveopsId);
            game.Run(3f);
            Assert.Empty(game.Router.popUps.OpenPopups.Concat(canvas.popUps.OpenPopups));
            game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances[currency] = 0);
            game.Player.ReduceVirtualCurrency(new Dictionary<string, long> { [currency] = game.Player.GetCurrency(currency) });
            Answer(game, WaitForNote(game, canvas));
        }

        game.RunUntil(() => !canvas.Exists() && game.Host.Scenes.Active.Name == TransitionManager.GAME_SCENE_ID);
        game.AnswerNews();
        game.Run(3f);
        game.AssertEqualBooks();
        game.Build();
    }

    /// <summary>The popup that leads to the event closes with its end, perhaps in the moment of the press.</summary>
    [Fact]
    public void LeaveThoseOnTheBoardWhoComeTooLate()
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: "2026-01-13T10:58:00Z", events: ["Pinata"]);
        game.RunUntil(() => game.Router.FindFront() is GaePopup);
        game.FramesPerSecond = 10;
        game.RunUntil(() => game.Player.ServerTime is { Minute: 59, Second: 59 }, 120f);
        game.FramesPerSecond = 60;
        game.Click(((GaePopup)game.Router.FindFront()!).play);
        game.Run(3f);
        game.Build();
    }

    /// <summary>
    /// There is no way back to an event that is over, so the cross asks first as long as something is left to play. The back key loses nothing,
    /// however often it is pressed.
    /// </summary>
    [Theory]
    [InlineData("Trail", "2026-01-10T10:58:00Z")]
    [InlineData("FortuneChase", "2026-01-20T10:58:00Z")]
    [InlineData("Rocket", "2026-01-27T10:58:00Z")]
    public void AskBeforeThePlayerLeavesSomething(string liveopsId, string at)
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: at, events: [liveopsId]);
        EventCanvas canvas = Enter(game, liveopsId);
        game.FramesPerSecond = 10;
        Answer(game, WaitForNote(game, canvas));
        game.FramesPerSecond = 60;
        game.PressBack();
        game.RunUntil(() => canvas.popUps.OpenPopups is [{ id: "eventLeavePopup", SceneObject.IsActiveInScene: true }]);
        game.Run(0.7f);
        game.PressBack();
        game.Run(3f);
        Assert.True(canvas.Exists());
        Assert.Empty(canvas.popUps.OpenPopups);

        game.PressBack();
        game.RunUntil(() => canvas.popUps.OpenPopups is [{ SceneObject.IsActiveInScene: true }]);
        Answer(game, canvas.popUps.OpenPopups[0]);
        game.RunUntil(() => !canvas.Exists() && game.Host.Scenes.Active.Name == TransitionManager.GAME_SCENE_ID);
        game.AnswerNews();
        game.Run(3f);
        game.AssertEqualBooks();
    }

    /// <summary>
    /// Nothing can be played from 55 minutes after the end on, whatever is left. After an hour, the server has closed the match, and isn't asked.
    /// </summary>
    [Theory]
    [InlineData("Trail", "2026-01-10T10:58:00Z", 3500f)]
    [InlineData("Trail", "2026-01-10T10:58:00Z", 3800f)]
    [InlineData("Pinata", "2026-01-13T10:58:00Z", 3800f)]
    [InlineData("FortuneChase", "2026-01-20T10:58:00Z", 3800f)]
    [InlineData("Rocket", "2026-01-27T10:58:00Z", 3800f)]
    public void LeadPlayersHomeWhenItsMatchIsClosed(string liveopsId, string at, float asleep)
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: at, events: [liveopsId]);
        EventCanvas canvas = Enter(game, liveopsId);
        game.Sleep(asleep);
        PopUp note = WaitForNote(game, canvas);
        Assert.Equal("Home", note.buttonTMP!.Text);
        Answer(game, note);
        game.RunUntil(() => !canvas.Exists() && game.Host.Scenes.Active.Name == TransitionManager.GAME_SCENE_ID);
    }

    /// <summary>The server's owner has taken the event out of the calendar, and has started the server again.</summary>
    [Theory]
    [InlineData("FortuneChase", "2026-01-20T09:00:00Z")]
    [InlineData("Trail", "2026-01-10T09:00:00Z")]
    [InlineData("Dice", "2026-01-17T09:00:00Z")]
    [InlineData("Rocket", "2026-01-27T09:00:00Z")]
    public void LeadPlayersHomeWhenItWasRemoved(string liveopsId, string at)
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: at, events: [liveopsId]);
        EventCanvas canvas = Enter(game, liveopsId);
        game.ExpectsErrors = true;
        game.Server.Stop();
        game.Server.Rewrite("liveops/calendar.json", TestContent.WholeCalendarWithout(liveopsId));
        game.Server.Start();
        game.Run(3f);
        game.Click(canvas switch
        {
            FortuneChaseCanvas => game.Host.Scenes.FindAll<TreasurePlace>().First(HeadlessGame.CanClick),
            RocketCanvas rockets => rockets.launch,
            _ => canvas.SceneObject.GetAllBelow<PlayButton>().Single(),
        });
        game.Run(5f);
        PopUp? note = FindNote(game, canvas);
        Assert.NotNull(note);
        Answer(game, note);
        game.RunUntil(() => !canvas.Exists() && game.Host.Scenes.Active.Name == TransitionManager.GAME_SCENE_ID);
        game.AnswerNews();
        game.Run(3f);
        game.AssertEqualBooks();
        game.Build();
    }

    /// <summary>The message has offered to play on, and was left open until nothing could be played any more.</summary>
    [Fact]
    public void LeadPlayersHomeWhoAnswerTooLate()
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: "2026-01-20T10:58:00Z", events: ["FortuneChase"]);
        var canvas = (FortuneChaseCanvas)Enter(game, "FortuneChase");
        PopUp note = WaitForNote(game, canvas);
        game.Sleep(3800f);
        game.Run(0.7f);
        game.Click(note.actionButton!);
        game.Run(0.2f);
        Assert.DoesNotContain(game.Host.Scenes.FindAll<TreasurePlace>(), HeadlessGame.CanClick);
        game.RunUntil(() => !canvas.Exists() && game.Host.Scenes.Active.Name == TransitionManager.GAME_SCENE_ID);
        game.Run(3f);
        game.AssertEqualBooks();
    }

    /// <summary>Another popup has been open over the scene until nothing could be played any more.</summary>
    [Fact]
    public void TakeNoPressWhenItsMatchIsClosed()
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: "2026-01-20T10:58:00Z", events: ["FortuneChase"]);
        EventCanvas canvas = Enter(game, "FortuneChase");
        Answer(game, WaitForNote(game, canvas));
        game.Router.popUps.Open("newsPopup").Forget("Opening the news");
        game.RunUntil(() => game.Router.FindFront() != null);
        game.Sleep(3800f);
        game.Run(0.5f);
        game.Router.FindFront()!.Close();
        game.RunUntil(() => game.Router.FindFront() == null);
        Assert.DoesNotContain(game.Host.Scenes.FindAll<TreasurePlace>(), HeadlessGame.CanClick);
        Answer(game, WaitForNote(game, canvas));
        game.RunUntil(() => !canvas.Exists() && game.Host.Scenes.Active.Name == TransitionManager.GAME_SCENE_ID);
    }

    /// <summary>The scene throws or spins by itself, and would do so until nothing is left.</summary>
    [Theory]
    [InlineData("Dice", "2026-01-17T10:58:00Z", Currencies.DICE_THROWS)]
    [InlineData("Trail", "2026-01-10T10:58:00Z", Currencies.TRAIL_SPINS)]
    public void EndAutoPlayWhenItsMatchIsClosed(string liveopsId, string at, string currency)
    {
        using var game = new PlayedBoard(player => (player.Level, player.Balances[currency]) = (8, 5_000), at: at, events: [liveopsId]);
        EventCanvas canvas = Enter(game, liveopsId);
        PlayButton button = canvas.SceneObject.GetAllBelow<PlayButton>().Single();
        game.RunUntil(() => HeadlessGame.CanClick(button));
        game.Press(button);
        game.RunUntil(() => button.IsAutoPlayOn);
        game.Release();
        game.Sleep(3800f);
        game.RunUntil(() => !button.IsAutoPlayOn);
        Answer(game, WaitForNote(game, canvas));
        game.RunUntil(() => !canvas.Exists() && game.Host.Scenes.Active.Name == TransitionManager.GAME_SCENE_ID);
    }

    /// <summary>What is asked about an event can't be answered any more after its end.</summary>
    [Theory]
    [InlineData("Partners", "2026-01-24T10:58:00Z")]
    [InlineData("Dice", "2026-01-17T10:58:00Z")]
    [InlineData("SeasonPass", "2026-02-03T10:58:00Z")]
    public void CloseQuestionsAboutIt(string liveopsId, string at)
    {
        using var game = new PlayedBoard(player => (player.Level, player.Balances["GM"]) = (13, 500), at: at, events: [liveopsId]);
        game.CloseNews();
        long gems = game.Player.GetGems();
        string popup = Ask();
        game.RunUntil(() => game.Router.FindFront()?.id == popup);
        PopUp question = game.Router.FindFront()!;
        game.FramesPerSecond = 10;
        game.Run(30f);
        Assert.True(question.SceneObject.IsActiveInScene);

        game.RunUntil(() => !question.SceneObject.IsActiveInScene, 120f);
        game.FramesPerSecond = 60;
        game.AnswerNews();
        game.Build();
        Assert.Equal(gems, game.Player.GetGems());
        game.AssertEqualBooks();

        string Ask()
        {
            switch (liveopsId)
            {
                case "Partners":
                    game.Managers.Features.Get<PartnersEventsManager>().Invite("badge_clicked", place: 0).Forget("Inviting a friend");
                    return "Invite_Partner_Popup";
                case "Dice":
                    game.Managers.Features.Get<ShopManager>().Buy("dice_throws", isConfirmed: false).Forget("Buying throws");
                    return "confirmationItemPopUp";
                default:
                    game.Click(game.Router.Find<Sticker>("passBadge")!);
                    game.RunUntil(() => game.Router.FindFront() is PassPopup);
                    game.Run(3f);
                    game.Click(((PassPopup)game.Router.FindFront()!).activateButton);
                    return "season_pass_gold";
            }
        }
    }

    /// <summary>
    /// A line tells that they are gone, at the end or when the player comes back. Then it waits for the popups of the start, which would cover it.
    /// </summary>
    [Theory]
    [InlineData("Rocket", "2026-01-27T10:58:00Z", "RO", "Rocket: 7 rockets gone")]
    [InlineData("Rocket", "2026-01-27T10:58:00Z", "RO", "Rocket: 7 rockets gone", "2026-01-28T09:00:00Z")]
    [InlineData("MesA", "2026-01-12T10:58:00Z", "MA", "Weekend market: 7 shells gone")]
    [InlineData("MesD", "2026-02-02T10:58:00Z", "MD", "Weekend market: 1 blueberry gone", null, 1)]
    public void TellWhatBecomesOfLeftovers(string liveopsId, string at, string currency, string told, string? comesBack = null, long left = 7)
    {
        using var game = new PlayedBoard(player => player.Level = 14, at: at, events: [liveopsId]);
        game.AnswerNews();
        game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances[currency] = left);
        game.Player.virtualCurrency[currency] = left;
        if (comesBack != null)
        {
            game.ComeBackAt(comesBack);
            game.AnswerNews();
        }

        game.FramesPerSecond = 10;
        LeftoverNotification line = game.Router.Find<Notifications>("raidToasts")!.SceneObject.GetAllBelow<LeftoverNotification>().Single();
        game.RunUntil(() => line.IsShown && line.text.Text.Contains(told, StringComparison.Ordinal), 180f);
    }

    /// <summary>
    /// A pack of cards opens over the line, or the player leaves for a scene. Then the line comes again, also at the next start, until it was seen.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TellOfLeftoversUntilTheLineWasSeen(bool isInScene)
    {
        using var game = new PlayedBoard(
            player => player.Level = 14, at: "2026-01-27T10:58:00Z", events: ["Rocket"], addFeatures: [typeof(SceneVisitShould.Fair)]);
        game.Host.Assets.AddClasses(typeof(SceneVisitShould).Assembly);
        game.AnswerNews();
        game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances[Currencies.ROCKETS] = 7);
        game.ComeBackAt("2026-01-28T09:00:00Z");
        game.AnswerNews();
        game.RunUntil(() => Find().IsShown);
        Cover();
        game.Run(1f);
        Assert.False(Find().IsShown);

        game.Run(10f);
        Uncover();
        game.RunUntil(() => Find().IsShown);
        Cover();
        game.ComeBackAt("2026-01-28T13:00:00Z");
        game.AnswerNews();
        game.RunUntil(() => Find().IsShown);
        Assert.EndsWith("Rocket: 7 rockets gone", Find().text.Text, StringComparison.Ordinal);
        game.Run(8f);
        Assert.False(Find().IsShown);

        game.ComeBackAt("2026-01-28T17:00:00Z");
        game.AnswerNews();
        for (int i = 0; i < 10; i++)
        {
            game.Run(1f);
            Assert.False(Find().IsShown);
        }

        LeftoverNotification Find() => game.Router.Find<Notifications>("raidToasts")!.SceneObject.GetAllBelow<LeftoverNotification>().Single();

        void Cover()
        {
            if (isInScene)
                game.Managers.Features.Get<SceneVisitShould.Fair>().Visit.Start().Forget("Visiting the fair");
            else
                game.Router.popUps.Open("prize").Forget("Opening a popup");
        }

        void Uncover()
        {
            if (isInScene)
                game.PressBack();
            else
                game.Router.popUps.Close("prize");
        }
    }

    [Fact]
    public void TellOfAllLeftoversTogetherUntilTheyAreRead()
    {
        using var game = new PlayedBoard(player => player.Level = 3, at: "2026-01-05T19:00:00Z");
        game.AnswerNews();
        Notifications place = game.Router.Find<Notifications>("raidToasts")!;
        int seen = 0;
        LeftoverNotification.Tell(place, Currencies.TRAIL_SPINS, 12, "flowers", "Lotus river", () => seen++);
        LeftoverNotification.Tell(place, Currencies.MARKET_D, 1, "blueberry", "", () => seen++);
        LeftoverNotification news = place.SceneObject.GetAllBelow<LeftoverNotification>().Single();
        game.RunUntil(() => news.IsShown);
        Assert.EndsWith("Lotus river: 12 flowers gone\nAn event: 1 blueberry gone", news.text.Text, StringComparison.Ordinal);
        game.Run(5f);
        Assert.Equal((true, 0), (news.IsShown, seen));

        LeftoverNotification.Tell(place, Currencies.ROCKETS, 7, "rockets", "Rocket", () => seen++);
        game.RunUntil(() => news.text.Text.EndsWith("7 rockets gone", StringComparison.Ordinal));
        game.Run(1f);
        game.Click(news.SceneObject.GetAllBelow<Button>().First());
        game.Run(1f);
        Assert.Equal((false, 3), (news.IsShown, seen));
    }

    /// <summary>The reel of the next pillar turns until the next bridge, which may be much later.</summary>
    [Fact]
    public void TakeItsTreasuresOffTheNextPillar()
    {
        using var game = new PlayedBoard(player => player.Level = 10, at: "2026-01-17T10:57:00Z", events: ["Dice"]);
        game.CloseNews();
        Picture?[] baskets = [.. from item in Reel().slotItem where item.id.StartsWith("dice_", StringComparison.Ordinal) select item.Shown];
        Assert.Equal(3, baskets.Length);
        while (!IsSeen())
            game.Build();

        game.FramesPerSecond = 10;
        game.RunUntil(() => game.Managers.Features.Get<DiceEventsManager>().Event == null, 200f);
        Assert.False(IsSeen());
        Assert.Equal(Reel().images.Count, Reel().images.Select(image => image.Picture).Distinct().Count());

        Slot Reel() => game.Board.Target.slot;
        bool IsSeen() => Reel().images.Exists(image => baskets.Contains(image.Picture));
    }

    /// <summary>The device may sleep for a while in the middle of a visit, and the countdown must be right after it.</summary>
    [Theory]
    [InlineData("Trail", "2026-01-10T09:00:00Z")]
    [InlineData("Dice", "2026-01-17T09:00:00Z")]
    [InlineData("Partners", "2026-01-24T09:00:00Z")]
    public void ShowTheRightCountdownAfterASleep(string liveopsId, string at)
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: at, events: [liveopsId]);
        Timer countdown = Enter(game, liveopsId).SceneObject.GetAllBelow<Timer>().Single(timer => timer.active);
        float before = countdown.GetTimer();
        game.Sleep(3600f);
        game.Run(3f);
        Assert.Equal(before - 3603f, countdown.GetTimer(), 2f);
    }

    /// <summary>After hours away the game starts anew by itself. That is no error, also when the event has ended meanwhile.</summary>
    [Theory]
    [InlineData("Trail", "2026-01-10T08:00:00Z")]
    [InlineData("Pinata", "2026-01-13T08:00:00Z")]
    [InlineData("Dice", "2026-01-17T08:00:00Z")]
    public void LeadToTheBoardAfterHoursAway(string liveopsId, string at)
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: at, events: [liveopsId]);
        EventCanvas canvas = Enter(game, liveopsId);
        game.Leave(5 * 3600f);
        game.RunUntil(() => !canvas.Exists() && game.Host.Scenes.Active.Name == TransitionManager.GAME_SCENE_ID);
        game.Run(5f);
    }

    /// <summary>Some networks let calls through, but no web socket.</summary>
    [Theory]
    [InlineData("Trail", "2026-01-10T09:00:00Z")]
    [InlineData("Pinata", "2026-01-13T09:00:00Z")]
    public void OpenWithoutAWebSocket(string liveopsId, string at)
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: at, events: [liveopsId], hasCable: true);
        game.Cable!.RefusesSockets = true;
        game.Cable.Cut();
        Assert.True(Enter(game, liveopsId).Exists());
        game.PressBack();
        game.GoOn(() => game.Host.Scenes.Active.Name == TransitionManager.GAME_SCENE_ID);
        game.AnswerNews();
        game.Run(3f);
        game.AssertEqualBooks();
    }

    private static EventCanvas Enter(PlayedBoard game, string liveopsId)
    {
        game.GoOn(
            () => IsReady(game) || !game.Router.popUps.HasEventsInStack(),
            popup => popup is GaePopup entry ? entry.play : null);
        if (game.Host.Scenes.Find<EventCanvas>() == null)
            game.Click(game.Router.Find<Sticker>($"{liveopsId.ToLowerInvariant()}Badge")!);
        game.GoOn(() => IsReady(game));
        game.Run(3f);
        game.GoOn(() => true);
        return game.Host.Scenes.Find<EventCanvas>()!;
    }

    /// <summary>Players who are new to the picnic can press only the dice.</summary>
    private static bool IsReady(PlayedBoard game) =>
        game.Host.Scenes.Find<EventCanvas>() is { controls.IsInteractable: true } or DiceCanvas { spinButton.isInteractable: true };

    private static PopUp WaitForNote(PlayedBoard game, EventCanvas canvas)
    {
        game.RunUntil(() => FindNote(game, canvas) != null, 240f);
        return FindNote(game, canvas)!;
    }

    private static PopUp? FindNote(PlayedBoard game, EventCanvas canvas) => game.Router.popUps.OpenPopups.Concat(canvas.popUps.OpenPopups)
        .FirstOrDefault(popup => popup is { id: "eventEndedPopup" or "diceEventEndedPopup", SceneObject.IsActiveInScene: true });

    private static void Answer(PlayedBoard game, PopUp note)
    {
        game.Run(0.7f);
        game.Click(note.actionButton!);
        game.Run(0.7f);
    }

    private static void TellShortage(PlayedBoard game, string liveopsId)
    {
        Features features = game.Managers.Features;
        switch (liveopsId)
        {
            case "Trail":
                features.Get<TrailEventsManager>().TellShortage(EventType.OutOfSpinTokens, int.MaxValue);
                break;
            case "Partners":
                features.Get<PartnersEventsManager>().TellShortage(EventType.OutOfPartnersSpinTokens, int.MaxValue);
                break;
            case "Dice":
                features.Get<DiceEventsManager>().TellShortage(EventType.OutOfDiceRolls, int.MaxValue);
                break;
            case "FortuneChase":
                game.Managers.All<FortuneChaseEventsManager>().Single(known => known.IsEventActive)
                    .TellShortage(EventType.OutOfShovels, int.MaxValue);
                break;
            case "Rocket":
                features.Get<RocketManager>().TellShortage(EventType.OutOfRockets, int.MaxValue);
                break;
        }
    }
}
