using System.Globalization;

namespace Kestrane.Server;

/// <summary>The time that all events go by, and how it's written on the wire.</summary>
public sealed class ServerTime(TimeProvider clock)
{
    public static string Text(DateTimeOffset time) =>
        time.UtcDateTime.ToString("yyyy-MM-dd'T'HH:mm:ss'Z'", CultureInfo.InvariantCulture);

    [Procedure("GetServerTime")]
    public string GetServerTime(PlayerSession _) => Text(clock.GetUtcNow());
}
