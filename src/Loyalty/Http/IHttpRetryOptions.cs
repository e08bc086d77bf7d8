namespace Brumedo.Loyalty.Extensions;

/// <summary>The number of retries, and the first delay in milliseconds.</summary>
public interface IHttpRetryOptions
{
    int HttpMaxRetries { get; }
    int HttpRetryBaseDelay { get; }
}
