using Kestrane.Rules;
using Kestrane.Tarnhold;
using Nakama;

namespace Kestrane.Tolvik;

/// <summary>
/// The open connection to the game server: presence of friends, notifications, and matches that the server runs. After a connection was lost, the
/// next call opens a new one.
/// </summary>
public sealed partial class SocketWrapper : IDisposable
{
    /// <summary>The longest time for which players wait for the connection. Some networks block it, and the game works without it.</summary>
    public const float PATIENCE_SECONDS = 2f;

    private const int MAX_RETRIES = 3;
    private const int RETRY_DELAY = 1000;
    private const int KEEP_ALIVE_SECONDS = 5;
    private const int CLOSE_TIMEOUT_SECONDS = 10;
    private const int MAX_MESSAGE_BYTES = 262144;
    private const int FOLLOW_USERS_BATCH_SIZE = 80;
    private const int LOGGED_IN_ELSEWHERE = -7;

    private readonly IClient client;
    private readonly ISession session;
    private readonly Func<Task<bool>> renewLogin;
    private readonly GameHost game;
    private readonly SynchronizationContext? gameThread = SynchronizationContext.Current;
    private readonly CancellationTokenSource disposal = new();
    private readonly HashSet<string> followed = [];
    private ISocket? socket;
    private Task<ISocket>? opening;
    private Task telling = Task.CompletedTask;
    private bool sessionRevoked, wasOpen, isAway;

    /// <param name="renewLogin">Renews the login; returns false when it has ended.</param>
    internal SocketWrapper(IClient client, ISession session, Func<Task<bool>> renewLogin, GameHost game)
    {
        this.client = client;
        this.session = session;
        this.renewLogin = renewLogin;
        this.game = game;
    }

    public event Action? OnSessionRevoked;

    /// <summary>Raised with the ids of followed players who came online (first list) or went offline (second list).</summary>
    public event Action<IReadOnlyList<string>, IReadOnlyList<string>>? OnPresence;
    public event Action<IApiNotification>? OnNotification;

    /// <summary>The connection was lost, so notifications may have been missed. The server has kept them; list them.</summary>
    public event Action? OnNotificationsMissed;

    internal bool IsOpen => socket is { IsConnected: true };

    internal Task Init() => Connect();

    /// <summary>Opens the connection again if it was lost. Doesn't throw if that fails: see <see cref="IsOpen"/>.</summary>
    public async Task ReturnFromBackground()
    {
        if (sessionRevoked)
            return;

        try
        {
            ISocket line = await Connect();

            if (onGoingMatchId != "" && joinedOn != line)
                await Rejoin();
        }
        catch (Exception) when (!disposal.IsCancellationRequested)
        {
            // Each attempt was reported.
            return;
        }

        OnNotificationsMissed?.Invoke();
    }

    /// <summary>Friends don't see the player online while the game is in the background.</summary>
    public void SetAway(bool isAway)
    {
        this.isAway = isAway;
        telling = TellPresence(telling);
    }

    /// <summary>Has <see cref="OnPresence"/> report these players from now on. A failure is only logged.</summary>
    public Task FollowUsers(IReadOnlyList<string> ids)
    {
        followed.UnionWith(ids);
        return InBatches(ids, "FollowUsers_error", async (line, batch) =>
        {
            // The server sends only changes from now on, so start with the current state.
            IStatus status = await line.FollowUsersAsync(batch);
            string[] online = [.. status.Presences.Select(user => user.UserId)];
            Post(() => OnPresence?.Invoke(online, [.. batch.Except(online)]));
        });
    }

    public Task UnFollowUsers(IReadOnlyList<string> ids)
    {
        followed.ExceptWith(ids);
        return InBatches(ids, "UnFollowUsers_error", (line, batch) => line.UnfollowUsersAsync(batch));
    }

    public void Dispose()
    {
        disposal.Cancel();
        quit?.TrySetCanceled();
        OnSessionRevoked = null;
        CloseSocket();
    }

    internal void MarkSessionRevoked() => sessionRevoked = true;

    /// <summary>Returns the open connection, or opens one. All callers share one attempt to connect.</summary>
    private Task<ISocket> Connect()
    {
        if (opening is { IsCompleted: false })
            return opening;

        return IsOpen ? Task.FromResult(socket!) : opening = OpenSocket();
    }

    private async Task<ISocket> OpenSocket()
    {
        SendEvent("socket_requested");
        if (wasOpen)
        {
            SendEvent("socket_reconnect_started");
            SendEvent("socket_refresh_started");
        }

        for (int attempt = 0; ; attempt++)
        {
            disposal.Token.ThrowIfCancellationRequested();

            if (sessionRevoked)
                throw new TolvikException("The login has ended", TolvikErrorCode.AuthTokenInvalid);

            CloseSocket();
            var adapter = new SocketLine(TimeSpan.FromSeconds(KEEP_ALIVE_SECONDS), TimeSpan.FromSeconds(CLOSE_TIMEOUT_SECONDS), MAX_MESSAGE_BYTES);
            ISocket line = socket = Socket.From(client, adapter);
            Subscribe(line);

            try
            {
                await Outside(() => Open(line));
                SendEvent("socket_connected");
                if (wasOpen)
                {
                    SendEvent("socket_reconnect_ended");
                    SendEvent("socket_refresh_ended");
                }

                wasOpen = true;

                // The server has forgotten the followed players together with the old connection.
                FollowUsers([.. followed]).Forget("Following friends again");
                return line;
            }
            catch (Exception failure) when (!disposal.IsCancellationRequested)
            {
                SendEvent("OpenSocket_failed", failure);

                // The login may only have expired, which a device whose clock is behind the server's doesn't notice.
                if (attempt > 0 || !IsTokenInvalid(failure) || !await renewLogin())
                    RevokeIfTokenInvalid(failure);

                if (attempt == MAX_RETRIES || sessionRevoked)
                {
                    if (wasOpen)
                    {
                        SendEvent("socket_reconnect_failed");
                        SendEvent("socket_refresh_failed", failure);
                    }

                    throw;
                }
            }

            await WaitBeforeRetry(attempt);
        }
    }

    private async Task<bool> Open(ISocket line)
    {
        // No other call refreshes the session while only this connection is in use. Expiry is measured in real time, like on the server.
        if (session.HasExpired(TimeProvider.System.GetUtcNow().UtcDateTime.AddMinutes(1)))
            await client.SessionRefreshAsync(session);

        await line.ConnectAsync(session);
        if (disposal.IsCancellationRequested)
        {
            // The game closed the connection while it was being opened.
            await line.CloseAsync();
            disposal.Token.ThrowIfCancellationRequested();
        }

        await ShowPresence(line);
        return true;
    }

    /// <summary>
    /// Tells the server whether the player is online. Calls run one after the other, so that the last one counts. Without a connection
    /// nothing is sent, because <see cref="Open"/> does it.
    /// </summary>
    private async Task TellPresence(Task former)
    {
        await former.WhenOver();
        if (socket is not { IsConnected: true } line)
            return;

        try
        {
            await Outside(() => ShowPresence(line));
        }
        catch (Exception failure) when (!disposal.IsCancellationRequested)
        {
            SendEvent("UpdateStatus_error", failure);
        }
    }

    private async Task<bool> ShowPresence(ISocket line)
    {
        await line.UpdateStatusAsync(isAway ? null : "");
        return true;
    }

    private void CloseSocket()
    {
        if (socket is not { } old)
            return;

        if (!disposal.IsCancellationRequested)
            SendEvent("socket_unregistered");

        // The old connection may only seem dead. Unsubscribe, so that it doesn't report the new one as a second login.
        Unsubscribe(old);
        socket = null;
        Close(old).Forget("Closing the socket");
    }

    private async Task Close(ISocket line)
    {
        try
        {
            await Task.Run(line.CloseAsync);
        }
        catch (Exception failure)
        {
            SendEvent("socket_close_failed", failure);
        }
    }

    /// <summary>Runs an action on the open connection, with the current match. Retries use the connection and the match of that moment.</summary>
    private async Task<T> Retryable<T>(Func<ISocket, string, Task<T>> action, bool needsMatch = false)
    {
        for (int attempt = 0; ; attempt++)
        {
            ISocket line = await Connect();

            if (needsMatch && matchJoined && joinedOn != line)
                await Rejoin();

            try
            {
                string matchId = onGoingMatchId;
                return await Outside(() => action(line, matchId));
            }
            catch (Exception failure) when (!disposal.IsCancellationRequested)
            {
                SendEvent("socket_exception", message: failure.Message);

                if (attempt == MAX_RETRIES)
                    throw;

                if (IsMatchLost(failure))
                    await WaitForNewMatch(failure);
                else if (line.IsConnected)
                    await WaitBeforeRetry(attempt);
            }
        }
    }

    private async Task InBatches(IReadOnlyList<string> ids, string failureEvent, Func<ISocket, string[], Task> action)
    {
        try
        {
            foreach (string[] batch in ids.Chunk(FOLLOW_USERS_BATCH_SIZE))
            {
                await Retryable(async (line, _) =>
                {
                    await action(line, batch);
                    return true;
                });
            }
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            SendEvent(failureEvent, failure);
        }
    }

    private Task WaitBeforeRetry(int attempt)
    {
        int wait = Backoff.GetExpoBackOff(attempt, game.Luck.For(nameof(SocketWrapper)), RETRY_DELAY);
        return Task.Delay(TimeSpan.FromMilliseconds(wait), game.Clock.Provider, disposal.Token);
    }

    private async Task<T> Outside<T>(Func<Task<T>> action)
    {
        try
        {
            return await game.AskOutside(action);
        }
        catch (OperationCanceledException unanswered) when (!disposal.IsCancellationRequested)
        {
            // The library reports a timeout as a cancellation, which elsewhere means that the game itself has cancelled the call.
            throw new TimeoutException("The socket gave no answer", unanswered);
        }
    }

    private void RevokeIfTokenInvalid(Exception failure)
    {
        if (IsTokenInvalid(failure))
            Revoke();
    }

    private static bool IsTokenInvalid(Exception failure) => failure.Message.Contains(RefusalTexts.TOKEN_INVALID, StringComparison.Ordinal);

    private void Revoke()
    {
        if (sessionRevoked)
            return;

        sessionRevoked = true;
        OnSessionRevoked?.Invoke();
    }

    private void SendEvent(string name, Exception? failure = null, string? message = null, string? matchState = null)
    {
        var payload = new Dictionary<string, string>
        {
            ["table"] = "quality",
            ["event"] = name,
            ["socket_state"] = (socket?.IsConnected ?? false).ToString()
        };

        Add("match_id", onGoingMatchId);
        Add("match_state", matchState);
        Add("error", failure?.ToString());
        Add("error_message", message ?? failure?.Message);
        EventsManager.Instance.SendEvent(payload);

        void Add(string key, string? value)
        {
            if (!string.IsNullOrWhiteSpace(value))
                payload.Add(key, value);
        }
    }
}
