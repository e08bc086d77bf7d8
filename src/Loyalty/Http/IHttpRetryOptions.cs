namespace Brumedo.Loyalty.Extensions;

/// <summary>How often failed requests are sent again, and after how many milliseconds first.</summary>
public interface IHttpRetryOptions
{
    int HttpMaxRetries { get; }
    int HttpRetryBaseDelay { get; }
}
