using System.Collections.Concurrent;
using System.Net.WebSockets;
using System.Text;
using Kestrane.Tolvik;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.Logging;

namespace Kestrane.Tests.Backend;

public sealed class SocketLineShould
{
    private readonly SocketLine line = new(TimeSpan.FromMinutes(1), TimeSpan.FromMinutes(1), 1000);

    /// <summary>The library fails over an empty message, and says nothing about it.</summary>
    [Fact]
    public async Task GoOnAfterAMessageThatCantBeRead()
    {
        var heard = new ConcurrentQueue<string?>();
        var end = new TaskCompletionSource();
        var socket = new Nakama.Socket(line);
        socket.ReceivedError += failure => heard.Enqueue(failure.GetType().Name);
        socket.ReceivedNotification += notification => heard.Enqueue(notification.Subject);
        socket.Closed += reason =>
        {
            heard.Enqueue(reason);
            end.TrySetResult();
        };
        WebSocketState stateOfServer = default;
        await using WebApplication server = await Serve(async game =>
        {
            await Say(game, "");
            await Say(game, """{ "notifications": { "notifications": [""", isWhole: false);
            await Say(game, """{ "subject": "A raid" }] } }""");
            await game.CloseAsync(WebSocketCloseStatus.NormalClosure, "Good night", CancellationToken.None);
            stateOfServer = game.State;
        });

        await line.ConnectAsync(AddressOf(server), 60);
        await end.Task.WaitAsync(TimeSpan.FromMinutes(1));
        await server.StopAsync();

        Assert.Equal([nameof(IndexOutOfRangeException), "A raid", "Good night"], heard);
        Assert.Equal(WebSocketState.Closed, stateOfServer);
    }

    /// <summary>It can't be closed before it is open. Whoever opens it closes it then.</summary>
    [Fact]
    public async Task LeaveNothingOpenWhenItIsClosedWhileItOpens()
    {
        var patience = new TaskCompletionSource();
        var last = new TaskCompletionSource<WebSocketMessageType>();
        await using WebApplication server = await Serve(
            async game => last.SetResult((await game.ReceiveAsync(new byte[10], CancellationToken.None)).MessageType), patience.Task);

        Task opening = line.ConnectAsync(AddressOf(server), 60);
        await line.CloseAsync();
        patience.SetResult();
        await opening;
        line.CloseAsync().Forget("Closing the line");

        Assert.Equal(WebSocketMessageType.Close, await last.Task.WaitAsync(TimeSpan.FromMinutes(1)));
    }

    private static Task Say(WebSocket game, string text, bool isWhole = true) =>
        game.SendAsync(Encoding.UTF8.GetBytes(text), WebSocketMessageType.Text, isWhole, CancellationToken.None);

    private static Uri AddressOf(WebApplication server) => new UriBuilder(server.Urls.First()) { Scheme = "ws", Path = "ws" }.Uri;

    private static async Task<WebApplication> Serve(Func<WebSocket, Task> talk, Task? patience = null)
    {
        WebApplicationBuilder builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        WebApplication server = builder.Build();
        server.Urls.Add("http://127.0.0.1:0");
        server.UseWebSockets();
        server.Run(async call =>
        {
            await (patience ?? Task.CompletedTask);
            await talk(await call.WebSockets.AcceptWebSocketAsync());
        });
        await server.StartAsync();
        return server;
    }
}
