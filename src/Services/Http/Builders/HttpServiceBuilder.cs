using System.Globalization;
using System.Net;

namespace Brumedo.Http;

/// <summary>Builds an HTTP service. The transport is wrapped by the reports of its calls, and then by the registered decorators.</summary>
public abstract class HttpServiceBuilder
{
    private readonly List<(Func<IHttpService, IHttpService> Decorate, int OrderNumber)> decorators = [];
    private readonly BuildConfiguration configuration = new();
    private bool allowQueryInLogs = true;

    public HttpServiceBuilder AutomaticDecompression(DecompressionMethods methods) =>
        With(() => configuration.DecompressionMethods = methods);
    public HttpServiceBuilder DisableCaching() => With(() => configuration.CachingDisabled = true);
    public HttpServiceBuilder DisableAutoRedirects() => With(() => configuration.FollowRedirects = false);
    public HttpServiceBuilder DefaultHeader(string name, string value) =>
        With(() => configuration.DefaultHeaders.Add((name, value)));
    public HttpServiceBuilder Timeout(TimeSpan duration) => With(() => configuration.TimeoutDuration = duration);
    public HttpServiceBuilder UserAgent(string userAgent) => With(() => configuration.UserAgentValue = userAgent);

    public HttpServiceBuilder UseProxy(string host, int port) =>
        With(() => configuration.Proxy = new Uri(string.Create(CultureInfo.InvariantCulture, $"http://{host}:{port}")));

    /// <summary>Leaves out the query in the reports of calls.</summary>
    public HttpServiceBuilder NoQueryInLogs() => With(() => allowQueryInLogs = false);

    /// <param name="orderNumber">The decorator with the largest number is the outermost.</param>
    public HttpServiceBuilder Decorate(Func<IHttpService, IHttpService> decorate, int orderNumber) =>
        With(() => decorators.Add((decorate, orderNumber)));

    public IHttpService Build() => decorators.OrderBy(decorator => decorator.OrderNumber).Aggregate(
        (IHttpService)new MetronomeDecorator(BuildInternal(configuration), allowQueryInLogs),
        (service, decorator) => decorator.Decorate(service));

    protected abstract IHttpService BuildInternal(BuildConfiguration configuration);

    private HttpServiceBuilder With(Action change)
    {
        change();
        return this;
    }

    /// <summary>The settings for the transport.</summary>
    public sealed class BuildConfiguration
    {
        public bool CachingDisabled { get; set; }
        public bool FollowRedirects { get; set; } = true;
        public string? UserAgentValue { get; set; }

        /// <summary>The timeout of requests that don't have their own.</summary>
        public TimeSpan? TimeoutDuration { get; set; }
        public Uri? Proxy { get; set; }
        public DecompressionMethods DecompressionMethods { get; set; } = DecompressionMethods.GZip | DecompressionMethods.Deflate;
        public List<(string Name, string Value)> DefaultHeaders { get; } = [];
    }
}
