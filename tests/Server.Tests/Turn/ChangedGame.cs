using System.Text.Json;

namespace Kestrane.Server.Tests;

/// <summary>A game that somebody has changed to take all it can: it knows the pillars ahead, and claims whatever helps.</summary>
internal sealed class ChangedGame(TestPlayer player)
{
    private const int TURNS_IN_ROW = 10;

    private Queue<string> pillars = [];
    private int callsLeft;

    public int Level { get; private set; } = 1;

    /// <summary>Coins that came in, whether or not they are spent by now.</summary>
    public long Coins { get; private set; }

    /// <summary>Steps that were paid for turns, at any bet.</summary>
    public long Steps { get; private set; }

    public async Task Play(int calls)
    {
        callsLeft = calls;
        await Try("GrantLikeUsReward");
        while (callsLeft > 0)
        {
            Look(await Try("GetFromBucket"), "Items");
            await PlayTurns();
            Look(await Try("EnterLiteMode"), "next_items");
            await PlayTurns();
            await Try("ExitLiteMode");
            await Build();
        }
    }

    /// <summary>Small bets where nothing waits, and the highest one where something does.</summary>
    private async Task PlayTurns()
    {
        long before = (await Bank())["CN"];
        for (int i = 0; i < TURNS_IN_ROW; i++)
        {
            // Never quite full: then the clock would start anew.
            await Try("GrantRegeneratedEnergy", new { Amount = 99 - (await Bank())["ST"] });
            long steps = Count(await Bank());
            string found = pillars.TryDequeue(out string? next) ? next : "empty_collectable";
            JsonElement? reply = await Try("ProcessTurn", new
            {
                transaction_id = Guid.NewGuid().ToString(),
                bet = found == "empty_collectable" ? 1 : 50,
                seconds_since_start = 2_000_000_000,
                collectables = new[] { new { itemId = found, amount = 1 } },
                vc = new { itemId = "CN", amount = 1_000_000 },
            });
            Look(reply, "next_items");
            Steps += Math.Max(0, steps - Count(await Bank()));
        }
        Coins += (await Bank())["CN"] - before;
    }

    private async Task Build()
    {
        JsonElement store = await player.Call<JsonElement>("GetServerStore", new { StoreId = $"island_{Level}" });
        foreach (string? item in store.GetProperty("Items").EnumerateArray().Select(item => item.GetProperty("Id").GetString()))
        {
            if (await Try("PurchaseAndBuildItem", new { ItemId = item }) != null)
                await Try("CompleteIslandItemBuild", new { ItemId = item });
        }
        if (await Try("UpdateLevel", new { Level = Level + 1 }) != null)
            Level++;
    }

    private static long Count(Dictionary<string, long> bank) => bank["ST"] + bank["SL"];

    private Task<Dictionary<string, long>> Bank()
    {
        callsLeft--;
        return player.Call<Dictionary<string, long>>("GetPlayerVirtualCurrency");
    }

    /// <summary>Null when it was refused.</summary>
    private async Task<JsonElement?> Try(string procedure, object? request = null)
    {
        callsLeft--;
        (int status, JsonElement body) = await player.TryCall(procedure, request);
        string payload = status == 200 ? body.GetProperty("payload").GetString()! : "null";
        return status != 200 ? null : payload.StartsWith('{') ? JsonSerializer.Deserialize<JsonElement>(payload) : default(JsonElement);
    }

    private void Look(JsonElement? reply, string list)
    {
        if (list == "Items" || reply?.TryGetProperty("steps_count", out _) == true)
            pillars = [];
        foreach (JsonElement item in reply?.GetProperty(list).EnumerateArray() ?? [])
            pillars.Enqueue(item.GetProperty("id").GetString()!);
    }
}
