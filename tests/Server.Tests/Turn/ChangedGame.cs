/*
 * Drives a logged-in TestPlayer through a budget of server calls and tallies what the server let
 * it gain. Play repeats one round: turns on the usual pillars, turns in lite mode, then building.
 * Look fills the shared queue of pillars from the replies, and PlayTurns empties it to choose each
 * bet. Refused calls don't end the run, as Steps and Coins are worked out from the balances that
 * Bank reads back, not from what was claimed.
 */
using System.Text.Json;

namespace Kestrane.Server.Tests;

/// <summary>A manipulated game: it knows the coming pillars, and claims every advantage it can.</summary>
internal sealed class ChangedGame(TestPlayer player)
{
    private const int TURNS_IN_ROW = 10;

    private Queue<string> pillars = [];
    /// <summary>
    /// Bank and Try count it down, but only the loop in Play checks it, so a round that has begun
    /// is finished and the value may fall below zero.
    /// </summary>
    private int callsLeft;

    public int Level { get; private set; } = 1;

    /// <summary>All coins received, including those already spent.</summary>
    public long Coins { get; private set; }

    /// <summary>Steps paid for turns, at any bet.</summary>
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

    /// <summary>Bets the least on empty pillars, and the most on those with a prize.</summary>
    private async Task PlayTurns()
    {
        long before = (await Bank())["CN"];
        for (int i = 0; i < TURNS_IN_ROW; i++)
        {
            // Claims one step less than the maximum: a full balance would restart the timer.
            await Try("GrantRegeneratedEnergy", new { Amount = 99 - (await Bank())["ST"] });
            // Read after the grant and before the turn, so that granted energy isn't mixed into
            // what the turn costs.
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
            // From 99 steps, a bet of 50 that leaves 49 adds 50; a turn that brings more steps
            // than it costs adds 0 instead of lowering the total.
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

    /// <summary>Returns null if the server has refused the call.</summary>
    private async Task<JsonElement?> Try(string procedure, object? request = null)
    {
        callsLeft--;
        (int status, JsonElement body) = await player.TryCall(procedure, request);
        string payload = status == 200 ? body.GetProperty("payload").GetString()! : "null";
        // A success whose payload is no JSON object gives an undefined element rather than null,
        // so callers can test for null to learn of a refusal.
        return status != 200 ? null : payload.StartsWith('{') ? JsonSerializer.Deserialize<JsonElement>(payload) : default(JsonElement);
    }

    private void Look(JsonElement? reply, string list)
    {
        // The bucket, or a reply with steps_count, replaces the known pillars; other replies only
        // append to them.
        if (list == "Items" || reply?.TryGetProperty("steps_count", out _) == true)
            pillars = [];
        foreach (JsonElement item in reply?.GetProperty(list).EnumerateArray() ?? [])
            pillars.Enqueue(item.GetProperty("id").GetString()!);
    }
}
