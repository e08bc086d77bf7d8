using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;
using Kestrane.Tests.Islands;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Characters;

/// <summary>January's animal can be won from the 14th on, for 10, 20, 30 and 40 tokens.</summary>
public sealed class AnimalChallengeShould
{
    private const string FIRST_DAY = "2026-01-14T12:30:00Z", PURCHASE = "PurchaseAnimalChallengeStep";
    private static readonly int[] prices = [10, 20, 30, 40];

    [Fact]
    public void BePlayedToItsAnimal()
    {
        using PlayedBoard game = Open(FIRST_DAY);
        Assert.Contains("pig", game.Events.Single(sent => sent["table"] == "character" && sent["event"] == "login_status")["final_reward"]);
        game.GiveTokens(game.Server, 100);
        MenuTab tab = game.Router.menuTabs.GetTab(MenuTabConstants.CHARACTERS_TAB_NAME)!;
        Assert.True(tab.newBadge!.SceneObject.IsActive);
        CharacterPage page = game.OpenCharacters();
        Assert.Equal((false, "4"), (tab.newBadge.SceneObject.IsActive, tab.badge!.text.Text));
        Assert.NotNull(FindTrade(game));
        long steps = game.Player.GetSteps();

        // The bar doesn't tell who it is.
        Dictionary<string, object?> last = page.Challenge!.MilestonePrizes.MaxBy(prize => prize.Key).Value;
        Assert.Equal(["ST", "Character"], last.Keys);
        Assert.Equal("?", ((Dictionary<string, object?>)last["Character"]!)["text"]);

        var reports = new List<string[]>();
        Transform place = game.Find<CastStage>().place.Transform;
        foreach (int _ in prices)
        {
            game.Events.Clear();
            place.LocalAngles = new Vector3(0f, 120f, 0f);
            game.BuyStep(page);
            reports.Add([.. game.Events.Where(sent => sent["table"] == "character").Select(sent => sent["event"])]);
        }

        string[] step = ["item_completed", "level_completed", "level_started"];
        string[] milestone = ["milestone_completed", "milestone_reward_collected"];
        Assert.Equal(step, reports[0]);
        Assert.Equal([.. step, .. milestone, "milestone_started"], reports[1]);
        Assert.Equal([.. step[..2], "character_unlocked", .. milestone, "challenge_completed", "grand_reward_collected"], reports[3]);

        Assert.Equal(("pig", 0L), (game.Models.Characters.OwnedCharacters[^1].id, game.Player.GetCurrency("AT")));
        Assert.Equal(steps + 25 + 15, game.Player.GetSteps());
        game.AssertEqualBooks();

        // The last prize shows energy and the animal, once, under the header that the content has given.
        var prize = (RewardClaimPopup)game.Await(game.Router.popUps.FindAsync("prize"))!;
        Assert.Equal(2, prize.prizepanel.SceneObject.GetAllBelow<PrizePanelItem>().Count(item => item.SceneObject.IsActive));
        Assert.Equal(("Well done!", true), (prize.headerTMP!.Text, prize.image!.SceneObject.IsActive));

        // However the player has turned the silhouette, the animal jumps towards them.
        Assert.Equal(0f, MathF.IEEERemainder(place.LocalAngles.Y, 360f), 1f);
        Assert.Equal(0f, place.SceneObject.GetAllBelow<Ombrix.Character>().Single().Transform.LocalPosition.X, 0.1f);
        Assert.True(game.Server.Look(game.Player.GetPlayFabId(), player => OwnedCharacters.Has(player, "pig")));
        Assert.Null(FindTrade(game));

        game.Click(page.selectButton);
        game.Run(2.5f);
        Assert.Equal("pig", game.Player.character);
    }

    /// <summary>The next island brings another animal. Below the challenge's one, that would read as if the island unlocked it.</summary>
    [Fact]
    public void NotSeemToBeWonByAnIsland()
    {
        using var game = new PlayedBoard(
            player => player.Level = 14, at: FIRST_DAY, content: new() { ["title-data"] = """{ "json": { } }""" });
        game.OpenCharacters();
        CharacterSelectionPage page = game.Find<CharacterSelectionPage>();
        Assert.False(page.unlockBadge.SceneObject.IsActive);

        game.Click(page.GetTab("fox")!);
        game.Run(1f);
        Assert.Equal((true, "Complete this island to unlock"), (page.unlockBadge.SceneObject.IsActive, page.unlockBadge.tillUnlockText.Text));
    }

    [Fact]
    public void TellWhereToFindMissingPaws()
    {
        using PlayedBoard game = Open(FIRST_DAY);
        game.GiveTokens(game.Server, prices[0] - 1);
        game.Click(game.OpenCharacters().currentStepView.purchaseButton);
        game.Run(0.5f);
        Assert.Equal("Not enough yet. The harvest bar brings you paws.", game.Find<Tooltip>().words!.Text);
    }

    /// <summary>The gems are for every animal; for the pig, the content plans coins instead.</summary>
    [Theory]
    [InlineData("", "GM")]
    [InlineData("\"animal_bundles\": { \"pig\": { \"prize_bundle\": { \"virtual_currencies\": { \"CN\": 7 } } } },", "CN")]
    public void BringMoreThanTheAnimalWhereContentWantsThat(string own, string code)
    {
        using var game = new PlayedBoard(player => player.Level = 12, at: FIRST_DAY, content: new()
        {
            ["characters/challenge"] = $$"""
                { "config": { {{own}} "milestones": { "100": { "prize_bundle": { "virtual_currencies": { "GM": 33 } } } } } }
                """,
        });
        game.GiveTokens(game.Server, 100);
        CharacterPage page = game.OpenCharacters();
        long before = game.Player.GetCurrency(code);
        while (!game.Managers.Features.Get<AnimalChallengeManager>().DidFinishChallenge())
            game.BuyStep(page);
        Assert.InRange(game.Player.GetCurrency(code), before + 33, long.MaxValue);
        game.AssertEqualBooks();
    }

    /// <summary>The scripted challenge begins with its level, on any day, and the usual one follows it.</summary>
    [Fact]
    public void BeginByThePlayersOwnClockWhereContentWantsThat()
    {
        using var game = new PlayedBoard(player => player.Level = 12, at: "2026-01-08T13:00:00Z", content: new()
        {
            ["calendar"] = """{ "own": [{ "slot": "animal", "id": "TutorialAnimalChallenge", "lasts": 5, "waits": true }] }""",
        });
        AnimalChallengeManager challenge = game.Managers.Features.Get<AnimalChallengeManager>();
        Assert.True(challenge.IsScriptedChallenge());
        game.GiveTokens(game.Server, 100);
        CharacterPage page = game.OpenCharacters();
        while (!challenge.DidFinishChallenge())
            game.BuyStep(page);
        Assert.Equal("pig", game.Models.Characters.OwnedCharacters[^1].id);
        game.AssertEqualBooks();

        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!);
        game.Run(2f);
        Assert.Equal((false, "AnimalChallenge"), (challenge.IsChallengeActive, challenge.LiveopsID));
        game.ComeBackAt("2026-01-14T13:00:00Z");
        challenge = game.Managers.Features.Get<AnimalChallengeManager>();
        Assert.Equal((true, false, "frog"), (challenge.IsChallengeActive, challenge.IsScriptedChallenge(), challenge.GetLiveopAnimalId()));
    }

    /// <summary>The player has seen the challenge with its padlock for a while before it opens.</summary>
    [Fact]
    public void CountDownToItsEndFromTheLevelThatOpensIt()
    {
        using var game = new PlayedBoard(
            player => (player.Level, player.Balances["CN"]) = (7, 10_000_000_000), at: FIRST_DAY, addFeatures: [typeof(KnownEvents)],
            content: new() { ["calendar"] = """{ "slots": { "animal": { "lock": 7, "open": 8 } } }""" });
        game.AnswerNews();
        game.FramesPerSecond = 10;
        game.Run(600f);
        game.FramesPerSecond = 60;
        NewIslandShould.GoToNextIsland(game);

        AnimalChallengeManager challenge = game.Managers.All<AnimalChallengeManager>().Single(known => known.IsEventActive);
        TabButtonTimer timers = game.Router.menuTabs.GetTab(MenuTabConstants.CHARACTERS_TAB_NAME)!.timer!;
        Assert.Equal(
            challenge.Event!.GetSecondsRemaining(game.Player.ServerTime), timers.timerEntries[MenuTabConstants.ANIMAL_TIMER].GetTimer(), 2f);
    }

    [Fact]
    public void AnnounceItsAnimalByItsSilhouetteWithItsWholeTime()
    {
        using PlayedBoard game = Open(FIRST_DAY);
        PopUp popup = game.Await(game.Managers.Features.Get<AnimalChallengeManager>().RenderEntryPopup())!;
        Assert.Equal(game.Host.Assets.GetPicture("pig"), FindPicture(popup, "stranger"));
        Assert.Equal("9D:21H:29M", popup.timeText!.Text);
    }

    /// <summary>The tokens have the picture of the event, and an animal can bring pictures of its own.</summary>
    [Fact]
    public void ShowThePicturesThatContentHasChosen()
    {
        using var game = new PlayedBoard(player => player.Level = 12, at: FIRST_DAY, content: new()
        {
            ["challenge"] = """{ "art": { "images": [{ "id": "currency_sprite", "image_address": "cake" }] } }""",
            ["catalog"] = """
                { "characters": [{ "id": "pig", "name": "Piggy", "model": "Characters/Pig", "page": "Pages/Pig", "picture": "pig",
                  "images": [{ "id": "stranger", "image_address": "gift" }] }] }
                """,
        });
        CharacterPage page = game.OpenCharacters();
        DynamicImage[] tokens = [.. page.SceneObject.FindPlaces<DynamicImage>().Where(place => place.Id == "currency_sprite")];
        Assert.NotEmpty(tokens);
        Assert.All(tokens, place => Assert.Equal(game.Host.Assets.GetPicture("cake"), place.Sprite));
        PopUp popup = game.Await(game.Managers.Features.Get<AnimalChallengeManager>().RenderEntryPopup())!;
        Assert.Equal(game.Host.Assets.GetPicture("gift"), FindPicture(popup, "stranger"));
    }

    /// <summary>
    /// The server pays the prize with the step, so the prize is already in balances that are read while the player looks at it.
    /// </summary>
    [Fact]
    public void GivePrizesOnceWhenTheBankIsReadMeanwhile()
    {
        using PlayedBoard game = Open(FIRST_DAY);
        game.GiveTokens(game.Server, 30);
        CharacterPage page = game.OpenCharacters();
        game.BuyStep(page);
        game.Click(page.currentStepView.purchaseButton);
        game.RunUntil(() => game.Router.popUps.FindShown<RewardClaimPopup>() != null);
        game.Await(game.Router.TakeOverBalances(game.Player));
        game.TakePrizes();
        game.Run(1f);
        game.AssertEqualBooks();
    }

    [Fact]
    public void ShowTokensThatOnlyTheServerHasCounted()
    {
        using PlayedBoard game = Open(FIRST_DAY);
        CharacterPage page = game.OpenCharacters();
        game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances["AT"] += 30);
        game.Await(game.Router.TakeOverBalances(game.Player));
        Assert.Equal(
            ("30", true, "2"),
            (page.playerTokensCounter.text!.Text, page.currentStepView.purchaseButton.IsInteractable,
                game.Router.menuTabs.GetTab(MenuTabConstants.CHARACTERS_TAB_NAME)!.badge!.text.Text));
    }

    /// <summary>A new island may bring the same animal that the challenge offers.</summary>
    [Fact]
    public void GoOnWithTheNextAnimalWhenThePlayerGetsThisOneElsewhere()
    {
        using PlayedBoard game = Open(FIRST_DAY);
        AnimalChallengeManager challenge = game.Managers.Features.Get<AnimalChallengeManager>();
        game.GiveTokens(game.Server, 100);
        game.BuyStep(game.OpenCharacters());
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!);
        game.Run(1f);

        game.Server.Change(game.Player.GetPlayFabId(), player =>
            game.Server.Get<OwnedCharacters>().Receive(player, game.Server.Get<Kestrane.Server.Catalog>()["pig"]));
        game.Player.GrantCharacter(game.Models.Characters.ById("pig"), FeatureSource.UnlockManager);
        game.RunUntil(() => challenge.GetLiveopAnimalId() == "frog");
        game.Run(2f);
        Assert.Equal((1, 10), (challenge.GetUserData().CurrentStep, challenge.GetUserData().Score));
        game.AssertEqualBooks();

        CharacterPage page = game.OpenCharacters();
        while (!challenge.DidFinishChallenge())
            game.BuyStep(page);
        Assert.Equal(["pig", "frog"], game.Models.Characters.OwnedCharacters.TakeLast(2).Select(owned => owned.id));
        Assert.True(game.Server.Look(game.Player.GetPlayFabId(), player => OwnedCharacters.Has(player, "frog")));
        game.AssertEqualBooks();
    }

    /// <summary>The server has carried out the step, but its answer is lost, and the game retries.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(3)]
    public void CountAStepOnceWhenItsAnswerIsLost(int step)
    {
        var network = new FaultyNetwork();
        using PlayedBoard game = Open(FIRST_DAY, network.Wrap);
        game.GiveTokens(game.Server, 104);
        CharacterPage page = game.OpenCharacters();
        for (int i = 0; i < step; i++)
            game.BuyStep(page);

        int losses = 0;
        network.LosesAnswer = request => request.RequestUri!.AbsolutePath.EndsWith(PURCHASE, StringComparison.Ordinal) && losses++ == 0;
        game.BuyStep(page);

        Assert.Equal((2, step + 1), (losses, game.Managers.Features.Get<AnimalChallengeManager>().GetUserData().CurrentStep));
        Assert.Equal(prices[(step + 1)..].Sum() + 4, game.Player.GetCurrency("AT"));
        game.AssertEqualBooks();
    }

    [Fact]
    public void ChangeNothingWhenTheServerRefuses()
    {
        var network = new FaultyNetwork();
        using PlayedBoard game = Open(FIRST_DAY, network.Wrap);
        game.GiveTokens(game.Server, 12);
        CharacterPage page = game.OpenCharacters();
        game.ExpectsErrors = true;
        network.RefusedPath = "/v2/rpc/" + PURCHASE;
        game.BuyStep(page);
        Assert.Equal(("12", 0), (page.playerTokensCounter.text!.Text, game.Managers.Features.Get<AnimalChallengeManager>().GetUserData().Score));
        game.AssertEqualBooks();

        network.RefusedPath = null;
        game.BuyStep(page);
        Assert.Equal("2", page.playerTokensCounter.text!.Text);
        Assert.False(page.currentStepView.purchaseButton.IsInteractable);
        game.AssertEqualBooks();
    }

    /// <summary>The last hour begins at 10:00. A player who has the page open can go on until 11:00.</summary>
    [Fact]
    public void NotEndWhileThePlayerIsOnItsPage()
    {
        using PlayedBoard game = Open("2026-01-24T09:59:00Z");
        AnimalChallengeManager challenge = game.Managers.Features.Get<AnimalChallengeManager>();
        game.GiveTokens(game.Server, 10);
        CharacterPage page = game.OpenCharacters();
        game.Run(60f);
        Assert.Equal("Last chance!", page.timerText.Text);
        game.BuyStep(page);
        Assert.Equal(10, challenge.GetUserData().Score);

        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!);
        game.Run(1f);
        Assert.False(challenge.IsChallengeActive);
        game.AssertEqualBooks();
        game.OpenCharacters();
        Assert.Equal("fox", game.Find<CharacterSelectionPage>().GetCurrentTab()!.id);
    }

    [Fact]
    public void SellTokensAsLongAsTheyCount()
    {
        using PlayedBoard game = Open("2026-01-24T09:30:00Z");
        game.OpenCharacters();
        Assert.Equal(game.Managers.Features.Get<AnimalChallengeManager>().GetTimer().GetTimer(), FindTrade(game)!.timer!.GetTimer(), 1f);
        game.Sleep(1_830f);
        game.Run(2f);
        Assert.Null(FindTrade(game));
    }

    [Fact]
    public void TellAPlayerOnItsPageThatItIsOver()
    {
        using PlayedBoard game = Open("2026-01-24T09:59:00Z");
        game.OpenCharacters();
        game.Sleep(3_700f);
        game.RunUntil(() => game.Host.Scenes.FindAll<Label>().Any(label => label.Text == "Time's up!"));
        Assert.False(game.Managers.Features.Get<AnimalChallengeManager>().IsChallengeActive);
    }

    /// <summary>The challenge may end while a step is being paid, or while its prize waits to be taken.</summary>
    [Theory]
    [InlineData(0, 0f)]
    [InlineData(1, 0f)]
    [InlineData(1, 3f)]
    [InlineData(2, 3f)]
    [InlineData(3, 0f)]
    [InlineData(3, 3f)]
    public void EndWithoutTakingAnythingBack(int step, float seconds)
    {
        using PlayedBoard game = Open("2026-01-24T09:58:00Z");
        game.GiveTokens(game.Server, 100);
        CharacterPage page = game.OpenCharacters();
        for (int i = 0; i < step; i++)
            game.BuyStep(page);

        game.Click(page.currentStepView.purchaseButton);
        if (seconds > 0f)
            game.Run(seconds);
        game.Leave(4000f);
        game.TakePrizes();
        game.Run(3f);

        Assert.False(game.Managers.Features.Get<AnimalChallengeManager>().IsChallengeActive);
        Assert.Equal(
            game.Server.Look(game.Player.GetPlayFabId(), player => OwnedCharacters.Has(player, "pig")), game.Models.Characters.ById("pig")!.isOwned);
        game.AssertEqualBooks();
        Assert.Single(game.Host.Scenes.FindAll<CharacterPage>());
    }

    private static Picture? FindPicture(Component view, string id) =>
        view.SceneObject.FindPlaces<DynamicImage>().Single(place => place.Id == id).Sprite;

    /// <summary>The offer of tokens for gems; null when there is no animal to win.</summary>
    private static Sticker? FindTrade(PlayedBoard game) =>
        game.Router.Find<StickerContainer>("characterOffers")!.FindStickerItem("token_trade") is { SceneObject.IsActive: true } trade ? trade : null;

    private static PlayedBoard Open(string at, Func<HttpMessageHandler, HttpMessageHandler>? wrapTransport = null) =>
        new(player => player.Level = 12, at: at, wrapTransport: wrapTransport);
}
