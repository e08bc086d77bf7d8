using Brumedo.Http;

namespace Kestrane.Tarnhold;

/// <summary>Makes the program's calls. The clock of a headless game waits for them, as it does for calls to the game's own server.</summary>
internal sealed class LoyaltyWeb(IHttpService web, GameHost host) : HttpService
{
    /// <summary>The longest time for which the clock waits, in case the program never answers.</summary>
    private static readonly TimeSpan patience = TimeSpan.FromSeconds(2);

    protected override Task<HttpContentResponse> SendRequestInternalAsync(HttpRequest request, CancellationToken cancellation)
    {
        Task<HttpContentResponse> answer = web.SendRequestAsync(request, cancellation);
        host.HoldClockFor(answer.WaitAsync(patience));
        return answer;
    }

    protected override void Dispose(bool disposing) => web.Dispose();
}
