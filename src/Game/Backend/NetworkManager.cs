namespace Kestrane.Tolvik;

/// <summary>
/// Under every call to the backend: lets ten through at a time, repeats what may pass, and when the network is gone holds
/// the calls until the player has found it again.
/// </summary>
public sealed class NetworkManager : IDisposable
{
    private const int MAX_CONCURRENCY = 10;
    private const int MAX_RETRIES = 3;
    private const int RETRY_DELAY = 1000;
    private const int SECONDS_UNTIL_SLOW = 5;
    private const string SESSION_REVOKED_MESSAGE = "Session revoked, the player logged in on another device";

    public bool IsSessionRevoked { get; private set; }

    /// <summary>Calls are under way, and for a while none has come to its end.</summary>
    public bool IsSlow => freeSlots < MAX_CONCURRENCY && time.GetElapsedTime(quietSince).TotalSeconds > SECONDS_UNTIL_SLOW;

    /// <summary>The server is there, but calls wait until it can write again.</summary>
    public bool LacksRoom { get; private set; }

    /// <summary>Raised for each call that begins to wait, and when a retry was in vain.</summary>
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

    /// <summary>Ends with the call's reply, or with a failure that no waiting mends.</summary>
    /// <param name="name">Has each attempt reported under it, for calls that are under suspicion.</param>
    /// <param name="canGiveUp">The game can go on without an answer when the server is there, but fails over this call again.</param>
    public async Task<T> Run<T>(Func<Task<T>> action, string name = "", bool canGiveUp = false)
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

                if (!await IsUnreachable(failure))
                    throw;

                // The player has found the server again, and would be asked to do so for ever.
                if (canGiveUp && runs > 1 && failure is TolvikException { error: TolvikErrorCode.ServiceUnavailable } && await probeNetwork())
                    throw new TolvikException(failure.Message, TolvikErrorCode.Unanswered, failure);

                LacksRoom = failure is TolvikException { error: TolvikErrorCode.NoRoom };
            }

            await WaitForReturn();
        }
    }

    /// <summary>Ends at once when the server can be reached, else when the player has found it again.</summary>
    public async Task WaitForNetwork()
    {
        if (!await probeNetwork())
            await WaitForReturn();
    }

    /// <summary>Tells the player that the network is gone, and ends when it was found again at the player's request.</summary>
    public async Task WaitForReturn()
    {
        disposal.Token.ThrowIfCancellationRequested();
        networkReturn ??= new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        Task back = networkReturn.Task;
        OnNetwrokConnectionUnreachable?.Invoke();
        await back;
    }

    /// <summary>The player asks for another attempt.</summary>
    public async Task RetryConnections()
    {
        if (IsSessionRevoked)
            return;

        if (await probeNetwork())
            ReleaseCalls();
        else
            OnNetwrokConnectionUnreachable?.Invoke();
    }

    public void MarkSessionRevoked()
    {
        IsSessionRevoked = true;
        ReleaseCalls();
    }

    /// <summary>Ends all calls that wait for something as cancelled.</summary>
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
        for (int attempt = 0; ; attempt++)
        {
            try
            {
                T reply = await action();
                Report(name, "_successful_retryable_attempt", attempt + 1);
                return reply;
            }
            catch (Exception failure) when (IsRetryable(failure))
            {
                Report(name, "_failed_retryable_attempt", attempt + 1, failure);

                // The wait after the last attempt is meant: it keeps the popup from flashing up with each press of "retry".
                int wait = Backoff.GetExpoBackOff(attempt, luck, RETRY_DELAY);
                await Task.Delay(TimeSpan.FromMilliseconds(wait), time, disposal.Token);

                if (attempt == MAX_RETRIES)
                    throw;
            }
        }
    }

    private static void Report(string name, string happening, int attempt, Exception? failure = null)
    {
        if (name != "")
            Send("quality", name + happening, ("error", failure), ("retry_attempt", attempt), ("message", failure?.Message));
    }

    private bool IsRetryable(Exception failure) => !IsSessionRevoked && !disposal.IsCancellationRequested &&
        failure is TolvikException
        {
            error: TolvikErrorCode.Conflict or TolvikErrorCode.ServiceUnavailable or TolvikErrorCode.AuthTokenInvalid
        };

    private async Task<bool> IsUnreachable(Exception failure)
    {
        if (IsSessionRevoked)
            return false;

        if (failure is TolvikException
            {
                error: TolvikErrorCode.ServiceUnavailable or TolvikErrorCode.AuthTokenInvalid or TolvikErrorCode.NoRoom
            })
            return true;

        // Also a refusal may only look like one when something on the way answers in the server's place.
        return !await probeNetwork();
    }
}
