using System.Text;
using System.Text.Json;
using Kestrane.Rules;
using Nakama;

namespace Kestrane.Tolvik;

/// <summary>
/// Matches on the server: the player joins one at a time by its id, then sends requests and gets replies. Requests are repeated after a lost
/// connection or a restarted match, always with the same id, so that the server acts once.
/// </summary>
public sealed partial class SocketWrapper
{
    /// <summary>The key of a request's id. The server carries out each id once, whichever way it comes.</summary>
    public const string MESSAGE_ID = "messageId";

    private const int REPLY_MILLISECONDS = 5000;
    private const int NEW_MATCH_MILLISECONDS = 30000;
    private const long OPCODE_JOIN = 0;
    private const long OPCODE_MATCH_TERMINATE = 137;

    private readonly Dictionary<string, TaskCompletionSource<MatchState>> replies = [];
    private TaskCompletionSource<MatchState>? nextJoinState;
    private TaskCompletionSource? quit;
    private Task<MatchState?>? joining;
    private ISocket? joinedOn;
    private string onGoingMatchId = "";
    private bool matchJoined;

    /// <summary>
    /// The server has ended the match with this id. The match's owner then requests a new one, quits this one and joins the new one, where pending
    /// requests continue.
    /// </summary>
    public event Action<string>? OnMatchTerminate;

    /// <summary>
    /// Joins a match and returns its first state. Null when it was joined already, or when no state arrived. Waits until the previous match was quit.
    /// </summary>
    public async Task<MatchState?> JoinMatchAsync(string newMatchId)
    {
        while (onGoingMatchId != "" && onGoingMatchId != newMatchId)
        {
            quit ??= new TaskCompletionSource();
            await quit.Task;
        }

        onGoingMatchId = newMatchId;
        return await Rejoin();
    }

    /// <summary>
    /// Sends a request to the current match and returns the reply. Null when none arrived, or when the match was quit in the meantime.
    /// </summary>
    public async Task<MatchState?> SendMatchStateAsync(long opcode, IReadOnlyDictionary<string, object?>? data = null)
    {
        string messageId = data?.GetValueOrDefault(MESSAGE_ID) as string ?? Guid.NewGuid().ToString();
        string request = Json.Write(new Dictionary<string, object?>(data ?? new Dictionary<string, object?>()) { [MESSAGE_ID] = messageId });

        var reply = new TaskCompletionSource<MatchState>();
        replies.Add(messageId, reply);
        string matchState = "op code " + opcode;

        try
        {
            for (int pass = 0; pass <= MAX_RETRIES; pass++)
            {
                if (pass == 0)
                    SendEvent("send_match_state", matchState: matchState);
                else
                    SendEvent("match_send_retry_start", matchState: request);
                await Retryable((line, matchId) => Send(line, matchId, opcode, request), needsMatch: true);

                if (await ArrivesInTime(reply.Task, REPLY_MILLISECONDS))
                    return await reply.Task;

                if (pass == 0)
                    SendEvent("send_match_state_timed_out", message: "send match state timed out", matchState: matchState);

                if (onGoingMatchId == "")
                    return null;
            }

            SendEvent("match_send_retry_failed", message: request);
            return null;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            SendEvent("send_match_state_failed", failure, matchState: matchState);
            throw;
        }
        finally
        {
            replies.Remove(messageId);
        }
    }

    /// <summary>Forgets the current match without telling the server.</summary>
    public void QuitMatch()
    {
        onGoingMatchId = "";
        matchJoined = false;
        joining = null;

        TaskCompletionSource? waiting = quit;
        quit = null;
        waiting?.TrySetResult();
    }

    /// <summary>No other match will replace the one that the server has ended, so requests that wait for one fail at once.</summary>
    public void GiveUpMatch(Exception reason)
    {
        TaskCompletionSource<MatchState>? waiting = nextJoinState;
        nextJoinState = null;
        waiting?.TrySetException(reason);
    }

    private static async Task<bool> Send(ISocket line, string matchId, long opcode, string request)
    {
        await line.SendMatchStateAsync(matchId, opcode, request);
        return true;
    }

    private Task<MatchState?> Rejoin()
    {
        if (joining is not { IsCompleted: false })
            joining = Join();

        return joining;
    }

    private async Task<MatchState?> Join()
    {
        try
        {
            for (int pass = 0; pass <= MAX_RETRIES && onGoingMatchId != ""; pass++)
            {
                SendEvent(pass == 0 ? "JoinMatchAsync_started" : "match_join_retry_start");
                Task<MatchState> firstState = NextJoinState();
                IMatch match = await Retryable((line, matchId) => line.JoinMatchAsync(matchId));
                joinedOn = socket;

                // The player was in this match before, so the server doesn't send its first state.
                if (matchJoined && match.Presences.Count() == 1)
                    return null;

                if (await ArrivesInTime(firstState, REPLY_MILLISECONDS))
                {
                    matchJoined = true;
                    return await firstState;
                }

                if (pass == 0)
                    SendEvent("match_join_timed_out", message: "match join timed out");
            }

            if (onGoingMatchId != "")
                SendEvent("match_join_retry_failed", message: "match join retry failed");
            return null;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            SendEvent("JoinMatchAsync_failed", failure);
            throw;
        }
    }

    private void ReceiveMatchState(IMatchState received)
    {
        SendEvent("received_match_state", matchState: received.OpCode.ToString());
        var state = new MatchState(received.OpCode, Encoding.UTF8.GetString(received.State));

        if (state.OpCode == OPCODE_MATCH_TERMINATE)
        {
            EndMatch();
        }
        else if (state.OpCode == OPCODE_JOIN)
        {
            // A late state of a match that was quit must not be taken for the new match's.
            if (received.MatchId != onGoingMatchId)
                return;

            TaskCompletionSource<MatchState>? waiting = nextJoinState;
            nextJoinState = null;
            waiting?.TrySetResult(state);
        }
        else if (ReadMessageId(state.Text) is { } messageId && replies.TryGetValue(messageId, out var reply))
        {
            reply.TrySetResult(state);
        }
    }

    private static string? ReadMessageId(string text)
    {
        try
        {
            return Json.Read<Dictionary<string, object?>>(text)?.GetValueOrDefault("Message_Id") as string;
        }
        catch (JsonException)
        {
            // The message doesn't answer a request.
            return null;
        }
    }

    private void EndMatch()
    {
        matchJoined = false;
        OnMatchTerminate?.Invoke(onGoingMatchId);
    }

    private async Task WaitForNewMatch(Exception failure)
    {
        // Listen before raising the event, because the owner may join the new match at once.
        Task<MatchState> joined = NextJoinState();
        EndMatch();

        if (!await ArrivesInTime(joined, NEW_MATCH_MILLISECONDS))
            throw failure;

        await joined;
    }

    private Task<MatchState> NextJoinState() =>
        (nextJoinState ??= new TaskCompletionSource<MatchState>()).Task;

    private async Task<bool> ArrivesInTime(Task task, int milliseconds)
    {
        // The reply comes from the network: a headless clock waits up to a second of real time for it.
        game.HoldClockFor(task.WaitAsync(TimeSpan.FromSeconds(1)));

        using var decided = CancellationTokenSource.CreateLinkedTokenSource(disposal.Token);
        Task limit = Task.Delay(TimeSpan.FromMilliseconds(milliseconds), game.Clock.Provider, decided.Token);
        bool isInTime = await Task.WhenAny(task, limit) == task;
        disposal.Token.ThrowIfCancellationRequested();
        decided.Cancel();
        return isInTime;
    }

    private static bool IsMatchLost(Exception failure) => failure.Message.Contains(RefusalTexts.MATCH_NOT_FOUND, StringComparison.Ordinal);
}
