using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Tests.DevTools;

public class DeveloperOrdersShould
{
    [Fact]
    public void StartTheGameInTheStateThatTheyName()
    {
        using var server = new StartedServer(HeadlessGame.Today);
        using var game = new StartedGame(server);
        game.Config.Orders = new DeveloperOrders("level=7,rich,CN=50000");

        game.Start();
        game.RunToBoard();

        Assert.Equal((7, 50000, 999_999), (game.Player.Level, game.Player.GetCoins(), game.Player.GetGems()));
        Assert.True(game.Sees<FPSDisplay>());
    }

    /// <summary>
    /// Without these options there are no developer tools, and the server gives a changed game nothing that it asks for with them.
    /// </summary>
    [Fact]
    public void BeTheOnlyWayToTheTools()
    {
        using var server = new StartedServer(HeadlessGame.Today);
        using var game = new StartedGame(server);
        var own = new OwnServer(server.PlayerFolder, game.Host);
        game.Config.StartServer = own.Start;
        game.Start();
        game.RunToBoard();
        Assert.Empty(game.Host.Scenes.FindAll<FPSDisplay>());
        Assert.Empty(game.Host.Scenes.FindAll<takeScreenShot>());

        ServerEntry address = game.Await(own.Start());
        using (var changed = new Client("furrowmint", address.hostname, address.port, address.key, address.ssl, game.Host))
        {
            game.Await(changed.AnonymousLogin("a changed game"));
            Func<Task>[] cheats = [new CheatService(changed).GiveFullBalance, changed.CheatFillAlbums, changed.DuelRpc.CheatSkipDuelChainIteration];
            foreach (Func<Task> cheat in cheats)
                Assert.Contains("doesn't exist", Assert.ThrowsAny<Exception>(() => game.Await(cheat())).Message, StringComparison.Ordinal);
        }
        game.Await(Task.Run(async () => await own.DisposeAsync()));
    }

    [Theory]
    [InlineData("extra=Sometimes")]
    [InlineData("level=many")]
    [InlineData("fly")]
    [InlineData("")]
    public void BeRefusedWhenTheyMakeNoSense(string text) => Assert.Throws<FormatException>(() => new DeveloperOrders(text));
}
