namespace Kestrane.Platform;

public static class LinksExtensions
{
    /// <summary>For addresses that come from outside: opens web pages and nothing else. False when it opened nothing.</summary>
    public static bool OpenURL(this ILinks links, string? url) =>
        Uri.TryCreate(url, UriKind.Absolute, out Uri? address) && address.Scheme is "http" or "https" && links.Open(address);
}
