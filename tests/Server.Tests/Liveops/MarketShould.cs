using System.Text.Json;

namespace Kestrane.Server.Tests;

public class MarketShould
{
    [Fact]
    public async Task OpenWithGoodsAndCloseWhenAllIsBought()
    {
        await using RunningServer server = await RunningServer.Start();
        server.Clock.SetUtcNow(new DateTimeOffset(2027, 1, 8, 12, 0, 0, TimeSpan.Zero));
        TestPlayer player = await server.LogIn();
        await server.Change(player, record => (record.Level, record.Balances["ME"]) = (13, 7));
        Assert.Empty(await Pull());

        await server.Change(player, record => Stall.Fill(record, true));
        Assert.Equal((0, false), State(await Pull()));
        await server.Change(player, record => record.Balances["ME"] = 12);
        await player.Call("CompleteMes", new { liveopsId = "MesE" });
        Assert.Equal((12, false), State(await Pull()));

        await server.Change(player, record => Stall.Fill(record, false));
        await player.Call("CompleteMes", new { liveopsId = "MesE" });
        Assert.Equal((0, true), State(await Pull()));
        Assert.Empty(await server.Look(player, record => server.Get<MarketE>().OnPillars(record)));

        async Task<Dictionary<string, JsonElement>> Pull() => await player.Call<Dictionary<string, JsonElement>>(
            "FetchAndActivateLiveopsEvents", new { includeList = new[] { "MesA", "MesB", "MesC", "MesD", "MesE", "MesF" }, trigger = "" });

        static (int, bool) State(Dictionary<string, JsonElement> entries) =>
            (entries["MesE"].GetProperty("virtual_currency").GetInt32(), entries["MesE"].GetProperty("is_complete").GetBoolean());
    }

    internal sealed class Stall : IMarketStall
    {
        private const string DOCUMENT = "sample_stall";

        public static void Fill(PlayerSession player, bool isFull) => player.Write(DOCUMENT, isFull);

        public bool Sells(PlayerSession player, string currency) => player.Read<bool>(DOCUMENT);
    }
}
