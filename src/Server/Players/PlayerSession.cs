using Microsoft.Data.Sqlite;

namespace Kestrane.Server;

/// <summary>
/// One player's record within the transaction of a call, the caller's own or another player's (see <see cref="Players"/>).
/// Nothing is held in memory: each change is written at once, and undone when the call fails.
/// </summary>
public sealed class PlayerSession
{
    internal PlayerSession(Store store, string id)
    {
        Store = store;
        Id = id;
        Players = new Players(store);
        Balances = new Ledger(store, id, "balance");
        Statistics = new Ledger(store, id, "statistic");
        Counters = new Ledger(store, id, "counter");
        Metadata = new Texts(this, "metadata");
        ReadOnlyData = new Texts(this, "read_only");
    }

    /// <summary>The transaction that this record lives in.</summary>
    internal Store Store { get; }

    /// <summary>The id on both accounts; other players see it.</summary>
    public string Id { get; }

    /// <summary>The user name. Players see the <see cref="DisplayName"/>.</summary>
    public string Name => Store.Value<string>("SELECT name FROM players WHERE id = ?1", Id)!;

    public int Level
    {
        get => Store.Recall(Id, "level", () => (int)Math.Clamp(Statistics["Level"], 1, int.MaxValue));
        set => Statistics["Level"] = value;
    }

    public string DisplayName
    {
        get => Store.Value<string>("SELECT display_name FROM players WHERE id = ?1", Id) ?? "";
        set => Store.Execute("UPDATE players SET display_name = ?2 WHERE id = ?1", Id, value);
    }

    /// <summary>The name of the player's picture.</summary>
    public string Avatar
    {
        get => Store.Value<string>("SELECT avatar FROM players WHERE id = ?1", Id) ?? "";
        set => Store.Execute("UPDATE players SET avatar = ?2 WHERE id = ?1", Id, value);
    }

    public DateTimeOffset Created =>
        DateTimeOffset.FromUnixTimeSeconds(Store.Value<long>("SELECT created FROM players WHERE id = ?1", Id));

    /// <summary>The last login or departure, whichever was later.</summary>
    public DateTimeOffset LastSeen
    {
        get => DateTimeOffset.FromUnixTimeSeconds(Store.Value<long>("SELECT last_seen FROM players WHERE id = ?1", Id));
        internal set => Store.Execute("UPDATE players SET last_seen = ?2 WHERE id = ?1", Id, value.ToUnixTimeSeconds());
    }

    /// <summary>What the player owns, by currency code.</summary>
    public Ledger Balances { get; }

    /// <summary>The numbers that the hosted account shows ("steps", "Sessions").</summary>
    public Ledger Statistics { get; }

    /// <summary>Counters for missions ("level_end").</summary>
    public Ledger Counters { get; }

    /// <summary>Travels with the account record ("Age").</summary>
    public Texts Metadata { get; }

    /// <summary>The hosted account's texts that only the server writes ("inTutorial").</summary>
    public Texts ReadOnlyData { get; }

    public Players Players { get; }

    /// <summary>Chance in one of the features. Never for keys, tokens and ids that others mustn't guess.</summary>
    internal Random Luck(string feature) => Store.Luck.Of(Id, feature);

    /// <summary>A feature's document, or the default when there is none.</summary>
    public T? Read<T>(string feature, string key = "") => Store
        .Rows("SELECT key, json, checksum FROM documents WHERE player = ?1 AND feature = ?2 AND key = ?3", row => Read<T>(row, feature), Id, feature, key)
        .SingleOrDefault().Value;

    /// <summary>All documents of a feature by key.</summary>
    public Dictionary<string, T> ReadAll<T>(string feature) => new(Store
        .Rows("SELECT key, json, checksum FROM documents WHERE player = ?1 AND feature = ?2", row => Read<T>(row, feature), Id, feature));

    /// <summary>Replaces a feature's document; null removes it.</summary>
    public void Write<T>(string feature, string key, T? value)
    {
        if (value == null)
            Store.Execute("DELETE FROM documents WHERE player = ?1 AND feature = ?2 AND key = ?3", Id, feature, key);
        else
        {
            string json = Json.Write(value);

            // An unchanged value isn't written, so that the answer to such a call needn't be stored either.
            Store.Execute(
                """
                INSERT INTO documents VALUES (?1, ?2, ?3, ?4, ?5)
                ON CONFLICT DO UPDATE SET json = excluded.json, checksum = excluded.checksum WHERE json <> excluded.json
                """, Id, feature, key, json, Checksum.Of(Id, feature, key, json));
        }
    }

    public void Write<T>(string feature, T? value) => Write(feature, "", value);

    /// <summary>For messages to other players, which may only leave once this call is safe on the disk. The action must not block.</summary>
    public void AfterCommit(Action action) => Store.AfterCommit(action);

    private KeyValuePair<string, T> Read<T>(SqliteDataReader row, string feature)
    {
        (string key, string json) = (row.GetString(0), row.GetString(1));
        if (!row.IsDBNull(2) && row.GetInt64(2) != Checksum.Of(Id, feature, key, json))
            throw new DamagedPlayerException(Id);
        return new(key, Json.Read<T>(json));
    }
}
