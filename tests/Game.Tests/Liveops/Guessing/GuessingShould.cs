using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Liveops;

/// <summary>Tickets are part of ordinary prizes, which the server has paid as well.</summary>
public sealed class GuessingShould
{
    private const string ALWAYS_WRONG =
        """{ "guess_basic": { "levels": [{ "gives": { "CN": 40 }, "chance": 0, "again": { "GM": 5 } }] } }""";

    [Theory]
    [InlineData("guess_ticket_bundle")]
    [InlineData("flip_ticket_bundle")]
    public void PayThePrizesOfRightGuesses(string ticket)
    {
        using PlayedBoard game = Open(gems: 500);
        for (int i = 0; i < 3; i++)
        {
            Task prize = Win(game, ticket);
            GuessingCanvas canvas = Enter(game);
            int wanted = i + 1;
            while (canvas.Exists() && canvas.winnings.Contents.Count < wanted && Guess(game, canvas))
            {
            }

            GoHome(game, prize);
        }
    }

    /// <summary>Plays to the last round, and buys every further guess.</summary>
    [Theory]
    [InlineData("guess_ticket_bundle", "35")]
    [InlineData("flip_ticket_bundle", "27")]
    public void BringTheGrandPrizeAtTheEnd(string ticket, string gems)
    {
        using PlayedBoard game = Open(gems: 5_000);
        Task prize = Win(game, ticket);
        GuessingCanvas canvas = Enter(game);
        while (canvas.Exists() && Guess(game, canvas))
        {
        }

        GoOn(game, () => prize.IsCompleted);
        game.Run(1f);
        game.AssertEqualBooks();
        Assert.Equal(gems, game.Events.Single(sent => sent["event"] == "grand_prize_collected")["bank_GM"]);
        Assert.All(game.Events.Where(sent => sent["event"] == "user_clicked_choice"), sent =>
            Assert.Equal(sent["result"] == "win", sent.ContainsKey("reward_type")));
    }

    /// <summary>However often the connection is lost, each guess is sent once, and each game is paid once.</summary>
    [Fact]
    public void OutlastALostLine()
    {
        using PlayedBoard game = Open(gems: 5_000, hasCable: true);
        game.MeetsSilence = game.ExpectsErrors = true;
        EventFrame frame = game.Managers.Features.Get<EventFrame>();
        for (int i = 0; i < 3; i++)
        {
            game.Server.GivePrize(game.Player.GetPlayFabId(), "guess_ticket_bundle", "by_level");
            string id = game.Await(frame.Client.CreateMinigame("guess_basic"));
            var match = new Tolvik.GuessingGame(frame.Client, id, "guess_basic", frame.Catalog);
            game.Await(match.FillMatch());
            GuessingState move = GuessingState.GetNextTurn;
            for (int guess = 0; guess < 4; guess++)
            {
                Lose(match.GetNextTurn(move));
                move = match.NextPrize!.IsWin() ? GuessingState.GetNextTurn : GuessingState.RetryWithVC;
                if (move == GuessingState.RetryWithVC && guess < 3)
                    game.Player.ReduceVirtualCurrency(match.CurrentLevel.retry_with_vc);
            }

            Lose(match.Quit(isCompleted: false));
            if (match.NextPrize!.IsWin())
                game.Await(frame.Prizes.GrantPrizes(match.NextBank, match.Config.vcmultipliers_id, RewardGainSource.None));
        }

        game.Run(1f);
        Assert.Equal(game.ServerBank.OrderBy(entry => entry.Key), game.Player.virtualCurrency.OrderBy(entry => entry.Key));

        // Reports are given up after a few attempts, calls never.
        Assert.All(game.Errors, error => Assert.Contains("sending events", error));

        void Lose(Task asking)
        {
            game.Cable!.LosesAnswers = true;
            game.Run(0.5f);

            // The connection is cut only after that, because the next one has to deliver its answers.
            game.Cable.LosesAnswers = false;
            game.Cable.Cut();
            game.RunUntil(() => asking.IsCompleted, 60f);
            game.Await(asking);
        }
    }

    /// <summary>A player who closes the game in the middle gets their prizes at the next start.</summary>
    [Fact]
    public void BePaidWhenTheGameWasClosedMeanwhile()
    {
        using PlayedBoard game = Open(gems: 100);
        Win(game, "guess_ticket_bundle").Forget("A game that ends with its ticket");
        GuessingCanvas canvas = Enter(game);
        while (!canvas.winnings.Contents.ContainsKey("ST") && Guess(game, canvas))
        {
        }

        long before = game.ServerBank["ST"];
        long won = (long)((IReadOnlyDictionary<string, object?>)canvas.winnings.Contents["ST"]!)["text"]!;
        game.ComeBackAt($"{game.Host.Clock.Provider.GetUtcNow().AddHours(3):yyyy-MM-ddTHH:mm:ssZ}");
        Assert.True(game.Player.GetCurrency("ST") >= before + won);

        // The popup is made when it is first needed.
        game.GoOn(() => game.Router.popUps.SceneObject.GetAllBelow<RewardClaimPopup>().Any(popup => popup.id == GuessingLeftLayout.ID));
        game.GoOn(() => game.Router.IsQuiet);
        game.Run(2f);
        game.AssertEqualBooks();
    }

    /// <summary>The server hears of the end only at the next start, whose login has paid the prizes by then.</summary>
    [Fact]
    public void ShowPrizesOnceWhenTheConnectionBreaksOnTheWayHome()
    {
        using PlayedBoard game = Open(gems: 500, hasCable: true);
        game.MeetsSilence = game.ExpectsErrors = true;
        Task prize = Win(game, "guess_ticket_bundle");
        GuessingCanvas canvas = Enter(game);
        while (canvas.winnings.Contents.Count == 0 && Guess(game, canvas))
        {
        }

        game.Cable!.RefusesSockets = game.Cable.RefusesCalls = true;
        game.Cable.Cut();
        ChooseToGoHome(game);
        GoOn(game, () => prize.IsCompleted);
        game.Cable.RefusesSockets = game.Cable.RefusesCalls = false;
        game.ComeBackAt($"{game.Host.Clock.Provider.GetUtcNow().AddHours(3):yyyy-MM-ddTHH:mm:ssZ}");
        game.GoOn(() => game.Router.IsQuiet);
        game.Run(2f);
        Assert.DoesNotContain(game.Router.popUps.SceneObject.GetAllBelow<RewardClaimPopup>(), popup => popup.id == GuessingLeftLayout.ID);
        game.AssertEqualBooks();
    }

    /// <summary>The server refuses to go on. The player returns to the board, and gets the prizes that waited behind the ticket.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void LeadBackWhenThereIsNoGoingOn(bool isPlaying)
    {
        using PlayedBoard game = Open(gems: 100, content: ALWAYS_WRONG);
        game.ExpectsErrors = true;
        Task prize = Win(game, "guess_ticket_bundle", isKnownToServer: isPlaying);
        if (isPlaying)
        {
            // The game takes the price of another guess before the server refuses it.
            GuessingCanvas canvas = Enter(game);
            game.Server.Change(game.Player.GetPlayFabId(), player => player.Write<object>("guessing_match", null));
            game.Click(canvas.board.Choices[0]);
        }

        GoOn(game, () => prize.IsCompleted);
        game.Run(1f);
        Assert.Equal(TransitionManager.GAME_SCENE_ID, game.Host.Scenes.Active.Name);
        game.AssertEqualBooks();
        game.Build();
    }

    /// <summary>Without enough gems an offer opens, and the question stays open behind it.</summary>
    [Fact]
    public void AskAgainWhenThePriceIsMissing()
    {
        using PlayedBoard game = Open(gems: 0, content: ALWAYS_WRONG);
        Task prize = Win(game, "guess_ticket_bundle");
        GuessingCanvas canvas = Enter(game);
        game.Click(canvas.board.Choices[0]);
        game.RunUntil(() => canvas.popUps.OpenPopups is [LosePopup { SceneObject.IsActiveInScene: true }]);
        var lost = (LosePopup)canvas.popUps.OpenPopups[0];
        game.Run(0.5f);
        game.Click(lost.price.button);
        game.Run(1f);
        Assert.True(lost.SceneObject.IsActiveInScene);
        Assert.Equal(0, game.Player.GetGems());
        foreach (PopUp offer in game.Router.popUps.OpenPopups.ToArray())
            offer.Close();

        game.Run(1f);
        game.Click(lost.SceneObject.GetAllBelow<Button>().Last(HeadlessGame.CanClick));
        GoOn(game, () => prize.IsCompleted);
        game.AssertEqualBooks();
    }

    /// <summary>A price in several currencies is only taken if the player has enough of each.</summary>
    [Theory]
    [InlineData(29, false)]
    [InlineData(30, true)]
    public void SellAGuessForSeveralCurrencies(int coins, bool isSold)
    {
        using PlayedBoard game = Open(
            gems: 9, content: """{ "guess_basic": { "levels": [{ "gives": { "CN": 40 }, "chance": 0, "again": { "GM": 5, "CN": 30 } }] } }""");
        game.Player.virtualCurrency["CN"] = coins;
        game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances["CN"] = coins);
        Task prize = Win(game, "guess_ticket_bundle");
        GuessingCanvas canvas = Enter(game);
        game.Click(canvas.board.Choices[0]);
        game.RunUntil(() => canvas.popUps.OpenPopups is [LosePopup { SceneObject.IsActiveInScene: true }]);
        var lost = (LosePopup)canvas.popUps.OpenPopups[0];
        game.Run(0.5f);
        game.Click(lost.price.button);
        game.Run(1f);
        Assert.Equal(isSold ? (4, 0) : (9, coins), (game.Player.GetGems(), game.Player.GetCoins()));
        Assert.Equal(game.ServerBank["GM"], game.Player.GetGems());
    }

    /// <summary>If only a postcard can buy another guess, it is the only offer; if nothing can, the player keeps what they have won.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TakeNothingWithoutAskingFirst(bool hasPostcard)
    {
        using PlayedBoard game = Open(gems: 100, content: $$"""
            { "guess_basic": { "levels": [
                { "gives": { "CN": 40 }, "chance": 1, "again": {} },
                { "gives": { "CN": 40 }, "chance": 0, "again": {}, "byPostcard": {{(hasPostcard ? "true" : "false")}} }] } }
            """);
        Task prize = Win(game, "guess_ticket_bundle");
        GuessingCanvas canvas = Enter(game);
        long before = game.Player.GetCurrency("CN");
        Assert.True(Guess(game, canvas));
        game.Click(canvas.board.Choices[0]);
        if (hasPostcard)
        {
            game.RunUntil(() => canvas.popUps.OpenPopups is [LosePopup { SceneObject.IsActiveInScene: true }]);
            var lost = (LosePopup)canvas.popUps.OpenPopups[0];
            Assert.Equal((false, true), (lost.price.SceneObject.IsActiveInScene, lost.watchAd.SceneObject.IsActiveInScene));
            return;
        }

        GoOn(game, () => prize.IsCompleted);
        game.Run(1f);
        Assert.True(game.Player.GetCurrency("CN") > before);
        game.AssertEqualBooks();
    }

    /// <summary>
    /// A golden game with five hats, packs as prizes, and prizes under two of the wrong hats. In the last round a wrong guess costs
    /// nothing.
    /// </summary>
    [Theory]
    [InlineData("win")]
    [InlineData("loose")]
    public void BePlayedAsTheServerHasWrittenThem(string end)
    {
        using PlayedBoard game = Open(gems: 5_000, content: $$"""
            { "guess_basic": {
                "isVip": true, "backgroundColor": "#224466", "multipliers": "by_island", "images": [{ "id": "popup_image", "image_address": "gift" }],
                "grandPrize": { "prize_bundle": { "bundle_id": "pack_1" }, "backup_prize_bundle": { "virtual_currencies": { "ST": 9 } } },
                "levels": [
                    { "again": { "GM": 5 }, "choices": [
                        { "choice_type": "loose", "possibility": 1, "prize_bundle": { "virtual_currencies": { "ST": 3 } } },
                        { "choice_type": "loose", "possibility": 0 },
                        { "choice_type": "win", "possibility": 1, "prize_bundle": { "bundle_id": "pack_1", "virtual_currencies": { "CN": 5 } } },
                        { "choice_type": "loose", "possibility": 0 }, { "choice_type": "loose", "possibility": 0 }
                    ] },
                    { "choices": [
                        { "choice_type": "win", "possibility": {{(end == "win" ? 1 : 0)}}, "prize_bundle": { "virtual_currencies": { "GM": 1 } } },
                        { "choice_type": "loose", "possibility": {{(end == "win" ? 0 : 1)}},
                          "prize_bundle": { "virtual_currencies": { "GM": 1, "ST": 2 } } }
                    ] }
                ] } }
            """);
        for (int i = 0; i < 2; i++)
        {
            Task prize = Win(game, "guess_ticket_bundle");
            GuessingCanvas canvas = Enter(game);
            Assert.Equal(5, canvas.board.Choices.Count(HeadlessGame.CanClick));
            while (canvas.Exists() && Guess(game, canvas))
            {
            }

            GoOn(game, () => prize.IsCompleted && !game.Router.popUps.HasEventsInStack());
            game.Run(2f);
            game.AssertEqualBooks();
            Assert.Equal(end, game.Events.Last(sent => sent["event"] == "user_clicked_choice")["result"]);
        }

        Assert.All(game.Events.Where(sent => sent["event"] == "user_clicked_choice"), sent => Assert.Equal("True", sent["is_vip"]));
    }

    /// <summary>A game can bring the ticket for another one, of the same kind too. It begins when the player is back on the board.</summary>
    [Theory]
    [InlineData("guess_ticket_bundle")]
    [InlineData("flip_ticket_bundle")]
    public void BePlayedOneAfterTheOther(string next)
    {
        using PlayedBoard game = Open(gems: 100, content: $$"""
            { "guess_basic": {
                "grandPrize": { "prize_bundle": { "bundle_id": "{{next}}" } }, "levels": [{ "gives": { "CN": 40 }, "chance": 1 }] } }
            """);
        Task prize = Win(game, "guess_ticket_bundle");
        GuessingCanvas first = Enter(game);
        Guess(game, first);
        GoOn(game, () => !first.Exists());
        GuessingCanvas second = Enter(game);
        Assert.Equal(next == "flip_ticket_bundle", second is FlipACoinCanvas);
        GoHome(game, prize);
    }

    /// <summary>Offers can bring tickets while the player is in the scene of an event, which they must not be torn out of.</summary>
    [Fact]
    public void WaitUntilThePlayerIsBackOnTheBoard()
    {
        using PlayedBoard game = Open(gems: 100);
        Task prize = Win(game, "guess_ticket_bundle");
        GuessingCanvas first = Enter(game);
        game.Await(Win(game, "flip_ticket_bundle"));
        game.Run(3f);
        Assert.True(CanGuess(first));
        GoHome(game, prize);
        Assert.IsType<FlipACoinCanvas>(Enter(game));
    }

    /// <summary>The turn could lead into a raid, which would begin while the player is away. No other turn begins before the game.</summary>
    [Fact]
    public void WaitForTheEndOfATurn()
    {
        using PlayedBoard game = Open(gems: 100);
        game.StartBuilding();
        game.Await(Win(game, "guess_ticket_bundle"));
        Assert.True(game.Board.IsTurnInProgress);
        game.RunUntil(() => game.Router.popUps.OpenPopupsAmount > 0);
        Assert.False(game.Board.IsTurnInProgress);
        Assert.False(game.Router.buildButton.isInteractable);
        Enter(game);
    }

    /// <summary>On a slow machine, the first swap begins in the same frame in which the hats should have reached the table.</summary>
    [Theory]
    [InlineData(19)]
    [InlineData(60)]
    public void PutAllHatsOnTheTable(int framesPerSecond)
    {
        using PlayedBoard game = Open(gems: 100);
        game.FramesPerSecond = framesPerSecond;
        Win(game, "guess_ticket_bundle").Forget("A game that ends with its ticket");
        Transform[] hats = [.. Enter(game).board.Choices.Select(choice => choice.Transform.Parent!)];
        Assert.All(hats, hat => Assert.Equal(0f, hat.LocalPosition.Y, 0.001f));
        Assert.Equal(3, hats.Select(hat => MathF.Round(hat.LocalPosition.X, 2)).Distinct().Count());
    }

    private static PlayedBoard Open(int gems, bool hasCable = false, string content = "{}") => new(
        player => (player.Level, player.Balances["GM"]) = (15, gems), hasCable: hasCable, content: new() { ["guessing"] = content });

    private static Task Win(PlayedBoard game, string ticket, bool isKnownToServer = true)
    {
        if (isKnownToServer)
            game.Server.GivePrize(game.Player.GetPlayFabId(), ticket, "by_level");
        return game.Managers.Prizes.GrantPrizes(game.Models.Catalog.Find(ticket)!, "by_level", RewardGainSource.DailyRewards);
    }

    private static GuessingCanvas Enter(PlayedBoard game)
    {
        GoOn(game, () => game.Host.Scenes.Find<GuessingCanvas>() is { } canvas && CanGuess(canvas));
        return game.Find<GuessingCanvas>();
    }

    /// <summary>Guesses, and buys another guess after a wrong one. False when the game is over.</summary>
    private static bool Guess(PlayedBoard game, GuessingCanvas canvas)
    {
        game.Click(canvas.Luck.GetItems([.. canvas.board.Choices.Where(HeadlessGame.CanClick)], 1)[0]);
        game.Run(0.5f);
        GoOn(game, () => !canvas.Exists() || CanGuess(canvas) || !Find(game).IsInScene);
        return canvas.Exists() && CanGuess(canvas);
    }

    private static bool CanGuess(GuessingCanvas canvas) =>
        canvas.board.Choices.Exists(choice => choice.IsInteractable && HeadlessGame.CanClick(choice));

    private static void GoHome(PlayedBoard game, Task prize)
    {
        if (!prize.IsCompleted && game.Host.Scenes.Find<GuessingCanvas>() is { controls.IsInteractable: true })
            ChooseToGoHome(game);

        GoOn(game, () => prize.IsCompleted);
        game.Run(1f);
        game.AssertEqualBooks();
    }

    private static void ChooseToGoHome(PlayedBoard game)
    {
        game.PressBack();
        GuessingCanvas canvas = game.Find<GuessingCanvas>();
        game.RunUntil(() => canvas.popUps.OpenPopups is [GuessingConfirmPopup { SceneObject.IsActiveInScene: true }]);
        game.Run(0.5f);
        game.Click(canvas.popUps.OpenPopups[0].actionButton!);
    }

    /// <summary>Runs until the condition is true, and buys another guess whenever one is offered.</summary>
    private static void GoOn(PlayedBoard game, Func<bool> condition) =>
        game.GoOn(condition, front => (front as LosePopup)?.price.button);

    private static MiniGamesManager Find(PlayedBoard game) => game.Managers.Features.Get<MiniGamesManager>();
}
