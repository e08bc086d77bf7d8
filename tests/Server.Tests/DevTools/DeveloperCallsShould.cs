using System.Text.Json;

namespace Kestrane.Server.Tests.DevTools;

public class DeveloperCallsShould
{
    private static readonly (string Name, object? Request)[] calls =
    [
        ("CheatsSetLevel", new { level = 13 }),
        ("CheatsSetBalance", new { virtual_currencies = new { CN = 5000, GM = 7 } }),
        ("CheatsForceExtraReward", new { mode = "On" }),
        ("GrantItemsToPlayer", new { ItemId = "facebook_reward_bundle", Amount = 2, PlayFabId = "somebody else" }),
        ("GetRandomSocial", new { CatalogVersion = "" }),
        ("CheatsSkipPellin", null),
        ("CheatsResetAccount", new { playfab_session_token = "", device_type = "" }),
    ];

    [Fact]
    public async Task BeUnknownWherePeoplePlay()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        string before = await player.Call("GetPlayerVirtualCurrency");

        foreach ((string name, object? request) in calls)
            Assert.Equal((404, 5, "The procedure doesn't exist"), await player.Refused(name, request));

        Assert.Equal(before, await player.Call("GetPlayerVirtualCurrency"));
    }

    [Fact]
    public async Task LeadWhereADeveloperWants()
    {
        await using RunningServer server = await RunningServer.Start(isForDevelopers: true);
        TestPlayer player = await server.LogIn();
        Dictionary<string, long> first = await Bank(player);
        await player.Call("PurchaseAndBuildItem", new { ItemId = "island_1_item_1" });

        foreach ((string name, object? request) in calls[..3])
            await player.Call(name, request);

        Assert.Equal(13, await server.Look(player, record => record.Level));
        Assert.Equal((5000, 7), ((await Bank(player))["CN"], (await Bank(player))["GM"]));
        Assert.Equal("""{"items":[]}""", await player.Call("GetPlayerIslandItems", new { level = 13 }));

        await player.Call("GrantItemsToPlayer", calls[3].Request);
        Assert.NotEqual(JsonSerializer.Serialize(first), JsonSerializer.Serialize(await Bank(player)));

        await player.Call("CheatsResetAccount", calls[^1].Request);
        Assert.Equal(1, await server.Look(player, record => record.Level));
        Assert.Equal(first, await Bank(player));
    }

    [Theory]
    [InlineData("CheatsSetLevel", """{"level":0}""")]
    [InlineData("CheatsSetBalance", """{"virtual_currencies":{"CN":-1}}""")]
    [InlineData("CheatsSetBalance", """{"virtual_currencies":{"??":1}}""")]
    [InlineData("GrantItemsToPlayer", """{"ItemId":"nothing","Amount":1}""")]
    [InlineData("CheatsForceExtraReward", """{"mode":"Sometimes"}""")]
    public async Task RefuseWhatNoGameCouldShow(string name, string request)
    {
        await using RunningServer server = await RunningServer.Start(isForDevelopers: true);
        TestPlayer player = await server.LogIn();

        Assert.InRange((await player.Refused(name, JsonDocument.Parse(request).RootElement)).Status, 400, 404);
    }

    private static Task<Dictionary<string, long>> Bank(TestPlayer player) => player.Call<Dictionary<string, long>>("GetPlayerVirtualCurrency");
}
