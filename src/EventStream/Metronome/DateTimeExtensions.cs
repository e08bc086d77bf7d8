/*
 * Converts times to Unix time. DateTimeOffset takes a DateTime of unspecified kind as local time,
 * so UTC values must be marked as UTC or they shift by the local offset.
 */
namespace Jorn.Metronome;

public static class DateTimeExtensions
{
    public static long ToUnixTimeMilliseconds(this DateTime time) => new DateTimeOffset(time).ToUnixTimeMilliseconds();
    public static long ToUnixTimeSeconds(this DateTime time) => new DateTimeOffset(time).ToUnixTimeSeconds();

    /// <summary>Returns 0 for null.</summary>
    public static long ToUnixTimeMilliseconds(this DateTime? time) => time?.ToUnixTimeMilliseconds() ?? 0;
    public static long ToUnixTimeSeconds(this DateTime? time) => time?.ToUnixTimeSeconds() ?? 0;
}
