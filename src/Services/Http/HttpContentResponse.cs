namespace Brumedo.Http;

/// <summary>A response whose body can be read once. The receiver has to dispose it.</summary>
public abstract class HttpContentResponse(
    int statusCode, HttpRequest? request, IReadOnlyDictionary<string, IReadOnlyCollection<string>>? headers)
    : HttpResponse(statusCode, request, headers), IDisposable
{
    private bool contentWasRead, disposed;

    public abstract bool HasContent { get; }

    public void Dispose()
    {
        if (disposed)
            return;

        Dispose(true);
        disposed = true;
        GC.SuppressFinalize(this);
    }

    /// <summary>Returns the body; null if there is none. The same applies to the next two methods.</summary>
    public Task<Stream?> GetContentStreamAsync() => Read(GetContentStreamInternalAsync);
    public Task<string?> ReadContentAsStringAsync() => Read(ReadContentAsStringInternalAsync);
    public Task<byte[]?> ReadContentAsBytesAsync() => Read(ReadContentAsBytesInternalAsync);

    protected abstract Task<Stream> GetContentStreamInternalAsync();
    protected abstract Task<string> ReadContentAsStringInternalAsync();
    protected abstract Task<byte[]> ReadContentAsBytesInternalAsync();
    protected abstract void Dispose(bool disposing);

    private async Task<T?> Read<T>(Func<Task<T>> read) where T : class
    {
        if (contentWasRead)
            throw new InvalidOperationException("Content data has already been read.");
        HttpService.ThrowIfDisposed(disposed);

        contentWasRead = true;
        try
        {
            return HasContent ? await read().ConfigureAwait(false) : null;
        }
        catch (Exception error)
        {
            throw new ResponseContentReadException(this, "Failed to read response content.", error);
        }
    }
}
