namespace Kestrane.Server.Tests.Wheel;

public class WheelsShould
{
    private static readonly object wheel = new { game_id = "wheel_basic" };

    [Fact]
    public async Task TurnOnceForEachTicket()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        await server.Change(player, record => server.Get<Prizes>().Give(record, "wheel_ticket_bundle"));
        long before = await Worth(server, player);

        await player.Call("GrantPromotionGameReward", wheel);

        Assert.True(await Worth(server, player) > before);
        await player.Refused("GrantPromotionGameReward", wheel);
    }

    [Fact]
    public async Task GiveAtTheNextLoginWhatNobodyHasTurned()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn("a device");
        await server.Change(player, record => server.Get<Prizes>().Give(record, "wheel_ticket_bundle"));
        long before = await Worth(server, player);

        player = await server.LogIn("a device");
        long after = await Worth(server, player);
        await server.LogIn("a device");

        Assert.True(after > before);
        Assert.Equal(after, await Worth(server, player));
    }

    private static Task<long> Worth(RunningServer server, TestPlayer player) =>
        server.Look(player, record => record.Balances["CN"] + record.Balances["ST"] + record.Balances["GM"]);
}
