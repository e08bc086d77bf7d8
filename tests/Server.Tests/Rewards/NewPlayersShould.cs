/*
 * Checks what a player owns right after the first login. The expected amounts are read from the
 * running server's own content, so they follow it when it changes. The second test changes the new
 * player's balances in that content before the server starts.
 */
namespace Kestrane.Server.Tests;

public class NewPlayersShould
{
    /// <summary>A player marked as new never gets to the board if the content has no tutorial.</summary>
    [Fact]
    public async Task StartOnTheBoardWithFullEnergyAndEveryCurrency()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        Dictionary<string, long> bank = await server.Look(player, record => record.Balances.All());

        Assert.Equal(server.HasTutorial ? "true" : "false", await server.Look(player, record => record.ReadOnlyData["inTutorial"]));
        Assert.Equal(server.Get<Economy>().Energy.Cap, bank["ST"]);
        // The first coins are just enough for the first item in the store of island 1.
        Assert.Equal(server.Get<IslandStores>()[1].Items[0].VirtualCurrencyPrices["CN"], bank["CN"]);
        // Both sides are sorted, since only the set of currencies matters.
        Assert.Equal(server.Get<Content>().Get<NewPlayerFile>("new-player").Currencies.Order(), bank.Keys.Order());
    }

    [Fact]
    public async Task BringAlongWhatTheContentGivesThem()
    {
        // The gems give way to coins and energy, which come on top of the usual start. The 7
        // energy therefore take the player above the cap.
        await using RunningServer server = await RunningServer.Start(
            changeContent: (_, text) => text
                .Replace("\"balances\": { \"GM\": 50", "\"balances\": { \"CN\": 25000, \"ST\": 7", StringComparison.Ordinal));
        TestPlayer player = await server.LogIn();
        Dictionary<string, long> bank = await server.Look(player, record => record.Balances.All());
        Assert.Equal(server.Get<Economy>().Energy.Cap + 7, bank["ST"]);
        Assert.Equal(server.Get<IslandStores>()[1].Items[0].VirtualCurrencyPrices["CN"] + 25_000, bank["CN"]);
    }
}
