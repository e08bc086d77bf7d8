using Jorn.Threading;

namespace Kestrane.Tolvik;

/// <summary>
/// Runs all calls to the server: at most ten at a time, with retries. When the network is lost, calls wait until the player retries successfully.
/// A call over which the server fails, though it is there, ends with <see cref="TolvikErrorCode.Unanswered"/>, and all others go on.
/// </summary>
public sealed class NetworkManager : IDisposable
{
    private const int MAX_CONCURRENCY = 10;
    private const int MAX_RETRIES = 3;
    private const int RETRY_DELAY = 1000;
    private const int SECONDS_UNTIL_SLOW = 5;
    private const string SESSION_REVOKED_MESSAGE = "Session revoked, the player logged in on another device";

    public bool IsSessionRevoked { get; private set; }

    /// <summary>The next call has to wait until another one ends.</summary>
    public bool IsBusy => freeSlots == 0;

    /// <summary>Calls are running, and none has completed for a while.</summary>
    public bool IsSlow => freeSlots < MAX_CONCURRENCY && time.GetElapsedTime(quietSince).TotalSeconds > SECONDS_UNTIL_SLOW;

    /// <summary>The server is reachable, but calls wait because its disk is full.</summary>
    public bool LacksRoom { get; private set; }

    /// <summary>Raised for each call that begins to wait, and when a retry has failed.</summary>
    public event Action? OnNetwrokConnectionUnreachable;

    private readonly TimeProvider time;
    private readonly Random luck;
    private readonly Func<Task<bool>> probeNetwork;
    private readonly Queue<TaskCompletionSource> waitingForSlot = [];
    private readonly CancellationTokenSource disposal = new();
    private int freeSlots = MAX_CONCURRENCY;
    private long quietSince;
    private TaskCompletionSource? networkReturn;

    public NetworkManager(TimeProvider time, Random luck, Func<Task<bool>> probeNetwork)
    {
        this.time = time;
        this.luck = luck;
        this.probeNetwork = probeNetwork;
    }

    /// <summary>Completes with the call's reply, or throws a failure that a retry can't fix.</summary>
    /// <param name="name">If set, each attempt is reported under this name.</param>
    /// <param name="isNeeded">Nothing can go on without this call, as without a login: it also waits while the server only fails over it.</param>
    public async Task<T> Run<T>(Func<Task<T>> action, string name = "", bool isNeeded = false)
    {
        for (int runs = 1; ; runs++)
        {
            if (IsSessionRevoked)
                throw new TolvikException(SESSION_REVOKED_MESSAGE, TolvikErrorCode.AuthTokenInvalid);

            try
            {
                return await RunInSlot(action, name);
            }
            catch (Exception failure)
            {
                disposal.Token.ThrowIfCancellationRequested();
                Report(name, "_failed_run", runs, failure);

                // The login has ended during the attempts, and that is why the call goes no further. The server's own word for it stays.
                if (IsSessionRevoked && IsRepairable(failure) && failure is not TolvikException { error: TolvikErrorCode.AuthTokenInvalid })
                    continue;

                if (!await IsUnreachable(failure, isNeeded))
                    throw;

                if (!isNeeded && failure is TolvikException { error: TolvikErrorCode.ServiceUnavailable } && await probeNetwork())
                {
                    // The server may have come back after the last attempt, so the call gets a second run.
                    if (runs > 1)
                        throw new TolvikException(failure.Message, TolvikErrorCode.Unanswered, failure);

                    continue;
                }

                LacksRoom = failure is TolvikException { error: TolvikErrorCode.NoRoom };
            }

            await WaitForReturn();
        }
    }

    /// <summary>Completes at once when the server can be reached, otherwise after a successful retry.</summary>
    public async Task WaitForNetwork()
    {
        if (!await probeNetwork())
            await WaitForReturn();
    }

    /// <summary>
    /// Tells the player that the network is lost, and completes after a successful retry. It also ends with the session, which the player hears of
    /// instead.
    /// </summary>
    private async Task WaitForReturn()
    {
        disposal.Token.ThrowIfCancellationRequested();
        if (IsSessionRevoked)
            return;

        networkReturn ??= new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        Task back = networkReturn.Task;
        OnNetwrokConnectionUnreachable?.Invoke();
        await back;
    }

    /// <summary>Repeats the waiting calls if the server can be reached. Called when the player presses "retry".</summary>
    public async Task RetryConnections()
    {
        if (IsSessionRevoked)
            return;

        if (await probeNetwork())
            ReleaseCalls();
        else if (!IsSessionRevoked)
            OnNetwrokConnectionUnreachable?.Invoke();
    }

    public void MarkSessionRevoked()
    {
        IsSessionRevoked = true;
        ReleaseCalls();
    }

    /// <summary>Cancels all waiting calls.</summary>
    public void Dispose()
    {
        disposal.Cancel();
        networkReturn?.TrySetCanceled();

        while (waitingForSlot.TryDequeue(out TaskCompletionSource? turn))
            turn.SetCanceled();
    }

    private void ReleaseCalls()
    {
        TaskCompletionSource? waiting = networkReturn;
        networkReturn = null;
        waiting?.TrySetResult();
    }

    private async Task<T> RunInSlot<T>(Func<Task<T>> action, string name)
    {
        disposal.Token.ThrowIfCancellationRequested();

        if (freeSlots == MAX_CONCURRENCY)
            quietSince = time.GetTimestamp();

        if (freeSlots > 0)
        {
            freeSlots--;
        }
        else
        {
            var turn = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
            waitingForSlot.Enqueue(turn);
            await turn.Task;
        }

        try
        {
            return await Retry(action, name);
        }
        finally
        {
            quietSince = time.GetTimestamp();

            if (waitingForSlot.TryDequeue(out TaskCompletionSource? next))
                next.SetResult();
            else
                freeSlots++;
        }
    }

    private async Task<T> Retry<T>(Func<Task<T>> action, string name)
    {
        int failed = 0;
        try
        {
            T reply = await Retries.Run(action, MayPass, Pause, onSameThread: true);
            Report(name, "_successful_retryable_attempt", failed + 1);
            return reply;
        }
        catch (Exception failure) when (failed > MAX_RETRIES && failure is not TolvikException { error: TolvikErrorCode.Unanswered })
        {
            // Also wait after the last attempt, so that the popup doesn't flicker with each press of "retry".
            await Pause(MAX_RETRIES);
            throw;
        }

        bool MayPass(int retry, Exception failure)
        {
            if (!IsRetryable(failure))
                return false;

            Report(name, "_failed_retryable_attempt", ++failed, failure);
            return retry < MAX_RETRIES;
        }

        Task Pause(int retry) =>
            Task.Delay(TimeSpan.FromMilliseconds(Backoff.GetExpoBackOff(retry, luck, RETRY_DELAY)), time, disposal.Token);
    }

    private static void Report(string name, string happening, int attempt, Exception? failure = null)
    {
        if (name != "")
            Send("quality", name + happening, ("error", failure), ("retry_attempt", attempt), ("message", failure?.Message));
    }

    private bool IsRetryable(Exception failure) => !IsSessionRevoked && !disposal.IsCancellationRequested && IsRepairable(failure);

    /// <summary>Whether another attempt may succeed.</summary>
    private static bool IsRepairable(Exception failure) => failure is TolvikException
    {
        error: TolvikErrorCode.Conflict or TolvikErrorCode.ServiceUnavailable or TolvikErrorCode.AuthTokenInvalid or TolvikErrorCode.Unanswered
    };

    private async Task<bool> IsUnreachable(Exception failure, bool isNeeded)
    {
        if (IsSessionRevoked)
            return false;

        if (failure is TolvikException
            {
                error: TolvikErrorCode.ServiceUnavailable or TolvikErrorCode.AuthTokenInvalid or TolvikErrorCode.NoRoom
            })
            return true;

        if (isNeeded && failure is TolvikException { error: TolvikErrorCode.Unanswered })
            return true;

        // A refusal may come from a proxy or a login page instead of the server, so check whether the server answers.
        return !await probeNetwork();
    }
}
