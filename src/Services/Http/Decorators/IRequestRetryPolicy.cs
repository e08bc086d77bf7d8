namespace Brumedo.Http;

/// <summary>Decides whether a request is repeated, and after which delay. Attempts count from 0, which is the first one.</summary>
public interface IRequestRetryPolicy
{
    bool ShouldRetryOnResponse(HttpResponse response, int attemptIndex);
    bool ShouldRetryOnException(Exception? exception, int attemptIndex);
    int GetNextRetryDelayMs(int attemptIndex);
}
