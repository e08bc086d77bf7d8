using System.Numerics;
using Microsoft.Data.Sqlite;

namespace Kestrane.Server;

/// <summary>The tables of the database, and the steps that update each older version.</summary>
internal static class Schema
{
    private const string VERSION = "PRAGMA user_version";

    /// <summary>No server will ever have so many steps.</summary>
    private const int LAST_VERSION = 1000;

    /// <summary>New steps follow at the end. A present one is never changed: databases that have taken it would count as damaged.</summary>
    private static readonly string[] versions =
    [
        """
        CREATE TABLE players (
            id TEXT PRIMARY KEY, name TEXT NOT NULL UNIQUE, created INTEGER NOT NULL,
            display_name TEXT NOT NULL DEFAULT '', avatar TEXT NOT NULL DEFAULT '', last_seen INTEGER NOT NULL) WITHOUT ROWID;
        CREATE TABLE identities (
            kind TEXT NOT NULL, value TEXT NOT NULL, player TEXT NOT NULL REFERENCES players,
            PRIMARY KEY (kind, value)) WITHOUT ROWID;
        CREATE INDEX identities_of_player ON identities (player);
        CREATE TABLE amounts (
            player TEXT NOT NULL REFERENCES players, kind TEXT NOT NULL, code TEXT NOT NULL, amount INTEGER NOT NULL,
            PRIMARY KEY (player, kind, code)) WITHOUT ROWID;
        CREATE TABLE documents (
            player TEXT NOT NULL REFERENCES players, feature TEXT NOT NULL, key TEXT NOT NULL, json TEXT NOT NULL,
            PRIMARY KEY (player, feature, key)) WITHOUT ROWID;
        CREATE TABLE replies (
            player TEXT NOT NULL, call TEXT NOT NULL, key TEXT NOT NULL, at INTEGER NOT NULL,
            status INTEGER NOT NULL, code INTEGER NOT NULL, body TEXT NOT NULL, PRIMARY KEY (player, call, key)) WITHOUT ROWID;
        CREATE INDEX replies_by_age ON replies (at);
        CREATE TABLE notifications (
            number INTEGER PRIMARY KEY AUTOINCREMENT, player TEXT NOT NULL REFERENCES players, subject TEXT NOT NULL,
            content TEXT NOT NULL, code INTEGER NOT NULL, sender TEXT, created INTEGER NOT NULL);
        CREATE INDEX notifications_of_player ON notifications (player, number);
        CREATE TABLE ended_logins (login TEXT PRIMARY KEY, until INTEGER NOT NULL) WITHOUT ROWID;
        """,
        "DROP INDEX replies_by_age;",
        """
        CREATE TABLE contest_boards (id INTEGER PRIMARY KEY AUTOINCREMENT, run TEXT NOT NULL, usual INTEGER NOT NULL, level INTEGER NOT NULL);
        CREATE INDEX contest_boards_of_run ON contest_boards (run, id);
        CREATE TABLE contestants (
            board INTEGER NOT NULL REFERENCES contest_boards, player TEXT NOT NULL REFERENCES players,
            score INTEGER NOT NULL, joined INTEGER NOT NULL, PRIMARY KEY (board, player)) WITHOUT ROWID;
        """,
        """
        CREATE TABLE loyalty_handoffs (id TEXT PRIMARY KEY, expires INTEGER NOT NULL, player TEXT REFERENCES players) WITHOUT ROWID;
        CREATE TABLE loyalty_members (
            player TEXT PRIMARY KEY REFERENCES players, credits INTEGER NOT NULL, points INTEGER NOT NULL CHECK (points >= 0)) WITHOUT ROWID;
        CREATE TABLE loyalty_news (
            number INTEGER PRIMARY KEY AUTOINCREMENT, player TEXT NOT NULL REFERENCES players, type TEXT NOT NULL, amount INTEGER NOT NULL,
            created INTEGER NOT NULL, is_read INTEGER NOT NULL DEFAULT 0);
        CREATE INDEX loyalty_news_of_player ON loyalty_news (player, is_read);
        CREATE TABLE loyalty_redemptions (
            player TEXT NOT NULL REFERENCES players, key TEXT NOT NULL, reward TEXT NOT NULL, token TEXT NOT NULL, redeemed INTEGER NOT NULL,
            PRIMARY KEY (player, key)) WITHOUT ROWID;
        """,
        """
        CREATE INDEX ended_logins_by_end ON ended_logins (until);
        CREATE INDEX loyalty_handoffs_by_end ON loyalty_handoffs (expires);
        CREATE INDEX players_by_visit ON players (last_seen);
        """,
        $"""
        ALTER TABLE documents ADD COLUMN checksum INTEGER;
        ALTER TABLE amounts ADD COLUMN checksum INTEGER;
        UPDATE documents SET checksum = {Checksum.FUNCTION}(player, feature, key, json) WHERE json_valid(json);
        UPDATE amounts SET checksum = {Checksum.FUNCTION}(player, kind, code, amount);
        """,
        """
        CREATE TABLE accounts (id TEXT PRIMARY KEY, name TEXT NOT NULL UNIQUE, passphrase TEXT NOT NULL, created INTEGER NOT NULL) WITHOUT ROWID;
        CREATE TABLE account_tokens (
            hash TEXT PRIMARY KEY, account TEXT NOT NULL REFERENCES accounts ON DELETE CASCADE, expires INTEGER NOT NULL) WITHOUT ROWID;
        CREATE INDEX account_tokens_of_account ON account_tokens (account);
        """,
        "ALTER TABLE loyalty_redemptions ADD COLUMN prize TEXT;",
        "ALTER TABLE loyalty_redemptions ADD COLUMN thanks TEXT;",
        """
        ALTER TABLE players ADD COLUMN login_round INTEGER NOT NULL DEFAULT 0;
        ALTER TABLE players ADD COLUMN kept_logins TEXT NOT NULL DEFAULT '';
        ALTER TABLE accounts ADD COLUMN reserved_until INTEGER NOT NULL DEFAULT 0;
        """,
        "ALTER TABLE players ADD COLUMN login_device TEXT NOT NULL DEFAULT '';",
    ];

    /// <summary>
    /// The tables that a reset empties and that a player's copy contains. They hold the player's own data, without identities and without
    /// data that others share.
    /// </summary>
    public static IReadOnlyList<string> TablesOfPlayers { get; } =
        ["documents", "amounts", "notifications", "loyalty_members", "loyalty_news", "loyalty_redemptions"];

    /// <summary>Whether the database has this server's tables, in any version.</summary>
    public static bool IsKnown(Store store) =>
        HasVersion(store) && store.Value<string>("SELECT name FROM sqlite_master WHERE name = 'documents'") != null;

    /// <summary>Whether a newer version of the server has written the database.</summary>
    public static bool IsNewer(Store store) => store.Value<long>(VERSION) > versions.Length;

    /// <summary>
    /// Returns what isn't as the server has created it: a table, an index, or the number of the version; null if all is well. SQLite's own check
    /// accepts any column name, with which calls then fail. Tables that the server doesn't know don't matter.
    /// </summary>
    public static string? FindChange(Store store)
    {
        long version = store.Value<long>(VERSION);
        using var connection = new SqliteConnection("Data Source=:memory:;Pooling=False");
        connection.Open();
        Checksum.AddTo(connection);
        var sound = new Store(connection);
        Update(sound, Math.Min(version, versions.Length));
        List<(string Name, string Columns)> expected = Definitions(sound), found = Definitions(store);
        if (!IsNewer(store))
            return expected.Except(found).FirstOrDefault().Name is { } name ? $"the definition of {name}" : null;

        // A newer server counts on from here, and has other tables. Where that isn't so, a single bit of the number has turned.
        return BitOperations.IsPow2(version ^ versions.Length) && (version > LAST_VERSION || expected.ToHashSet().SetEquals(found))
            ? "the version" : null;
    }

    /// <summary>Whether the file has no tables yet.</summary>
    public static bool IsNew(Store store) => !HasVersion(store) && store.Value<long>("SELECT count(*) FROM sqlite_master") == 0;

    public static void Prepare(Store store)
    {
        // With FULL, each commit waits for the disk, so that answered calls survive a power cut.
        store.Value<string>("PRAGMA journal_mode = WAL");
        store.Execute("PRAGMA synchronous = FULL");
        store.Execute("PRAGMA foreign_keys = ON");
        store.Value<long>("PRAGMA wal_autocheckpoint = 0");

        if (IsNewer(store))
            throw new NotSupportedException("A newer version of the server has written it.");
        Update(store, versions.Length);
    }

    private static void Update(Store store, long last)
    {
        for (long version = store.Value<long>(VERSION); version < last; version++)
            store.Execute($"BEGIN IMMEDIATE; {versions[version]} {VERSION} = {version + 1}; COMMIT");
    }

    /// <summary>
    /// Returns each table and index with its columns, and the tables that these refer to. Their texts aren't compared, as other versions of SQLite
    /// may store other ones.
    /// </summary>
    private static List<(string Name, string Columns)> Definitions(Store store)
    {
        const string ALL = """
            SELECT name, tbl_name || (SELECT group_concat(concat_ws(' ', name, type, "notnull", dflt_value, pk)) FROM pragma_table_xinfo(m.name))
                    || coalesce((SELECT group_concat(concat_ws(' ', "from", "table", on_delete)) FROM pragma_foreign_key_list(m.name)), '')
                FROM sqlite_master AS m WHERE type = 'table' AND name NOT LIKE 'sqlite_%'
            UNION ALL
            SELECT name, tbl_name || (SELECT group_concat(concat_ws(' ', name, "desc", coll, key)) FROM pragma_index_xinfo(m.name))
                FROM sqlite_master AS m WHERE type = 'index'
            """;
        return store.Rows(ALL, row => (row.GetString(0), row.GetString(1)));
    }

    private static bool HasVersion(Store store) => store.Value<long>(VERSION) > 0;
}
