using System.Net;
using System.Net.Http.Headers;
using System.Text;
using Jorn.Threading;

namespace Kestrane.Tolvik;

/// <summary>Requests to hosts other than the game server. Temporary failures are retried with growing delays.</summary>
public sealed class WebRequests : IDisposable
{
    private const int MAX_RETRIES = 4;
    private const int RETRY_DELAY = 1000;
    private const int TIMEOUT_SECONDS = 15;
    private const int MAX_BYTES = 8 * 1024 * 1024;

    private readonly GameHost game;
    private readonly HttpClient web;

    /// <summary>For requests that carry secrets, which a redirect would take to another host.</summary>
    private readonly HttpClient webWithoutRedirects;
    private readonly CancellationTokenSource disposal = new();

    /// <param name="transport">Replaces the network, for example to simulate faults.</param>
    public WebRequests(GameHost game, HttpMessageHandler? transport = null)
    {
        this.game = game;

        web = NewClient(transport ?? NewTransport(followsRedirects: true));
        webWithoutRedirects = NewClient(transport ?? NewTransport(followsRedirects: false));
    }

    /// <summary>Downloads a JSON document. An empty text gives the type's default.</summary>
    public async Task<T?> LoadJsonFromUrl<T>(string url)
    {
        try
        {
            return await Retry(async () => Json.Read<T>(Encoding.UTF8.GetString(await Get(url))), MAX_RETRIES, RETRY_DELAY);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            QualityEvents.Send("LoadJsonFromUrl_failed", failure);
            throw;
        }
    }

    /// <summary>Downloads a file of at most 8 MB.</summary>
    public Task<byte[]> LoadFile(string url) => Retry(() => Get(url), MAX_RETRIES, RETRY_DELAY);

    /// <summary>Posts a JSON document and reads the response.</summary>
    /// <param name="headers">Each replaces the default header of the same name.</param>
    /// <param name="timeoutSeconds">For each attempt; 0 for no timeout.</param>
    public Task<TResponse?> SendPostWebRequest<TResponse>(string url, object payload,
        IReadOnlyDictionary<string, string>? headers = null, int timeoutSeconds = TIMEOUT_SECONDS, int maxRetries = MAX_RETRIES,
        int retryDelayMs = RETRY_DELAY) => Retry(async () =>
        {
            using HttpRequestMessage request = NewRequest(HttpMethod.Post, url);
            request.Content = new StringContent(Json.Write(payload), Encoding.UTF8, "application/json");

            foreach ((string name, string value) in headers ?? new Dictionary<string, string>())
            {
                HttpHeaders target = name.Equals("Content-Type", StringComparison.OrdinalIgnoreCase) ? request.Content.Headers : request.Headers;
                target.Remove(name);
                target.TryAddWithoutValidation(name, value);
            }

            return Json.Read<TResponse>(Encoding.UTF8.GetString(await Send(webWithoutRedirects, request, timeoutSeconds)));
        }, maxRetries, retryDelayMs);

    public void Dispose()
    {
        disposal.Cancel();
        web.Dispose();
        webWithoutRedirects.Dispose();
    }

    /// <summary>A proxy from the environment would also get the requests to this machine.</summary>
    private static SocketsHttpHandler NewTransport(bool followsRedirects) => new() { UseProxy = false, AllowAutoRedirect = followsRedirects };

    private static HttpClient NewClient(HttpMessageHandler transport) =>
        new(transport) { Timeout = Timeout.InfiniteTimeSpan, MaxResponseContentBufferSize = MAX_BYTES };

    private async Task<byte[]> Get(string url)
    {
        using HttpRequestMessage request = NewRequest(HttpMethod.Get, url);
        return await Send(web, request, TIMEOUT_SECONDS);
    }

    private static HttpRequestMessage NewRequest(HttpMethod method, string url) =>
        Uri.TryCreate(url, UriKind.Absolute, out Uri? address) && address.Scheme is "http" or "https"
            ? new HttpRequestMessage(method, address)
            : throw new ArgumentException($"\"{url}\" is no web address.");

    private async Task<byte[]> Send(HttpClient client, HttpRequestMessage request, int timeoutSeconds)
    {
        using var patience = new CancellationTokenSource(
            timeoutSeconds > 0 ? TimeSpan.FromSeconds(timeoutSeconds) : Timeout.InfiniteTimeSpan, game.Clock.Provider);
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(disposal.Token, patience.Token);

        try
        {
            using HttpResponseMessage response = await game.AskOutside(() => client.SendAsync(request, limit.Token));
            byte[] content = await response.Content.ReadAsByteArrayAsync(limit.Token);

            if (response.IsSuccessStatusCode)
                return content;

            string text = content.Length > 0 ? Encoding.UTF8.GetString(content) : response.ReasonPhrase ?? "No success";
            throw new WebRequestException(text, (int)response.StatusCode);
        }
        catch (HttpRequestException failure) when (failure.HttpRequestError == HttpRequestError.ConfigurationLimitExceeded)
        {
            throw new WebRequestException($"More than {MAX_BYTES} bytes", (int)HttpStatusCode.RequestEntityTooLarge, failure);
        }
        catch (HttpRequestException failure)
        {
            throw new WebRequestException(failure.Message, 0, failure);
        }
        catch (OperationCanceledException failure) when (!disposal.IsCancellationRequested)
        {
            throw new WebRequestException($"No answer within {timeoutSeconds} s", 0, failure);
        }
    }

    private async Task<T> Retry<T>(Func<Task<T>> attempt, int maxRetries, int retryDelay)
    {
        return await Retries.Run(attempt, MayPass, retry =>
        {
            int wait = Backoff.GetExpoBackOff(retry, game.Luck.For(nameof(WebRequests)), retryDelay);
            return Task.Delay(TimeSpan.FromMilliseconds(wait), game.Clock.Provider, disposal.Token);
        }, onSameThread: true);

        bool MayPass(int retry, Exception failure)
        {
            if (failure is not WebRequestException { IsTransient: var isTransient } refusal)
                return false;

            if (isTransient && retry < maxRetries)
                return true;

            QualityEvents.Send(isTransient ? "Retryable_failed" : "Retryable_aborted", refusal, retry: retry + 1);
            return false;
        }
    }
}
