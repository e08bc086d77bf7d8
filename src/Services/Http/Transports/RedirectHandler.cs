using System.Net;
using System.Net.Http;
using WebMethod = System.Net.Http.HttpMethod;

namespace Brumedo.Http;

/// <summary>Follows redirects. Cookies and authorization are only sent on to the same host.</summary>
internal sealed class RedirectHandler(HttpMessageHandler network) : DelegatingHandler(network)
{
    private const int MAX_REDIRECTS = 32;

    private static readonly string[] secrets = ["Cookie", "Authorization"];

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation)
    {
        HttpResponseMessage response = await base.SendAsync(request, cancellation).ConfigureAwait(false);
        for (int redirects = 0; redirects < MAX_REDIRECTS && GetTarget(request.RequestUri!, response) is { } target; redirects++)
        {
            if (target.Host != request.RequestUri!.Host || target.Port != request.RequestUri.Port)
                Array.ForEach(secrets, name => request.Headers.Remove(name));

            if (response.StatusCode == HttpStatusCode.SeeOther ||
                (request.Method == WebMethod.Post && response.StatusCode is HttpStatusCode.Moved or HttpStatusCode.Found))
                (request.Method, request.Content) = (WebMethod.Get, null);

            response.Dispose();
            request.RequestUri = target;
            response = await base.SendAsync(request, cancellation).ConfigureAwait(false);
        }
        return response;
    }

    /// <summary>
    /// Returns the address of the redirect. Null if there is none, or if it leads from an encrypted connection to an unencrypted one.
    /// </summary>
    private static Uri? GetTarget(Uri address, HttpResponseMessage response)
    {
        if (response.StatusCode is not (HttpStatusCode.Moved or HttpStatusCode.Found or HttpStatusCode.SeeOther or
            HttpStatusCode.TemporaryRedirect or HttpStatusCode.PermanentRedirect) || response.Headers.Location is not { } location)
            return null;

        Uri target = new(address, location);
        bool isOpen = target.Scheme == Uri.UriSchemeHttp && address.Scheme == target.Scheme;
        return isOpen || target.Scheme == Uri.UriSchemeHttps ? target : null;
    }
}
