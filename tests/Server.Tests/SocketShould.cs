/*
 * Talks to the server over raw sockets and checks how it answers, refuses, pushes and closes. Each
 * test starts its own server and connects with a logged-in player's token; procedures and direct
 * calls to the server's Connections cause the pushes. Most tests end by sending HELLO, whose short
 * answer proves that a connection still works. Messages are read one at a time in the order of
 * arrival, so a test has to receive the expected ones before it can look at a later one.
 */
using System.Text;
using System.Text.Json;

namespace Kestrane.Server.Tests;

public class SocketShould
{
    /// <summary>
    /// Sets an empty status and is answered by {"cid":"1"} alone. As a connection's first message
    /// it also releases the pushes that were held until then.
    /// </summary>
    private const string HELLO = """{"cid":"1","status_update":{"status":""}}""";

    [Fact]
    public async Task HoldPushesUntilTheGamesFirstMessage()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        using RawSocket socket = await RawSocket.Connect(server, player);
        await player.Call("Sample.Greet", new { text = player.Id });

        // Starts to read before the pause, so a push that arrives too early completes this task.
        // The same task later yields the first of the two messages.
        Task<string> first = socket.Receive();
        await RealTime.Pass(0.1, "A push that isn't held would arrive");
        Assert.False(first.IsCompleted);

        await socket.Send(HELLO);
        // The answer and the held push may come in either order, so both are read before either is
        // looked for.
        string[] messages = [await first, await socket.Receive()];
        Assert.Contains("""{"cid":"1"}""", messages);
        Assert.Contains(messages, message => message.StartsWith("""{"notifications":{"notifications":[{"id":""", StringComparison.Ordinal));
    }

    /// <summary>
    /// The second value is the cid that the refusal must repeat, null where the message has none or
    /// can't be read. The last is the expected error code. Short names such as "many ids" stand for
    /// messages that the test builds itself.
    /// </summary>
    [Theory]
    [InlineData("no JSON", null, 3)]
    [InlineData("""{"cid":"7","dance":{}}""", "7", 3)]
    [InlineData("""{"cid":"7","status_follow":{"user_ids":[null]}}""", "7", 3)]
    [InlineData("""{"cid":"7","match_join":{"match_id":7}}""", "7", 3)]
    [InlineData("long status", "7", 3)]
    [InlineData("many ids", "7", 3)]
    [InlineData("""{"cid":"7","match_join":{"match_id":"nowhere"}}""", "7", 4)]
    [InlineData("""{"match_data_send":{"match_id":"m1","op_code":"x","data":"e30="}}""", null, 3)]
    [InlineData("""{"match_data_send":{"match_id":"m1","op_code":"1","data":"bm8="}}""", null, 3)]
    [InlineData("""{"match_data_send":{"match_id":"m1","op_code":"1","data":"e30="}}""", null, 13)]
    [InlineData("a name twice", null, 3)]
    [InlineData("half a letter", null, 3)]
    public async Task RefuseAMessageAndGoOn(string message, string? cid, int code)
    {
        await using RunningServer server = await RunningServer.Start();
        server.ExpectsErrors = true;
        using RawSocket socket = await RawSocket.Connect(server, await server.LogIn());
        message = message switch
        {
            "long status" => $$$"""{"cid":"7","status_update":{"status":"{{{new string('x', 200_000)}}}"}}""",
            "a name twice" => Data("""{"coins":1,"coins":2}"""),
            "half a letter" => Data("""{"coins":1,"messageId":"\ud800"}"""),
            "many ids" => $$$"""{"cid":"7","status_follow":{"user_ids":[{{{string.Join(',', Enumerable.Repeat("\"a\"", 101))}}}]}}""",
            _ => message,
        };

        JsonElement refusal = await socket.Ask(message);
        Assert.Equal(cid, refusal.TryGetProperty("cid", out JsonElement value) ? value.GetString() : null);
        Assert.Equal(code, refusal.GetProperty("error").GetProperty("code").GetInt32());
        // Only the message is refused: the same socket must still answer the next one.
        Assert.Equal("1", (await socket.Ask(HELLO)).GetProperty("cid").GetString());
    }

    /// <summary>A friend may change their status as often as they like. The players who are told must not lose their connection over it.</summary>
    [Fact]
    public async Task StayOpenForAPlayerWithTooManyMessages()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer restless = await server.LogIn();
        using RawSocket watcher = await RawSocket.Connect(server, await server.LogIn()), other = await RawSocket.Connect(server, restless);
        await watcher.Ask($$$"""{"cid":"2","status_follow":{"user_ids":["{{{restless.Id}}}"],"usernames":[]}}""");

        Connection line = Assert.Single(server.Get<Connections>().Of(restless.Id));
        // The watcher reads nothing during these 20,000 changes of 250 characters each, 5 million
        // in all. They go straight to Connections, so the friend's own socket doesn't slow them
        // down.
        for (int i = 0; i < 20_000; i++)
            server.Get<Connections>().SetStatus(line, new string('x', 250));

        await watcher.Send(HELLO);
        // Reads what has piled up until HELLO's answer comes. How many events arrive is left open,
        // but a closed connection would fail the check, as its text names no status event.
        while (await watcher.Receive() is var message && message != """{"cid":"1"}""")
            Assert.Contains("status_presence_event", message);
    }

    [Fact]
    public async Task TakeMessagesUpToItsLimitInPieces()
    {
        await using RunningServer server = await RunningServer.Start();
        using RawSocket socket = await RawSocket.Connect(server, await server.LogIn());
        // HELLO is plain ASCII, so its length is also its size in bytes, and JSON allows spaces at
        // the end. This message has exactly the largest size, and one more space is too many.
        string longest = HELLO + new string(' ', Connection.MAX_MESSAGE_BYTES - HELLO.Length);

        await socket.Send(longest, fragments: 50);
        Assert.Equal("""{"cid":"1"}""", await socket.Receive());
        await socket.Send(longest + " ");
        Assert.Equal("closed: MessageTooBig", await socket.Receive());
    }

    /// <summary>
    /// Without a limit on waiting messages, a few players who send faster than the server answers would use up its memory.
    /// </summary>
    [Fact]
    public async Task LimitTheMessagesThatWait()
    {
        await using RunningServer server = await RunningServer.Start();
        server.ExpectsErrors = true;
        TestPlayer player = await server.LogIn();
        using RawSocket socket = await RawSocket.Connect(server, player);
        using var isOver = new ManualResetEventSlim();
        // Without this option, the rest of the test could run inside SetResult, on the very thread
        // that is meant to go on and block the player.
        var hasBegun = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        // Keeps a change of the player's record open, so that the messages sent meanwhile pile up.
        // The wait ends after RealTime.Patience at the latest, even if the test fails before it
        // sets isOver.
        Task busy = Task.Run(() => server.Change(player, _ =>
        {
            hasBegun.SetResult();
            isOver.Wait(RealTime.Patience);
        }));
        await hasBegun.Task;

        // Valid data made large by spaces. Four of these come to just over a million bytes, each
        // within what the server takes as a single message.
        string large = Data("{}") + new string(' ', 250_000);
        for (int i = 0; i < 4; i++)
            await socket.Send(large);
        // Must be read before isOver is set: the connection has to be closed while the messages
        // still wait, not after they were handled.
        string answer = await socket.Receive();
        isOver.Set();
        await busy;
        Assert.Equal("closed: PolicyViolation", answer);
    }

    /// <summary>Each socket has a queue of messages, so a player with thousands of sockets would use up the server's memory.</summary>
    [Fact]
    public async Task KeepOnlyTheNewestConnectionsOfAPlayer()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        var sockets = new List<RawSocket>();
        for (int i = 0; i < 20; i++)
            sockets.Add(await RawSocket.Connect(server, player));

        // Older connections may take a moment to go, so this polls. Of the 20 at most 8 may stay,
        // and the newest must be among them.
        await RealTime.Until(() => server.Get<Connections>().Of(player.Id).Length <= 8);
        Assert.Equal("""{"cid":"1"}""", (await sockets[^1].Ask(HELLO)).GetRawText());
        sockets.ForEach(socket => socket.Dispose());
    }

    [Fact]
    public async Task SendAnErrorInPlaceOfAMessageThatIsTooLarge()
    {
        await using RunningServer server = await RunningServer.Start();
        server.ExpectsErrors = true;
        using RawSocket socket = await RawSocket.Connect(server, await server.LogIn());

        // The request itself is short, so it is the server's own message that has to give way to
        // the error.
        JsonElement answer = await socket.Ask(Data("""{"coins":1,"size":200000}"""));
        Assert.Equal(13, answer.GetProperty("error").GetProperty("code").GetInt32());
    }

    [Fact]
    public async Task NotifyADeviceWhenAnotherOneLogsIn()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer first = await server.LogIn("device-1", """{"device_id":"device-1"}""");

        // The id is enough to log in, so tokens hold only its hash. Those of earlier versions hold the id, and count as the same device.
        Token token = server.Get<Tokens>().Read(first.Token, Token.ENTER);
        Assert.DoesNotContain("device-1", token.Variables["device_id"]);
        string old = server.Get<Tokens>().Sign(token with { Variables = new() { ["device_id"] = "device-1" } });
        // TestPlayer reads just these two fields of a login, so a token signed here can take the
        // place of a real reply.
        var sameDevice = new TestPlayer(server, JsonSerializer.SerializeToElement(new { token = old, refresh_token = "" }));
        using RawSocket socket = await RawSocket.Connect(server, first);
        await socket.Ask(HELLO);

        using RawSocket again = await RawSocket.Connect(server, sameDevice);
        await again.Ask(HELLO);
        TestPlayer other = await server.LogIn("device-1", """{"device_id":"2"}""");
        using RawSocket elsewhere = await RawSocket.Connect(server, other);
        // Both connections of device-1 are told, whichever form their token has. The new device
        // isn't: the first thing it receives is the answer to HELLO.
        Assert.Contains("\"code\":-7", await socket.Receive());
        Assert.Contains("\"code\":-7", await again.Receive());
        Assert.Equal("""{"cid":"1"}""", (await elsewhere.Ask(HELLO)).GetRawText());
    }

    [Fact]
    public async Task KeepAPlayerVisibleWhileOneConnectionIsLeft()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer friend = await server.LogIn();
        using RawSocket watcher = await RawSocket.Connect(server, await server.LogIn());
        await watcher.Ask($$$"""{"cid":"2","status_follow":{"user_ids":["{{{friend.Id}}}"],"usernames":[]}}""");
        // Not declared with using, because closing it halfway is the point of the test.
        RawSocket old = await RawSocket.Connect(server, friend);
        await old.Ask(HELLO);
        // Each HELLO of the friend sends the watcher an event. Both must be read here, or the
        // checks below would see them in place of those caused by closing the old connection.
        await watcher.Receive();
        using RawSocket renewed = await RawSocket.Connect(server, friend);
        await renewed.Ask(HELLO);
        await watcher.Receive();

        old.Dispose();
        // The old connection's leave comes first, followed by an event without leaves. In this
        // order, the last thing the watcher hears isn't that the friend has gone.
        Assert.Contains("\"joins\":[],\"leaves\":[{", await watcher.Receive());
        Assert.Contains("\"leaves\":[]", await watcher.Receive());
    }

    /// <summary>
    /// Packs the text as Base64 of its UTF-8 bytes. The message has no cid, so a refusal of it has
    /// none either.
    /// </summary>
    private static string Data(string text) =>
        $$$"""{"match_data_send":{"match_id":"m1","op_code":"1","data":"{{{Convert.ToBase64String(Encoding.UTF8.GetBytes(text))}}}"}}""";
}
