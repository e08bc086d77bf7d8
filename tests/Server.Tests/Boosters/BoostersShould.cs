using System.Text.Json;

namespace Kestrane.Server.Tests;

public sealed class BoostersShould : IAsyncLifetime
{
    private RunningServer server = null!;
    private TestPlayer player = null!;

    public async ValueTask InitializeAsync()
    {
        server = await RunningServer.Start();
        player = await server.LogIn("device");
    }

    public ValueTask DisposeAsync() => server.DisposeAsync();

    [Fact]
    public async Task RunOnlyForTicketsAndAddTheirTimes()
    {
        await Save("steal_x2_30m", "StealCraze");
        Assert.Empty(await Fetch("Multiplier"));

        await Win("steal_x2_30m", 2);
        await Save("steal_x2_30m", "StealCraze");
        server.Clock.Advance(TimeSpan.FromMinutes(10));
        await Save("steal_x2_30m", "StealCraze");
        await Save("steal_x2_30m", "StealCraze");

        JsonElement booster = Assert.Single(await Fetch("Multiplier"));
        Assert.Equal("StealCraze", booster.GetProperty("BoosterName").GetString());
        Assert.Equal(3600, booster.GetProperty("CustomData").GetProperty("Duration").GetInt32());
        Assert.Equal(2, booster.GetProperty("CustomData").GetProperty("Multiplier").GetInt32());
        Assert.Empty(await Fetch("Discount"));
        Assert.Equal(2, await server.Look(player, record => server.Get<Boosters>().Multiplier(record, Boosters.STEALS)));

        // The booster ends when its time is up and the game has reported that.
        await Delete("StealCraze");
        Assert.Single(await Fetch("Multiplier"));
        server.Clock.Advance(TimeSpan.FromMinutes(51));
        Assert.Equal(1, await server.Look(player, record => server.Get<Boosters>().Multiplier(record, Boosters.STEALS)));
        await Delete("StealCraze");
        Assert.Empty(await Fetch("Multiplier"));
    }

    /// <summary>The content may have changed since the player started the booster.</summary>
    [Fact]
    public async Task LeaveOutABoosterThatTheContentHasLost()
    {
        await server.Change(player, record => record.Write("booster", "OldBooster", new Boosters.Started(server.Clock.GetUtcNow(), 1800)));
        Assert.Empty(await Fetch("Multiplier"));
    }

    [Fact]
    public async Task MakeBuildingsCheaperAndBetsHigher()
    {
        await server.Change(player, record => (record.Level, record.Balances["CN"], record.Balances["ST"]) = (3, 1_000_000, 5000));
        long price = server.Get<IslandStores>()[3].Items[0].VirtualCurrencyPrices["CN"];
        await Win("island_25_30m");
        await Win("bet_mania_30m");
        await Save("island_25_30m", "IslandBoom");
        await Save("bet_mania_30m", "BetMania");

        await player.Call("ProcessTurn", new { transaction_id = "1", bet = 200 });
        Assert.Equal(4800, await server.Look(player, record => record.Balances["ST"]));
        await player.Call("PurchaseAndBuildItem", new { ItemId = server.Get<IslandStores>()[3].Items[0].Id });
        Assert.Equal(1_000_000 - (long)(price * 0.75f), await server.Look(player, record => record.Balances["CN"]));
    }

    /// <summary>A game repeats an unanswered call at each start, and the content may have changed since the call.</summary>
    [Fact]
    public async Task IgnoreTicketsThatTheContentHasLost()
    {
        await server.Change(player, record => record.Write("booster_tickets", "old_booster", 1));
        await Save("old_booster", "BarBreaker");
        Assert.Empty(await Fetch("Multiplier"));
    }

    private Task Win(string ticket, int times = 1) => server.Change(player, record =>
    {
        for (int i = 0; i < times; i++)
            server.Get<Prizes>().Give(record, ticket + "_bundle");
    });

    private Task Save(string ticket, string name) =>
        player.Call("SaveBooster", new { boosterInternalDataId = ticket, boosterType = "", boosterName = name });

    private Task Delete(string name) => player.Call("DeleteBooster", new { boosterType = "", boosterName = name });

    private Task<List<JsonElement>> Fetch(string type) => player.Call<List<JsonElement>>("FetchAllBoostersByType", new { boosterType = type });
}
