using System.Net;
using System.Net.Http;
using System.Net.Http.Headers;

namespace Brumedo.Http;

/// <summary>Builds services that use one of the runtime's message handlers.</summary>
public abstract class MessageHandlerBasedHttpServiceBuilder : HttpServiceBuilder
{
    protected override IHttpService BuildInternal(BuildConfiguration configuration) => new MessageHandlerBasedHttpService(
        CreateMessageHandler(configuration.Proxy, configuration.DecompressionMethods, configuration.FollowRedirects),
        client => Configure(client, configuration));

    protected abstract HttpMessageHandler CreateMessageHandler(Uri? proxy, DecompressionMethods decompressionMethods, bool followRedirects);

    private static void Configure(HttpClient client, BuildConfiguration configuration)
    {
        if (configuration.TimeoutDuration is { } timeout)
            client.Timeout = timeout;
        if (configuration.CachingDisabled)
            client.DefaultRequestHeaders.CacheControl = new CacheControlHeaderValue { NoCache = true, NoStore = true };
        if (configuration.UserAgentValue is { } userAgent)
            client.DefaultRequestHeaders.Add(Headers.UserAgent, userAgent);
        foreach ((string name, string value) in configuration.DefaultHeaders)
            client.DefaultRequestHeaders.Add(name, value);
    }
}

/// <summary>Uses the runtime's standard handler, or one that the host creates.</summary>
public sealed class NetHttpServiceBuilder(Func<HttpClientHandler?>? handlerFactory = null)
    : MessageHandlerBasedHttpServiceBuilder
{
    protected override HttpMessageHandler CreateMessageHandler(Uri? proxy, DecompressionMethods decompressionMethods, bool followRedirects)
    {
        HttpClientHandler handler = handlerFactory?.Invoke() ?? new HttpClientHandler();
        handler.AutomaticDecompression = decompressionMethods;
        handler.AllowAutoRedirect = false;
        if (proxy is not null)
            (handler.UseProxy, handler.Proxy) = (true, new WebProxy(proxy));
        return followRedirects ? new RedirectHandler(handler) : handler;
    }
}
