using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Tests.DevTools;

public class DeveloperOrdersShould
{
    [Fact]
    public void StartTheGameWhereTheyLead()
    {
        using var server = new StartedServer(TimeProvider.System);
        using var game = new StartedGame(server);
        game.Config.Orders = new DeveloperOrders("level=7,CN=50000");

        game.Start();
        game.RunToBoard();

        Assert.Equal((7, 50000), (game.Player.Level, game.Player.GetCoins()));
        Assert.True(game.Sees<FPSDisplay>());
    }

    [Theory]
    [InlineData("level=many")]
    [InlineData("fly")]
    [InlineData("")]
    public void BeRefusedWhenNobodyUnderstandsThem(string text) => Assert.Throws<FormatException>(() => new DeveloperOrders(text));
}
