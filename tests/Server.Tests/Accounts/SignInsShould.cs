using System.Text.Json;

namespace Kestrane.Server.Tests;

public class SignInsShould
{
    private const string PASSPHRASE = "seven grey herons";

    /// <summary>Failed passphrases are limited for each device, so that guessing doesn't lock the account's owner or other players out.</summary>
    [Fact]
    public async Task LimitWrongPassphrasesOfEachDevice()
    {
        await using RunningServer server = await RunningServer.Start();
        foreach (string device in new[] { "ada", "ben", "thief", "new" })
            await server.LogIn(device);
        await Link(server, "ada", await Join(server, "ada", "Ada"));
        await Link(server, "ben", await Join(server, "ben", "Ben"));

        int[] answers = await Task.WhenAll(Enumerable.Range(0, 40).Select(number => Enter(server, "thief", "Ada", $"{PASSPHRASE} {number}")));
        Assert.Equal((8, 32), (answers.Count(status => status == 400), answers.Count(status => status == 429)));
        Assert.Equal(429, await Enter(server, "thief", "Ada", PASSPHRASE));

        Assert.Equal(200, await Enter(server, "ada", "Ada", PASSPHRASE));
        Assert.Equal(200, await Enter(server, "new", " ADA", PASSPHRASE));
        Assert.Equal(200, await Enter(server, "ben", "Ben", PASSPHRASE));

        server.Clock.Advance(TimeSpan.FromSeconds(10));
        Assert.Equal(400, await Enter(server, "thief", "Ada", "wrong again"));
        Assert.Equal(429, await Enter(server, "thief", "Ada", "wrong again"));
    }

    /// <summary>A limit on each account stops a group of devices, each with a few tries, from going through a dictionary.</summary>
    [Fact]
    public async Task LimitWrongPassphrasesForEachAccount()
    {
        await using RunningServer server = await RunningServer.Start();
        await server.LogIn("ada");
        await Link(server, "ada", await Join(server, "ada", "Ada"));
        string[] devices = [.. Enumerable.Range(0, 4).Select(number => $"thief {number}")];
        foreach (string device in devices)
            await server.LogIn(device);

        int[] answers = await Task.WhenAll(devices.SelectMany(device => Enumerable.Repeat(device, 8)).Select(device => Enter(server, device, "Ada", "a guess")));
        Assert.Equal((20, 12), (answers.Count(status => status == 400), answers.Count(status => status == 429)));
        Assert.Equal(200, await Enter(server, "ada", "Ada", PASSPHRASE));
    }

    [Fact]
    public async Task FindAPlayerByTheAccountWithAnyToken()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer ada = await server.LogIn("ada"), old = await server.LogIn("old");
        string first = await Join(server, "ada", "Ada"), second = await SignIn(server, "old", "Ada");
        await Link(server, "ada", first);
        Assert.NotEqual(first, second);
        Assert.Equal(ada.Id, await FindPlayer(server, second));

        // Links from before there were accounts store a hash of the token itself.
        await server.Change(old, player => player.Store.Execute(
            "INSERT INTO identities VALUES ('facebook', lower(hex(?1)), ?2)", System.Security.Cryptography.SHA256.HashData("an old token"u8), player.Id));
        Assert.Equal(old.Id, await FindPlayer(server, "an old token"));

        // A new passphrase ends all other tokens: they no longer log in, and can't be linked.
        string third = await Ask(server, "passphrase", new { Token = first, Passphrase = "nine white storks" });
        Assert.Equal([ada.Id, null, null], [await FindPlayer(server, third), await FindPlayer(server, second), await FindPlayer(server, "furrowmint.invented")]);
        Assert.Equal(400, (await server.Send("POST", "/v2/account/link/facebook", "Bearer " + old.Token, $$"""{"token":"{{second}}"}""")).Status);
        Assert.Equal(400, (await Send(server, "passphrase", new { Token = second, Passphrase = "of the thief" })).Status);
        Assert.Equal(400, await Enter(server, "old", "Ada", PASSPHRASE));

        await Send(server, "end", new { Token = third });
        Assert.Null(await FindPlayer(server, third));
        Assert.Empty(server.Log.Lines);
    }

    [Theory]
    [InlineData("ada", PASSPHRASE, 409)]
    [InlineData("Al", PASSPHRASE, 400)]
    [InlineData("<b>Ben</b>", PASSPHRASE, 400)]
    [InlineData("Ben", "1234567", 400)]
    [InlineData("Ben", PASSPHRASE, 200)]
    public async Task MakeAccountsThatCanBeToldApart(string name, string passphrase, int status)
    {
        await using RunningServer server = await RunningServer.Start();
        await server.LogIn("device");
        await Join(server, "device", "Ada");
        Assert.Equal(status, (await Send(server, "join", new { Device = "device", Name = name, Passphrase = passphrase })).Status);
        Assert.Equal(400, (await Send(server, "join", new { Device = "unknown", Name = "Cleo", Passphrase = PASSPHRASE })).Status);
    }

    /// <summary>An account that was never linked to a player expires, so that its name becomes free again.</summary>
    [Fact]
    public async Task ForgetUnusedAccounts()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer ada = await server.LogIn("ada");
        await Link(server, "ada", await Join(server, "ada", "Ada"));
        await Join(server, "ada", "Unused");
        await server.Change(ada, player => player.Store.Execute("UPDATE accounts SET created = created - 100000"));

        Assert.Equal(409, (await Send(server, "join", new { Device = "ada", Name = "Ada", Passphrase = PASSPHRASE })).Status);
        await Join(server, "ada", "Unused");
    }

    private static Task<string> Join(RunningServer server, string device, string name) =>
        Ask(server, "join", new { Device = device, Name = name, Passphrase = PASSPHRASE });

    private static Task<string> SignIn(RunningServer server, string device, string name) =>
        Ask(server, "enter", new { Device = device, Name = name, Passphrase = PASSPHRASE });

    private static async Task<int> Enter(RunningServer server, string device, string name, string passphrase) =>
        (await Send(server, "enter", new { Device = device, Name = name, Passphrase = passphrase })).Status;

    private static async Task<string> Ask(RunningServer server, string call, object request)
    {
        (int status, JsonElement body) = await Send(server, call, request);
        Assert.True(status == 200, $"{call} answered {status}: {body}");
        return body.GetProperty("token").GetString()!;
    }

    private static Task<(int Status, JsonElement Body)> Send(RunningServer server, string call, object request) =>
        server.Send("POST", "/sign-in/" + call, server.KeyHeader, JsonSerializer.Serialize(request));

    private static async Task Link(RunningServer server, string device, string token)
    {
        TestPlayer player = await server.LogIn(device);
        Assert.Equal(200, (await server.Send("POST", "/v2/account/link/facebook", "Bearer " + player.Token, $$"""{"token":"{{token}}"}""")).Status);
    }

    private static async Task<string?> FindPlayer(RunningServer server, string token)
    {
        (int status, JsonElement body) = await server.Send(
            "POST", "/hosted/LoginWithFacebook", server.KeyHeader, JsonSerializer.Serialize(new { AccessToken = token }));
        return status == 200 ? body.GetProperty("PlayerId").GetString() : null;
    }
}
