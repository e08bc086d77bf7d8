namespace Brumedo.Loyalty.Extensions;

internal static class UriExtensions
{
    /// <summary>Returns the scheme, the host and, unless it is the default one, the port. Pages with the same origin trust each other.</summary>
    public static string GetOrigin(this Uri address) => address.GetLeftPart(UriPartial.Authority);
}
