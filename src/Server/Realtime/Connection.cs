using System.Buffers;
using System.Net.WebSockets;
using System.Text.Json;

namespace Kestrane.Server;

/// <summary>A game's open socket. Sending never blocks, and messages arrive in the order in which they were sent.</summary>
internal sealed class Connection(Token token, WebSocket socket)
{
    /// <summary>The largest message. A larger one makes the game's library hang for good.</summary>
    public const int MAX_MESSAGE_BYTES = 262144;

    private const int READ_BYTES = 4096;

    private readonly MessageQueue received = new(), outgoing = new();
    private volatile bool isAborted;

    public string Id { get; } = Guid.NewGuid().ToString();

    public Token Token => token;

    public string Player => token.Player;

    /// <summary>The status that other players see; null while the player is invisible.</summary>
    public string? Status { get; set; }

    public Presence Presence => new(token.Player, Id, token.Name, Status ?? "");

    /// <summary>
    /// Whether the other connection is certainly on another device. Both have to name their device for that, because a device may have
    /// several logins.
    /// </summary>
    public bool IsOnAnotherDevice(Connection other) =>
        Device != null && other.Device != null && Device != other.Device;

    /// <summary>Queues a message. Returns false for one that is too large for the game, without sending it.</summary>
    public bool Send<T>(T message)
    {
        byte[] bytes = JsonSerializer.SerializeToUtf8Bytes(message, Json.Options);
        if (bytes.Length > MAX_MESSAGE_BYTES)
            return false;

        // A full queue means that the game has stopped reading, so it is treated as disconnected.
        if (!outgoing.TryAdd(bytes))
            Abort();
        return true;
    }

    /// <summary>Sends a frequent message that the game can do without. A slow connection misses some of these, instead of being closed.</summary>
    public void Mention<T>(T message)
    {
        if (!outgoing.IsHalfFull)
            Send(message);
    }

    /// <summary>Closes the socket at once, and drops requests that haven't been answered yet.</summary>
    public void Abort()
    {
        isAborted = true;
        socket.Abort();
    }

    /// <summary>Serves the socket until either side closes it.</summary>
    public async Task Run(Func<byte[], Task> handle, CancellationToken stop)
    {
        // Answers to pings are sent by the receiving side, so requests are handled separately.
        Task handling = Handle(handle);
        try
        {
            await Receive(stop);
        }
        catch (Exception exception) when (exception is WebSocketException or OperationCanceledException)
        {
            // The connection was lost, or the server stops. The rest is the same as after a normal close.
        }
        finally
        {
            received.Complete();
            await handling;
        }
    }

    private string? Device => token.Variables.GetValueOrDefault(Tokens.DEVICE);

    private async Task Receive(CancellationToken stop)
    {
        var message = new ArrayBufferWriter<byte>(READ_BYTES);
        while (true)
        {
            ValueWebSocketReceiveResult part = await socket.ReceiveAsync(message.GetMemory(READ_BYTES), stop);
            message.Advance(part.Count);
            if (part.MessageType == WebSocketMessageType.Close)
            {
                await Close(WebSocketCloseStatus.NormalClosure);
                return;
            }
            if (message.WrittenCount > MAX_MESSAGE_BYTES)
            {
                await Close(WebSocketCloseStatus.MessageTooBig);
                return;
            }
            if (!part.EndOfMessage)
                continue;

            if (!received.TryAdd(message.WrittenSpan.ToArray()))
            {
                await Close(WebSocketCloseStatus.PolicyViolation);
                return;
            }
            message.ResetWrittenCount();
        }
    }

    private async Task Handle(Func<byte[], Task> handle)
    {
        Task sending = Task.CompletedTask;
        bool isFirst = true;
        await foreach (byte[] message in received.TakeAll())
        {
            // The game's library loses messages that arrive together with the answer to the upgrade, so sending starts after the game's first
            // message.
            if (isFirst)
                sending = SendQueued();
            isFirst = false;
            if (!isAborted)
                await handle(message);
        }
        outgoing.Complete();
        await sending;
    }

    private async Task SendQueued()
    {
        try
        {
            await foreach (byte[] message in outgoing.TakeAll())
                await socket.SendAsync(message, WebSocketMessageType.Text, endOfMessage: true, CancellationToken.None);
        }
        catch (Exception exception) when (exception is WebSocketException or OperationCanceledException or ObjectDisposedException)
        {
            socket.Abort();
        }
    }

    private Task Close(WebSocketCloseStatus reason) => socket.CloseOutputAsync(reason, null, CancellationToken.None);
}
