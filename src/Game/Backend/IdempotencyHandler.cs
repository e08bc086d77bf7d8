namespace Kestrane.Tolvik;

/// <summary>Adds the same id to all attempts of a procedure call, so that the server carries it out once.</summary>
internal sealed class IdempotencyHandler(HttpMessageHandler inner) : DelegatingHandler(inner)
{
    private const int COUNTER_BITS = 12;

    private static readonly AsyncLocal<string?> currentCall = new();

    /// <summary>The time and the counter of the latest id.</summary>
    private static long latest;

    /// <summary>Sets the id for all requests that the calling method makes from here on.</summary>
    public static void BeginCall(string id) => currentCall.Value = id;

    /// <summary>
    /// Creates an id for a call. Each id is greater than the one before, also within a millisecond and after the clock was set back, because
    /// unanswered calls are repeated in this order. It also keeps inserts into the server's database in order.
    /// </summary>
    public static string NewId()
    {
        long now = TimeProvider.System.GetUtcNow().ToUnixTimeMilliseconds() << COUNTER_BITS;
        long last, next;
        do
        {
            last = Interlocked.Read(ref latest);
            next = Math.Max(now, last + 1);
        }
        while (Interlocked.CompareExchange(ref latest, next, last) != last);

        // The counter replaces the random digits after the version.
        string id = Guid.CreateVersion7(DateTimeOffset.FromUnixTimeMilliseconds(next >> COUNTER_BITS)).ToString();
        return $"{id[..15]}{next & ((1 << COUNTER_BITS) - 1):x3}{id[18..]}";
    }

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation)
    {
        // A refresh of the session can happen within a call, but isn't part of it.
        if (currentCall.Value is { } call && request.RequestUri!.AbsolutePath.StartsWith("/v2/rpc/", StringComparison.Ordinal))
            request.Headers.TryAddWithoutValidation("Idempotency-Key", call);

        return base.SendAsync(request, cancellation);
    }
}
