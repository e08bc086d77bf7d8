namespace Kestrane.Server.Tests;

public class UnlockPrizesShould
{
    /// <summary>Not before the level is reached, and not again however often and fast it is asked for.</summary>
    [Fact]
    public async Task BeGivenOncePerLevel()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        await server.Change(player, record => record.Balances["ST"] = 0);

        foreach ((int level, long steps) in ((int, long)[])[(1, 0), (4, 50), (6, 50), (4, 50), (5, 50), (7, 80)])
        {
            await server.Change(player, record => record.Level = level);
            await Task.WhenAll(Enumerable.Range(0, 8).Select(_ => player.Call("GrantUnlockPrize", new { level = 30 })));
            Assert.Equal(steps, await server.Look(player, record => record.Balances["ST"]));
        }
    }
}
