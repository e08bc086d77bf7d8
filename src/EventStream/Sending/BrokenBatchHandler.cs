using Jorn.Api;

namespace Jorn.Events.Sending;

/// <summary>Decides whether a batch that the server has refused is broken, so that it is no longer sent.</summary>
public interface IBrokenBatchHandler
{
    BrokenBatchHandlerResult IsBroken(JsonLineEventsBatch? batch, JornEventSenderResult sendResult);
}

public readonly record struct BrokenBatchHandlerResult(bool IsBroken, string? ReasonMessage);

/// <summary>Treats a batch as broken if it was refused several times in a row with certain status codes.</summary>
public sealed class BrokenBatchHandler : IBrokenBatchHandler
{
    private readonly bool isEnabled;
    private readonly int[] errorCodes;
    private readonly int retries;
    private Guid lastBatchGuid;
    private int retriesCount;

    public BrokenBatchHandler(bool isEnabled, int[] errorCodes, int retries)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(retries, 1);
        ArgumentNullException.ThrowIfNull(errorCodes);
        this.isEnabled = isEnabled;
        this.errorCodes = errorCodes;
        this.retries = retries;
    }

    public BrokenBatchHandlerResult IsBroken(JsonLineEventsBatch? batch, JornEventSenderResult sendResult)
    {
        if (batch is null || !isEnabled)
            return default;

        if (batch.RequestId != lastBatchGuid)
            (lastBatchGuid, retriesCount) = (batch.RequestId, 0);

        int status = (sendResult.Exception as ApiResponseException)?.Response?.StatusCode ?? 0;
        if (!errorCodes.Contains(status) || ++retriesCount <= retries)
            return default;

        return new BrokenBatchHandlerResult(true,
            $"{retriesCount} times got status code assumed as error for batch {lastBatchGuid}. Last status code {status}.");
    }
}
