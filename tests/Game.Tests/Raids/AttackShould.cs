using Kestrane.Ombrix;
using Kestrane.Stage;

namespace Kestrane.Tests.Raids;

/// <summary>Attacks of the real game on neighbours of the real server, by clicks.</summary>
public sealed class AttackShould
{
    [Fact]
    public void BringHomeWhatAShotHasWon()
    {
        using PlayedBoard game = Open();
        long before = game.Player.GetCoins();
        AttackMiniGame attack = Sail(game);
        IslandItemAttack target = attack.stage.Island!.Items.First(item => item.IsTarget);
        game.Click(target.button);
        game.RunUntil(() => attack.okButton.SceneObject.IsActive, 15f);
        game.Run(1f);
        double shown = attack.score.counter.Value;
        game.Click(attack.okButton);
        game.RunToEndOfTurn();

        Assert.True(shown > 0);
        Assert.Equal(shown, game.Player.GetCoins() - before);
        game.AssertEqualBooks();
    }

    private static PlayedBoard Open() => new(player => player.Level = 2, content: new() { ["outcomes"] = """{ "first": ["Attack"] }""" });

    private static AttackMiniGame Sail(PlayedBoard game)
    {
        game.StartBuilding();
        game.RunUntil(() => game.Host.Scenes.FindAll<AttackMiniGame>() is [{ stage.Island: not null }], 30f);
        game.Run(1.5f);
        return game.Find<AttackMiniGame>();
    }
}
