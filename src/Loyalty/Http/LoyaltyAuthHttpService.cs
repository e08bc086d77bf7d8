using Brumedo.Http;
using Brumedo.Loyalty.Session;

namespace Brumedo.Loyalty.Extensions;

/// <summary>Sends requests in the player's name, each time with the token of that moment.</summary>
internal sealed class LoyaltyAuthHttpService(IHttpService inner, ISessionProvider sessionProvider) : HttpServiceDecorator(inner)
{
    protected override Task<T> Send<T>(HttpRequest request, Func<Task<T>> send, CancellationToken cancellation)
    {
        request.WithAccessTokenCookieHeader(sessionProvider.GetSession().AccessToken);
        return send();
    }
}
