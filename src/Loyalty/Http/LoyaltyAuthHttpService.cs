using Brumedo.Http;
using Brumedo.Loyalty.Session;

namespace Brumedo.Loyalty.Extensions;

/// <summary>Adds the player's present access token to requests.</summary>
internal sealed class LoyaltyAuthHttpService(IHttpService inner, ISessionProvider sessionProvider) : HttpServiceDecorator(inner)
{
    protected override Task<T> Send<T>(HttpRequest request, Func<Task<T>> send, CancellationToken cancellation)
    {
        request.WithAccessTokenCookieHeader(sessionProvider.GetSession().AccessToken);
        return send();
    }
}
