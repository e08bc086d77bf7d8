namespace Brumedo.Http;

/// <summary>Accepts requests from any thread, and sends them from the UI thread in a later turn.</summary>
public sealed class ThreadSafeHttpServiceDecorator(IHttpService httpService, SynchronizationContext uiThread) : HttpService
{
    protected override Task<HttpContentResponse> SendRequestInternalAsync(HttpRequest request, CancellationToken cancellation)
    {
        TaskCompletionSource<HttpContentResponse> answer = new();
        uiThread.Post(async _ =>
        {
            try
            {
                answer.SetResult(await httpService.SendRequestAsync(request, cancellation));
            }
            catch (OperationCanceledException)
            {
                answer.SetCanceled(CancellationToken.None);
            }
            catch (Exception failure)
            {
                answer.SetException(failure);
            }
        }, null);
        return answer.Task;
    }

    protected override void Dispose(bool disposing) => uiThread.Post(_ => httpService.Dispose(), null);
}
