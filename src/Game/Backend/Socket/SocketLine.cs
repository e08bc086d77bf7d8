using System.Net;
using System.Net.Sockets;
using System.Net.WebSockets;
using Kestrane.Rules;
using Nakama;

namespace Kestrane.Tolvik;

/// <summary>
/// Carries the messages of a socket. It trusts the same servers as all other calls. The library's own adapter also wants to read a list of revoked
/// certificates. Many servers' authorities have none, and macOS reads none, so that the connection was never opened there.
/// </summary>
/// <param name="keepAlive">Between two pings, and the longest time for an answer to one.</param>
/// <param name="patience">For closing. The library limits the time for sending.</param>
/// <param name="largest">The bytes of the largest message.</param>
internal sealed class SocketLine(TimeSpan keepAlive, TimeSpan patience, int largest) : ISocketAdapter
{
    private ClientWebSocket? line;

    public event Action? Connected;
    public event Action<string>? Closed;
    public event Action<Exception>? ReceivedError;
    public event Action<ArraySegment<byte>>? Received;

    public bool IsConnected => line is { State: WebSocketState.Open };
    public bool IsConnecting => line is { State: WebSocketState.Connecting };

    /// <param name="timeout">In seconds.</param>
    public async Task ConnectAsync(Uri uri, int timeout)
    {
        // A proxy from the environment would also get the line to a server on this machine, and a redirect would take the login to another host.
        using var web = new HttpMessageInvoker(new SocketsHttpHandler { UseProxy = false, AllowAutoRedirect = false });
        var opened = line = new ClientWebSocket();
        opened.Options.CollectHttpResponseDetails = true;
        opened.Options.KeepAliveInterval = opened.Options.KeepAliveTimeout = keepAlive;
        using var limit = new CancellationTokenSource(TimeSpan.FromSeconds(timeout), TimeProvider.System);
        try
        {
            await opened.ConnectAsync(uri, web, limit.Token);
        }
        catch (WebSocketException refusal) when (opened.HttpStatusCode == HttpStatusCode.Unauthorized)
        {
            // Only the status of a refusal arrives, and the server has one reason for this one.
            throw new WebSocketException(RefusalTexts.TOKEN_INVALID, refusal);
        }

        Connected?.Invoke();
        Task.Run(() => Receive(opened)).Forget("Receiving the server's messages");
    }

    public async Task SendAsync(ArraySegment<byte> buffer, bool reliable = true, CancellationToken canceller = default)
    {
        if (line is not { State: WebSocketState.Open } open)
            throw new SocketException((int)SocketError.NotConnected);

        await open.SendAsync(buffer, WebSocketMessageType.Text, endOfMessage: true, canceller);
    }

    /// <summary>Does nothing while the line is being opened: whoever opens it looks whether it is still wanted.</summary>
    public async Task CloseAsync()
    {
        if (line is not { State: > WebSocketState.Connecting } old)
            return;

        using var limit = new CancellationTokenSource(patience, TimeProvider.System);
        try
        {
            if (old.State is WebSocketState.Open or WebSocketState.CloseReceived)
                await old.CloseAsync(WebSocketCloseStatus.NormalClosure, "", limit.Token);
        }
        finally
        {
            old.Dispose();
        }
    }

    private async Task Receive(ClientWebSocket opened)
    {
        byte[] message = new byte[largest];
        int length = 0;
        try
        {
            while (true)
            {
                ValueWebSocketReceiveResult part = await opened.ReceiveAsync(message.AsMemory(length), CancellationToken.None);
                if (part.MessageType == WebSocketMessageType.Close)
                {
                    await CloseAsync();
                    break;
                }

                length += part.Count;
                if (part.EndOfMessage)
                {
                    Tell(new ArraySegment<byte>(message, 0, length));
                    length = 0;
                }
                else if (length == largest)
                {
                    throw new WebSocketException("The message is too large");
                }
            }
        }
        catch (Exception failure)
        {
            ReceivedError?.Invoke(failure);
        }

        opened.Dispose();
        Closed?.Invoke(opened.CloseStatusDescription ?? "");
    }

    /// <summary>The library fails over a message that it can't read. The next ones are as good as before.</summary>
    private void Tell(ArraySegment<byte> message)
    {
        try
        {
            Received?.Invoke(message);
        }
        catch (Exception failure)
        {
            ReceivedError?.Invoke(failure);
        }
    }
}
