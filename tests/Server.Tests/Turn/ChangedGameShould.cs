namespace Kestrane.Server.Tests;

public class ChangedGameShould(ITestOutputHelper output)
{
    /// <summary>Its first hundred steps, those that its islands bring, and a single loan. Taken at its word, it would have paid thousands by then.</summary>
    [Fact]
    public async Task GetNoMoreThanItsEnergyIsWorth()
    {
        await using RunningServer server = await RunningServer.Start();
        var game = new ChangedGame(await server.LogIn());

        await game.Play(calls: 2000);
        output.WriteLine($"Level {game.Level}, {game.Coins:N0} coins, {game.Steps:N0} steps");
        Assert.InRange(game.Steps, 100, 1000);
    }
}
