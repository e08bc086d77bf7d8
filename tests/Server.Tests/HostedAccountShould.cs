/*
 * Tests the hosted account's interface, which the game uses beside the game server's own. Requests
 * go through Call, which posts JSON to a path under /hosted/, checks the status and returns the
 * body. A login there yields a session ticket, which later calls send in a header. Several tests
 * mix these calls with logins to the game server, to show that both sides work on the same player
 * but don't accept each other's sessions.
 */
using System.Net.Http.Json;
using System.Text.Json;

namespace Kestrane.Server.Tests;

public class HostedAccountShould
{
    [Fact]
    public async Task BeTheSamePlayerAsTheGameServers()
    {
        await using RunningServer server = await RunningServer.Start();
        JsonElement login = await Call(server, "LoginWithDevice", new { DeviceId = "device-1" });
        TestPlayer player = await server.LogIn("device-1");
        await server.Change(player, record => record.Balances.Add(SampleFeature.COINS, 7));

        // A first login counts as new only if the server has a tutorial; the second login below
        // must report false either way.
        Assert.Equal(server.HasTutorial, login.GetProperty("NewlyCreated").GetBoolean());
        Assert.Equal(player.Id, login.GetProperty("PlayerId").GetString());
        JsonElement again = await Call(server, "LoginWithDevice", new { DeviceId = "device-1" });
        Assert.False(again.GetProperty("NewlyCreated").GetBoolean());
        Assert.Equal(7, again.GetProperty("VirtualCurrency").GetProperty(SampleFeature.COINS).GetInt32());
    }

    [Fact]
    public async Task CountDaysInARow()
    {
        await using RunningServer server = await RunningServer.Start();
        string ticket = (await Call(server, "LoginWithDevice", new { DeviceId = "device-1" })).GetProperty("SessionTicket").GetString()!;
        // The day repeated at the start adds a session but no day. Days 0, 1 and 2 form a row that
        // day 100 breaks, so day 101 makes it two. Days 100 and 101 are also the only ones within
        // the last 90, hence 6, 2 and 2. The hosted login above adds no session.
        foreach (int daysLater in (int[])[0, 0, 1, 2, 100, 101])
        {
            // Counts from the system's time, not from the server's clock, which earlier rounds
            // have already moved; otherwise the offsets would add up.
            server.Clock.SetUtcNow(TimeProvider.System.GetUtcNow().AddDays(daysLater));
            await server.LogIn("device-1");
        }

        string[] names = ["Sessions", "consecutive_login_days", "login_distinct_days_90"];
        JsonElement statistics = await Call(server, "GetStatistics", new { Names = names }, ticket);
        Assert.Equal([6, 2, 2], names.Select(name =>
            statistics.EnumerateArray().Single(entry => entry.GetProperty("Name").GetString() == name).GetProperty("Value").GetInt32()));
    }

    [Fact]
    public async Task SendSettingsBeforeTheLogin()
    {
        await using RunningServer server = await RunningServer.Start();

        // Neither an unknown key nor a null makes the call fail: both are left out, and only the
        // known setting comes back. No ticket is sent, as there is no session yet.
        JsonElement settings = await Call(server, "GetTitleData", new { Keys = new[] { "disable_facebook", "no such key", null } });
        Assert.Equal("disable_facebook", Assert.Single(settings.EnumerateObject()).Name);
    }

    [Fact]
    public async Task MakeNoPlayersWithoutTheKey()
    {
        await using RunningServer server = await RunningServer.Start();
        JsonElement refused = await Call(server, "LoginWithDevice", new { DeviceId = "device-1" }, status: 400, key: "Basic d3Jvbmc6");

        Assert.Equal(16, refused.GetProperty("number").GetInt32());
        // The refusal has to come before the player is stored, so the table must still be empty.
        Assert.Equal(0, await server.Get<Database>().Run(store => store.Value<long>("SELECT count(*) FROM players")));
    }

    [Fact]
    public async Task RefuseWithAnErrorCode()
    {
        await using RunningServer server = await RunningServer.Start();

        JsonElement unknown = await Call(server, "LoginWithApple", new { IdentityToken = "nobody's" }, status: 400);
        Assert.Equal("User not found", unknown.GetProperty("message").GetString());
        Assert.NotEqual(0, unknown.GetProperty("number").GetInt32());

        // A session of the game server isn't valid for the hosted account.
        TestPlayer player = await server.LogIn();
        await Call(server, "GetInventory", new { }, player.Token, status: 400);
    }

    /// <summary>
    /// Without a key the server's right one is sent, and without a ticket the header is left out.
    /// The status is compared before the body is read, so a test that expects a refusal must pass
    /// its status, and then gets the error as JSON.
    /// </summary>
    private static async Task<JsonElement> Call(
        RunningServer server, string call, object request, string? ticket = null, int status = 200, string? key = null)
    {
        using var message = new HttpRequestMessage(HttpMethod.Post, "/hosted/" + call) { Content = JsonContent.Create(request) };
        message.Headers.Add("Authorization", key ?? server.KeyHeader);
        if (ticket != null)
            message.Headers.Add("X-Session-Ticket", ticket);
        using HttpResponseMessage response = await server.Http.SendAsync(message);
        Assert.Equal(status, (int)response.StatusCode);
        return await response.Content.ReadFromJsonAsync<JsonElement>();
    }
}
