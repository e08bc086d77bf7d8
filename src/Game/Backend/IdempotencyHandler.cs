namespace Kestrane.Tolvik;

/// <summary>Adds the same id to all attempts of a procedure call, so that the server carries it out once.</summary>
internal sealed class IdempotencyHandler(HttpMessageHandler inner) : DelegatingHandler(inner)
{
    private static readonly AsyncLocal<string?> CALL = new();

    /// <summary>Applies to everything that the calling method does from here on.</summary>
    public static void BeginCall(string id) => CALL.Value = id;

    /// <summary>Ids grow with time, which keeps inserts into the server's database in order.</summary>
    public static string NewId() => Guid.CreateVersion7().ToString();

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation)
    {
        // A refresh of the session can happen within a call, but isn't part of it.
        if (CALL.Value is { } call && request.RequestUri!.AbsolutePath.StartsWith("/v2/rpc/", StringComparison.Ordinal))
            request.Headers.TryAddWithoutValidation("Idempotency-Key", call);

        return base.SendAsync(request, cancellation);
    }
}
