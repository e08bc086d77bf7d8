namespace Kestrane.Tolvik;

/// <summary>Marks all attempts of one procedure call, so that the server carries it out once.</summary>
internal sealed class IdempotencyHandler(HttpMessageHandler inner) : DelegatingHandler(inner)
{
    private static readonly AsyncLocal<string?> CALL = new();

    /// <summary>For everything that the calling method does from here on.</summary>
    public static void BeginCall(string id) => CALL.Value = id;

    /// <summary>Ids that grow with time keep the server's file in order.</summary>
    public static string NewId() => Guid.CreateVersion7().ToString();

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation)
    {
        // A renewal of the login can happen within a call; it isn't part of it.
        if (CALL.Value is { } call && request.RequestUri!.AbsolutePath.StartsWith("/v2/rpc/", StringComparison.Ordinal))
            request.Headers.TryAddWithoutValidation("Idempotency-Key", call);

        return base.SendAsync(request, cancellation);
    }
}
