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
        for (int bridge = 1; bridge <= 2; bridge++)
        {
            game.RunUntil(() => GetWord(game) == "Hold", 1f);
            game.Press(game.Router.buildButton);
            game.RunUntil(() => GetWord(game) == "Let go!", 2f);
            game.Run(REACTION_SECONDS);
            game.Release();
            game.RunToEndOfTurn();
            Assert.NotEqual("0", game.Events.Last(sent => sent["event"] == "step")["score"]);
        }

        game.Run(1f);
        Assert.Equal("", GetWord(game));
        Assert.True(game.Router.islandHint.SceneObject.IsActiveInScene);
        game.Click(game.Router.islandHint);
        game.RunUntil(() => game.Router.menuTabs.GetCurrentTab()!.id == MenuTabConstants.ISLAND_TAB_NAME);
        Assert.False(game.Router.islandHint.SceneObject.IsActive);
    }

    /// <summary>A short tap, again and again: each is answered with a word, and the third with the hand.</summary>
    [Fact]
    public void ComeBackForWhoeverMissesAgainAndAgain()
    {
        using var game = new PlayedBoard(player => player.Level = 3);
        for (int miss = 1; miss <= 3; miss++)
        {
            Assert.Equal("", GetWord(game));
            game.Click(game.Router.buildButton);
            game.RunUntil(() => game.Host.Scenes.FindAll<Label>().Any(label => label.Text == "Hold longer!"), 3f);
            game.RunToEndOfTurn();
        }

        game.RunUntil(() => GetWord(game) == "Hold", 1f);
        game.Build();
        game.Run(1f);
        Assert.Equal("", GetWord(game));
    }

    private static string GetWord(PlayedBoard game) => game.Router.buildHint.SceneObject.GetAllBelow<Label>()[0].Text;
}
