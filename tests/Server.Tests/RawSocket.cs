/*
 * Lets a test talk to the running server over a bare web socket, so that it controls fragments and
 * sees closing itself. Connect must come first, since it alone opens the socket. Send and Receive
 * then work on whole messages, and Ask joins them into one question and its JSON answer.
 */
using System.Net.WebSockets;
using System.Text;
using System.Text.Json;

namespace Kestrane.Server.Tests;

/// <summary>A web socket without the game's library.</summary>
internal sealed class RawSocket : IDisposable
{
    private readonly ClientWebSocket socket = new();

    public static async Task<RawSocket> Connect(RunningServer server, TestPlayer player)
    {
        var raw = new RawSocket();
        raw.socket.Options.Proxy = null;
        // Connections that the player already has are noted first, so that the wait below ends
        // only for a new one.
        Connection[] before = server.Get<Connections>().Of(player.Id);
        await raw.socket.ConnectAsync(
            new Uri($"ws://127.0.0.1:{server.Address.Port}/ws?lang=en&status=False&token={player.Token}"), CancellationToken.None);
        // The server answers first, and only then knows of the connection.
        await RealTime.Until(() => server.Get<Connections>().Of(player.Id).Except(before).Any());
        return raw;
    }

    /// <summary>Sends a text in as many fragments.</summary>
    public async Task Send(string text, int fragments = 1)
    {
        byte[] bytes = Encoding.UTF8.GetBytes(text);
        // The division rounds up, so 10 bytes in 3 fragments become 4, 4 and 2. Short texts can
        // give fewer fragments than asked for: 4 bytes in 3 become 2 and 2.
        byte[][] parts = [.. bytes.Chunk((bytes.Length + fragments - 1) / fragments)];
        for (int i = 0; i < parts.Length; i++)
            await socket.SendAsync(parts[i], WebSocketMessageType.Text, i == parts.Length - 1, CancellationToken.None);
    }

    public async Task<string> Receive()
    {
        byte[] buffer = new byte[Connection.MAX_MESSAGE_BYTES];
        int count = 0;
        WebSocketReceiveResult part;
        do
        {
            // Each part lands behind the ones before it. A silent server ends the wait with a
            // timeout instead of hanging the test.
            part = await socket.ReceiveAsync(new ArraySegment<byte>(buffer, count, buffer.Length - count), CancellationToken.None)
                .WaitAsync(RealTime.Patience);
            count += part.Count;
        }
        while (!part.EndOfMessage);
        // A close comes back as text too, which Ask can't parse as JSON.
        return part.MessageType == WebSocketMessageType.Close ? $"closed: {part.CloseStatus}" : Encoding.UTF8.GetString(buffer, 0, count);
    }

    public async Task<JsonElement> Ask(string text)
    {
        await Send(text);
        return JsonSerializer.Deserialize<JsonElement>(await Receive());
    }

    public void Dispose() => socket.Dispose();
}
