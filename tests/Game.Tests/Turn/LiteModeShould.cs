using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;
using Kestrane.Tests.Islands;

namespace Kestrane.Tests.Turn;

public sealed class LiteModeShould
{
    /// <summary>The server fails over entering the mode. That isn't repeated at the next start, at which the game wouldn't know of it.</summary>
    [Fact]
    public void NotBeginLater()
    {
        var network = new Backend.FaultyNetwork();
        using var game = new PlayedBoard(wrapTransport: network.Wrap, steps: 0, at: "2026-01-06T10:00:00Z", events: []) { ExpectsErrors = true };
        game.CloseNews();
        network.FailOver("EnterLiteMode", isCarriedOut: false, canSay: false);
        Task entering = game.Managers.LiteMode.EnterLiteMode();
        game.RunUntil(() => entering.IsCompleted, 120f);
        Assert.False(game.Player.IsInLiteMode);

        string kept = Path.Combine(game.Host.App.DataFolder, "unanswered");
        Assert.Empty(Directory.Exists(kept) ? Directory.GetFiles(kept) : []);
    }

    private const string ENTER = "/v2/rpc/EnterLiteMode";
    private const string EXIT = "/v2/rpc/ExitLiteMode";
    private const int GRANTED = 50;
    private const float SECONDS_TO_LEAVE = 3f;

    private readonly FaultyNetwork network = new();

    [Fact]
    public void LendStepsAndLeaveEqualBooks()
    {
        using PlayedBoard game = Open(steps: 0);
        game.Click(game.Router.buildButton);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [KeepPlayingOffer { SceneObject.IsActive: true }]);
        game.Run(0.5f);
        game.Click(game.Find<KeepPlayingOffer>().playOnButton!);
        game.RunUntil(() => game.Managers.LiteMode.IsLiteModeActive);
        Assert.Equal((GRANTED, GRANTED), (game.Player.GetSteps(), game.Router.steps.Value));
        ClosePopup(game, "liteModeEntryPopup");

        game.Build();
        Assert.Equal(GRANTED - 1, game.Player.GetSteps());
        Assert.Equal(game.ServerBank, game.Player.virtualCurrency);

        Leave(game);
        Assert.False(game.Managers.LiteMode.IsLiteModeActive);
        game.AssertEqualBooks();

        // The introduction is shown only once.
        Enter(game);
        Assert.Equal(0, game.Router.popUps.OpenPopupsAmount);
    }

    /// <summary>An adventure's badge is at the same place as the button that leaves lite mode, so it must be hidden then.</summary>
    [Fact]
    public void BeLeftWhileAnAdventureRuns()
    {
        using var game = new PlayedBoard(
            player => player.Level = 13, device => device.SetInt("hasSeenLiteMode", 1), steps: 0, at: "2026-12-14T18:00:00Z", events: ["Pinata"]);
        game.CloseNews();
        Enter(game);
        Leave(game);
        Assert.False(game.Managers.LiteMode.IsLiteModeActive);
    }

    /// <summary>Rankings and invitations are hidden until the player has energy again.</summary>
    [Fact]
    public void HideRankingsAndInvitations()
    {
        using PlayedBoard game = Open(steps: 0);
        Enter(game);
        ClosePopup(game, "liteModeEntryPopup");
        Assert.Equal(["Friends", "Inbox", "News", "Map", "Settings", "Quit"], ReadMenu(game));
        game.Click(game.Router.topPanel.stars);
        game.Run(1f);
        Assert.Equal(0, game.Router.popUps.OpenPopupsAmount);

        Leave(game);
        Assert.Equal(["Friends", "Inbox", "News", "Leaderboard", "Invite", "Map", "Settings", "Quit"], ReadMenu(game));
        game.Click(game.Router.topPanel.stars);
        game.RunUntil(game.Sees<LeaderboardPopUp>);
    }

    [Fact]
    public void EndWithItsLastStep()
    {
        using PlayedBoard game = Open(steps: 0);
        Enter(game);
        ClosePopup(game, "liteModeEntryPopup");
        game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances["SL"] = 1);
        game.Await(game.Player.LoadVirtualCurrencies());

        game.Build(excess: -1.5f);
        ClosePopup(game, "liteModeCompletedPopup");
        game.Run(SECONDS_TO_LEAVE);
        Assert.False(game.Managers.LiteMode.IsLiteModeActive);
        game.AssertEqualBooks();
    }

    /// <summary>The server lends steps once. At the next attempt the player is told that the mode is over, and can go on as usual.</summary>
    [Fact]
    public void EndAtOnceWhereNothingIsLent()
    {
        using PlayedBoard game = Open(steps: 0);
        Enter(game);
        ClosePopup(game, "liteModeEntryPopup");
        game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances["SL"] = 0);
        Leave(game);

        Enter(game);
        ClosePopup(game, "liteModeCompletedPopup");
        game.Run(SECONDS_TO_LEAVE);
        Assert.False(game.Managers.LiteMode.IsLiteModeActive);
        game.AssertEqualBooks();
    }

    [Fact]
    public void CountLightStepsThatLieOnPillars()
    {
        using var game = new PlayedBoard(steps: 0, content: new()
        {
            ["outcomes"] = """{ "lite": { "empty_collectable": 0, "sog": 0, "mog": 0, "steps": 1 } }""",
            ["catalog"] = """{ "collectables": [{ "id": "steps", "name": "Steps", "grants": { "SL": 5, "ST": 2 } }] }""",
        });
        Enter(game);
        ClosePopup(game, "liteModeEntryPopup");

        game.Build();
        game.Run(2f);
        Assert.Equal((GRANTED + 4, GRANTED + 4), (game.Player.GetSteps(), game.Router.steps.Value));
        Assert.Equal(game.ServerBank, game.Player.virtualCurrency);
    }

    /// <summary>
    /// The island's reward isn't added to the light steps, and features of the next level are introduced only after lite mode.
    /// </summary>
    [Fact]
    public void LetAnIslandBeFinished()
    {
        using var game = new PlayedBoard(player => (player.Level, player.Balances["CN"]) = (2, 1_000_000), steps: 0);
        Enter(game);
        ClosePopup(game, "liteModeEntryPopup");

        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!);
        game.Run(1.5f);
        game.Click(game.Router.islandPage.buildAllButton.button);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [RewardClaimPopup { SceneObject.IsActiveInScene: true }]);
        game.Run(1.5f);
        game.Click(((RewardClaimPopup)game.Router.popUps.OpenPopups[0]).claim);
        game.Run(3f);
        Assert.Equal((GRANTED, GRANTED), (game.Player.GetSteps(), game.Router.steps.Value));

        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!);
        game.Run(1.5f);
        Leave(game);
        ClosePopup(game, "betIntroPopup");
        Assert.NotEqual(0, game.Player.GetSteps());
        game.AssertEqualBooks();
    }

    /// <summary>The balance includes the prize of the island rush, so the player sees it before it can be spent on the next island.</summary>
    [Fact]
    public void GiveThePrizeOfTheIslandRush()
    {
        using var game = new PlayedBoard(
            player => (player.Level, player.Balances["CN"]) = (5, 1_000_000), device => device.SetInt("hasSeenLiteMode", 1), steps: 0,
            at: "2026-02-04T19:00:00Z", events: []);
        game.AnswerNews();
        Enter(game);
        NewIslandShould.GoToNextIsland(game);

        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!);
        game.RunUntil(() => game.Router.popUps.FindShown()?.id == "islandRushRewardsV2");
        game.AnswerNews();
        game.Run(3f);
        Assert.True(game.Managers.LiteMode.IsLiteModeActive);
        Assert.Equal(game.Player.GetCoins(), (long)game.Router.topPanel.coins.Value);
        Assert.Equal((GRANTED, GRANTED), (game.Player.GetSteps(), game.Router.steps.Value));

        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!);
        game.Run(1.5f);
        Leave(game);
        game.AnswerNews();
        game.AssertEqualBooks();
    }

    /// <summary>The level's present comes when the player has left the mode, the prize of the island rush with the next bridge.</summary>
    [Fact]
    public void KeepWhatAFinishedIslandBrings()
    {
        using var game = new PlayedBoard(
            player => (player.Level, player.Balances["CN"]) = (11, 10_000_000_000), device => device.SetInt("hasSeenLiteMode", 1), steps: 0,
            at: "2026-02-04T19:00:00Z", events: [], content: new() { ["title-data"] = "{}" });
        game.AnswerNews();
        List<string> seen = [];
        game.Router.popUps.OnPopupOpens += seen.Add;
        Enter(game);
        NewIslandShould.GoToNextIsland(game);
        Assert.True(game.Managers.LiteMode.IsLiteModeActive);

        Leave(game);
        game.AnswerNews();
        game.Build();
        game.AnswerNews();
        Assert.Contains("islandRushRewardsV2", seen);
        Assert.True(game.Models.Characters.ById("rabbit")!.isOwned);
        game.AssertEqualBooks();
    }

    /// <summary>In this mode the store sells only energy, and buying some ends the mode. Other pages are hidden.</summary>
    [Fact]
    public void EndWithEnergyFromTheStore()
    {
        using var game = new PlayedBoard(player => player.Level = 5, steps: 0);
        game.CloseNews();
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.CHARACTERS_TAB_NAME)!);
        game.Run(1.5f);
        Enter(game);
        ClosePopup(game, "liteModeEntryPopup");
        Assert.Equal(["store", "game", "island"], game.Router.menuTabs.tabs.Where(tab => tab.SceneObject.IsActive).Select(tab => tab.id));
        Assert.Equal(MenuTabConstants.GAME_TAB_NAME, game.Router.menuTabs.GetCurrentTab()!.id);

        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.STORE_TAB_NAME)!);
        game.Run(1.5f);
        StorePage store = game.Find<StorePage>();
        Assert.Equal(["steps"], store.storeSections.Where(section => section.SceneObject.IsActive).Select(section => section.Id));
        Assert.False(store.offerPlace.SceneObject.IsActive);
        Assert.Equal(PurchaseEnd.Bought, game.Await(game.Managers.Features.Get<ShopManager>().Buy("steps_50")));

        ClosePopup(game, "liteModeCompletedPopup");
        game.Run(SECONDS_TO_LEAVE);
        Assert.False(game.Managers.LiteMode.IsLiteModeActive);
        Assert.Equal((50, 50), (game.Player.GetSteps(), game.Router.steps.Value));
        Assert.Equal(5, game.Router.menuTabs.tabs.Count(tab => tab.SceneObject.IsActive));
        Assert.True(store.offerPlace.SceneObject.IsActive);
        game.AssertEqualBooks();
    }

    /// <summary>No popup about missing currencies opens in this mode.</summary>
    [Fact]
    public void TellAtThePriceThatTooLittleIsThere()
    {
        using var game = new PlayedBoard(
            player => (player.Level, player.Balances["GM"], player.Balances["CN"]) = (2, 0, 0), device => device.SetInt("hasSeenLiteMode", 1), steps: 0);
        game.CloseNews();
        Enter(game);

        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.STORE_TAB_NAME)!);
        game.Run(1.5f);
        StorePage store = game.Find<StorePage>();
        AssertTold(store, store.storeSections.Single(section => section.Id == "steps").storeItems[0].clickButton!);

        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!);
        ItemPopUp building = game.Router.islandPage.itemPopUp;
        game.RunUntil(() => building.currentSelectedItem != null);
        game.Run(0.5f);
        AssertTold(building, building.buyButton);

        void AssertTold(Component place, Button price)
        {
            // A double click is answered, too.
            game.Click(price);
            game.Run(0.2f);
            game.Click(price);
            game.Run(0.1f);
            game.RunUntil(() => place.SceneObject.GetAllBelow<Tooltip>()
                .Any(tooltip => tooltip.SceneObject.IsActiveInScene && tooltip.words!.Text.StartsWith("Not enough yet.")));
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void LeaveNothingBehindWhenItCantBegin(bool isGrantedAllTheSame)
    {
        using PlayedBoard game = Open(steps: 0);
        game.ExpectsErrors = true;
        if (isGrantedAllTheSame)
            network.GarblesAnswer = request => request.RequestUri!.AbsolutePath == ENTER;
        else
            network.RefusedPath = ENTER;

        Enter(game);
        Assert.Equal((false, false), (game.Managers.LiteMode.IsLiteModeActive, game.Router.exitLiteModeBadge.SceneObject.IsActive));
        Assert.Equal(0, game.Player.GetSteps());
        game.AssertEqualBooks();
        Assert.True(game.Managers.LiteMode.CanJoinLiteMode());
        Assert.Equal(0, game.ServerBank["SL"]);
    }

    [Fact]
    public void GoOnWhenItCantEnd()
    {
        using PlayedBoard game = Open(steps: 0);
        Enter(game);
        ClosePopup(game, "liteModeEntryPopup");
        game.ExpectsErrors = true;
        network.RefusedPath = EXIT;
        Leave(game);

        Assert.True(game.Managers.LiteMode.IsLiteModeActive);
        game.Build();
        Assert.Equal(game.ServerBank, game.Player.virtualCurrency);

        network.RefusedPath = null;
        Leave(game);
        game.AssertEqualBooks();
    }

    private PlayedBoard Open(int steps) => new(steps: steps, wrapTransport: network.Wrap);

    private static void Enter(PlayedBoard game)
    {
        Assert.True(game.Managers.LiteMode.CanJoinLiteMode());
        game.Await(game.Managers.LiteMode.EnterLiteMode());
    }

    private static void Leave(PlayedBoard game)
    {
        game.Click(game.Router.exitLiteModeBadge);
        game.Run(SECONDS_TO_LEAVE);
    }

    private static string[] ReadMenu(PlayedBoard game)
    {
        MainMenu menu = game.Router.mainMenu;
        game.Click(menu.menuButton);
        game.Run(0.5f);
        string[] entries = [.. menu.panel.myButtons.Where(button => button.SceneObject.IsActiveInScene).Select(button => button.id)];
        game.Click(menu.menuButton);
        game.Run(0.5f);
        return entries;
    }

    private static void ClosePopup(PlayedBoard game, string id)
    {
        game.RunUntil(() => game.Router.popUps.OpenPopups is [{ SceneObject.IsActive: true }]);
        game.Run(0.5f);
        PopUp popup = Assert.Single(game.Router.popUps.OpenPopups);
        Assert.Equal(id, popup.id);
        game.Click(popup.actionButton!);
        game.RunUntil(() => !popup.SceneObject.IsActive);
    }
}
