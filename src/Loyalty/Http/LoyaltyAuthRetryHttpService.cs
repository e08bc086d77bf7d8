using Brumedo.Http;
using Brumedo.Loyalty.Session;
using Jorn.Api;

namespace Brumedo.Loyalty.Extensions;

/// <summary>Renews the login when it has expired, and repeats the request once.</summary>
internal sealed class LoyaltyAuthRetryHttpService(IHttpService inner, LoyaltySessionFacade session) : HttpServiceDecorator(inner)
{
    protected override async Task<T> Send<T>(HttpRequest request, Func<Task<T>> send, CancellationToken cancellation)
    {
        int generation = session.SessionGeneration;
        try
        {
            T response = await send().ConfigureAwait(false);
            if (response.StatusCode != LoyaltyRequestRetryPolicy.UnauthorizedStatusCode)
                return response;
            (response as IDisposable)?.Dispose();
        }
        catch (ApiResponseException failure)
            when (failure.Response.StatusCode == LoyaltyRequestRetryPolicy.UnauthorizedStatusCode)
        {
            // Some services throw instead of returning the status.
        }

        await session.RefreshIfStaleAsync(generation, cancellation).ConfigureAwait(false);
        return await send().ConfigureAwait(false);
    }
}
