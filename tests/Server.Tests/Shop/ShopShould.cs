namespace Kestrane.Server.Tests;

public sealed class ShopShould : IAsyncLifetime
{
    private const string PURCHASE = "PurchaseWithVC";
    private static readonly DateTimeOffset DAY = new(2027, 1, 5, 0, 0, 0, TimeSpan.Zero);

    private RunningServer server = null!;
    private TestPlayer player = null!;
    private int purchases;

    public async ValueTask InitializeAsync()
    {
        server = await RunningServer.Start();
        server.Clock.SetUtcNow(DAY.AddHours(-1));
        player = await server.LogIn();
        await server.Change(player, record => (record.Balances["GM"], record.Balances["ST"]) = (60, 0));
    }

    public ValueTask DisposeAsync() => server.DisposeAsync();

    [Fact]
    public async Task TakeItsOwnPriceOncePerTransaction()
    {
        foreach (string id in (string[])["first", "first", "second"])
            await player.Call(PURCHASE, new { item_id = "steps_50", TransactionId = id, price = 1 });
        Assert.Equal((10, 100), await server.Look(player, record => (record.Balances["GM"], record.Balances["ST"])));

        Assert.Equal("InsufficientFunds", (await player.Refused(PURCHASE, new { item_id = "steps_50", TransactionId = "third" })).Message);
        await player.Refused(PURCHASE, new { item_id = "nothing", TransactionId = "fourth" });
        Assert.Equal((10, 100), await server.Look(player, record => (record.Balances["GM"], record.Balances["ST"])));
    }

    /// <summary>Also not by naming yesterday's gift, which can be had for a moment longer.</summary>
    [Fact]
    public async Task GiveOneGiftADay()
    {
        await Take(DAY.AddDays(-1));
        await Refuse(DAY.AddDays(-1));

        server.Clock.SetUtcNow(DAY.AddSeconds(10));
        await Take(DAY);
        await Refuse(DAY.AddDays(-1));
        await Refuse(DAY);
        Assert.Equal(70, await server.Look(player, record => record.Balances["GM"]));
    }

    [Fact]
    public async Task StillGiveWhatWasPressedAtMidnight()
    {
        server.Clock.SetUtcNow(DAY.AddSeconds(10));
        await Take(DAY.AddDays(-1));
        await Take(DAY);
        Assert.Equal(70, await server.Look(player, record => record.Balances["GM"]));
    }

    private Task<string> Take(DateTimeOffset start) => player.Call(PURCHASE, Gift(start));

    private Task Refuse(DateTimeOffset start) => player.Refused(PURCHASE, Gift(start));

    private object Gift(DateTimeOffset start) =>
        new { item_id = "daily_gems", start_time = EventRun.Text(start), TransactionId = $"purchase {++purchases}" };
}
