namespace Kestrane.Server.Tests;

public class GiftsShould
{
    /// <summary>The game opens a gift that is the prize itself, as it does with one in a bundle.</summary>
    [Fact]
    public async Task GiveTheirContentAtOnce()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        Assert.Equal(10, await server.Look(player, record =>
        {
            long gems = record.Balances["GM"];
            server.Get<Prizes>().Give(record, "gift_1");
            return record.Balances["GM"] - gems;
        }));
    }
}
