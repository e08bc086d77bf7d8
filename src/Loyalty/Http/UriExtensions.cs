namespace Brumedo.Loyalty.Extensions;

internal static class UriExtensions
{
    /// <summary>Scheme, host and, unless it is the scheme's own, port: what pages trust each other by.</summary>
    public static string GetOrigin(this Uri address) => address.GetLeftPart(UriPartial.Authority);
}
