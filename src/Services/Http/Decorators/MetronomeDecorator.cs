using System.Diagnostics;
using Jorn.Metronome;
using Jorn.Threading;

namespace Brumedo.Http;

/// <summary>Reports every call to the metronome, without changing it.</summary>
public sealed class MetronomeDecorator(IHttpService service, bool sendQuery) : HttpServiceDecorator(service)
{
    protected override async Task<T> Send<T>(HttpRequest request, Func<Task<T>> send, CancellationToken cancellation)
    {
        DateTime start = PlatformTime.UtcNow;
        var watch = Stopwatch.StartNew();
        string url = FormatUrl(request.Url);
        T response;
        try
        {
            response = await send().ConfigureAwait(false);
        }
        catch (Exception failure)
        {
            MetronomeManager.Publish(new HttpCallFailedV2(url, start, watch.ElapsedMilliseconds, failure));
            throw;
        }

        MetronomeManager.Publish(new HttpCallV2(url, start, watch.ElapsedMilliseconds, response.StatusCode));
        return response;
    }

    private string FormatUrl(string url) => sendQuery ? url : url.Split('?')[0];
}
