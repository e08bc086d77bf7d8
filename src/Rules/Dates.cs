using System.Globalization;

namespace Kestrane.Tolvik;

/// <summary>Reads and writes dates as texts, in the same way for every language.</summary>
public static class Dates
{
    public const string SERVER_DATE_FORMAT = "yyyy-MM-dd'T'HH:mm:ss'Z'";
    public const string ANALYTICS_DATE_FORMAT = "yyyy-MM-dd HH:mm:ss";
    private const DateTimeStyles UNIVERSAL = DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal;

    public static string WriteServerDate(DateTimeOffset time) => time.UtcDateTime.ToString(SERVER_DATE_FORMAT, CultureInfo.InvariantCulture);

    /// <summary>Parses the server's date as universal time, so that it can be compared with any other.</summary>
    /// <exception cref="FormatException">The text isn't in the server's format.</exception>
    public static DateTime ReadServerDate(string text) => DateTime.ParseExact(text, SERVER_DATE_FORMAT, CultureInfo.InvariantCulture, UNIVERSAL);

    /// <summary>Returns null when the text isn't a server date.</summary>
    public static DateTime? FindServerDate(string? text) =>
        DateTime.TryParseExact(text, SERVER_DATE_FORMAT, CultureInfo.InvariantCulture, UNIVERSAL, out DateTime time) ? time : null;

    /// <summary>Writes a time for analytics. Local times are converted to universal time.</summary>
    public static string GetAnalyticsTimestamp(DateTime time) =>
        (time.Kind == DateTimeKind.Local ? time.ToUniversalTime() : time)
        .ToString(ANALYTICS_DATE_FORMAT, CultureInfo.InvariantCulture);
}
