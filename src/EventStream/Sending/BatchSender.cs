using Jorn.Events.Batching;
using Jorn.Events.Observer;
using Jorn.Events.Storage;
using Vantry;

namespace Jorn.Events.Sending;

/// <summary>Sends stored batches, the oldest first.</summary>
public interface IBatchSender
{
    event Action<JornEventStreamSendFailedDto>? SendFailed;

    /// <summary>Raised when no events of the current user are left to send.</summary>
    event Action? AuthorisedSendFinished;

    /// <summary>Raised when no events without a user are left to send.</summary>
    event Action? UnAuthorisedSendFinished;
    event Action<JsonLineEventsBatch>? BatchSent;
    event Action<JsonLineEventsBatch, string>? BrokenBatch;

    /// <returns>Whether nothing is left to send, including events that were stored meanwhile.</returns>
    Task<bool> FlushAsync();
}

public enum SendBatchResult
{
    NoBatchToSend,
    ServerReturnNoSuccess,
    ExceptionOccured,
    BatchSent,
    LastBatchSent
}

/// <summary>
/// Sends batches in one run at a time, which all callers share. A batch is deleted from the storage when the server has accepted it.
/// </summary>
public sealed class BatchSender : IBatchSender, IDisposable
{
    private const int SafeLoopLimit = 16;

    private readonly Logger log;
    private readonly IUserEventStorage storage;
    private readonly IJornEventSender sender;
    private readonly IUserIdProvider userIdProvider;
    private readonly IAuthorizedFlagProvider authorizedFlagProvider;
    private readonly IInternalEventStateTracker eventStateTracker;
    private readonly IBrokenBatchHandler brokenBatchHandler;
    private readonly bool processLastBatchSentFlag;
    private readonly SingleRun<bool> sending;
    private bool disposed;

    /// <param name="processLastBatchSentFlag">Whether a run ends after the last stored batch, without looking for another one.</param>
    public BatchSender(IUserEventStorage storage, IJornEventSender sender, IUserIdProvider userIdProvider,
        IAuthorizedFlagProvider authorizedFlagProvider, IInternalEventStateTracker eventStateTracker,
        IBrokenBatchHandler brokenBatchHandler, ILoggerFactory loggerFactory, bool processLastBatchSentFlag)
    {
        this.storage = storage;
        this.sender = sender;
        this.userIdProvider = userIdProvider;
        this.authorizedFlagProvider = authorizedFlagProvider;
        this.eventStateTracker = eventStateTracker;
        this.brokenBatchHandler = brokenBatchHandler;
        this.processLastBatchSentFlag = processLastBatchSentFlag;
        log = loggerFactory.GetLogger(nameof(BatchSender));
        sending = new SingleRun<bool>(SendingTaskAsync);
    }

    public event Action<JornEventStreamSendFailedDto>? SendFailed;
    public event Action? AuthorisedSendFinished;
    public event Action? UnAuthorisedSendFinished;
    public event Action<JsonLineEventsBatch>? BatchSent;
    public event Action<JsonLineEventsBatch, string>? BrokenBatch;

    /// <summary>The current run, or the last one.</summary>
    internal Task<bool> SendingTask => sending.Current;

    public async Task<bool> FlushAsync()
    {
        // Events that are stored at the end of a run aren't sent by it, so the storage is checked again.
        if (!disposed)
            return await sending.StartOrJoin().ConfigureAwait(false) && await IsNothingStored().ConfigureAwait(false);

        log.Trace("FlushAsync called in a disposed state. Ignore the call.");
        return false;
    }

    /// <summary>Stops sending. A running run ends before its next batch.</summary>
    public void Dispose() => disposed = true;

    private async Task<bool> SendingTaskAsync()
    {
        log.Trace("SendingTaskAsync started.");
        try
        {
            SendBatchResult ofUser = await SendBatches(
                GetAuthorizedUser, true, () => AuthorisedSendFinished?.Invoke()).ConfigureAwait(false);
            if (ofUser is SendBatchResult.ServerReturnNoSuccess or SendBatchResult.ExceptionOccured)
                return false;

            SendBatchResult ofNobody = await SendBatches(
                () => UserIdNullConst.NullUserId, false, () => UnAuthorisedSendFinished?.Invoke()).ConfigureAwait(false);
            log.Trace($"SendingTaskAsync finished: {ofUser}, {ofNobody}.");
            return IsDone(ofUser) && IsDone(ofNobody);
        }
        catch (Exception failure)
        {
            log.Error("SendingTaskAsync exception!", failure);
            return false;
        }
    }

    private static bool IsDone(SendBatchResult result) =>
        result is SendBatchResult.NoBatchToSend or SendBatchResult.LastBatchSent;

    private async Task<bool> IsNothingStored()
    {
        try
        {
            string? userId = authorizedFlagProvider.IsAuthorized() ? userIdProvider.GetUserId() : null;
            return (userId is null || await storage.GetSizeAsync(userId).ConfigureAwait(false) == 0) &&
                await storage.GetSizeAsync(UserIdNullConst.NullUserId).ConfigureAwait(false) == 0;
        }
        catch (Exception failure)
        {
            log.Error("FlushAsync can't tell whether anything is left to send.", failure);
            return false;
        }
    }

    private string? GetAuthorizedUser()
    {
        if (!authorizedFlagProvider.IsAuthorized())
            return null;

        string? userId = userIdProvider.GetUserId();
        if (userId is null)
            log.Error("IUserIdProvider should not return null when IAuthorizedFlagProvider return true.");
        return userId;
    }

    /// <param name="getUser">Returns the user whose batches are sent. It is called before each batch, because the user may change meanwhile.</param>
    private async Task<SendBatchResult> SendBatches(Func<string?> getUser, bool isAuth, Action onFinished)
    {
        SendBatchResult result = SendBatchResult.NoBatchToSend;
        for (int i = 0; i < SafeLoopLimit; i++)
        {
            if (disposed)
            {
                log.Trace(
                    $"SendingTaskAsync in a disposed state. Early exit before sending {(isAuth ? "auth" : "unauth")} batches.");
                return SendBatchResult.ExceptionOccured;
            }
            if (getUser() is not { } userId)
                return result;

            result = await TrySendBatchAsync(userId, isAuth).ConfigureAwait(false);
            if (result == SendBatchResult.ServerReturnNoSuccess)
                return result;

            if (result == SendBatchResult.NoBatchToSend || (result == SendBatchResult.LastBatchSent && processLastBatchSentFlag))
            {
                onFinished();
                return result;
            }
        }
        return result;
    }

    private async Task<SendBatchResult> TrySendBatchAsync(string userId, bool isAuth)
    {
        if (await storage.GetBatchAsync(userId).ConfigureAwait(false) is not { } batch)
            return SendBatchResult.NoBatchToSend;

        if (batch.Events is null)
        {
            log.Error($"TrySendBatchAsync Batch.Events is null! batch.RequestId = {batch.RequestId}");
            return SendBatchResult.NoBatchToSend;
        }

        log.Trace($"TrySendBatchAsync trying to send batch. batch.RequestId = {batch.RequestId}");
        eventStateTracker.InvokeBeforeSending(isAuth, batch);
        JornEventSenderResult result = await sender.SendFileAsync(batch.Events, batch.RequestId, isAuth).ConfigureAwait(false);
        if (!result.Success)
        {
            await OnRefused(batch, result, isAuth).ConfigureAwait(false);
            return SendBatchResult.ServerReturnNoSuccess;
        }

        BatchSent?.Invoke(batch);
        eventStateTracker.InvokeSendingSuccess(isAuth, batch);
        await storage.RemoveAsync(batch).ConfigureAwait(false);
        return batch.IsLast ? SendBatchResult.LastBatchSent : SendBatchResult.BatchSent;
    }

    private async Task OnRefused(JsonLineEventsBatch batch, JornEventSenderResult result, bool isAuth)
    {
        SendFailed?.Invoke(new JornEventStreamSendFailedDto(batch, result.Response, result.Exception));
        eventStateTracker.InvokeSendingFail(isAuth, batch, result.Exception);
        (bool isBroken, string? reason) = brokenBatchHandler.IsBroken(batch, result);
        if (!isBroken)
            return;

        log.Warn($"TrySendBatchAsync batch is broken! batch.RequestId = {batch.RequestId}, reason = {reason}");
        BrokenBatch?.Invoke(batch, reason!);
        await storage.RemoveAsync(batch).ConfigureAwait(false);
    }
}
