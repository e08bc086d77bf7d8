using System.Text.Json;

namespace Kestrane.Server.Tests;

public class TutorialShould
{
    /// <summary>
    /// The game hasn't reported anything before the end of the tutorial. What the server doesn't count then would be lost at the next
    /// start, and the island couldn't be finished.
    /// </summary>
    [Theory]
    [InlineData(1234, 1234)]
    [InlineData(-1, 0)]
    [InlineData(long.MaxValue, 13_900)]
    public async Task LeaveThePlayerWithItsPrizesOnce(long reported, long coins)
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        await server.Change(player, record => (record.ReadOnlyData["inTutorial"], record.Balances["ST"]) = ("true", 3));

        foreach (long amount in new[] { reported, 5000 })
            await player.Call("CompleteTutorial", new { Amount = amount, isFB = false, InviteSenderId = "", CatalogVersion = "1.0" });

        var bank = await player.Call<Dictionary<string, long>>("GetPlayerVirtualCurrency");
        Assert.Equal((coins, 100, 2, 2), (bank["CN"], bank["ST"], bank["XP"], bank["SH"]));
        Assert.Equal("false", await server.Look(player, record => record.ReadOnlyData["inTutorial"]));

        JsonElement buildings = (await player.Call<JsonElement>("GetPlayerIslandItems", new { level = 1 })).GetProperty("items");
        Assert.Equal(["island_1_item_1", "island_1_item_2"], buildings.EnumerateArray()
            .Where(building => building.GetProperty("completed").GetBoolean()).Select(building => building.GetProperty("id").GetString()));
    }

    /// <summary>The game reads both, so both sides have to count the same coins.</summary>
    [Fact]
    public void ReadTheNumbersOfRaidsAlsoFromText()
    {
        ScriptedRaids raids = JsonSerializer.Deserialize<ScriptedRaids>("""
            {
              "attacks": [{ "has_sheild": "True", "success_prize": "9", "fail_prize": "5" }, { "has_sheild": false, "success_prize": 9 }],
              "steals": [{ "minimum_prize": "100", "potential_prize": "1000", "turns": [{ "id": "steal_empty", "prize": "50" }] }]
            }
            """)!;
        Assert.Equal((5, 9, 150), (raids.LootOf("Attack", 0), raids.LootOf("Attack", 1), raids.LootOf("Steal", 0)));
    }

    /// <summary>
    /// The game adds the tutorial's gems to the player's own, and shows them since then, so the end of the tutorial must not take them away.
    /// </summary>
    [Fact]
    public async Task KeepTheGemsFromItsStart()
    {
        await using RunningServer server = await RunningServer.Start(changeContent: (_, text) => text
            .Replace("\"start_vc\": {", "\"start_vc\": { \"GM\": 70,"));
        TestPlayer player = await server.LogIn();
        await server.Change(player, record => record.ReadOnlyData["inTutorial"] = "true");
        await player.Call("CompleteTutorial", new { Amount = 0 });
        Assert.Equal(120, (await player.Call<Dictionary<string, long>>("GetPlayerVirtualCurrency"))["GM"]);
    }
}
