using System.Globalization;

namespace Kestrane.Server;

/// <summary>Tells the game the time that all events go by.</summary>
internal sealed class ServerTime(TimeProvider clock)
{
    [Procedure("GetServerTime")]
    public string GetServerTime(PlayerSession _) =>
        clock.GetUtcNow().ToString("yyyy-MM-dd'T'HH:mm:ss'Z'", CultureInfo.InvariantCulture);
}
