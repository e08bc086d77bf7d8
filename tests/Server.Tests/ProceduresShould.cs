using System.Text.Json;

namespace Kestrane.Server.Tests;

public class ProceduresShould
{
    [Fact]
    public async Task RunOnTheServersClock()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        server.Clock.SetUtcNow(new DateTimeOffset(2030, 1, 2, 3, 4, 5, 900, TimeSpan.Zero));

        Assert.Equal("2030-01-02T03:04:05Z", await player.Call("GetServerTime"));
    }
}
