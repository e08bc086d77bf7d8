/*
 * Checks the MesE market through the calls that a game makes: tokens pay for six items, buying
 * them all completes it, and sales stop shortly after its end. Both tests set the clock first,
 * then pull the market and only then hand out tokens, because a pull at the start of a market
 * wipes what the player held before.
 */
using System.Text.Json;

namespace Kestrane.Server.Tests;

public class MarketShould
{
    [Fact]
    public async Task StayOpenUntilEverythingIsBought()
    {
        await using RunningServer server = await RunningServer.Start();
        server.Clock.SetUtcNow(new DateTimeOffset(2027, 1, 8, 12, 0, 0, TimeSpan.Zero));
        TestPlayer player = await server.LogIn();
        await server.Change(player, record => (record.Level, record.Balances["ME"]) = (13, 7));

        // Tokens from the last market expire.
        Assert.Equal((0, false), State(await Pull()));
        await server.Change(player, record => record.Balances["ME"] = 100);
        await Buy(1, 5);
        await player.Call("CompleteMes", new { liveopsId = "MesE" });
        // Completing with item 6 still unbought doesn't close the market, and 30 of the 100 tokens
        // remain.
        Assert.Equal((25 + 5, false), State(await Pull()));

        await Buy(6, 6);
        await player.Call("CompleteMes", new { liveopsId = "MesE" });
        Assert.Equal((0, true), State(await Pull()));
        // A completed market lays no more tokens on the pillars.
        Assert.Empty(await server.Look(player, record => server.Get<MarketE>().OnPillars(record)));

        async Task Buy(int first, int last)
        {
            for (int i = first; i <= last; i++)
                await player.Call("PurchaseWithVC", new { item_id = $"mes_e_{i}", TransactionId = $"purchase {i}" });
        }

        Task<Dictionary<string, JsonElement>> Pull() => player.Pull(["MesA", "MesB", "MesC", "MesD", "MesE", "MesF"]);

        static (int, bool) State(Dictionary<string, JsonElement> entries) =>
            (entries["MesE"].GetProperty("virtual_currency").GetInt32(), entries["MesE"].GetProperty("is_complete").GetBoolean());
    }

    /// <summary>A player who presses in the last second has still seen the market open, so the server sells a moment longer.</summary>
    [Theory]
    [InlineData(10, true)]
    [InlineData(70, false)]
    public async Task SellAMomentLongerThanTheGameShowsIt(int secondsLate, bool isSold)
    {
        await using RunningServer server = await RunningServer.Start();
        server.Clock.SetUtcNow(new DateTimeOffset(2027, 1, 11, 10, 0, 0, TimeSpan.Zero));
        TestPlayer player = await server.LogIn();
        await server.Change(player, record => record.Level = 13);
        await player.Pull(["MesE"]);
        // 100 tokens cover items 1 to 5 in the test above, so a refusal here can't come from the
        // price.
        await server.Change(player, record => record.Balances["ME"] = 100);

        // Counted from 11:00, 10 seconds are still accepted and 70 are not, so the margin ends
        // somewhere between them.
        server.Clock.SetUtcNow(new DateTimeOffset(2027, 1, 11, 11, 0, 0, TimeSpan.Zero).AddSeconds(secondsLate));
        Assert.Equal(isSold ? 200 : 400, (await player.TryCall("PurchaseWithVC", new { item_id = "mes_e_1", TransactionId = "late" })).Status);
    }
}
