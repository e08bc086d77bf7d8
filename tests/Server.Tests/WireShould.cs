/*
 * Sends raw HTTP requests to a running server and compares the status, the JSON and the error code
 * of each answer. Most tests log a player in and then use server.Send, which returns the status
 * with the parsed answer; one opens a TCP connection itself, to leave a request unfinished. Tables
 * of calls run one after another against the same server and player. What a call did to the
 * player's record is read with server.Look, and tests that provoke failures in the server set
 * ExpectsErrors first and then check its log.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Text.Json;

namespace Kestrane.Server.Tests;

/// <summary>Talks to the server without the game's library: checks exact requests and answers, and malformed ones.</summary>
public class WireShould
{
    // Words in an error message that the game takes for an outage of the server.
    private static readonly string[] outages =
    [
        "destination host", "timeout", "server error", "failed to receive data", "internalserver", "gateway", "service unavailable",
        "bad request", "forbidden", "404 not found", "conflict", "received no data", "unable to complete ssl connection",
        "unable to read data", "unable to write data", "unknown error", "failed to connect", "retry exhausted",
    ];

    [Fact]
    public async Task AnswerEachCall()
    {
        await using RunningServer server = await RunningServer.Start();
        (int _, JsonElement login) = await server.Send("POST", "/v2/account/authenticate/device?create=true&username=N&", server.KeyHeader,
            """{"id":"D","vars":{"version":"1.0","device_id":null}}""");
        // The names are compared as a sequence, so an additional field or another order fails too.
        Assert.Equal(["created", "token", "refresh_token"], login.EnumerateObject().Select(field => field.Name));
        string token = "Bearer " + login.GetProperty("token").GetString();
        string refreshToken = login.GetProperty("refresh_token").GetString()!;

        (string Method, string Path, string Authorization, string? Body, string Answer)[] calls =
        [
            ("POST", "/v2/account/link/facebook?sync=true&import_email=true&", token, """{"token":"genuine"}""", "{}"),
            ("POST", "/v2/account/unlink/facebook", token, """{"token":"genuine"}""", "{}"),
            ("GET", "/v2/notification?limit=100&", token, null, """{"notifications":[],"cacheable_cursor":"0"}"""),
            ("DELETE", "/v2/notification?ids=1&ids=2&", token, null, "{}"),
            ("POST", "/v2/event", token, """{"external":true,"name":"E","properties":{"k":"v"}}""", "{}"),
            ("POST", "/api/event/anonymous", "", "[]", "{}"),
            ("GET", "/v2/rpc/Sample.Nothing", token, null, """{"id":"Sample.Nothing","payload":""}"""),
            ("POST", "/v2/rpc/Sample.Nothing", token, "\"\"", """{"id":"Sample.Nothing","payload":""}"""),
            ("POST", "/v2/rpc/Sample.Echo", token, "\"{\\\"text\\\":\\\"it's\\\"}\"", """{"id":"Sample.Echo","payload":"it's"}"""),
            ("POST", "/v2/session/logout", token, $$"""{"refresh_token":"{{refreshToken}}"}""", "{}"),
        ];
        // All calls share one login, so the logout has to stay last in the table.
        foreach ((string method, string path, string authorization, string? body, string expected) in calls)
        {
            (int status, JsonElement answer) = await server.Send(method, path, authorization, body);
            Assert.Equal((path, 200, expected), (path, status, answer.GetRawText()));
        }
    }

    [Fact]
    public async Task RenewALoginAsOftenAsItIsAsked()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        string refresh = $$"""{"token":"{{player.RefreshToken}}"}""";

        // Calls that start together all refresh their session with the same token, and each goes on with its own new one.
        (int Status, JsonElement Login)[] renewals = await Task.WhenAll(
            Enumerable.Range(0, 5).Select(_ => server.Send("POST", "/v2/account/session/refresh", server.KeyHeader, refresh)));
        // The token of the first login is tried as well, because a renewal must not end the
        // sessions before it. A refused renewal has no token field, so GetProperty would throw
        // here.
        foreach (string token in renewals.Select(renewal => renewal.Login.GetProperty("token").GetString()!).Append(player.Token))
            Assert.Equal(200, (await server.Send("GET", "/v2/account", "Bearer " + token)).Status);
    }

    /// <summary>The changes of the feature that fails are undone, and the rest of the login counts.</summary>
    [Fact]
    public async Task LetPlayersInWhenAFeaturesPartOfTheLoginFails()
    {
        await using RunningServer server = await RunningServer.Start();
        server.ExpectsErrors = true;
        TestPlayer player = await server.LogIn("device");
        // This balance is what makes the sample feature fail at the next login.
        await server.Change(player, record => record.Balances[SampleFeature.COINS] = SampleFeature.UNLUCKY);
        // The same device leads to the same player, and the failure must not change that.
        Assert.Equal(player.Id, (await server.LogIn("device")).Id);
        // The balance is as it was set above, so nothing that the feature did to it before it
        // failed has remained.
        Assert.Equal(SampleFeature.UNLUCKY, await server.Look(player, record => record.Balances[SampleFeature.COINS]));
        // Single demands exactly one line, so the failure is neither kept quiet nor logged twice.
        Assert.Contains(nameof(SampleFeature), Assert.Single(server.Log.Lines));
    }

    [Fact]
    public async Task LeaveMissingFieldsOutOfTheAccount()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        await server.Change(player, record => record.Metadata["Age"] = "30");

        (_, JsonElement account) = await server.Send("GET", "/v2/account", "Bearer " + player.Token);
        JsonElement user = account.GetProperty("user");
        // The metadata travels as a string that contains JSON, not as an object. Its key keeps its
        // capital letter.
        Assert.Equal("""{"Age":"30"}""", user.GetProperty("metadata").GetString());
        // TryGetProperty also finds a field whose value is null, so the field has to be absent
        // altogether.
        Assert.False(user.TryGetProperty("facebook_id", out _));
    }

    /// <summary>Otherwise thirty unauthenticated requests of seven megabytes each would block the server for all players.</summary>
    [Theory]
    [InlineData("/v2/account/authenticate/device", 401)]
    [InlineData("/v2/account/session/refresh", 401)]
    [InlineData("/v2/account/link/facebook", 401)]
    [InlineData("/v2/session/logout", 401)]
    [InlineData("/v2/rpc/GetServerTime", 401)]
    [InlineData("/v2/event", 401)]
    [InlineData("/hosted/LoginWithDevice", 400)]
    [InlineData("/hosted/GetInventory", 400)]
    [InlineData("/ostrel-self-exclusion-external-service/public/user-api/v1/status", 401)]
    public async Task RefuseCallsWithoutALoginBeforeTheirBodyIsRead(string path, int status)
    {
        await using RunningServer server = await RunningServer.Start();
        using var line = new TcpClient();
        await line.ConnectAsync(IPAddress.Loopback, server.Address.Port);
        using var reader = new StreamReader(line.GetStream());

        // The announced body is never sent.
        await line.GetStream().WriteAsync(Encoding.ASCII.GetBytes(
            $"POST {path} HTTP/1.1\r\nHost: localhost\r\nAuthorization: Bearer a.b.c\r\nContent-Length: 7000000\r\n\r\n"));
        // A server that waited for the 7,000,000 announced bytes would never answer, and WaitAsync
        // would end the test with a TimeoutException. Only the status line is read, as the rest of
        // the answer doesn't matter here.
        Assert.StartsWith($"HTTP/1.1 {status} ", await reader.ReadLineAsync().WaitAsync(RealTime.Patience));
    }

    /// <summary>On a busy machine, a login may happen to take as long as a guess. If the guesses held it up, each would.</summary>
    [Fact]
    public async Task SlowDownOnlyGuessesAtTheKey()
    {
        await using RunningServer server = await RunningServer.Start();
        await server.LogIn();
        long start = TimeProvider.System.GetTimestamp();
        // One round in which the login overtakes all guesses is enough. A round where it doesn't
        // is repeated until the patience runs out, so a single slow login doesn't fail the test.
        while (!await IsLoginFaster())
            Assert.True(TimeProvider.System.GetElapsedTime(start) < RealTime.Patience, "Each login takes as long as a guess.");

        // Starts ten guesses, logs in while they are under way, and tells whether the login was
        // answered before any of them. Each round also checks that the guesses are refused, and
        // that they take their time.
        async Task<bool> IsLoginFaster()
        {
            // Real time is measured here, because the test itself moves server.Clock on by a
            // minute after each round.
            long asked = TimeProvider.System.GetTimestamp();
            // The guesses are started but not awaited, so they are all open during the login. Each
            // has a key of its own, from "0:" to "9:".
            Task<(int Status, JsonElement)>[] guesses =
            [
                .. Enumerable.Range(0, 10).Select(guess => server.Send(
                    "POST", "/v2/account/authenticate/device", "Basic " + Convert.ToBase64String(Encoding.ASCII.GetBytes($"{guess}:")), "{}")),
            ];
            await server.LogIn();
            // This has to be read before the guesses are awaited, since all of them are completed
            // afterwards.
            bool isFaster = !guesses.Any(guess => guess.IsCompleted);
            Assert.All(await Task.WhenAll(guesses), guess => Assert.Equal(401, guess.Status));
            Assert.True(TimeProvider.System.GetElapsedTime(asked).TotalSeconds > 0.9, "Nothing slows guesses down.");

            // Only so many guesses are answered at all.
            server.Clock.Advance(TimeSpan.FromMinutes(1));
            return isFaster;
        }
    }

    [Fact]
    public async Task RefuseInvalidRequestsAndChangeNothing()
    {
        await using RunningServer server = await RunningServer.Start();
        server.ExpectsErrors = true;
        TestPlayer player = await server.LogIn("secret device");
        // Five steps are the stock for Sample.Turn: the call with six asks for one too many, and
        // the five must still be there at the end.
        await server.Change(player, record => record.Balances.Add(SampleFeature.STEPS, 5));
        Tokens tokens = server.Get<Tokens>();
        // The contents of a genuine token are the basis for the bad ones, so that each differs
        // from it in one respect only.
        Token inner = tokens.Read(player.Token, Token.ENTER);
        string own = "Bearer " + player.Token;
        // Correctly signed but expired a second ago, so only its time can be the reason for the
        // refusal.
        string expired = "Bearer " + tokens.Sign(inner with { Expires = TimeProvider.System.GetUtcNow().ToUnixTimeSeconds() - 1 });
        // The first two parts come from a token for another player, the third from the player's
        // own. Each part is genuine, but the last one doesn't belong to the others.
        string forged = $"Bearer {tokens.Sign(inner with { Player = "other" }).Split('.')[..2].Aggregate((a, b) => $"{a}.{b}")}"
            + $".{player.Token.Split('.')[2]}";
        // The signature and the time are right, but there is no such player.
        string ofNobody = "Bearer " + tokens.Sign(inner with { Player = "deleted" });
        // Two of the calls below carry vars of 4,097 bytes, counting names and values in UTF-8.
        // The first has 1 byte for "a" and 2,048 times 2 for "ü", the second a name of 4,097
        // letters and an empty value. Counted in characters, the first would have only 2,049.
        string login = "/v2/account/authenticate/device?create=true&";
        // The body of a call has to be a JSON string that itself contains JSON. The calls below
        // break this in turn: a bare object, text that is no JSON, null, a missing field, text for
        // a number, a number beyond 32 bits, and a negative one. The longest body has one byte
        // more than 262,144.
        string turn = "/v2/rpc/Sample.Turn";

        (string Method, string Path, string? Authorization, string? Body, int Status, int Code)[] calls =
        [
            ("POST", login, null, """{"id":"D"}""", 401, 16),
            ("POST", login, "Basic d3Jvbmc6", """{"id":"D"}""", 401, 16),
            ("POST", login, server.KeyHeader, "{}", 400, 3),
            ("POST", login, server.KeyHeader, """{"id":7}""", 400, 3),
            ("POST", login, server.KeyHeader, "no JSON", 400, 3),
            ("POST", login, server.KeyHeader, $$$"""{"id":"D","vars":{"a":"{{{new string('ü', 2048)}}}"}}""", 400, 3),
            ("POST", "/v2/account/session/refresh", server.KeyHeader, $$$"""{"token":"","vars":{"{{{new string('a', 4097)}}}":""}}""", 400, 3),
            ("POST", login + "username=" + player.Id, server.KeyHeader, """{"id":"another device"}""", 409, 6),
            ("POST", login.Replace("true", "false"), server.KeyHeader, """{"id":"unknown"}""", 404, 5),
            ("POST", "/v2/account/session/refresh", server.KeyHeader, $$"""{"token":"{{player.Token}}"}""", 401, 16),
            ("GET", "/v2/account", null, null, 401, 16),
            ("GET", "/v2/account", "Bearer ", null, 401, 16),
            ("GET", "/v2/account", "Bearer a.b.c", null, 401, 16),
            ("GET", "/v2/account", expired, null, 401, 16),
            ("GET", "/v2/account", forged, null, 401, 16),
            ("GET", "/v2/account", ofNobody, null, 401, 16),
            ("GET", "/v2/account", "Bearer " + player.RefreshToken, null, 401, 16),
            ("GET", "/v2/notification?limit=all", own, null, 400, 3),
            ("POST", "/v2/rpc/Nothing", own, "\"\"", 404, 5),
            ("POST", turn, own, """{"steps":1,"coins":1}""", 400, 3),
            ("POST", turn, own, "\"no JSON\"", 400, 3),
            ("POST", turn, own, "\"null\"", 400, 3),
            ("POST", turn, own, "\"{\\\"steps\\\":1}\"", 400, 3),
            ("POST", turn, own, "\"{\\\"steps\\\":\\\"1\\\",\\\"coins\\\":1}\"", 400, 3),
            ("POST", turn, own, "\"{\\\"steps\\\":1,\\\"coins\\\":99999999999}\"", 400, 3),
            ("POST", turn, own, "\"{\\\"steps\\\":1,\\\"coins\\\":-1}\"", 400, 3),
            ("POST", turn, own, "\"{\\\"steps\\\":6,\\\"coins\\\":1}\"", 400, 3),
            ("POST", turn, own, new string('x', 262_145), 413, 3),
            ("GET", "/configurations/..%2Ftoken.key", null, null, 404, 5),
            ("GET", "/configurations/none.json", null, null, 404, 5),
            ("GET", "/nowhere", null, null, 404, 5),
            ("PUT", "/v2/account", own, null, 405, 3),
            ("GET", "/ws?token=" + player.Token, null, null, 400, 3),
            ("POST", "/v2/rpc/Sample.Break", own, "\"\"", 500, 13),
        ];
        foreach ((string method, string path, string? authorization, string? body, int expectedStatus, int expectedCode) in calls)
        {
            (int status, JsonElement answer) = await server.Send(method, path, authorization, body);
            // Names the call in a failure, with at most 60 characters of its body, because one
            // body is 262,145 long. Math.Min is needed as a range beyond the end of a string
            // throws; without a body, nothing is added.
            string call = $"{method} {path} {body?[..Math.Min(body.Length, 60)]}";
            string message = answer.GetProperty("message").GetString()!;
            Assert.Equal((call, expectedStatus, expectedCode), (call, status, answer.GetProperty("code").GetInt32()));
            // The answer carries the same text in two fields, which must not drift apart.
            Assert.Equal(message, answer.GetProperty("error").GetString());
            // The answer to Sample.Break is a real failure of the server, so its message may sound
            // like one. A refusal must not.
            if (status < 500)
                Assert.DoesNotContain(outages, text => message.Contains(text, StringComparison.OrdinalIgnoreCase));
        }

        // None of the refused turns has paid coins or used up steps, not even the one that asked
        // for more steps than there were.
        Assert.Equal((0, 5), await server.Look(player, record => (record.Balances[SampleFeature.COINS], record.Balances[SampleFeature.STEPS])));
        // Only Sample.Break may leave a line; the refused requests before it leave none.
        Assert.Contains("broken on purpose", Assert.Single(server.Log.Lines));
        // The requests above carried the token, the key and the device's name, and none of these
        // may get into the log.
        Assert.DoesNotContain(server.Log.Lines, line => line.Contains(player.Token) || line.Contains(server.Key) || line.Contains("secret device"));
    }

    [Fact]
    public async Task ServeTheSettingsThatTheGameReadsBeforeItsLogin()
    {
        // No player logs in here, and no request below carries an authorization.
        await using RunningServer server = await RunningServer.Start();

        using HttpResponseMessage probe = await server.Http.GetAsync("/generate_204");
        Assert.Equal(HttpStatusCode.NoContent, probe.StatusCode);
        (_, JsonElement maintenance) = await server.Send("GET", "/configurations/maintenance_data.json", null);
        Assert.False(maintenance.GetProperty("is_game_down").GetBoolean());
        (_, JsonElement boot) = await server.Send("GET", "/configurations/boot_config.json", null);
        // Only the presence of the field is checked, so its value can change with the content.
        Assert.True(boot.TryGetProperty("age_range", out _));
    }
}
