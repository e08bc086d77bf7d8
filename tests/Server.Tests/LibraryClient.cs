/*
 * Builds the Nakama clients and sockets for the tests and adds an idempotency key to their
 * procedure calls. UseKey keeps the key in the current async flow, and the handler under the
 * client reads it whenever a request is sent. Attempts that the library repeats by itself
 * therefore carry the same key.
 */
using System.Net;
using Nakama;

namespace Kestrane.Server.Tests;

/// <summary>The library that the game talks through, set up as the game does it.</summary>
internal static class LibraryClient
{
    /// <summary>
    /// Players running side by side each see their own key. It stays in use until it is set again.
    /// </summary>
    private static readonly AsyncLocal<string?> currentKey = new();

    public static Client To(Uri address, string serverKey, int retries = 0)
    {
        var web = new HttpClient(new KeyHandler());
        return new Client(address.Scheme, address.Host, address.Port, serverKey, new HttpRequestAdapter(web), autoRefreshSession: true)
        {
            GlobalRetryConfiguration = new RetryConfiguration(10, retries)
        };
    }

    public static ISocket Socket(Client client) => Nakama.Socket.From(client, new WebSocketAdapter(5, 10, 262144));

    /// <summary>All attempts of the next call in this flow carry the key.</summary>
    public static void UseKey(string? key) => currentKey.Value = key;

    private sealed class KeyHandler() : DelegatingHandler(
        new SocketsHttpHandler { UseProxy = false, AutomaticDecompression = DecompressionMethods.GZip })
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation)
        {
            // Logins and account requests have other paths and go out without the key, as does
            // everything while it is null.
            if (currentKey.Value is string key && request.RequestUri!.AbsolutePath.StartsWith("/v2/rpc/", StringComparison.Ordinal))
                request.Headers.TryAddWithoutValidation("Idempotency-Key", key);
            return base.SendAsync(request, cancellation);
        }
    }
}
