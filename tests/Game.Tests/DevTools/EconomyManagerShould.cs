using Kestrane.Ombrix;

namespace Kestrane.Tests.DevTools;

public sealed class EconomyManagerShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(EconomyManager).Assembly);

    [Fact]
    public void KeepTheBestScoreAndAllTotalsOverRestarts()
    {
        EconomyManager economy = game.Host.Scenes.Active.Add<EconomyManager>("Economy");
        EconomyManager second = game.Host.Scenes.Active.Add<EconomyManager>("Another");
        Assert.False(second.Exists());
        Assert.Same(economy, EconomyManager.instance);

        economy.AddScore(5);
        Assert.True(economy.HasNewBest());
        economy.ResetScore();
        economy.AddScore(4);
        economy.AddScore();
        Assert.Equal((5, false), (economy.GetHighScore(), economy.HasNewBest()));

        economy.AddGems(3);
        economy.RemoveFromtotalGems(2);
        economy.AddLevel();
        economy.AddToTotalMiles(7);
        economy.AddCurrentLevelMiles(7);
        economy.SceneObject.Destroy();
        game.RunFrame();

        economy = game.Host.Scenes.Active.Add<EconomyManager>("Economy");
        Assert.Equal((0, 0, 5), (economy.GetScore(), economy.GetGems(), economy.GetHighScore()));
        Assert.Equal((-2, 1, 7, 7), (economy.GetTotalGems(), economy.GetLevel(), economy.GetTotalMiles(), economy.GetCurrentLevelMiles()));
    }

    public void Dispose() => game.Dispose();
}
