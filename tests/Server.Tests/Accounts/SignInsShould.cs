using System.IO.Compression;
using System.Text.Json;

namespace Kestrane.Server.Tests;

public class SignInsShould
{
    private const string PASSPHRASE = "seven grey herons", ADDRESS = "X-Real-IP";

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

        // Devices that the server doesn't know are made up easily, so they have one limit together.
        answers = await Task.WhenAll(Enumerable.Range(0, 40).Select(number => Enter(server, $"made up {number}", "Ada", "a guess")));
        Assert.Equal((8, 32), (answers.Count(status => status == 400), answers.Count(status => status == 429)));

        Assert.Equal(200, await Enter(server, "ada", "Ada", PASSPHRASE));
        Assert.Equal(200, await Enter(server, "new", " ADA", PASSPHRASE));
        Assert.Equal(200, await Enter(server, "signed out", "Ben", PASSPHRASE));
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

        int[] answers = await Task.WhenAll(devices.SelectMany(device => Enumerable.Repeat(device, 8))
            .Select(device => Enter(server, device, "Ada", "a guess")));
        Assert.Equal((20, 12), (answers.Count(status => status == 400), answers.Count(status => status == 429)));
        Assert.Equal(200, await Enter(server, "ada", "Ada", PASSPHRASE));
    }

    /// <summary>Somebody begins many islands at one address, and guesses with each of them, so that Ada can't sign in on a new device.</summary>
    [Fact]
    public async Task LetPlayersSignInWhileSomebodyGuessesWithManyIslands()
    {
        await using RunningServer server = await RunningServer.Start(addressHeader: ADDRESS);
        await server.LogIn("ada");
        await Link(server, "ada", await Join(server, "ada", "Ada"));
        string[] devices = [.. Enumerable.Range(0, 40).Select(number => $"thief {number}")];
        foreach (string device in devices)
            await server.LogIn(device);

        int[] answers = await Task.WhenAll(devices.Select(device => Enter(server, device, "Ada", "a guess", "198.51.100.1")));
        Assert.Equal((8, 32), (answers.Count(status => status == 400), answers.Count(status => status == 429)));
        Assert.Equal(200, await Enter(server, "new", "Ada", PASSPHRASE, "198.51.100.2"));
    }

    /// <summary>Each sign-in costs the server work and a stored token, also with the right passphrase.</summary>
    [Fact]
    public async Task LimitSignInsOfNewDevicesToOneAccount()
    {
        await using RunningServer server = await RunningServer.Start();
        await server.LogIn("ada");
        await Link(server, "ada", await Join(server, "ada", "Ada"));

        var answers = new List<int>();
        for (int number = 0; number < 20; number++)
            answers.Add(await Enter(server, $"made up {number}", "Ada", PASSPHRASE));
        Assert.Equal([.. Enumerable.Repeat(200, 16), .. Enumerable.Repeat(429, 4)], answers);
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
            "INSERT INTO identities VALUES ('facebook', lower(hex(?1)), ?2)",
            System.Security.Cryptography.SHA256.HashData("genuine old token"u8), player.Id));
        Assert.Equal(old.Id, await FindPlayer(server, "genuine old token"));

        // A new passphrase ends all other tokens: they no longer log in, and can't be linked.
        string third = await Ask(server, "passphrase", new { Token = first, Passphrase = "nine white storks" });
        Assert.Equal(
            [ada.Id, null, null],
            [await FindPlayer(server, third), await FindPlayer(server, second), await FindPlayer(server, "furrowmint.invented")]);
        Assert.Equal(400, (await server.Send("POST", "/v2/account/link/facebook", "Bearer " + old.Token, $$"""{"token":"{{second}}"}""")).Status);
        Assert.Equal(400, (await Send(server, "passphrase", new { Token = second, Passphrase = "of the thief" })).Status);
        Assert.Equal(400, await Enter(server, "old", "Ada", PASSPHRASE));

        await Send(server, "end", new { Token = third });
        Assert.Null(await FindPlayer(server, third));
        Assert.Empty(server.Log.Lines);
    }

    /// <summary>
    /// Two people share a computer. After the first one has signed out, the second one begins an island, and the first one finds theirs.
    /// </summary>
    [Fact]
    public async Task PartADeviceFromTheIslandOfAnAccount()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer ada = await server.LogIn("shared");
        await ada.Call("LeaveDevice", new { Device = "shared" });
        Assert.Equal(ada.Id, (await server.LogIn("shared")).Id);

        string adasToken = await Join(server, "shared", "Ada");
        await Link(server, "shared", adasToken);
        Assert.Equal("Ada", await ada.Call("GetAccountName"));

        // Until then, nobody else gets the island: neither by a new account nor by one from another device.
        await server.LogIn("elsewhere");
        string bensToken = await Join(server, "elsewhere", "Ben");
        (int status, JsonElement body) = await Send(server, "join", new { Device = "shared", Name = "Cleo", Passphrase = PASSPHRASE });
        Assert.Equal(400, status);
        Assert.Contains("belongs to Ada", body.GetProperty("message").GetString());
        Assert.Equal(400, await Enter(server, "shared", "Ben", PASSPHRASE));
        Assert.Equal(400, (await server.Send("POST", "/v2/account/link/facebook", "Bearer " + ada.Token, $$"""{"token":"{{bensToken}}"}""")).Status);

        await ada.Call("LeaveDevice", new { Device = "shared" });
        TestPlayer ben = await server.LogIn("shared");
        Assert.NotEqual(ada.Id, ben.Id);
        await Link(server, "shared", await SignIn(server, "shared", "Ben"));
        Assert.Equal((ada.Id, ben.Id), (await FindPlayer(server, adasToken), await FindPlayer(server, bensToken)));
    }

    /// <summary>
    /// "accounts.zip" holds the data of three players as an earlier version has written them: Ada with an account on two devices, Cleo, who had
    /// signed out, and a guest. It never changes.
    /// </summary>
    [Theory]
    [InlineData("123d25a830c191e22e0ea1e0c193948f", "Ada")]
    [InlineData("6cb411610d7d93c4121743646de3b010", "Cleo")]
    [InlineData("95835c65ee097c9ee39a789a090a0b49", null)]
    public async Task LeadPlayersOfEarlierVersionsToTheirIslands(string device, string? account)
    {
        await using RunningServer server = await RunningServer.Start();
        Assert.Null(await server.RestartAfter(() =>
        {
            foreach (string file in Directory.GetFiles(server.Folder, "furrowmint.*"))
                File.Delete(file);
            ZipFile.ExtractToDirectory(Path.Combine(AppContext.BaseDirectory, "Accounts", "accounts.zip"), server.Folder);
        }));

        TestPlayer player = await server.LogIn(device);
        Assert.Equal(account != null, await server.Look(player, record => record.DisplayName == account));
        Assert.True(await server.Look(player, record => record.Statistics["Sessions"]) > 1);
        if (account != null)
            Assert.Equal(player.Id, await FindPlayer(server, await SignIn(server, device, account)));
    }

    /// <summary>A thief has copied the device's id and a session's token, and has tried to link an invented account.</summary>
    [Fact]
    public async Task EndAllOtherLoginsWithANewPassphrase()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer ada = await server.LogIn("home"), thief = await server.LogIn("home");
        await Link(server, "home", await Join(server, "home", "Ada"));
        string ticket = await GetTicket("home"), stolen = await GetTicket("home");
        Assert.Equal(400, (await Hosted("LinkApple", stolen, new { IdentityToken = "invented" })).Status);
        using RawSocket line = await RawSocket.Connect(server, thief);

        string away = await SignIn(server, "home", "Ada");
        await Ask(server, "passphrase",
            new { Token = away, Passphrase = "nine white storks", Device = "new home", Sessions = new[] { ada.Token, ticket } });
        Assert.Equal((200, 401), ((await ada.TryCall("GetFriends")).Status, (await thief.TryCall("GetFriends")).Status));
        Assert.Equal((200, 400), ((await Hosted("GetInventory", ticket, new { })).Status, (await Hosted("GetInventory", stolen, new { })).Status));
        Assert.Equal((200, 401), (await Renew(ada), await Renew(thief)));
        await RealTime.Until(() => server.Get<Connections>().Of(ada.Id).Length == 0);
        Assert.NotEqual(ada.Id, (await server.LogIn("home")).Id);

        async Task<int> Renew(TestPlayer player) =>
            (await server.Send("POST", "/v2/account/session/refresh", server.KeyHeader, $$"""{"token":"{{player.RefreshToken}}"}""")).Status;

        async Task<string> GetTicket(string device) =>
            (await Hosted("LoginWithDevice", null, new { DeviceId = device })).Body.GetProperty("SessionTicket").GetString()!;

        Task<(int Status, JsonElement Body)> Hosted(string call, string? ticket, object request) =>
            server.Send("POST", "/hosted/" + call, server.KeyHeader, JsonSerializer.Serialize(request), ("X-Session-Ticket", ticket ?? ""));
    }

    /// <summary>Somebody else may use the device next. The player's other device stays connected.</summary>
    [Fact]
    public async Task SendNothingToADeviceThatHasLoggedOut()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer left = await server.LogIn("device"), other = await server.LogIn("device");
        using RawSocket open = await RawSocket.Connect(server, left), kept = await RawSocket.Connect(server, other);
        Assert.Equal(200, (await server.Send("POST", "/v2/session/logout", "Bearer " + left.Token, "{}")).Status);

        await RealTime.Until(() => server.Get<Connections>().Of(left.Id).Length == 1);
        await kept.Send("""{"cid":"1","status_update":{"status":""}}""");
        Assert.Equal("""{"cid":"1"}""", await kept.Receive());
        await Assert.ThrowsAnyAsync<System.Net.WebSockets.WebSocketException>(open.Receive);
    }

    /// <summary>Each ended login takes room for years, so a script that logs in and out would fill the disk.</summary>
    [Fact]
    public async Task EndAnyNumberOfLoginsInLittleRoom()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer other = await server.LogIn("other"), player = other;
        for (int number = 0; number < 120; number++)
        {
            player = await server.LogIn("script");
            Assert.Equal(200, (await server.Send(
                "POST", "/v2/session/logout", "Bearer " + player.Token, $$"""{"refresh_token":"{{player.RefreshToken}}"}""")).Status);
            Assert.Equal(401, (await player.TryCall("GetFriends")).Status);
        }
        Assert.Equal(50, await server.Look(player, record => record.Store.Value<long>("SELECT count(*) FROM ended_logins")));
        Assert.Equal(200, (await other.TryCall("GetFriends")).Status);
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
    /// <remarks>The name of a deleted island's account stays for longer, so that nobody else passes for its player.</remarks>
    [Fact]
    public async Task ForgetUnusedAccounts()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer ada = await server.LogIn("ada");
        await Link(server, "ada", await Join(server, "ada", "Ada"));
        await server.LogIn("ben");
        await Join(server, "ben", "Unused");
        await server.Change(ada, player => player.Store.Execute("UPDATE accounts SET created = created - 100000"));

        await server.Change(ada, player => Deletion.Remove(player.Store, player.Id));
        Assert.Equal(409, (await Send(server, "join", new { Device = "ben", Name = "Ada", Passphrase = PASSPHRASE })).Status);
        await Join(server, "ben", "Unused");
        await server.Get<Database>().Run(store => store.Execute("UPDATE accounts SET reserved_until = reserved_until - 31 * 86400"));
        await Join(server, "ben", "Ada");
    }

    private static Task<string> Join(RunningServer server, string device, string name) =>
        Ask(server, "join", new { Device = device, Name = name, Passphrase = PASSPHRASE });

    private static Task<string> SignIn(RunningServer server, string device, string name) =>
        Ask(server, "enter", new { Device = device, Name = name, Passphrase = PASSPHRASE });

    private static async Task<int> Enter(RunningServer server, string device, string name, string passphrase, string address = "") =>
        (await Send(server, "enter", new { Device = device, Name = name, Passphrase = passphrase }, address)).Status;

    private static async Task<string> Ask(RunningServer server, string call, object request)
    {
        (int status, JsonElement body) = await Send(server, call, request);
        Assert.True(status == 200, $"{call} answered {status}: {body}");
        return body.GetProperty("token").GetString()!;
    }

    private static Task<(int Status, JsonElement Body)> Send(RunningServer server, string call, object request, string address = "") =>
        server.Send("POST", "/sign-in/" + call, server.KeyHeader, JsonSerializer.Serialize(request), (ADDRESS, address));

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
