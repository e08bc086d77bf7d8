namespace Kestrane.Server.Tests;

public class LuckShould
{
    /// <summary>If one player's luck depended on others, a fault that a player meets couldn't be repeated on a busy server.</summary>
    [Fact]
    public async Task NotDependOnOtherPlayers()
    {
        (int alone, int _) = await Draw(isOtherBusy: false);
        (int among, int other) = await Draw(isOtherBusy: true);
        Assert.Equal(alone, among);
        Assert.NotEqual(among, other);
    }

    private static async Task<(int Player, int Other)> Draw(bool isOtherBusy)
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn(), other = await server.LogIn();
        int others = isOtherBusy ? await server.Look(other, record => record.Luck("hats").Next()) : 0;
        return (await server.Look(player, record => record.Luck("hats").Next()), others);
    }
}
