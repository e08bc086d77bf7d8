namespace Kestrane.Tolvik;

/// <summary>A failed web request, with its HTTP status, or 0 when there was no response.</summary>
public sealed class WebRequestException(string message, int responseCode, Exception? cause = null) : Exception(message, cause)
{
    public int ResponseCode { get; } = responseCode;

    public bool IsTransient => ResponseCode is 0 or 408 or 429 or 500 or 502 or 503 or 504;
}
