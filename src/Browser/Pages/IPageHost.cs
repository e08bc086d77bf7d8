namespace Brumedo.Ludix.Browser.Pages;

/// <summary>Answers requests of pages inside the game, in this process, so that their addresses need neither a network nor a certificate.</summary>
public interface IPageHost
{
    /// <summary>
    /// Called on workers, several at a time. An address that isn't served gets null, and the page's request fails at once.
    /// </summary>
    Task<PageAnswer?> Answer(PageRequest request, CancellationToken cancellation);
}

/// <summary>The names of headers are compared without regard to case. There is always a body, often an empty one.</summary>
public sealed record PageRequest(string Method, Uri Address, IReadOnlyDictionary<string, string> Headers, byte[] Body);

public sealed record PageAnswer(int Status, IReadOnlyDictionary<string, string> Headers, byte[] Body);
