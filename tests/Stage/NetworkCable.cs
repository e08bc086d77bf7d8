using System.Net;
using System.Net.Sockets;

namespace Kestrane.Stage;

/// <summary>A proxy between the game and the server that can cut connections or lose answers.</summary>
public sealed class NetworkCable : IDisposable
{
    private readonly TcpListener listener = new(IPAddress.Loopback, 0);
    private readonly int serverPort;
    private readonly Lock gate = new();
    private readonly List<TcpClient> ends = [];

    public NetworkCable(int serverPort)
    {
        this.serverPort = serverPort;
        listener.Start();
        Port = ((IPEndPoint)listener.LocalEndpoint).Port;
        _ = Accept();
    }

    /// <summary>The port to which the game connects.</summary>
    public int Port { get; }

    /// <summary>Whether the game's requests still reach the server, but their answers are lost.</summary>
    public bool LosesAnswers { get; set; }

    /// <summary>Whether each web socket is closed as soon as the server sends something on it. Other calls work.</summary>
    public bool EndsSockets { get; set; }

    /// <summary>Whether web sockets can't be opened. Other calls work.</summary>
    public bool RefusesSockets { get; set; }

    /// <summary>Whether calls fail. Only web sockets can be opened.</summary>
    public bool RefusesCalls { get; set; }

    /// <summary>All data wait until this task has ended.</summary>
    public Task Pause { get; set; } = Task.CompletedTask;

    /// <summary>The number of lost bytes.</summary>
    public long Lost { get; private set; }

    /// <summary>Closes all connections. New ones work.</summary>
    public void Cut()
    {
        lock (gate)
        {
            ends.ForEach(end => end.Dispose());
            ends.Clear();
        }
    }

    public void Dispose()
    {
        listener.Dispose();
        Cut();
    }

    private async Task Accept()
    {
        try
        {
            while (true)
            {
                TcpClient game = await listener.AcceptTcpClientAsync().ConfigureAwait(false);
                _ = Connect(game);
            }
        }
        catch (Exception end) when (end is SocketException or ObjectDisposedException)
        {
            // The listener was closed.
        }
    }

    private async Task Connect(TcpClient game)
    {
        var server = new TcpClient();
        lock (gate)
            ends.AddRange([game, server]);

        try
        {
            await server.ConnectAsync(IPAddress.Loopback, serverPort).ConfigureAwait(false);
        }
        catch (Exception failure) when (failure is SocketException or ObjectDisposedException)
        {
            // The server is stopped, so the game's connection is closed, too.
            game.Dispose();
            return;
        }

        _ = Carry(game, server, isAnswer: false);
        _ = Carry(server, game, isAnswer: true);
    }

    private async Task Carry(TcpClient from, TcpClient to, bool isAnswer)
    {
        try
        {
            byte[] buffer = new byte[65536];
            bool isSocket = false;
            NetworkStream source = from.GetStream(), target = to.GetStream();

            while (await source.ReadAsync(buffer).ConfigureAwait(false) is > 0 and int count)
            {
                await Pause.ConfigureAwait(false);
                if ((isSocket && EndsSockets) || (RefusesSockets && !isAnswer && buffer.AsSpan(0, count).StartsWith("GET /ws"u8)))
                    break;

                if (RefusesCalls && !isAnswer
                    && (buffer.AsSpan(0, count).StartsWith("POST "u8) || buffer.AsSpan(0, count).StartsWith("GET /generate_204"u8)))
                    break;

                isSocket |= isAnswer && buffer.AsSpan(0, count).StartsWith("HTTP/1.1 101"u8);

                if (isAnswer && LosesAnswers)
                    Lost += count;
                else
                    await target.WriteAsync(buffer.AsMemory(0, count)).ConfigureAwait(false);
            }
        }
        catch (Exception end) when (end is IOException or ObjectDisposedException or InvalidOperationException)
        {
            // The connection was cut, which ends the other direction, too.
        }

        from.Dispose();
        to.Dispose();
    }
}
