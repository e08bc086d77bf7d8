namespace Brumedo.Ludix.Browser.Pages;

/// <summary>
/// Answers requests of pages inside the game. This happens in the same process, so their addresses need neither a network nor a certificate.
/// </summary>
public interface IPageHost
{
    /// <summary>
    /// Returns the answer; null for an address that isn't served, so that the request fails at once. Called on pool threads, several at a
    /// time.
    /// </summary>
    Task<PageAnswer?> Answer(PageRequest request, CancellationToken cancellation);
}

/// <summary>A request of a page. The names of headers are compared without case. The body is never null, but often empty.</summary>
public sealed record PageRequest(string Method, Uri Address, IReadOnlyDictionary<string, string> Headers, byte[] Body);

public sealed record PageAnswer(int Status, IReadOnlyDictionary<string, string> Headers, byte[] Body);
