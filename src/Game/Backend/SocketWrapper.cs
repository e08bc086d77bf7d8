#pragma warning disable CS0067 // The events come with the open line.
using Nakama;

namespace Kestrane.Tolvik;

/// <summary>The open line to the game server: friends' presence, notifications, and matches that the server runs.</summary>
public sealed class SocketWrapper : IDisposable
{
    /// <summary>The current match has ended; the argument is its id.</summary>
    public event Action<string>? OnMatchTerminate;

    /// <summary>The server has ended this login.</summary>
    public event Action? OnSessionRevoked;

    /// <summary>Friends came online (first list) or went offline (second list), by their ids.</summary>
    public event Action<IReadOnlyList<string>, IReadOnlyList<string>>? OnPresence;

    /// <summary>The server has something to tell the player.</summary>
    public event Action<IApiNotification>? OnNotification;

    internal SocketWrapper(IClient client, TimeProvider time)
    {
    }

    internal Task Init(ISession session) => Task.CompletedTask;

    /// <summary>Follows the players' presence.</summary>
    public Task FollowUsers(IReadOnlyList<string> ids) => Task.CompletedTask;
    public Task UnFollowUsers(IReadOnlyList<string> ids) => Task.CompletedTask;

    /// <summary>Reconnects if needed.</summary>
    public Task ReturnFromBackground() => Task.CompletedTask;

    /// <summary>Joins a match and answers its first state, the text of a JSON object.</summary>
    public Task<string> JoinMatchAsync(string newMatchId) => throw new NotImplementedException();

    /// <summary>Sends a request to the current match and answers the server's reply, the text of a JSON object.</summary>
    public Task<string> SendMatchStateAsync(long opcode, Dictionary<string, object?> data) => throw new NotImplementedException();

    /// <summary>Forgets the current match.</summary>
    public void QuitMatch()
    {
    }

    internal void MarkSessionRevoked()
    {
    }

    public void Dispose()
    {
    }
}
