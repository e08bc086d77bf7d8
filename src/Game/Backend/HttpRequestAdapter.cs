/*
 * Carries each library call over HTTP and turns the outcome into a body text or an exception.
 * SendAsync lets Describe build the request, sends it under a time limit, and returns the body of
 * a successful answer. ReadRefusal makes an ApiResponseException from the others. The library then
 * asks TransientExceptionDelegate whether a failure is worth another attempt, so the status put
 * into the exception affects retries.
 */
using System.Globalization;
using System.Net;
using System.Net.Http.Headers;
using System.Text.RegularExpressions;
using Nakama;
using Nakama.TinyJson;

namespace Kestrane.Tolvik.Transport;

/// <summary>Sends the calls of the game server's library through an <see cref="HttpClient"/>, and can log them.</summary>
public sealed partial class HttpRequestAdapter : IHttpAdapter
{
    /// <summary>
    /// UNKNOWN fills in for a missing or unreadable error code, and as a status it counts as
    /// transient.
    /// </summary>
    private const int UNKNOWN = -1, FIRST_SERVER_ERROR = 500;

    private readonly HttpClient httpClient;

    /// <param name="httpClient">Its own timeout is switched off, because each call has one.</param>
    public HttpRequestAdapter(HttpClient httpClient)
    {
        this.httpClient = httpClient;
        // HttpClient refuses this change once it has sent a request, so the client must be handed
        // over unused.
        httpClient.Timeout = Timeout.InfiniteTimeSpan;
    }

    public ILogger? Logger { get; set; }

    /// <summary>Decides which failures the library retries.</summary>
    public TransientExceptionDelegate TransientExceptionDelegate => IsTransientException;

    /// <param name="decompression">Whether answers may be compressed.</param>
    /// <param name="compression">Ignored: requests are never compressed.</param>
    public static IHttpAdapter WithGzip(bool decompression, bool compression)
    {
        var handler = new HttpClientHandler();
        // Setting this throws where the handler doesn't support it, hence the check.
        if (decompression && handler.SupportsAutomaticDecompression)
            handler.AutomaticDecompression = DecompressionMethods.GZip | DecompressionMethods.Deflate;
        return new HttpRequestAdapter(new HttpClient(handler));
    }

    /// <summary>
    /// A status of 503 or a lost connection is transient, a 404 isn't. A call that runs out of time
    /// ends with a cancellation, which isn't transient either.
    /// </summary>
    public static bool IsTransientException(Exception? failure) =>
        failure is ApiResponseException { StatusCode: >= FIRST_SERVER_ERROR or UNKNOWN } or HttpRequestException;

    /// <param name="timeout">In seconds.</param>
    /// <exception cref="ApiResponseException">The server refuses.</exception>
    public async Task<string> SendAsync(
        string method, Uri uri, IDictionary<string, string> headers, byte[]? body, int timeout, CancellationToken? userCancelToken)
    {
        using HttpRequestMessage request = Describe(method, uri, headers, body);
        // Either the caller's token or the time limit ends the call. The limit covers sending and
        // reading together, since both use this token.
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(userCancelToken ?? CancellationToken.None);
        limit.CancelAfter(TimeSpan.FromSeconds(timeout));

        Logger?.InfoFormat("Send: method='{0}', uri='{1}', body='{2}'", method, Keys().Replace(uri.ToString(), "***"), body);
        using HttpResponseMessage response = await httpClient.SendAsync(request, limit.Token);
        string contents = await response.Content.ReadAsStringAsync(limit.Token);
        // The masking affects only the log; the caller gets the contents with their tokens.
        Logger?.InfoFormat("Received: status={0}, contents='{1}'", response.StatusCode, Tokens().Replace(contents, "***"));

        return response.IsSuccessStatusCode ? contents : throw ReadRefusal((int)response.StatusCode, contents);
    }

    private static HttpRequestMessage Describe(string method, Uri uri, IDictionary<string, string> headers, byte[]? body)
    {
        var request = new HttpRequestMessage(new HttpMethod(method), uri);
        request.Headers.Accept.Add(new MediaTypeWithQualityHeaderValue("application/json"));
        if (body != null)
            request.Content = new ByteArrayContent(body);

        // If a content header such as Content-Type comes without a body, an empty content is
        // created to hold it.
        foreach ((string name, string value) in headers)
        {
            // Headers that describe the content are only accepted there.
            if (!request.Headers.TryAddWithoutValidation(name, value))
                (request.Content ??= new ByteArrayContent([])).Headers.TryAddWithoutValidation(name, value);
        }
        return request;
    }

    private ApiResponseException ReadRefusal(int status, string contents)
    {
        // An answer that isn't a JSON object, such as a proxy's HTML page, becomes the message as
        // it stands, and its status isn't passed on.
        if (ReadObject(contents) is not { } answer)
            return new ApiResponseException(contents);

        string message = Convert.ToString(answer.GetValueOrDefault("message"), CultureInfo.InvariantCulture) ?? "";
        // The code may arrive as a number or as text, so it is parsed from its text: 5 and "5"
        // both give 5, while a missing code gives an empty text and thus UNKNOWN.
        string? code = Convert.ToString(answer.GetValueOrDefault("code"), CultureInfo.InvariantCulture);
        var refusal = new ApiResponseException(
            status, message, int.TryParse(code, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int number) ? number : UNKNOWN);
        if (answer.TryGetValue("error", out object? details))
            IHttpAdapterUtil.CopyResponseError(this, details, refusal);
        return refusal;
    }

    /// <summary>
    /// Checking the first character keeps empty bodies and pages of HTML away from the parser.
    /// </summary>
    private static Dictionary<string, object?>? ReadObject(string text) =>
        text.TrimStart().StartsWith('{') ? text.FromJson<Dictionary<string, object?>>() : null;

    /// <summary>Session tokens, which are removed from the log, because they are enough to play as this player.</summary>
    [GeneratedRegex("""(?<="(?:refresh_)?token"\s*:\s*")(?:[^"\\]|\\.)*""")]
    private static partial Regex Tokens();

    /// <summary>
    /// The lookbehind keeps the parameter's name: "?http_key=abc&amp;x=1" is logged as
    /// "?http_key=***&amp;x=1".
    /// </summary>
    [GeneratedRegex("(?<=[?&](?:http_key|token)=)[^&]*")]
    private static partial Regex Keys();
}
