using System.Runtime.CompilerServices;
using Microsoft.Data.Sqlite;

namespace Kestrane.Server;

/// <summary>
/// One player's record within the transaction of a call. It can also be another player than the caller (see <see cref="Players"/>). Changes
/// are written to the database at once, and undone when the call fails.
/// </summary>
public sealed class PlayerSession
{
    /// <summary>What stands in the documents that the server holds in memory.</summary>
    private static readonly ConditionalWeakTable<string, object> parsed = [];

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

    /// <summary>The transaction of the call.</summary>
    internal Store Store { get; }

    /// <summary>The player's id, which is the same for both accounts. Other players see it.</summary>
    public string Id { get; }

    /// <summary>The user name of the account. The game shows the <see cref="DisplayName"/> instead.</summary>
    public string Name => Store.Value<string>("SELECT name FROM players WHERE id = ?1", Id)!;

    public int Level
    {
        get => (int)Math.Clamp(Statistics["Level"], 1, int.MaxValue);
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

    /// <summary>The time of the last login or departure, whichever was later.</summary>
    public DateTimeOffset LastSeen
    {
        get => DateTimeOffset.FromUnixTimeSeconds(Store.Value<long>("SELECT last_seen FROM players WHERE id = ?1", Id));
        internal set => Store.Execute("UPDATE players SET last_seen = ?2 WHERE id = ?1", Id, value.ToUnixTimeSeconds());
    }

    /// <summary>Counts how often all logins of the player but one have been ended.</summary>
    internal long LoginRound => Store.Value<long>("SELECT login_round FROM players WHERE id = ?1", Id);

    /// <summary>The player's currencies, by code.</summary>
    public Ledger Balances { get; }

    /// <summary>The numbers that the hosted account shows ("steps", "Sessions").</summary>
    public Ledger Statistics { get; }

    /// <summary>Counters for missions ("level_end").</summary>
    public Ledger Counters { get; }

    /// <summary>Texts that are sent with the account record ("Age").</summary>
    public Texts Metadata { get; }

    /// <summary>Texts of the hosted account that only the server may change ("inTutorial").</summary>
    public Texts ReadOnlyData { get; }

    public Players Players { get; }

    /// <summary>Random numbers for a feature. Don't use them for keys, tokens and ids that others mustn't guess.</summary>
    internal Random Luck(string feature) => Store.Luck.Of(Id, feature);

    /// <summary>Returns a feature's document; the default value if there is none.</summary>
    public T? Read<T>(string feature, string key = "") => Documents(feature).TryGetValue(key, out string? json) ? Json.Read<T>(json) : default;

    /// <summary>Like <see cref="Read{T}"/>, but the document isn't parsed again until it changes. The result is shared: never change it.</summary>
    public T? See<T>(string feature, string key = "")
    {
        if (!Documents(feature).TryGetValue(key, out string? json))
            return default;
        if (parsed.TryGetValue(json, out object? known) && known is T seen)
            return seen;

        T read = Json.Read<T>(json);
        parsed.AddOrUpdate(json, read!);
        return read;
    }

    /// <summary>Returns all documents of a feature by key.</summary>
    public Dictionary<string, T> ReadAll<T>(string feature) =>
        Documents(feature).ToDictionary(document => document.Key, document => Json.Read<T>(document.Value));

    /// <summary>Replaces a feature's document; null removes it.</summary>
    public void Write<T>(string feature, string key, T? value)
    {
        const string DELETE = "DELETE FROM documents WHERE player = ?1 AND feature = ?2 AND key = ?3";
        SortedDictionary<string, string> documents = Documents(feature);
        string? json = value == null ? null : Json.Write(value);

        // Unchanged values aren't written. A call that changes nothing needs no stored answer.
        if (documents.GetValueOrDefault(key) == json)
            return;
        if (json == null)
            Store.Change(Id, documents, key, json, DELETE, Id, feature, key);
        else
            Store.Change(Id, documents, key, json,
                "INSERT OR REPLACE INTO documents VALUES (?1, ?2, ?3, ?4, ?5)", Id, feature, key, json, Checksum.Of(Id, feature, key, json));
    }

    public void Write<T>(string feature, T? value) => Write(feature, "", value);

    /// <summary>Runs an action after the call's changes are saved, such as a message to another player. The action must not block.</summary>
    public void AfterCommit(Action action) => Store.AfterCommit(action);

    private SortedDictionary<string, string> Documents(string feature) =>
        Store.Find(Id, feature, "SELECT key, json, checksum FROM documents WHERE player = ?1 AND feature = ?2", row => Read(row, feature));

    private KeyValuePair<string, string> Read(SqliteDataReader row, string feature)
    {
        (string key, string json) = (row.GetString(0), row.GetString(1));
        if (!row.IsDBNull(2) && row.GetInt64(2) != Checksum.Of(Id, feature, key, json))
            throw new DamagedPlayerException(Id);
        return new(key, json);
    }
}
