/*
 * Checks the procedures with which a developer changes a player's level, currencies and items. One
 * test starts a server for players and expects the calls to be refused as if they didn't exist.
 * The others start it with isForDevelopers, then look at the player's record and bank, or at the
 * status of a refusal. Each test runs a server of its own, so no balance or level carries over,
 * but they share one list of calls, which is also read by position.
 */
using System.Net.Http.Json;
using System.Reflection;
using System.Text.Json;

namespace Kestrane.Server.Tests.DevTools;

public class DeveloperCallsShould
{
    /// <summary>Everything that a developer's call could ask for.</summary>
    private const string EVERYTHING =
        """{"level":1,"virtual_currencies":{},"mode":"On","outcome":"won","wins":1,"state":"","progress":1,"seconds":1,"completed":true}""";

    /// <summary>
    /// The order matters: SetWhatTheDeveloperAsksFor sends the first three entries, then takes the
    /// grant at index 3 and the reset from the end. A new entry belongs between those two, or the
    /// indexes there must change with it.
    /// </summary>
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
    public async Task BeRefusedOnAServerForPlayers()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        string before = await player.Call("GetPlayerVirtualCurrency");

        // Procedures are found by their attribute, so a new one whose name starts with Cheats is
        // tested without being listed above. Names that are in both lists are tried twice, the
        // second time with EVERYTHING as the request.
        string[] others =
        [
            .. typeof(DeveloperCalls).Assembly.GetTypes().SelectMany(type => type.GetMethods())
                .SelectMany(method => method.GetCustomAttributes<ProcedureAttribute>())
                .Select(procedure => procedure.Name).Where(name => name.StartsWith("Cheats", StringComparison.Ordinal)),
        ];
        // Keeps the test from passing on a search that found too little: with seven listed calls,
        // at least eight names must turn up.
        Assert.True(others.Length > calls.Length);
        foreach ((string name, object? request) in calls.Concat(others.Select(name => (name, (object?)EVERYTHING))))
            Assert.Equal((404, 5, "The procedure doesn't exist"), await player.Refused(name, request));
        Assert.Equal("The procedure doesn't exist", await OpenContainer(server));

        // A refusal must also have had no effect, so the whole bank is compared with the answer
        // from before the first call.
        Assert.Equal(before, await player.Call("GetPlayerVirtualCurrency"));
    }

    [Fact]
    public async Task SetWhatTheDeveloperAsksFor()
    {
        await using RunningServer server = await RunningServer.Start(isForDevelopers: true);
        TestPlayer player = await server.LogIn();
        // Read before the purchase, because this is the state to which the reset at the end must
        // return.
        Dictionary<string, long> first = await Bank(player);
        await player.Call("PurchaseAndBuildItem", new { ItemId = "island_1_item_1" });

        foreach ((string name, object? request) in calls[..3])
            await player.Call(name, request);

        Assert.Equal(13, await server.Look(player, record => record.Level));
        Assert.Equal((5000, 7), ((await Bank(player))["CN"], (await Bank(player))["GM"]));
        // The item was bought for island 1, so the island of level 13 must have nothing on it.
        Assert.Equal("""{"items":[]}""", await player.Call("GetPlayerIslandItems", new { level = 13 }));

        await player.Call("GrantItemsToPlayer", calls[3].Request);
        Assert.NotEqual(JsonSerializer.Serialize(first), JsonSerializer.Serialize(await Bank(player)));

        await player.Call("CheatsResetAccount", calls[^1].Request);
        Assert.Equal(1, await server.Look(player, record => record.Level));
        Assert.Equal(first, await Bank(player));
    }

    /// <summary>An event begins with a gift of its currency when the game first asks for it, which is later.</summary>
    [Fact]
    public async Task SetTheCurrencyOfAnEventThatHasNotBegunForThePlayer()
    {
        await using RunningServer server = await RunningServer.Start(isForDevelopers: true);
        server.Clock.SetUtcNow(new(2034, 9, 2, 13, 0, 0, TimeSpan.Zero));
        TestPlayer player = await server.LogIn();
        await player.Call("CheatsSetLevel", new { level = 10 });
        // The balance has to be set before Pull first asks for the event. The 50 must then survive
        // its beginning, neither replaced by the gift nor increased by it.
        await player.Call("CheatsSetBalance", new { virtual_currencies = new { JB = 50 } });
        await player.Pull(["JackInTheBox"]);
        Assert.Equal(50, (await Bank(player))["JB"]);
    }

    [Theory]
    [InlineData("CheatsSetLevel", """{"level":0}""")]
    [InlineData("CheatsSetBalance", """{"virtual_currencies":{"CN":-1}}""")]
    [InlineData("CheatsSetBalance", """{"virtual_currencies":{"??":1}}""")]
    [InlineData("GrantItemsToPlayer", """{"ItemId":"nothing","Amount":1}""")]
    [InlineData("CheatsForceExtraReward", """{"mode":"Sometimes"}""")]
    public async Task RefuseValuesThatTheGameCantShow(string name, string request)
    {
        await using RunningServer server = await RunningServer.Start(isForDevelopers: true);
        TestPlayer player = await server.LogIn();

        // The range lets a bad value be answered with 400 and an unknown thing with 404, while a
        // server error such as 500 fails the test.
        Assert.InRange((await player.Refused(name, JsonDocument.Parse(request).RootElement)).Status, 400, 404);
    }

    /// <summary>Opens a container through the hosted account's interface. Returns the server's error message, or null.</summary>
    private static async Task<string?> OpenContainer(RunningServer server)
    {
        string ticket = (await Post("LoginWithDevice", new { DeviceId = "device-1" }, "")).GetProperty("SessionTicket").GetString()!;
        JsonElement answer = await Post("OpenContainer", new { ContainerItemId = "facebook_reward_bundle", CatalogVersion = "" }, ticket);
        return answer.TryGetProperty("message", out JsonElement message) ? message.GetString() : null;

        async Task<JsonElement> Post(string call, object request, string ticket)
        {
            using var message = new HttpRequestMessage(HttpMethod.Post, $"/hosted/{call}") { Content = JsonContent.Create(request) };
            message.Headers.Add("Authorization", server.KeyHeader);
            // Adding without validation skips the check of the value's format and reports a
            // failure by returning false instead of throwing.
            message.Headers.TryAddWithoutValidation("X-Session-Ticket", ticket);
            using HttpResponseMessage response = await server.Http.SendAsync(message);
            // The status isn't checked here, so that the body of a refusal can be read for its
            // message too.
            return await response.Content.ReadFromJsonAsync<JsonElement>();
        }
    }

    private static Task<Dictionary<string, long>> Bank(TestPlayer player) => player.Call<Dictionary<string, long>>("GetPlayerVirtualCurrency");
}
