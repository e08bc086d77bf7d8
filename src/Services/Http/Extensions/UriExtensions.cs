namespace Brumedo.Http.Extensions;

/// <summary>Provides <see cref="UriUtil"/> in the namespace of the extensions.</summary>
public static class UriExtensions
{
    public static string Encode(string? data, bool isFormData) => UriUtil.Encode(data, isFormData);
    public static string Decode(string data, bool isFormData) => UriUtil.Decode(data, isFormData);
    public static Dictionary<string, string> ParseQueryString(string? query, bool isFormData) =>
        UriUtil.ParseQueryString(query, isFormData);
    public static bool IsValidUrl(string? url) => UriUtil.IsValidUrl(url);
}
