using System.Buffers.Text;
using System.Text.Json;

namespace Kestrane.Server.Tests;

public class GateShould
{
    private const string LOGIN = "/v2/account/authenticate/device?create=true&";

    [Fact]
    public async Task LimitWrongKeysForEachCaller()
    {
        await using RunningServer server = await RunningServer.Start(addressHeader: "X-Real-IP");
        int[] answers = await Task.WhenAll(Enumerable.Range(0, 30).Select(number => LogIn($"Basic {number}", "198.51.100.1:9")));
        Assert.Equal((20, 10), (answers.Count(status => status == 401), answers.Count(status => status == 503)));
        Assert.Equal(503, await LogIn(server.KeyHeader, "198.51.100.1"));
        Assert.Equal(200, await LogIn(server.KeyHeader, "198.51.100.2"));

        async Task<int> LogIn(string key, string address) =>
            (await server.Send("POST", LOGIN, key, $$"""{"id":"{{Guid.NewGuid()}}"}""", ("X-Real-IP", address))).Status;
    }

    /// <summary>
    /// A delay for each wrong key isn't enough: thousands of guesses could wait at the same time, and find a short key in seconds.
    /// </summary>
    [Fact]
    public async Task LimitWrongKeysWithoutHinderingKnownDevices()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer old = await server.LogIn("old");
        await server.LogIn("another");

        int[] answers = await Task.WhenAll(Enumerable.Range(0, 200).Select(number => LogIn("new", $"Basic {number}")));
        Assert.Equal((20, 180), (answers.Count(status => status == 401), answers.Count(status => status == 503)));

        // With another answer to a right key than to a wrong one, a guesser would recognise it.
        Assert.Equal(503, await LogIn("new", server.KeyHeader));
        Assert.Equal(401, await LogIn("old", "Basic 1"));
        Assert.Equal(200, await LogIn("old", server.KeyHeader));
        (int status, _) = await server.Send("POST", "/v2/account/session/refresh", server.KeyHeader, $$"""{"token":"{{old.RefreshToken}}"}""");
        Assert.Equal(200, status);

        // The game logs in to the hosted account too, so the same limit holds there.
        Assert.Equal(200, await LogInToHosted("old"));
        Assert.Equal(400, await LogInToHosted("new"));

        // A known device can't guess without end either, and doesn't hold up the others.
        answers = await Task.WhenAll(Enumerable.Range(0, 50).Select(number => LogIn("old", $"Basic {number}")));
        Assert.Equal((19, 31), (answers.Count(status => status == 401), answers.Count(status => status == 503)));
        Assert.Equal(200, await LogIn("another", server.KeyHeader));

        server.Clock.Advance(TimeSpan.FromSeconds(1));
        Assert.Equal(200, await LogIn("new", server.KeyHeader));

        async Task<int> LogIn(string device, string key) => (await server.Send("POST", LOGIN, key, $$"""{"id":"{{device}}"}""")).Status;

        async Task<int> LogInToHosted(string device) =>
            (await server.Send("POST", "/hosted/LoginWithDevice", server.KeyHeader, $$"""{"DeviceId":"{{device}}"}""")).Status;
    }

    /// <summary>
    /// Each login gets a hash of the device's id back. A thief sends a token for Ada's island as the id, without its signature, to learn that one.
    /// </summary>
    [Fact]
    public async Task NotSignTokensThatAThiefHasWritten()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer ada = await server.LogIn("ada");
        string body = ada.Token[..ada.Token.LastIndexOf('.')];

        TestPlayer thief = await server.LogIn("thief", JsonSerializer.Serialize(new { device_id = body }));
        string hidden = JsonDocument.Parse(Base64Url.DecodeFromChars(thief.Token.Split('.')[1]))
            .RootElement.GetProperty("vrs").GetProperty("device_id").GetString()!;
        (int status, _) = await server.Send("GET", "/v2/account", $"Bearer {body}.{hidden.Split('.')[^1]}");
        Assert.Equal(401, status);
    }
}
