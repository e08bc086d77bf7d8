using Kestrane.Ombrix;
using Kestrane.Stage;

namespace Kestrane.Tests.Turn;

public sealed class BuildHintShould
{
    private const float REACTION_SECONDS = 0.25f;

    [Fact]
    public void LeadNewPlayersOverTheirFirstTwoBridgesToTheirIsland()
    {
        using var game = new PlayedBoard();
        string GetWord() => game.Router.buildHint.SceneObject.GetAllBelow<Label>()[0].Text;

        for (int bridge = 1; bridge <= 2; bridge++)
        {
            game.RunUntil(() => GetWord() == "Hold", 1f);
            game.Press(game.Router.buildButton);
            game.RunUntil(() => GetWord() == "Let go!", 2f);
            game.Run(REACTION_SECONDS);
            game.Release();
            game.RunToEndOfTurn();
            Assert.NotEqual("0", game.Events.Last(sent => sent["event"] == "step")["score"]);
        }

        game.Run(1f);
        Assert.Equal("", GetWord());
        Assert.True(game.Router.islandHint.SceneObject.IsActiveInScene);
        game.Click(game.Router.islandHint);
        game.RunUntil(() => game.Router.menuTabs.GetCurrentTab()!.id == MenuTabConstants.ISLAND_TAB_NAME);
        Assert.False(game.Router.islandHint.SceneObject.IsActive);
    }
}
