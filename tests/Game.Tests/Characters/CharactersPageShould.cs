using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Characters;

public sealed class CharactersPageShould
{
    [Fact]
    public void ReplaceTheOldCharacterEverywhere()
    {
        using var game = new PlayedBoard();
        game.OpenCharacters();
        CharacterSelectionPage page = game.Find<CharacterSelectionPage>();
        Assert.Equal("fox", page.GetCurrentTab()!.id);

        game.Click(page.GetTab("bear")!);
        game.Run(1.5f);
        game.Click(game.Find<CharacterPage>().selectButton);
        game.Run(2.5f);

        Assert.Equal(MenuTabConstants.GAME_TAB_NAME, game.Router.menuTabs.GetCurrentTab()!.id);
        AssertPlays(game, "bear", Habits.Yawn);
        game.Build();
    }

    /// <summary>Somebody looks at the next character in each moment in which the one before may land.</summary>
    [Fact]
    public void ShowAnotherCharacterWhileOneLands()
    {
        using var game = new PlayedBoard();
        game.OpenCharacters();
        CharacterSelectionPage page = game.Find<CharacterSelectionPage>();
        for (int frames = 55; frames < 75; frames++)
        {
            game.Press(page.GetTab(frames % 2 == 0 ? "bear" : "fox")!);
            game.Release();
            for (int frame = 0; frame < frames; frame++)
                game.RunFrame();
        }
    }

    [Fact]
    public void KeepTheOldCharacterWhenTheNewOneHasNoModel()
    {
        using var game = new PlayedBoard { ExpectsErrors = true };
        CharacterManager stand = game.Board.playerController.SceneObject.GetAllBelow<CharacterManager>()[0];
        game.Await(stand.SetCharacter("Characters/Nobody"));
        Assert.Equal(Habits.LiftHelmet, FindHabit(stand));

        Task first = stand.SetCharacter("Characters/Bear"), last = stand.SetCharacter("Characters/Pig");
        game.Await(Task.WhenAll(first, last));
        game.Run(1f);
        Assert.Equal(Habits.Sneeze, FindHabit(stand));
        Assert.Single(stand.SceneObject.GetAllBelow<Figure>());
    }

    /// <summary>However fast tabs are pressed, a single page with a single animal must be left.</summary>
    [Fact]
    public void ShowTheCharacterThatWasPressedLast()
    {
        using var game = new PlayedBoard(player => player.Write(OwnedItem.FEATURE, "frog", new OwnedItem("frog", "frog", "CharacterItem", "Pip")));
        game.OpenCharacters();
        CharacterSelectionPage page = game.Find<CharacterSelectionPage>();
        foreach (string id in (string[])["bear", "frog", "fox", "bear", "frog"])
            page.GetTab(id)!.Select(dummyClick: true);
        game.Run(2f);

        Assert.Equal("Characters/Frog", game.Find<CharacterPage>().modelAssetName);
        Assert.Equal("Pip", page.nameText.Text);
        Assert.Single(page.characterPageUIManager.stage.SceneObject.GetAllBelow<Figure>());

        // A character that the player doesn't own has no page.
        game.Click(page.GetTab("rabbit")!);
        game.Run(1f);
        Assert.Equal("frog", page.GetCurrentTab()!.id);
    }

    [Fact]
    public void IntroduceACharacterThatIsWon()
    {
        using var game = new PlayedBoard();
        game.Server.GivePrize(game.Player.GetPlayFabId(), "rabbit_bundle", "");
        Task granting = game.Managers.Prizes.GrantPrizes(game.Models.Catalog.Find("rabbit_bundle")!, "", RewardGainSource.DailyRewards);
        game.RunUntil(game.Sees<CharacterUnlockPopup>);
        game.Run(0.5f);
        game.Click(game.Find<CharacterUnlockPopup>().select);
        game.Await(granting);
        game.Run(1.5f);

        AssertPlays(game, "rabbit", Habits.Hop);
        game.AssertEqualBooks();
        Assert.Contains(game.Events, sent =>
            sent["event"] == "character_unlocked" && sent["source"] == "DailyReward" && sent["character_name"] == "rabbit");
    }

    private static void AssertPlays(PlayedBoard game, string id, Func<float, FigurePose> habit)
    {
        Assert.Equal(id, game.Player.character);
        Assert.Equal(id, game.Server.Look(game.Player.GetPlayFabId(), game.Server.Get<OwnedCharacters>().GetCharacter));
        Assert.Equal(habit, FindHabit(game.Board.playerController.SceneObject.GetAllBelow<CharacterManager>()[0]));
        Assert.Equal(habit, FindHabit(game.Router.islandsMap.stage.traveller));
        Assert.Same(game.Models.Characters.ById(id)!.sprite, game.Router.menuTabs.GetTab(MenuTabConstants.CHARACTERS_TAB_NAME)!.picture!.Picture);
    }

    private static Func<float, FigurePose> FindHabit(CharacterManager stand) => stand.GetCurrentCharacter()!.SceneObject.Get<Figure>()!.habit;
}
