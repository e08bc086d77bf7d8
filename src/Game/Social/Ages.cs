/*
 * Picks the largest unit that isn't zero and drops the rest, so 1 day and 23 hours gives "1d ago".
 * Under a minute, or negative, gives "Just Now".
 */
using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>Formats how long ago something was, in two words.</summary>
public static class Ages
{
    public static string Write(TimeSpan age) => age switch
    {
        { Days: > 0 and int days } => Write(days, "d"),
        { Hours: > 0 and int hours } => Write(hours, "h"),
        { Minutes: > 0 and int minutes } => Write(minutes, "m"),
        _ => "Just Now",
    };

    private static string Write(int count, string unit) => string.Create(CultureInfo.InvariantCulture, $"{count}{unit} ago");
}
