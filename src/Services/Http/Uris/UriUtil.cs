namespace Brumedo.Http;

/// <summary>Encodes and parses parts of addresses. In form data, a blank is written as a plus.</summary>
public static class UriUtil
{
    private const string BLANK = "%20";

    public static string Encode(string? data, bool isFormData)
    {
        string encoded = Uri.EscapeDataString(data ?? "");
        return isFormData ? encoded.Replace(BLANK, "+") : encoded;
    }

    public static string Decode(string data, bool isFormData) =>
        Uri.UnescapeDataString(isFormData ? data.Replace("+", BLANK) : data);

    /// <summary>
    /// Returns the values by name, in lower case. If a name occurs several times, the last value is used. Names without a value are left out.
    /// </summary>
    public static Dictionary<string, string> ParseQueryString(string? queryString, bool isFormData)
    {
        Dictionary<string, string> values = [];
        if (string.IsNullOrWhiteSpace(queryString))
            return values;

        foreach (string pair in queryString[(queryString.IndexOf('?') + 1)..].Split('&'))
        {
            if (pair.Split('=', StringSplitOptions.RemoveEmptyEntries) is [string name, string value])
                values[Decode(name, isFormData).ToLowerInvariant()] = Decode(value, isFormData);
        }
        return values;
    }

    public static bool IsValidUrl(string? url) => Uri.IsWellFormedUriString(url, UriKind.Absolute);
}
