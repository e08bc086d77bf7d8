using Kestrane.Ombrix;
using Kestrane.Stage;

namespace Kestrane.Tests.Raids;

public sealed class StealShould
{
    [Fact]
    public void BringHomeWhatWasFoundInTheChests()
    {
        using var game = new PlayedBoard(player => player.Level = 2, content: new() { ["outcomes"] = """{ "first": ["Steal"] }""" });
        long before = game.Player.GetCoins();

        game.StartBuilding();
        game.RunUntil(() => game.Sees<StealMiniGame>(), 30f);
        StealMiniGame steal = game.Find<StealMiniGame>();
        game.Run(2f);
        foreach (StealGameItem chest in steal.stealGameItem)
        {
            if (chest.IsOpen || steal.quitButton.SceneObject.IsActive)
                continue;
            game.Click(chest.button);
            game.Run(2.5f);
        }

        game.RunUntil(() => steal.quitButton.SceneObject.IsActive, 10f);
        game.Run(1f);
        double shown = steal.score.counter.Value;
        game.Click(steal.quitButton);
        game.RunToEndOfTurn();

        Assert.Equal(shown, game.Player.GetCoins() - before);
        game.AssertEqualBooks();
    }
}
