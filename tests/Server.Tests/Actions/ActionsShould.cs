using System.Text.Json;

namespace Kestrane.Server.Tests;

public class ActionsShould
{
    /// <summary>
    /// Features hear of a turn without its bet, without coins of gaps, and not at all in lite mode, because missions count that way in the
    /// game.
    /// </summary>
    [Fact]
    public async Task ReportPlayersActionsToFeatures()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        await server.Change(player, record =>
        {
            record.Write("outcomes", "usual", new OutcomeQueue(["sog", "shield"], []));
            (record.Level, record.Balances["CN"], record.Balances["SH"]) = (3, 1_000_000, 3);
        });

        Assert.Equal(1, await Turn(player, bet: 2, "sog"));
        Assert.Equal(2, await Turn(player, bet: 2, "shield"));
        Assert.Equal(3, await Turn(player, bet: 1, null));
        await player.Call("EnterLiteMode");
        Assert.Null(await Turn(player, bet: 1, null));
        await player.Call("ExitLiteMode");
        long price = server.Get<IslandStores>()[3].Items[0].VirtualCurrencyPrices["CN"];
        await player.Call("PurchaseAndBuildItem", new { ItemId = "island_3_item_1" });
        await player.Call("PurchaseAndBuildItem", new { ItemId = "island_3_item_1" });

        PlayerAction[] done =
        [
            new CurrencyWon("CN", 780), new TurnPlayed(2, "sog", 780),
            new CurrencyWon("ST", 2), new TurnPlayed(2, "shield", 0),
            new TurnPlayed(1, null, 0),
            new CurrencySpent("CN", price), new CurrencyWon("XP", 1), new Built("island_3_item_1"),
        ];
        Assert.Equal(done.Select(action => action.ToString()), server.Get<HeardActions>().Of(player.Id).Select(action => action.ToString()));
    }

    private static async Task<int?> Turn(TestPlayer player, int bet, string? found)
    {
        var won = new { itemId = "CN", amount = 5 };
        JsonElement reply = await player.Call<JsonElement>(
            "ProcessTurn",
            new { transaction_id = Guid.NewGuid(), bet, collectables = new[] { new { itemId = found } }, vc = found == null ? null : won });
        return reply.TryGetProperty("turns_heard", out JsonElement heard) ? heard.GetInt32() : null;
    }
}
