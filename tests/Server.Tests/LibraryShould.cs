/*
 * Drives the Nakama client library through logins, linked accounts, procedure calls,
 * notifications, sockets and a match, and checks what the library makes of the server's answers.
 * Each test starts its own server and logs in fresh devices. Socket events arrive through
 * callbacks, which write them into channels, and Next takes them out one at a time with a time
 * limit. A test must therefore read the events in the order in which it causes them.
 */
using System.Net.WebSockets;
using System.Text;
using System.Text.Json;
using System.Threading.Channels;
using Nakama;

namespace Kestrane.Server.Tests;

/// <summary>Runs the client library that the game uses against a real server.</summary>
public class LibraryShould
{
    [Fact]
    public async Task LogInRenewAndLogOut()
    {
        await using RunningServer server = await RunningServer.Start();
        Client client = LibraryClient.To(server.Address, server.Key);
        // The apostrophe and the umlaut show whether the variables survive the way into the
        // session token and back.
        var variables = new Dictionary<string, string> { ["version"] = "1.0", ["note"] = "it's ü" };

        ISession session = await client.AuthenticateDeviceAsync("device-1", "ada", create: true, variables);
        ISession again = await client.AuthenticateDeviceAsync("device-1", "another name", create: true, variables);

        Assert.True(session.Created);
        Assert.False(again.Created);
        // The device already belongs to a player, so the second login finds that one and the other
        // name is ignored.
        Assert.Equal((session.UserId, "ada"), (again.UserId, again.Username));
        Assert.Equal("1.0", session.Vars["version"]);
        Assert.Equal("it's ü", session.Vars["note"]);
        // The login didn't send this variable, so the server must have added it.
        Assert.Equal("1", session.Vars["player_level"]);
        Assert.False(session.IsExpired);
        // Seventy years after 1970 is 2040, by which time the right to renew must have run out.
        Assert.True(session.HasRefreshExpired(DateTime.UnixEpoch.AddYears(70)));

        ISession renewed = await client.SessionRefreshAsync(session);
        Assert.Equal("1.0", renewed.Vars["version"]);
        IApiAccount account = await client.GetAccountAsync(renewed);
        Assert.Equal(("ada", "{}"), (account.User.Username, account.User.Metadata));

        await client.SessionLogoutAsync(renewed);
        ApiResponseException refused = await Assert.ThrowsAsync<ApiResponseException>(() => client.GetAccountAsync(renewed));
        Assert.Equal((401L, 16), (refused.StatusCode, refused.GrpcStatusCode));
        // Logging out ends the renewal as well as the access, or the session could be brought back
        // to life.
        await Assert.ThrowsAsync<ApiResponseException>(() => client.SessionRefreshAsync(renewed));
        // The other login of the same player goes on, so a logout ends one session and not the
        // player's others.
        Assert.Equal("ada", (await client.GetAccountAsync(again)).User.Username);
    }

    [Fact]
    public async Task LinkASocialAccountToOnePlayerOnly()
    {
        await using RunningServer server = await RunningServer.Start();
        Client client = LibraryClient.To(server.Address, server.Key);
        ISession ada = await client.AuthenticateDeviceAsync("device-1");
        ISession bo = await client.AuthenticateDeviceAsync("device-2");

        // With create set to false, an account that nobody has linked is an error and doesn't make
        // a new player.
        ApiResponseException unknown = await Assert.ThrowsAsync<ApiResponseException>(
            () => client.AuthenticateFacebookAsync("genuine face", create: false));
        Assert.Equal((404L, 5), (unknown.StatusCode, unknown.GrpcStatusCode));

        await client.LinkFacebookAsync(ada, "genuine face");
        ApiResponseException taken = await Assert.ThrowsAsync<ApiResponseException>(() => client.LinkFacebookAsync(bo, "genuine face"));
        // The account stays with ada when bo asks for it, as the login through it below confirms.
        Assert.Equal(6, taken.GrpcStatusCode);
        Assert.NotEmpty((await client.GetAccountAsync(ada)).User.FacebookId);
        Assert.Equal(ada.UserId, (await client.AuthenticateFacebookAsync("genuine face", create: false)).UserId);

        await client.UnlinkFacebookAsync(ada, "genuine face");
        // Works only because ada gave the account up just before. The same call was refused above.
        await client.LinkFacebookAsync(bo, "genuine face");
    }

    [Fact]
    public async Task CallProceduresInAllFormsAndUnderstandRefusals()
    {
        await using RunningServer server = await RunningServer.Start();
        // Sample.Break below ends in an internal server error, which this test causes on purpose.
        server.ExpectsErrors = true;
        Client client = LibraryClient.To(server.Address, server.Key);
        ISession session = await client.AuthenticateDeviceAsync("device-1");
        // Long enough to show that neither the request nor the answer is cut off on the way.
        string longText = new('x', 250_000);

        // A call without a payload, with an empty one and with an empty object must all be
        // understood as a call without arguments.
        Assert.EndsWith("Z", (await client.RpcAsync(session, "GetServerTime")).Payload);
        Assert.EndsWith("Z", (await client.RpcAsync(session, "GetServerTime", "")).Payload);
        Assert.EndsWith("Z", (await client.RpcAsync(session, "GetServerTime", "{}")).Payload);
        // An empty answer must arrive as an empty text and not as null.
        Assert.Equal("", (await client.RpcAsync(session, "Sample.Echo", """{"text":""}""")).Payload);
        Assert.Equal(longText, (await client.RpcAsync(session, "Sample.Echo", JsonSerializer.Serialize(new { text = longText }))).Payload);

        // A new player has no 1 step to spend or lacks something else the turn needs, and the
        // refusal keeps its status, code and message through the library.
        ApiResponseException poor = await Assert.ThrowsAsync<ApiResponseException>(
            () => client.RpcAsync(session, "Sample.Turn", """{"steps":1,"coins":5}"""));
        Assert.Equal((400L, 3, "InsufficientFunds"), (poor.StatusCode, poor.GrpcStatusCode, poor.Message));
        ApiResponseException unknown = await Assert.ThrowsAsync<ApiResponseException>(() => client.RpcAsync(session, "Nothing"));
        Assert.Equal((404L, 5), (unknown.StatusCode, unknown.GrpcStatusCode));
        // The library reports a failure of the server as a cancelled task, so the server's own
        // message has to be looked for in the inner exception.
        TaskCanceledException broken = await Assert.ThrowsAsync<TaskCanceledException>(() => client.RpcAsync(session, "Sample.Break"));
        Assert.Contains("Internal server error", broken.InnerException!.Message);
    }

    [Fact]
    public async Task ListAndDeleteNotifications()
    {
        await using RunningServer server = await RunningServer.Start();
        Client client = LibraryClient.To(server.Address, server.Key);
        ISession ada = await client.AuthenticateDeviceAsync("device-1");
        ISession bo = await client.AuthenticateDeviceAsync("device-2");
        for (int i = 0; i < 3; i++)
            await client.RpcAsync(ada, "Sample.Greet", JsonSerializer.Serialize(new { text = bo.UserId, word = i }));

        // Only 2 of the 3 notes fit on this page. The cursor continues after them and brings the
        // single one that is left.
        IApiNotificationList list = await client.ListNotificationsAsync(bo, 2);
        IApiNotification note = list.Notifications.First();
        Assert.Equal((7, ada.UserId, $$"""{"from":"{{ada.UserId}}","word":0}"""), (note.Code, note.SenderId, note.Content));
        Assert.Single((await client.ListNotificationsAsync(bo, 100, list.CacheableCursor)).Notifications);

        // Players can delete only their own notifications.
        await client.DeleteNotificationsAsync(ada, list.Notifications.Select(other => other.Id));
        // The attempt by ada raises no error, it just has no effect, so the count has to be
        // checked.
        Assert.Equal(3, (await client.ListNotificationsAsync(bo, 100)).Notifications.Count());
        await client.DeleteNotificationsAsync(bo, list.Notifications.Select(own => own.Id));
        Assert.Single((await client.ListNotificationsAsync(bo, 100)).Notifications);
    }

    [Fact]
    public async Task FollowPlayersAndHearNotificationsAtOnce()
    {
        await using RunningServer server = await RunningServer.Start();
        Client client = LibraryClient.To(server.Address, server.Key);
        // The login's variables are sent in the socket's address, so they make it long.
        var longVariables = new Dictionary<string, string> { ["apple_auth_code"] = new('x', 4000) };
        ISession ada = await client.AuthenticateAppleAsync("genuine" + new string('t', 4000), vars: longVariables);
        ISession bo = await client.AuthenticateDeviceAsync("device-2");
        ISocket adaSocket = LibraryClient.Socket(client), boSocket = LibraryClient.Socket(client);
        // The channels keep events that arrive before the test asks for them, so none is missed
        // between two steps.
        var presences = Channel.CreateUnbounded<IStatusPresenceEvent>();
        var notes = Channel.CreateUnbounded<IApiNotification>();
        adaSocket.ReceivedStatusPresence += presence => presences.Writer.TryWrite(presence);
        adaSocket.ReceivedNotification += note => notes.Writer.TryWrite(note);

        await adaSocket.ConnectAsync(ada, false, 30, "en");
        // Followed while still offline, bo is missing from the answer, and so the presence event
        // below must come from the later connection.
        Assert.Empty((await adaSocket.FollowUsersAsync([bo.UserId])).Presences);
        await boSocket.ConnectAsync(bo, false, 30, "en");
        await boSocket.UpdateStatusAsync("");
        Assert.Equal(bo.UserId, Assert.Single((await Next(presences)).Joins).UserId);
        // Following again now lists bo at once, without waiting for an event.
        Assert.Single((await adaSocket.FollowUsersAsync([bo.UserId])).Presences);

        await client.RpcAsync(bo, "Sample.Greet", JsonSerializer.Serialize(new { text = ada.UserId }));
        Assert.Equal(7, (await Next(notes)).Code);

        await boSocket.CloseAsync();
        // Closing the socket is enough for followers to hear that the player left.
        Assert.Equal(bo.UserId, Assert.Single((await Next(presences)).Leaves).UserId);
        await adaSocket.CloseAsync();
    }

    [Fact]
    public async Task PlayAMatch()
    {
        await using RunningServer server = await RunningServer.Start();
        Client client = LibraryClient.To(server.Address, server.Key);
        ISession session = await client.AuthenticateDeviceAsync("device-1");
        ISocket socket = LibraryClient.Socket(client);
        var states = Channel.CreateUnbounded<IMatchState>();
        var errors = Channel.CreateUnbounded<Exception>();
        var closed = new TaskCompletionSource();
        socket.ReceivedMatchState += state => states.Writer.TryWrite(state);
        socket.ReceivedError += error => errors.Writer.TryWrite(error);
        socket.Closed += _ => closed.TrySetResult();
        await socket.ConnectAsync(session, false, 30, "en");

        // Joining waits for an answer, so the refusal is thrown at the caller.
        WebSocketException unknown = await Assert.ThrowsAsync<WebSocketException>(() => socket.JoinMatchAsync("nowhere"));
        Assert.Equal("Match not found", unknown.Message);

        IMatch match = await socket.JoinMatchAsync(SampleFeature.MATCH);
        Assert.Equal(session.UserId, Assert.Single(match.Presences).UserId);
        // The match sends its state right after the join. It has to be read here, or it would be
        // taken for the answer to the first message below.
        Assert.Equal((0L, """{"coins":0}"""), Text(await Next(states)));

        // The game repeats a message when its answer is late; the server must count it once.
        for (int i = 0; i < 2; i++)
        {
            await socket.SendMatchStateAsync(match.Id, 3, """{"coins":40,"messageId":"a"}""");
            // Both messages have the id "a". The repeat is answered too, but the total stays at 40
            // instead of rising to 80.
            Assert.Equal((5L, """{"coins":40,"Message_Id":"a"}"""), Text(await Next(states)));
        }

        await socket.SendMatchStateAsync("nowhere", 3, """{"coins":40,"messageId":"b"}""");
        // Sending a state waits for no answer, so this refusal arrives through the error event and
        // not as an exception from the call.
        Assert.Equal("Match not found", (await Next(errors)).Message);
        await socket.LeaveMatchAsync(match);
        await socket.CloseAsync();
        await closed.Task.WaitAsync(RealTime.Patience);
    }

    [Fact]
    public async Task LearnThatTheLoginHasEndedWhenItsSocketIsRefused()
    {
        await using RunningServer server = await RunningServer.Start();
        Client client = LibraryClient.To(server.Address, server.Key);
        ISession session = await client.AuthenticateDeviceAsync("device-1");
        await client.SessionLogoutAsync(session);

        Exception refused = await Assert.ThrowsAnyAsync<Exception>(() => LibraryClient.Socket(client).ConnectAsync(session));
        // The text is searched in the whole exception, which includes the inner ones, because the
        // type that the socket throws isn't fixed here.
        Assert.Contains("Missing or invalid token", refused.ToString());
    }

    private static (long, string) Text(IMatchState state) => (state.OpCode, Encoding.UTF8.GetString(state.State));

    /// <summary>
    /// Takes the oldest waiting event or waits for the next one. If none comes in time it throws,
    /// so a missing event fails the test instead of hanging it.
    /// </summary>
    private static async Task<T> Next<T>(Channel<T> channel) =>
        await channel.Reader.ReadAsync().AsTask().WaitAsync(RealTime.Patience);
}
