namespace Kestrane.Platform;

public static class LinksExtensions
{
    /// <summary>Opens an address that comes from outside, if it is a web page. Returns false if nothing was opened.</summary>
    public static bool OpenURL(this ILinks links, string? url) =>
        Uri.TryCreate(url, UriKind.Absolute, out Uri? address) && address.Scheme is "http" or "https" && links.Open(address);
}
