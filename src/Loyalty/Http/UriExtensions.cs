namespace Brumedo.Loyalty.Extensions;

internal static class UriExtensions
{
    /// <summary>Scheme, host and, unless it is the scheme's own, port. No page of another origin reads what is sent to this one.</summary>
    public static string GetOrigin(this Uri address) => address.GetLeftPart(UriPartial.Authority);
}
