using Microsoft.Data.Sqlite;
using static SQLitePCL.raw;

namespace Kestrane.Server;

/// <summary>Checks whether a database is intact and was written by this server.</summary>
internal static class Checkup
{
    private const string FOREIGN = "another program has written it";

    /// <summary>
    /// Returns the damage, or null when the whole file can be read. Even then, single rows may be damaged: see
    /// <see cref="FindDamagedPlayers"/>.
    /// </summary>
    /// <param name="store">The database, of which nothing has been read yet.</param>
    /// <param name="mayBeNew">Whether a file without tables is accepted.</param>
    public static string? FindDamage(Store store, bool mayBeNew = false)
    {
        bool mayWrite = !store.IsReadOnly;
        try
        {
            if (mayBeNew && Schema.IsNew(store))
                return null;
            if (store.Value<string>("PRAGMA integrity_check(1)") is { } found and not "ok")
                return found;
            if (store.Value<string>("PRAGMA foreign_key_check") is { } table)
                return $"{table} has rows that refer to missing ones";
            if (!Schema.IsKnown(store))
                return FOREIGN;
            if (mayWrite && store.IsReadOnly)
                return "its format is unknown";
            return Schema.FindChange(store) is { } changed ? $"{changed} has changed" : null;
        }
        catch (SqliteException exception) when (exception.SqliteErrorCode is SQLITE_CORRUPT or SQLITE_NOTADB or SQLITE_ERROR)
        {
            return exception.Message;
        }
    }

    /// <summary>
    /// Returns the ids of players with rows that don't match their checksum. Rows that are older than the checksums must at least contain
    /// valid JSON.
    /// </summary>
    public static List<string> FindDamagedPlayers(Store store)
    {
        const string ROWS = $"""
            SELECT player FROM documents
            WHERE CASE WHEN checksum IS NULL THEN NOT json_valid(json) ELSE checksum <> {Checksum.FUNCTION}(player, feature, key, json) END
            UNION SELECT player FROM amounts WHERE checksum <> {Checksum.FUNCTION}(player, kind, code, amount)
            """;
        return store.Rows(ROWS, row => row.GetString(0));
    }
}
