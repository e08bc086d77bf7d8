/*
 * Tests the loyalty program from the web login to the reward collected in the game. Begin creates
 * a handoff, the game confirms it with LoginToLoyalty, and Enter turns it into a session; Join
 * does these three steps in order. The session's accessToken then opens the status and the shop,
 * while its authToken serves to renew the login. A bought reward waits as a token in
 * GetLoyaltyRewards until GrantDeeplinkReward collects it. Since the program is off by default,
 * tests that need it start the server through StartWithProgram.
 */
using System.Net;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace Kestrane.Server.Tests;

public class LoyaltyShould
{
    private const string LOGIN = "/public/loyalty", STUDIO = "/studio/tallowbeak", PAGE = "/widget/tallowbeak/member";

    /// <summary>Goes from the handoff to the status, and loses every answer once.</summary>
    [Fact]
    public async Task LetAPlayerInByAHandoffThatTheGameConfirms()
    {
        await using RunningServer server = await StartWithProgram();
        TestPlayer ada = await server.LogIn(), eve = await server.LogIn();
        string handoff = await Begin(server);

        // Before the game has confirmed the handoff, it opens no session.
        Assert.Equal(403, (await Enter(server, handoff)).Status);
        for (int i = 0; i < 2; i++)
            Assert.Equal("""{"status":1}""", await ada.Call("LoginToLoyalty", new { authHandoffId = handoff }));

        // Another player can't confirm the handoff, and an invented one is refused.
        Assert.Equal("""{"status":0}""", await eve.Call("LoginToLoyalty", new { authHandoffId = handoff }));
        Assert.Equal("""{"status":0}""", await eve.Call("LoginToLoyalty", new { authHandoffId = "made up" }));

        // The first answer is thrown away as if it were lost on the way. The same handoff must
        // still open a session the second time.
        await Enter(server, handoff);
        (int status, JsonElement session) = await Enter(server, handoff);
        Assert.Equal(200, status);

        JsonElement standing = (await AskStatus(server, session, ada.Id)).Body;
        // A new member starts in tier 1 with 200 credits and 500 points. With 300 credits missing,
        // tier 2 begins at 500.
        Assert.Equal((1, 200, 500, 2, 300), (
            Number(standing, "currentTierLevel"), Number(standing, "statusCredits"), Number(standing, "redeemPoints"),
            Number(standing, "nextTierLevel"), Number(standing, "statusCreditsToNextTier")));
        // A valid session isn't enough: it must belong to the player whose id is in the path.
        Assert.Equal(403, (await AskStatus(server, session, eve.Id)).Status);
    }

    [Fact]
    public async Task RenewALoginThatHasRunOut()
    {
        await using RunningServer server = await StartWithProgram();
        TestPlayer ada = await server.LogIn();
        JsonElement session = await Join(server, ada);

        server.Clock.Advance(TimeSpan.FromHours(2));
        Assert.Equal(401, (await AskStatus(server, session, ada.Id)).Status);
        // The default element stands for a browser without a login; Cookie then sends a cookie
        // that holds no token.
        Assert.Equal(401, (await AskStatus(server, default, ada.Id)).Status);

        // The first answer is lost, so the old token must work again. An access token can't replace a refresh token.
        Assert.Equal(200, (await Renew(server, Text(session, "authToken"))).Status);
        JsonElement renewed = (await Renew(server, Text(session, "authToken"))).Body;
        Assert.Equal(200, (await AskStatus(server, renewed, ada.Id)).Status);
        // The game's own session token is refused in the same way as the access token, so neither
        // can prolong a login.
        Assert.Equal(401, (await Renew(server, Text(renewed, "accessToken"))).Status);
        Assert.Equal(401, (await Renew(server, ada.Token)).Status);
    }

    /// <summary>Ten purchases at once, each of them repeated: the points are enough for two.</summary>
    [Fact]
    public async Task TakePointsOnceForEachRewardAndNeverMoreThanThereAre()
    {
        await using RunningServer server = await StartWithProgram();
        TestPlayer ada = await server.LogIn();
        JsonElement session = await Join(server, ada);

        // Integer division gives presses 0 and 1 the key "press 0", 2 and 3 "press 1", and so on:
        // ten keys, each used twice. The query is lazy and sends its requests when WhenAll
        // enumerates it, so enumerating it a second time would buy again.
        var presses = from press in Enumerable.Range(0, 20) select Redeem(server, session, "gems", $"press {press / 2}");
        int[] answers = [.. (await Task.WhenAll(presses)).Select(answer => answer.Status)];
        // Two purchases succeed and both requests of each get the same status, which makes 4. The
        // other eight keys are refused twice, which makes 16. As two purchases use up the 500
        // points exactly, one costs 250.
        Assert.Equal(4, answers.Count(status => status == 200));
        Assert.Equal(16, answers.Count(status => status == 400));
        Assert.Equal(0, Number((await AskStatus(server, session, ada.Id)).Body, "redeemPoints"));
        Assert.Equal(2, (await ada.Call<string[]>("GetLoyaltyRewards")).Length);
        Assert.Equal(404, (await Redeem(server, session, "an island", "press")).Status);
    }

    [Fact]
    public async Task KeepARewardForItsPlayerUntilItIsCollected()
    {
        await using RunningServer server = await StartWithProgram();
        TestPlayer ada = await server.LogIn(), eve = await server.LogIn();
        // Read before the purchase, so that the later comparison shows just what the reward has
        // added.
        long before = await server.Look(ada, record => record.Balances["ST"]);
        await Redeem(server, await Join(server, ada), "energy", "a press");
        // The bought reward has to survive a restart, so it can't be kept in memory alone.
        await server.Restart();

        string token = Assert.Single(await ada.Call<string[]>("GetLoyaltyRewards"));
        // Knowing the token isn't enough: for another player the answer is empty and the reward
        // stays where it is.
        Assert.Equal("", await eve.Call("GrantDeeplinkReward", new { token, destination = "reward" }));
        // Collected twice, as after a lost answer. The balance may rise by 50 once, not by 100.
        for (int i = 0; i < 2; i++)
            await ada.Call("GrantDeeplinkReward", new { token, destination = "reward" });
        Assert.Equal(before + 50, await server.Look(ada, record => record.Balances["ST"]));
        Assert.Empty(await ada.Call<string[]>("GetLoyaltyRewards"));
    }

    /// <summary>The content has dropped the reward since, so it is neither in the shop nor in the catalog.</summary>
    [Fact]
    public async Task BringABoughtRewardThatTheContentHasDropped()
    {
        await using RunningServer server = await StartWithProgram();
        TestPlayer ada = await server.LogIn();
        long before = await server.Look(ada, record => record.Balances["ST"]);
        JsonElement session = await Join(server, ada);
        JsonElement answer = (await Redeem(server, session, "energy", "a press")).Body;
        // The files are changed while the server is down, so it reads the reduced content when it
        // starts again.
        await server.RestartAfter(() =>
        {
            string folder = Path.Combine(server.Folder, "content", "loyalty"), file = Path.Combine(folder, "loyalty.json");
            // Singleline lets the dot match line breaks, as the list spans several lines. The
            // pattern is greedy and reaches to the last closing bracket in the file, so an array
            // placed after the rewards would be swallowed too.
            File.WriteAllText(file, Regex.Replace(File.ReadAllText(file), "\"rewards\": \\[.*\\]", "\"rewards\": []", RegexOptions.Singleline));
            File.WriteAllText(Path.Combine(folder, "catalog.json"), """{ "items": [] }""");
        });

        // Shows that the replacement has worked. If the pattern matched nothing, the rewards would
        // still be there and the checks below would prove little.
        Assert.Empty(server.Get<LoyaltyRewards>().All);
        // The old key must bring back the stored answer, character for character, although the
        // reward is gone. A new key is a new purchase and finds nothing to buy.
        Assert.Equal(answer.GetRawText(), (await Redeem(server, session, "energy", "a press")).Body.GetRawText());
        Assert.Equal(404, (await Redeem(server, session, "energy", "another press")).Status);
        await ada.Call("GrantDeeplinkReward", new { token = Assert.Single(await ada.Call<string[]>("GetLoyaltyRewards")), destination = "reward" });
        Assert.Equal(before + 50, await server.Look(ada, record => record.Balances["ST"]));
    }

    /// <summary>After a reset of the account the player has the initial points again, and none of the rewards bought before.</summary>
    [Fact]
    public async Task WelcomeAPlayerWhoStartsAnew()
    {
        await using RunningServer server = await StartWithProgram(isForDevelopers: true);
        TestPlayer ada = await server.LogIn();
        await Redeem(server, await Join(server, ada), "pack", "a press");
        await ada.Call("GrantDeeplinkReward", new { token = (await ada.Call<string[]>("GetLoyaltyRewards")).Single(), destination = "reward" });

        await ada.Call("CheatsResetAccount", new { playfab_session_token = "", device_type = "" });
        // Joins again to get a session for the account as it is after the reset. The 500 points
        // are those of a new member.
        Assert.Equal(500, Number((await AskStatus(server, await Join(server, ada), ada.Id)).Body, "redeemPoints"));
        Assert.Empty(await ada.Call<string[]>("GetLoyaltyRewards"));
    }

    [Theory]
    [InlineData(0, 1, 300)]
    [InlineData(300, 2, 1500)]
    [InlineData(int.MaxValue, 5, 0)]
    public async Task RaiseMembersThroughTheTiers(int points, int tier, int toNext)
    {
        await using RunningServer server = await StartWithProgram();
        TestPlayer ada = await server.LogIn();
        JsonElement session = await Join(server, ada);
        // Adds the same number of credits and points to what a new member has. With 300 the
        // credits become 200 + 300 = 500, just enough for tier 2, and 1,500 are missing to tier 3.
        // The sum of 200 and int.MaxValue doesn't fit in an int, yet the member must land in the
        // top tier with nothing left to reach.
        await server.Change(ada, player => server.Get<Members>().Give(player, new(points, points)));

        JsonElement status = (await AskStatus(server, session, ada.Id)).Body;
        Assert.Equal((tier, toNext), (Number(status, "currentTierLevel"), Number(status, "statusCreditsToNextTier")));
        (_, JsonElement news) = await Ask(server, "GET", $"{STUDIO}/public/notifications-api/v1/notifications/unread", Cookie(session));
        // Someone who stays in tier 1 must get no such news.
        Assert.Equal(tier > 1, news.GetProperty("notifications").EnumerateArray().Any(each => Text(each, "type") == "TIER_UP"));

        // Opening the status page marks the news as read.
        await Ask(server, "GET", $"{PAGE}/status", ("Authorization", $"Bearer {Text(session, "accessToken")}"));
        (_, JsonElement count) = await Ask(server, "GET", $"{STUDIO}/public/notifications-api/v1/notifications/unread-count", Cookie(session));
        Assert.Equal(0, Number(count, "unreadCount"));
    }

    [Theory]
    [InlineData("POST", $"{LOGIN}/auth-api/v1/handoffs")]
    [InlineData("POST", $"{LOGIN}/auth/refresh-tokens")]
    [InlineData("GET", $"{STUDIO}/public/notifications-api/v1/notifications/unread")]
    [InlineData("GET", "/widget/tallowbeak")]
    [InlineData("GET", $"{PAGE}/status")]
    public async Task HaveNoPageWhereTheProgramIsOff(string method, string path)
    {
        // Starts without StartWithProgram, so the setting keeps its default. Pages and interfaces
        // must then answer as if they didn't exist, even to a request without a login.
        await using RunningServer server = await RunningServer.Start();
        Assert.Equal(404, (await server.Send(method, path, null)).Status);
    }

    [Fact]
    public async Task ServeItsPageAndNoOtherFiles()
    {
        await using RunningServer server = await StartWithProgram();
        using HttpResponseMessage page = await server.Http.GetAsync("/widget/tallowbeak");
        Assert.Equal("text/html", page.Content.Headers.ContentType!.MediaType);
        Assert.Contains("default-src 'self'", page.Headers.GetValues("Content-Security-Policy").Single());
        // The slashes are encoded because the client would resolve a plain "../" itself before
        // sending, and the server would never see it.
        foreach (string name in (string[])["..%2Floyalty.json", "%2E%2E%2Floyalty.json", "nothing.js"])
            Assert.Equal(HttpStatusCode.NotFound, (await server.Http.GetAsync($"/widget/tallowbeak/{name}")).StatusCode);
    }

    /// <summary>A handoff gives access to the player's account, so it must not appear in the log.</summary>
    [Fact]
    public async Task KeepHandoffsOutOfTheLog()
    {
        await using RunningServer server = await StartWithProgram();
        server.ExpectsErrors = true;
        TestPlayer ada = await server.LogIn();
        string handoff = await Begin(server);
        // With its table renamed, the query for the handoff fails inside the server, which is the
        // case in which details of a request could slip into an error message.
        await server.Change(ada, player => player.Store.Execute("ALTER TABLE loyalty_handoffs RENAME TO lost"));

        Assert.Equal(500, (await Enter(server, handoff)).Status);
        // Single also demands that the failure is logged, and in one line; an empty log would
        // otherwise pass.
        Assert.DoesNotContain(handoff, Assert.Single(server.Log.Lines));
    }

    /// <summary>A thief may have copied the page's token or its address. The player changes the passphrase on a device with another island.</summary>
    [Fact]
    public async Task EndWithANewPassphrase()
    {
        await using RunningServer server = await StartWithProgram();
        TestPlayer ada = await server.LogIn("ada");
        // Joins with the same device name as the login above and then links the account to the
        // player, so that a change of the passphrase concerns this player's sessions.
        string account = Text(await SignIn("join", new { Device = "ada", Name = "Ada", Passphrase = "seven grey herons" }), "token");
        await server.Send("POST", "/v2/account/link/facebook", "Bearer " + ada.Token, $$"""{"token":"{{account}}"}""");
        string handoff = await Begin(server);
        await ada.Call("LoginToLoyalty", new { authHandoffId = handoff });
        JsonElement session = (await Enter(server, handoff)).Body;
        // Proves that the token works up to this point, so the refusal below can be put down to
        // the new passphrase.
        Assert.Equal(200, (await Renew(server, Text(session, "authToken"))).Status);

        await SignIn("passphrase", new { Token = account, Passphrase = "nine white storks" });
        // Both ways back in have to close: the refresh token, and the handoff that has opened a
        // session before.
        Assert.Equal(401, (await Renew(server, Text(session, "authToken"))).Status);
        Assert.Equal(403, (await Enter(server, handoff)).Status);

        async Task<JsonElement> SignIn(string call, object request) =>
            (await server.Send("POST", "/sign-in/" + call, server.KeyHeader, JsonSerializer.Serialize(request))).Body;
    }

    /// <summary>
    /// Switches the program on by replacing text in the content while the server starts. The
    /// replacement is literal: if the setting were written with other spacing, nothing would change
    /// and the program would stay off without an error here.
    /// </summary>
    private static Task<RunningServer> StartWithProgram(bool isForDevelopers = false) =>
        RunningServer.Start(isForDevelopers, (_, text) => text.Replace("\"loyalty_points_enabled\": false", "\"loyalty_points_enabled\": true"));

    /// <summary>
    /// Needs no login and names no player; the handoff belongs to nobody until a game confirms it.
    /// </summary>
    private static async Task<string> Begin(RunningServer server) => Text(
        (await server.Send(
            "POST", $"{LOGIN}/auth-api/v1/handoffs", null, """{"studioCode":"tallowbeak","handoffType":"LOGIN"}""")).Body, "authHandoffId");

    private static Task<(int Status, JsonElement Body)> Enter(RunningServer server, string handoff) =>
        server.Send("POST", $"{LOGIN}/auth-api/v1/handoffs/{handoff}/establish-session", null);

    /// <summary>
    /// The order matters: entering before the confirmation is refused with 403, and the body would
    /// hold no session.
    /// </summary>
    private static async Task<JsonElement> Join(RunningServer server, TestPlayer player)
    {
        string handoff = await Begin(server);
        await player.Call("LoginToLoyalty", new { authHandoffId = handoff });
        return (await Enter(server, handoff)).Body;
    }

    /// <summary>
    /// Sends whatever token it is given under the name authToken, so tests can also try tokens of
    /// the wrong kind.
    /// </summary>
    private static Task<(int Status, JsonElement Body)> Renew(RunningServer server, string token) =>
        Ask(server, "POST", $"{LOGIN}/auth/refresh-tokens", ("Cookie", $"authToken={token}"));

    /// <summary>
    /// The player id is passed apart from the session, so a test can ask for somebody else's
    /// status.
    /// </summary>
    private static Task<(int Status, JsonElement Body)> AskStatus(RunningServer server, JsonElement session, string player) =>
        Ask(server, "GET", $"{STUDIO}/loyalty-program/public/user-api/v1/users/{player}", Cookie(session));

    /// <summary>
    /// The key marks a purchase: a request with the same key is a repetition, one with another key
    /// buys again.
    /// </summary>
    private static Task<(int Status, JsonElement Body)> Redeem(RunningServer server, JsonElement session, string reward, string key) => Ask(
        server, "POST", $"{PAGE}/rewards/{reward}", ("Authorization", $"Bearer {Text(session, "accessToken")}"), ("Idempotency-Key", key));

    /// <summary>
    /// A default JsonElement has the kind Undefined, and reading a property from it would throw, so
    /// this case is handled first.
    /// </summary>
    private static (string, string) Cookie(JsonElement session) =>
        ("Cookie", session.ValueKind == JsonValueKind.Undefined ? "none=none" : $"accessToken={Text(session, "accessToken")}");

    private static Task<(int Status, JsonElement Body)> Ask(RunningServer server, string method, string path, params (string, string)[] headers) =>
        server.Send(method, path, null, null, headers);

    /// <summary>
    /// GetProperty throws if the field is missing, so an answer of another shape ends the test
    /// here.
    /// </summary>
    private static string Text(JsonElement record, string field) => record.GetProperty(field).GetString()!;

    private static int Number(JsonElement record, string field) => record.GetProperty(field).GetInt32();
}
