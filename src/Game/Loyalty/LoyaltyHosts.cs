/*
 * Acts both as an HTTP message handler and as the source of the widget page's content for the
 * browser. Answer takes the browser's requests for the widget host, serves art through FindArt,
 * and turns the rest into HTTP messages. These go through the same SendAsync as the requests of an
 * HTTP client, so the host check and the redirection apply to both.
 */
using System.Net;
using System.Text.RegularExpressions;
using Brumedo.Ludix.Browser.Pages;

namespace Kestrane.Tarnhold;

/// <summary>
/// Sends requests to the program's two hosts, and refuses all others. Hosts that end in ".test" exist in no network, so their requests go to
/// the game's server. The page's pictures and fonts are read from the game's own files.
/// </summary>
internal sealed partial class LoyaltyHosts(Uri server, LoyaltySettings settings, HttpMessageHandler network) : DelegatingHandler(network), IPageHost
{
    private const string NOWHERE = ".test";
    private const string ART = "/art/";

    /// <summary>The page's headers that are passed on to the server. Those that the browser adds are left out.</summary>
    private static readonly string[] passedOn = ["Authorization", "Idempotency-Key"];

    /// <summary>
    /// Searched in this order, and the first existing file wins: a name found in both pictures and
    /// drawings yields the WebP file.
    /// </summary>
    private static readonly (string Folder, string Ending, string Type)[] art =
        [("pictures", ".webp", "image/webp"), ("drawings", ".svg", "image/svg+xml"), ("fonts", ".ttf", "font/ttf")];

    private readonly string gateway = new Uri(settings.BaseUrl).Host, widget = new Uri(settings.WidgetUrl).Host;

    public async Task<PageAnswer?> Answer(PageRequest request, CancellationToken cancellation)
    {
        // Null means that this class has no answer for the address, unlike the 404 that FindArt
        // gives for unknown art.
        if (request.Address.Scheme != Uri.UriSchemeHttps || request.Address.Host != widget)
            return null;
        // The rest of the path is a bare name without an ending: "/art/medalGold" looks for
        // "medalGold".
        if (request.Address.AbsolutePath.StartsWith(ART, StringComparison.Ordinal))
            return await FindArt(request.Address.AbsolutePath[ART.Length..], cancellation).ConfigureAwait(false);

        using var message = new HttpRequestMessage(HttpMethod.Parse(request.Method), request.Address);
        foreach (string name in passedOn)
        {
            if (request.Headers.TryGetValue(name, out string? value))
                message.Headers.TryAddWithoutValidation(name, value);
        }
        // An empty body leaves the content unset, so a plain GET is sent without one.
        if (request.Body.Length > 0)
            message.Content = new ByteArrayContent(request.Body);

        using HttpResponseMessage answer = await SendAsync(message, cancellation).ConfigureAwait(false);
        // .NET keeps Content-Type with the content and Content-Security-Policy with the response,
        // so both collections are searched. The page gets no other headers.
        var headers = answer.Headers.Concat(answer.Content.Headers)
            .Where(header => header.Key is "Content-Type" or "Content-Security-Policy")
            .ToDictionary(header => header.Key, header => string.Join(", ", header.Value));
        return new PageAnswer((int)answer.StatusCode, headers, await answer.Content.ReadAsByteArrayAsync(cancellation).ConfigureAwait(false));
    }

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation)
    {
        if (request.RequestUri is not { } address || (address.Host != gateway && address.Host != widget))
            throw new HttpRequestException($"{request.RequestUri?.Host} is no host of the loyalty program");

        // Only the path and query are kept: "/a?b=1" is asked of the game's server instead. The
        // check above has to come first, since it compares the address before this change.
        if (address.Host.EndsWith(NOWHERE, StringComparison.Ordinal))
            request.RequestUri = new Uri(server, address.PathAndQuery);
        return base.SendAsync(request, cancellation);
    }

    private static async Task<PageAnswer> FindArt(string name, CancellationToken cancellation)
    {
        // The name becomes part of a file path, so it may hold only letters and digits. An empty
        // name, or one with a dot or slash, ends in the 404 below, as does a missing file.
        if (Name().IsMatch(name))
        {
            foreach ((string folder, string ending, string type) in art)
            {
                string file = Path.Combine(AppContext.BaseDirectory, "assets", folder, name + ending);
                if (File.Exists(file))
                    return new(
                        200, new Dictionary<string, string> { ["Content-Type"] = type },
                        await File.ReadAllBytesAsync(file, cancellation).ConfigureAwait(false));
            }
        }
        return new((int)HttpStatusCode.NotFound, new Dictionary<string, string>(), []);
    }

    [GeneratedRegex("^[A-Za-z0-9]+$")]
    private static partial Regex Name();
}
