using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>Tells the game the server's time, and writes times in the format that the game reads.</summary>
public sealed class ServerTime(TimeProvider clock)
{
    public static string Text(DateTimeOffset time) => Dates.WriteServerDate(time);

    /// <summary>Returns the day of a moment. Days begin at midnight UTC for all players.</summary>
    public static DateOnly DayOf(DateTimeOffset time) => DateOnly.FromDateTime(time.UtcDateTime);

    [Procedure("GetServerTime")]
    public string GetServerTime(PlayerSession _) => Text(clock.GetUtcNow());
}
