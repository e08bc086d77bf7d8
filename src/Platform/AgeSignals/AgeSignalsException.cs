namespace Kestrane.Platform;

/// <param name="errorCode">See <see cref="AgeSignalsErrorCodeConstants"/>.</param>
public sealed class AgeSignalsException(string message, int errorCode) : Exception(message)
{
    public int ErrorCode { get; } = errorCode;
}
