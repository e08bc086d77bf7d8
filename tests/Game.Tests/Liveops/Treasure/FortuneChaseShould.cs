using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Liveops;

/// <summary>The three treasure events invite players of level 8 by themselves.</summary>
public sealed class FortuneChaseShould
{
    private const string SAND = "2026-01-17T13:00:00Z", BALLOONS = "2026-02-14T13:00:00Z", ROCK = "2026-01-27T13:00:00Z";

    /// <summary>Plays by clicks until all tools are used up, and brings the prizes home.</summary>
    [Theory]
    [InlineData(SAND, "Minigame-FortuneChase", 0.7f)]
    [InlineData(BALLOONS, "Minigame-PopinCraze", 1.5f)]
    [InlineData(ROCK, "Minigame-ZezezeRovudiriz", 0.7f)]
    public void PayTheTreasuresThatWereFound(string at, string scene, float height)
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: at);
        FortuneChaseCanvas canvas = Enter(game);
        Assert.Equal(scene, game.Host.Scenes.Active.Name);
        Assert.Equal(5, canvas.CurrencyCounter.Value);
        Assert.All(canvas.board.places, place =>
            Assert.True(HeadlessGame.CanClick(place.cover.Add<Transform>("Top").Standing(0f, height, 0f)), "The top takes no press"));
        while (canvas.Exists())
            Dig(game, canvas);

        GoOn(game, () => !IsAway(game));
        game.Run(3f);
        IReadOnlyDictionary<string, string> dig = game.Events.First(sent => sent["event"] == "dig");
        Assert.Equal(("""{"current":1,"max":9}""", "1"), (dig["holes"], dig["current_index_mission"]));
        Assert.Single(game.Events.Where(sent => sent.ContainsKey("fortunechase_id")).Select(sent => sent["fortunechase_id"]).Distinct());
        Assert.Equal(0, game.Player.GetCurrency(Find(game).CurrencyItemId));
        game.AssertEqualBooks();
        game.Build();
    }

    /// <summary>When the last tool is used up, the game offers more, and they arrive on the counter in view.</summary>
    [Theory]
    [InlineData(SAND, "treasure/chase")]
    [InlineData(BALLOONS, "treasure/chase")]
    [InlineData(ROCK, "treasure/mine")]
    public void GoOnWithBoughtTools(string at, string content)
    {
        using var game = new PlayedBoard(player => (player.Level, player.Balances["GM"]) = (8, 40), at: at, content: new()
        {
            [content] = """{ "chance": 0, "start": 1 }""",
        });
        FortuneChaseCanvas canvas = Enter(game);

        // The last tool finds the first treasure, so the tools run out on the second level.
        game.Click(canvas.board.places[0].button);
        game.RunUntil(() => canvas.nextLevelButton.SceneObject.IsActive && HeadlessGame.CanClick(canvas.nextLevelButton));
        game.Run(1f);
        game.Click(canvas.nextLevelButton);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [CommercialPopup { SceneObject.IsActiveInScene: true }]);
        game.Run(1f);
        game.Pay(((CommercialPopup)game.Router.popUps.OpenPopups[0]).price!.button);

        // The first of them is used while all are still flying there.
        game.RunUntil(() => game.Player.GetCurrency(Find(game).CurrencyItemId) == 5 && game.Router.popUps.OpenPopupsAmount == 0);
        Assert.Equal("0", canvas.CurrencyCounter.text!.Text);
        game.Click(canvas.board.places[0].button);
        HashSet<string> shown = [];
        for (int i = 0; i < 40; i++)
        {
            game.Run(0.05f);
            shown.Add(canvas.CurrencyCounter.text.Text);
        }

        Assert.Equal(["4"], shown);
        Assert.Equal((4f, 4L), (canvas.CurrencyCounter.Value, game.Player.GetCurrency(Find(game).CurrencyItemId)));
        game.PressBack();
        GoOn(game, () => !IsAway(game));
        game.Run(2f);
        game.AssertEqualBooks();
    }

    /// <summary>A snail looks out of each empty place. Nobody has to wait until it has gone, neither for the next place nor for the way back.</summary>
    [Fact]
    public void LetThePlayerDigOnAtOnceWhereNothingWas()
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: ROCK, content: new() { ["treasure/mine"] = """{ "chance": 0 }""" });
        FortuneChaseCanvas canvas = Enter(game);
        foreach (TreasurePlace place in canvas.board.places.Take(3))
        {
            game.Click(place.button);
            game.Run(1f);
        }

        Assert.Equal((3, 2f), (canvas.board.places.Count(place => place.IsOpen), canvas.CurrencyCounter.Value));
        game.PressBack();
        GoOn(game, () => !IsAway(game));
        game.Run(2f);
        game.AssertEqualBooks();
    }

    /// <summary>Fast players press the next places while the tool still swings. If it finds the treasure, they keep their tools.</summary>
    [Theory]
    [InlineData(0, 3, 2f)]
    [InlineData(1, 1, 4f)]
    public void DigNextWhereThePlayerPressesMeanwhile(int chance, int open, float tools)
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: ROCK, content: new()
        {
            ["treasure/mine"] = $$"""{ "chance": {{chance}} }""",
        });
        FortuneChaseCanvas canvas = Enter(game);
        game.Click(canvas.board.places[0].button);
        game.Run(0.2f);
        game.Click(canvas.board.places[1].button);
        game.Click(canvas.board.places[2].button);
        game.Run(5f);
        Assert.Equal((open, tools), (canvas.board.places.Count(place => place.IsOpen), canvas.CurrencyCounter.Value));
    }

    /// <summary>The treasure is found, so further digging would only cost tools. A press leads to the next level instead.</summary>
    [Fact]
    public void DigNoFurtherOnceTheTreasureIsFound()
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: SAND, content: new() { ["treasure/chase"] = """{ "chance": 1 }""" });
        FortuneChaseCanvas canvas = Enter(game);
        game.Click(canvas.board.places[0].button);
        game.RunUntil(() => canvas.nextLevelButton.SceneObject.IsActive && HeadlessGame.CanClick(canvas.nextLevelButton));
        game.Run(1f);
        double tools = canvas.CurrencyCounter.Value;
        game.Click(canvas.board.places[1].button);
        game.Run(1f);

        Assert.Equal(tools, canvas.CurrencyCounter.Value);
        Assert.False(canvas.board.places[1].IsOpen);
        Assert.True(HeadlessGame.CanClick(canvas.nextLevelButton));
    }

    /// <summary>A player who leaves the board finds it unchanged, so that leaving can't bring a better result in the next place.</summary>
    [Fact]
    public void StayAsThePlayerHasLeftThem()
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: SAND, content: new() { ["treasure/chase"] = """{ "chance": 0 }""" });
        FortuneChaseCanvas canvas = Enter(game);
        for (int i = 0; i < 3; i++)
            Dig(game, canvas);
        string open = Describe(canvas);
        game.PressBack();
        GoOn(game, () => !IsAway(game));
        game.Run(2f);
        game.AssertEqualBooks();

        game.ComeBackAt("2026-01-17T18:00:00Z");
        game.AnswerNews();
        game.Click(game.Router.Find<TournamentBadge>("FortuneChaseBadge")!);
        canvas = Enter(game);
        Assert.Equal((open, 2f), (Describe(canvas), canvas.CurrencyCounter.Value));

        static string Describe(FortuneChaseCanvas canvas) =>
            string.Join(' ', canvas.board.places.Where(place => place.IsOpen).Select(place => place.Transform.LocalPosition));
    }

    /// <summary>
    /// The content has boards with few places and with many, prizes beside the treasure, and its own choice of grounds. A device that has
    /// lost its copy of the board shows as many places open as the server counts.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void LookAsTheServerHasWrittenThem(bool isForgotten)
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: SAND, content: new()
        {
            ["treasure/chase"] = """
                {
                    "chance": 0, "start": 30,
                    "board": { "background_color": "#ff8800", "images": [
                        { "id": "FC_BG", "image_address": "pageDig" }, { "id": "FC_BG", "image_address": "pageMine" },
                        { "id": "FC_BG_FINAL", "image_address": "pagePop" }, { "id": "currency_sprite", "image_address": "hammer" }] },
                    "levels": [
                        { "choices": [
                            { "choice_type": "loose", "prize_bundle": { "bundle_id": "pack_1", "virtual_currencies": { "ST": 2 } } },
                            { "choice_type": "loose" },
                            { "choice_type": "loose" }, { "choice_type": "win", "prize_bundle": { "virtual_currencies": { "CN": 8 } } }] },
                        { "prize_bundle": { "virtual_currencies": { "GM": 1, "ST": 2 } }, "places": 12, "price": 2 },
                        { "prize_bundle": { "virtual_currencies": { "GM": 1 } }, "places": 1 }
                    ]
                }
                """
        });
        FortuneChaseCanvas canvas = Enter(game);
        Assert.Equal(4, canvas.board.places.Count);
        Dig(game, canvas);
        Assert.Equal(["PackTicket", "ST"], canvas.winnings.Contents.Keys.Order());
        Client client = game.Managers.Features.Get<Tarnhold.EventFrame>().Client;
        Assert.False(game.Await(client.IsFortuneChaseComplete()));
        Dig(game, canvas);
        Picture ground = canvas.board.ground.Material.Texture!;
        game.PressBack();
        GoOn(game, () => !IsAway(game));
        game.Run(2f);
        game.AssertEqualBooks();
        if (isForgotten)
            game.Host.Preferences.Delete("FCState");

        // A player who has been there before enters without an introduction.
        game.AnswerNews();
        game.Click(game.Router.Find<TournamentBadge>("FortuneChaseBadge")!);
        game.RunUntil(() => game.Host.Scenes.Find<FortuneChaseCanvas>() is { controls.IsInteractable: true } there
            && HeadlessGame.CanClick(there.backButton));
        canvas = game.Find<FortuneChaseCanvas>();
        Assert.Equal(2, canvas.board.places.Count(place => place.IsOpen));
        Assert.Equal(game.Host.Assets.GetPicture("hammer"), canvas.CurrencyCounter.SceneObject.GetAllBelow<DynamicImage>().Single().Sprite);
        if (!isForgotten)
            Assert.Equal(ground, canvas.board.ground.Material.Texture);

        ground = canvas.board.ground.Material.Texture!;
        while (canvas.board.places.Count == 4)
            Dig(game, canvas);
        Assert.Equal(12, canvas.board.places.Count);
        double tools = canvas.CurrencyCounter.Value;
        Dig(game, canvas);
        Assert.Equal((tools - 2, (long)tools - 2), (canvas.CurrencyCounter.Value, game.Player.GetCurrency("SV")));
        Assert.NotEqual(ground, canvas.board.ground.Material.Texture);
        while (canvas.board.places.Count == 12)
            Dig(game, canvas);
        Assert.Equal(game.Host.Assets.GetPicture("pagePop"), canvas.board.ground.Material.Texture);
        while (canvas.Exists())
            Dig(game, canvas);
        GoOn(game, () => !IsAway(game) && !game.Router.popUps.HasEventsInStack() && !Find(game).HasRewardsToGrant);
        game.Run(3f);
        Assert.True(game.Await(client.IsFortuneChaseComplete()));
        game.AssertEqualBooks();

        // The first level is reported with each visit, and every other one when it comes into view and when it can be played.
        Assert.Equal(
            ["1", "1", "2", "2", "3", "3"],
            game.Events.Where(sent => sent["event"] == "mission_started" && sent["table"] == "fortune_chase")
                .Select(sent => sent["current_index_mission"]));
    }

    /// <summary>A place costs two tools here, so the player can't go on with one.</summary>
    [Fact]
    public void EndWhenTheNextPlaceCostsMore()
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: SAND, content: new()
        {
            ["treasure/chase"] = """
                { "chance": 0, "start": 3, "levels": [
                    { "prize_bundle": { "virtual_currencies": { "GM": 1 } }, "price": 2 },
                    { "prize_bundle": { "virtual_currencies": { "GM": 1 } }, "price": 2 }
                ] }
                """,
        });
        FortuneChaseCanvas canvas = Enter(game);
        Dig(game, canvas);
        GoOn(game, () => !canvas.Exists() && !IsAway(game));
        game.Run(2f);
        Assert.Equal(1, game.Player.GetCurrency("SV"));
        game.AssertEqualBooks();
    }

    /// <summary>The last level ends with the grand prize. After it the next phase begins, if there is one.</summary>
    [Theory]
    [InlineData("\"phases\": 1", 12)]
    [InlineData("\"phases\": 2", 12, 12)]
    [InlineData("""
        "levels": [{ "prize_bundle": { "virtual_currencies": { "GM": 3 } } }],
        "more_phases": [{ "GaeBase": { "vcmultipliers_id": "by_purchase" } }]
        """, 1, 1)]
    [InlineData(
        """
        "more_phases": [{
            "levels": [{ "prize_bundle": { "virtual_currencies": { "GM": 3 } } }, { "prize_bundle": { "virtual_currencies": { "ST": 7 } } }],
            "config": { "prize_bundle": { "virtual_currencies": { "GM": 9 } } },
            "GaeBase": { "missions": [{ "goal": 7, "prize_bundle": { "virtual_currencies": { "GM": 5 } } }] } }]
        """, 12, 2)]
    public void EndWithTheGrandPrize(string plan, params int[] levels)
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: SAND, content: new()
        {
            ["treasure/chase"] = $$"""{ "start": 250, {{plan}} }""",
        });
        foreach (int count in levels)
        {
            FortuneChaseCanvas canvas = Enter(game);
            Assert.Equal($"Level 1 of {count}", canvas.levelText.Text);
            while (canvas.Exists())
                Dig(game, canvas);
        }

        // The cards in the last pack may complete a set with further prizes, and steps are counted up one by one.
        for (int quiet = 0; quiet < 3; quiet++)
        {
            GoOn(game, () => !IsAway(game) && !game.Router.popUps.HasEventsInStack() && !Find(game).HasRewardsToGrant);
            game.Run(3f);
        }

        Assert.False(Find(game).IsAvailable());
        game.AssertEqualBooks();
        game.Build();
    }

    /// <summary>The game is closed between a find and the return to the board: the server pays it at the next login.</summary>
    [Fact]
    public void BePaidWhenTheGameWasClosedInBetween()
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: SAND, content: new() { ["treasure/chase"] = """{ "chance": 1 }""" });
        FortuneChaseCanvas canvas = Enter(game);
        long steps = game.Player.GetSteps();
        Dig(game, canvas);
        game.ComeBackAt("2026-01-17T18:00:00Z");
        game.AnswerNews();
        Assert.True(game.Player.GetSteps() >= steps + 5);
        Assert.Equal(4, game.Player.GetCurrency("SV"));
        game.AssertEqualBooks();
    }

    [Fact]
    public void LeadHomeWithAWordWhenTheServerFails()
    {
        var network = new FaultyNetwork();
        using var game = new PlayedBoard(
            player => player.Level = 8, at: SAND, events: ["FortuneChase"], wrapTransport: network.Wrap, hasCable: true, expectsErrors: true);
        game.Cable!.RefusesSockets = true;
        game.Cable.Cut();
        FortuneChaseCanvas canvas = Enter(game);
        network.FailOver("SendMatchState", isCarriedOut: false, canSay: true);
        game.Click(canvas.board.places[0].button);
        game.RunUntil(() => !canvas.Exists());
        network.Mend();
        game.RunUntil(() => game.Router.popUps.FindShown() is { id: "errorPopup" });
        game.Run(1f);
        game.Click(game.Router.popUps.FindShown()!.FindLastButton()!);
        game.RunUntil(() => game.Router.popUps.IsQuiet);
        game.Build();
        game.AssertEqualBooks();
    }

    /// <summary>A player who is on the board when the event ends can use up their tools.</summary>
    [Fact]
    public void NotEndWhileThePlayerIsInItsScene()
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: "2026-01-20T10:57:00Z");
        FortuneChaseCanvas canvas = Enter(game);
        FortuneChaseEventsManager chase = Find(game);
        game.FramesPerSecond = 10;
        game.Run(240f);
        game.FramesPerSecond = 60;
        GoOn(game, () => canvas.popUps.OpenPopupsAmount == 0);
        while (canvas.Exists())
            Dig(game, canvas);

        GoOn(game, () => !IsAway(game) && chase.Event == null);
        game.Run(2f);
        game.AssertEqualBooks();
        game.Build();
    }

    /// <summary>The invitation to another event has waited behind the first one, and opens on the way to that one's board.</summary>
    [Fact]
    public void LeadToOneBoardAtATime()
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: SAND, content: new()
        {
            ["liveops/calendar"] = """
                { "runs": [{ "slot": "adventure", "ids": ["FortuneChase"], "days": [12], "lasts": 1 },
                    { "slot": "adventure", "ids": ["ZezezeRovudiriz"], "days": [12], "lasts": 1 }] }
                """,
        });
        game.AnswerNews();
        GaePopup[] invitations = [.. game.Managers.All<FortuneChaseEventsManager>().Select(known => (GaePopup)game.Await(known.RenderEntryPopup())!)];
        foreach (GaePopup invitation in invitations)
            game.Await(game.Router.popUps.Open(invitation));
        foreach (GaePopup invitation in invitations)
        {
            // A press while the popup still grows may miss the button.
            bool isSeen = false;
            game.RunUntil(() =>
            {
                if (invitation.SceneObject.GetAllBelow<Button>().LastOrDefault(HeadlessGame.CanClick) is { } play)
                {
                    isSeen = true;
                    game.Click(play);
                }
                return isSeen && !invitation.SceneObject.IsActiveInScene;
            });
        }

        game.Run(40f);
        Assert.Single(game.Managers.All<FortuneChaseEventsManager>(), known => known.IsInScene);
        Assert.NotNull(game.Host.Scenes.Find<FortuneChaseCanvas>());
    }

    /// <summary>The maps on the reels have the picture of the season's event, and many look like many.</summary>
    [Theory]
    [InlineData(SAND, "MP_3")]
    [InlineData(BALLOONS, "balloon_3")]
    public void BeLedToByMaps(string at, string picture)
    {
        using var game = new PlayedBoard(
            player => player.Level = 8, at: at, content: new() { ["outcomes"] = """{ "first": ["fc_large_collectable"] }""" });
        game.CloseNews();
        game.Build();
        Assert.Contains(game.Host.Scenes.FindAll<Slot>(), reel => reel.chosenImages.Picture == game.Host.Assets.GetPicture(picture));
        game.Run(6f);
        Assert.Equal(5, Find(game).Event!.GaeBase.Total);
        game.AssertEqualBooks();
    }

    /// <summary>In other content, the maps may share a name, and their pictures may be missing.</summary>
    [Theory]
    [InlineData("fc_large_collectable")]
    [InlineData("FortuneChase")]
    public void BeLedToByMapsWithoutPictures(string name)
    {
        string[] maps = ["fc_small_collectable", "fc_medium_collectable", "fc_large_collectable"];
        using var game = new PlayedBoard(player => player.Level = 8, at: SAND, content: new()
        {
            ["outcomes"] = """{ "first": ["fc_large_collectable"] }""",
            ["treasure/catalog"] = Tolvik.Json.Write(new { collectables = maps.Select(id => new { id, name }) }),
            ["treasure/chase"] = Tolvik.Json.Write(
                new { art = new { images = maps.Select(id => new { id, image_url = "http://127.0.0.1:1/nobody.png" }) } }),
        });
        game.CloseNews();
        game.Build();
        Assert.Contains(game.Host.Scenes.FindAll<Slot>(), reel => reel.chosenImages.Picture == game.Host.Assets.GetPicture("MP"));
    }

    private static FortuneChaseCanvas Enter(PlayedBoard game)
    {
        GoOn(game, () => game.Host.Scenes.Find<FortuneChaseCanvas>() is { controls.IsInteractable: true } there
            && HeadlessGame.CanClick(there.backButton));
        return game.Find<FortuneChaseCanvas>();
    }

    /// <summary>Opens one place, and goes on to the next level if the treasure was there.</summary>
    private static void Dig(PlayedBoard game, FortuneChaseCanvas canvas)
    {
        game.Click(canvas.board.places.First(place => !place.IsOpen).button);
        game.Run(0.5f);
        GoOn(game, () => !canvas.Exists() || (canvas.controls.IsInteractable && !canvas.nextLevelButton.SceneObject.IsActive));
    }

    private static bool IsAway(PlayedBoard game) => game.Managers.All<FortuneChaseEventsManager>().Any(known => known.IsInScene);

    private static FortuneChaseEventsManager Find(PlayedBoard game) =>
        game.Managers.All<FortuneChaseEventsManager>().Single(known => known.IsEventActive);

    /// <summary>Runs until the condition is true, and enters every further level on the way.</summary>
    private static void GoOn(PlayedBoard game, Func<bool> condition) => game.GoOn(
        () =>
        {
            if (game.Host.Scenes.Find<FortuneChaseCanvas>()
                is not { controls.IsInteractable: true, nextLevelButton: { SceneObject.IsActive: true } next })
                return condition();

            game.Run(0.5f);
            if (next.Exists() && HeadlessGame.CanClick(next))
                game.Click(next);
            return false;
        },
        popup => popup is GaePopup entry ? entry.play : popup.actionButton.Exists() ? popup.actionButton : null);
}
