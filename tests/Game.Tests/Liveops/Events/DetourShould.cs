using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Characters;
using Kestrane.Tests.Islands;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tests.Liveops;

/// <summary>The popup that announces an animal leads to its page.</summary>
public sealed class DetourShould
{
    private const string NOTE = "liteModeEntryPopup", ENTRY = "animal_challenge_entry_popup";

    /// <summary>The popups that are still to come at the start wait until the player is back on the board.</summary>
    [Fact]
    public void LeadToThePageBeforeTheNextPopup()
    {
        using PlayedBoard game = Start(typeof(Latecomer));
        game.RunUntil(() => game.Router.popUps.FindShown()?.id == ENTRY);
        List<string> seen = [];
        game.Router.popUps.OnPopupOpens += seen.Add;
        game.Run(0.5f);
        game.Click(game.Router.popUps.FindShown()!.actionButton!);
        game.RunUntil(game.Sees<CharacterPage>);
        game.Run(3f);
        Assert.Equal("animal_challenge_info_popup", Assert.Single(seen));
        game.Click(game.Router.popUps.FindShown()!.actionButton!);
        game.Run(1f);

        // The page can be used, and so can the others.
        game.GiveTokens(game.Server, 10);
        game.BuyStep(game.Find<CharacterPage>());
        Assert.Equal(1, game.Managers.Features.Get<AnimalChallengeManager>().GetUserData().CurrentStep);
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.STORE_TAB_NAME)!);
        game.Run(2f);
        Assert.True(game.Router.menuTabs.GetTab(MenuTabConstants.STORE_TAB_NAME)!.IsSelected());
        Assert.DoesNotContain(NOTE, seen);

        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!);
        game.RunUntil(() => game.Router.popUps.FindShown()?.id == NOTE);
        Assert.False(game.Router.buildButton.isInteractable);
        game.AnswerNews();
        game.Run(1f);
        game.Build();
        game.AssertEqualBooks();
    }

    /// <summary>The popups that are left from the start follow on the board of the new level.</summary>
    [Fact]
    public void LetThePlayerReachTheNextIslandMeanwhile()
    {
        using PlayedBoard game = Start(typeof(Latecomer));
        List<string> seen = [];
        game.Router.popUps.OnPopupOpens += seen.Add;
        game.RunUntil(() => game.Router.popUps.FindShown()?.id == ENTRY);
        game.Run(0.5f);
        game.Click(game.Router.popUps.FindShown()!.actionButton!);
        game.RunUntil(game.Sees<CharacterPage>);
        NewIslandShould.GoToNextIsland(game);
        Assert.Equal(13, game.Player.Level);
        Assert.Single(seen, NOTE);
        Assert.False(game.Router.popUps.HasEventsInStack());
        game.Build();
        game.AnswerNews();
        game.AssertEqualBooks();
    }

    /// <summary>The change to the new level ends with its last popup, so the page comes after that.</summary>
    [Fact]
    public void LeadToThePageAfterThePopupsOfANewLevel()
    {
        using var game = new PlayedBoard(
            player => (player.Level, player.Balances["CN"]) = (11, 1_000_000_000_000), at: "2026-01-14T12:30:00Z", events: ["AnimalChallenge"]);
        game.AnswerNews();
        game.Router.popUps.OnPopupOpens += id =>
        {
            if (id == ENTRY)
                game.Router.popUps.FindShown()!.actionButton!.Click();
        };
        MenuTabs tabs = game.Router.menuTabs;
        NewIslandShould.GoToNextIsland(game, until: () => tabs.GetCurrentTab()!.id == MenuTabConstants.CHARACTERS_TAB_NAME);
        Assert.False(game.Router.popUps.HasEventsInStack());
        game.AnswerNews();
        game.Click(tabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!);
        game.Run(1f);
        game.AnswerNews();
        game.Build();
    }

    /// <summary>Another popup was open already, and the player follows that one.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void BeForgottenWhenThePlayerGoesElsewhere(bool goesElsewhere)
    {
        using PlayedBoard game = Start();
        game.AnswerNews();
        Popups popups = game.Router.popUps;
        PopUp animal = game.Await(game.Managers.Features.Get<AnimalChallengeManager>().RenderEntryPopup())!;
        popups.Open(animal).Forget("Announcing the animal");
        PopUp note = game.Await(popups.FindAsync(NOTE))!;
        popups.Open(note).Forget("Opening a note behind it");
        game.Run(0.5f);
        game.Click(animal.actionButton!);
        game.RunUntil(() => note.SceneObject.IsActive);
        game.Run(0.5f);
        if (goesElsewhere)
            game.Router.menuTabs.GoTo(MenuTabConstants.ISLAND_TAB_NAME);
        popups.Close(note);
        game.Run(1f);
        Assert.Equal(
            goesElsewhere ? MenuTabConstants.ISLAND_TAB_NAME : MenuTabConstants.CHARACTERS_TAB_NAME, game.Router.menuTabs.GetCurrentTab()!.id);
    }

    private static PlayedBoard Start(params Type[] features) => new(
        player => (player.Level, player.Balances["CN"]) = (12, 1_000_000_000_000), at: "2026-01-14T12:30:00Z", events: ["AnimalChallenge"],
        addFeatures: features);

    [Follows(EventType.AppLoad)]
    public sealed class Latecomer(Router router) : PredicateRender
    {
        public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) => Task.FromResult(1);

        public override Task<PopUp?> Render(EventType eventsType) => router.popUps.FindAsync(NOTE);
    }
}
