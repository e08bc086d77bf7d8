using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Tests.Characters;

public sealed class CharactersPageShould
{
    [Fact]
    public void LetTheChosenOneTakeOverEverywhere()
    {
        using var game = new PlayedBoard();
        CharacterSelectionPage page = OpenPage(game);
        Assert.Equal("fox", page.GetCurrentTab()!.id);

        game.Click(page.GetTab("bear")!);
        game.Run(1.5f);
        game.Click(game.Find<CharacterPage>().selectButton);
        game.Run(2.5f);

        Assert.Equal(MenuTabConstants.GAME_TAB_NAME, game.Router.menuTabs.GetCurrentTab()!.id);
        Assert.Equal("bear", game.Player.character);
        Assert.Equal("bear", game.Server.Get<Server.OwnedCharacters>() is { } owned
            ? game.Server.Look(game.Player.GetPlayFabId(), owned.GetCharacter) : "");
        game.Build();
    }

    internal static CharacterSelectionPage OpenPage(PlayedBoard game)
    {
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.CHARACTERS_TAB_NAME)!);
        game.RunUntil(game.Sees<CharacterPage>);
        game.Run(1.5f);
        return game.Find<CharacterSelectionPage>();
    }
}
