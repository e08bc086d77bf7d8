using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>The time that all events go by, and how it's written on the wire.</summary>
public sealed class ServerTime(TimeProvider clock)
{
    public static string Text(DateTimeOffset time) => Dates.WriteServerDate(time);

    /// <summary>The day that a moment belongs to, for all players alike.</summary>
    public static DateOnly DayOf(DateTimeOffset time) => DateOnly.FromDateTime(time.UtcDateTime);

    [Procedure("GetServerTime")]
    public string GetServerTime(PlayerSession _) => Text(clock.GetUtcNow());
}
