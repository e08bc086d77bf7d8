namespace Kestrane.Tolvik;

/// <summary>A web request that failed: with the status that was answered, or 0 when there was no answer.</summary>
public sealed class WebRequestException(string message, int responseCode, Exception? cause = null) : Exception(message, cause)
{
    public int ResponseCode { get; } = responseCode;

    /// <summary>Another attempt may go better.</summary>
    public bool IsTransient => ResponseCode is 0 or 408 or 429 or 500 or 502 or 503 or 504;
}
