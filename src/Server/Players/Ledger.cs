using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Kestrane.Server;

/// <summary>Whole numbers of one player by code. A code that was never written is 0. Changes are written to the database at once.</summary>
public sealed class Ledger
{
    private readonly Store store;
    private readonly string player;
    private readonly string kind;

    internal Ledger(Store store, string player, string kind)
    {
        this.store = store;
        this.player = player;
        this.kind = kind;
    }

    public long this[string code]
    {
        get => Amounts.GetValueOrDefault(code);
        set
        {
            if (!Amounts.TryGetValue(code, out long before) || before != value)
                store.Change(player, Amounts, code, value,
                    "INSERT OR REPLACE INTO amounts VALUES (?1, ?2, ?3, ?4, ?5)", player, kind, code, value, ChecksumOf(code, value));
        }
    }

    private SortedDictionary<string, long> Amounts =>
        store.Find(player, kind, "SELECT code, amount, checksum FROM amounts WHERE player = ?1 AND kind = ?2", Read);

    /// <summary>Adds an amount, which may not be negative, and returns the new balance.</summary>
    public long Add(string code, long amount)
    {
        if (amount < 0)
            throw Refusal.Invalid($"{code} is out of range");

        long before = this[code];
        return this[code] = before > long.MaxValue - amount ? long.MaxValue : before + amount;
    }

    /// <summary>
    /// Takes an amount, which may not be negative, and returns the new balance. Refuses more than there is, unless a debt is allowed.
    /// </summary>
    public long Take(string code, long amount, bool allowDebt = false)
    {
        if (amount < 0)
            throw Refusal.Invalid($"{code} is out of range");

        long before = this[code];
        if (before < amount && !allowDebt)
            throw Refusal.InsufficientFunds();
        return this[code] = before - amount;
    }

    public Dictionary<string, long> All() => new(Amounts);

    private KeyValuePair<string, long> Read(SqliteDataReader row)
    {
        (string code, long amount) = (row.GetString(0), row.GetInt64(1));
        if (!row.IsDBNull(2) && row.GetInt64(2) != ChecksumOf(code, amount))
            throw new DamagedPlayerException(player);
        return new(code, amount);
    }

    private long ChecksumOf(string code, long amount) => Checksum.Of(player, kind, code, amount.ToString(CultureInfo.InvariantCulture));
}
