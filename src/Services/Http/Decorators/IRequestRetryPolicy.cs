namespace Brumedo.Http;

/// <summary>Says what is sent again, and when. Attempts count from 0, the first send.</summary>
public interface IRequestRetryPolicy
{
    bool ShouldRetryOnResponse(HttpResponse response, int attemptIndex);
    bool ShouldRetryOnException(Exception? exception, int attemptIndex);
    int GetNextRetryDelayMs(int attemptIndex);
}
