using Brumedo.Http;

namespace Kestrane.Tarnhold;

/// <summary>The program's calls, for which the clock of a headless game waits as it does for those to the game's own server.</summary>
internal sealed class LoyaltyWeb(IHttpService web, GameHost host) : HttpService
{
    /// <summary>A program that says nothing at all must not hold up the game.</summary>
    private static readonly TimeSpan PATIENCE = TimeSpan.FromSeconds(2);

    protected override Task<HttpContentResponse> SendRequestInternalAsync(HttpRequest request, CancellationToken cancellation)
    {
        Task<HttpContentResponse> answer = web.SendRequestAsync(request, cancellation);
        host.HoldClockFor(answer.WaitAsync(PATIENCE));
        return answer;
    }

    protected override void Dispose(bool disposing) => web.Dispose();
}
