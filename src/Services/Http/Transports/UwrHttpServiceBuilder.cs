using System.Net;
using System.Net.Http;

namespace Brumedo.Http;

/// <summary>Builds the service that games use. It sends each request from the UI thread.</summary>
/// <param name="uiThread">The UI thread; if null, requests are sent from pool threads.</param>
/// <param name="network">Replaces the network, for example by servers in this process.</param>
public sealed class UwrHttpServiceBuilder(SynchronizationContext? uiThread, HttpMessageHandler? network = null)
    : HttpServiceBuilder
{
    private static readonly TimeSpan connectTimeout = TimeSpan.FromSeconds(15);

    private readonly SynchronizationContext uiThread = uiThread ?? new SynchronizationContext();

    public UwrHttpServiceBuilder() : this(SynchronizationContext.Current)
    {
    }

    /// <summary>The longest time without data before a connection counts as broken, independent of the requests' timeouts.</summary>
    public TimeSpan LongestSilence { get; init; } = TimeSpan.FromSeconds(60);

    public static Dictionary<string, string> CreateDefaultHeaders(BuildConfiguration configuration)
    {
        Dictionary<string, string> headers = [];
        foreach ((string name, string value) in configuration.DefaultHeaders)
            headers[name] = headers.TryGetValue(name, out string? before) ? $"{before},{value}" : value;

        string? encodings = configuration.DecompressionMethods switch
        {
            DecompressionMethods.None => Encodings.Identity,
            DecompressionMethods.GZip => Encodings.GZip,
            DecompressionMethods.Deflate => Encodings.Deflate,
            DecompressionMethods.GZip | DecompressionMethods.Deflate => $"{Encodings.GZip},{Encodings.Deflate}",
            _ => null
        };
        if (encodings is not null)
            headers[Headers.AcceptEncoding] = encodings;
        if (configuration.UserAgentValue is { } userAgent)
            headers[Headers.UserAgent] = userAgent;
        if (configuration.CachingDisabled)
            headers[Headers.CacheControl] = CacheControls.NoStore;
        return headers;
    }

    protected override IHttpService BuildInternal(BuildConfiguration configuration)
    {
        HttpMessageHandler handler = network ?? new SocketsHttpHandler
        {
            ConnectTimeout = connectTimeout,
            AutomaticDecompression = configuration.DecompressionMethods,
            AllowAutoRedirect = false,

            // Callers set their cookies themselves. A proxy from the environment would also get requests to this machine.
            UseCookies = false,
            UseProxy = false
        };
        UwrHttpService service = new(configuration.FollowRedirects ? new RedirectHandler(handler) : handler,
            CreateDefaultHeaders(configuration), configuration.TimeoutDuration ?? TimeSpan.Zero, LongestSilence);
        return new ThreadSafeHttpServiceDecorator(service, uiThread);
    }
}
