using Microsoft.Data.Sqlite;
using static SQLitePCL.raw;

namespace Kestrane.Server;

/// <summary>The database as one call uses it, within its own transaction. Parameters are named ?1, ?2 and so on in the SQL.</summary>
public sealed class Store
{
    private readonly SqliteConnection connection;
    private readonly Dictionary<string, SqliteCommand> commands = [];
    private readonly List<Action> afterCommit = [];
    private readonly KnownRows known = new();
    private long version;

    internal Store(SqliteConnection connection) => this.connection = connection;

    /// <summary>Players with damaged rows. They can't log in and others don't find them, until their data are restored from a copy.</summary>
    internal HashSet<string> DamagedPlayers { get; } = [];

    /// <summary>The only source of random numbers within a call.</summary>
    internal Luck Luck { get; init; } = new(seed: null);

    /// <summary>The number of rows that were written since the file was opened.</summary>
    internal long RowsWritten => sqlite3_total_changes(connection.Handle!);

    /// <summary>Whether SQLite refuses to write: for want of rights, or after its first look at a file in an unknown format.</summary>
    internal bool IsReadOnly => sqlite3_db_readonly(connection.Handle!, "main") == 1;

    public int Execute(string sql, params ReadOnlySpan<object?> values)
    {
        if (sql.Contains("documents", StringComparison.Ordinal) || sql.Contains("amounts", StringComparison.Ordinal))
            known.OnUnknownChange();
        return Command(sql, values).ExecuteNonQuery();
    }

    /// <summary>Returns a player's documents or amounts by key. Only <see cref="Change{T}"/> may change the result.</summary>
    internal SortedDictionary<string, T> Find<T>(string player, string group, string sql, Func<SqliteDataReader, KeyValuePair<string, T>> read) =>
        known.Find(player, group, () => Rows(sql, read, player, group));

    /// <summary>Changes or removes one of the rows that <see cref="Find{T}"/> has returned.</summary>
    internal void Change<T>(string player, SortedDictionary<string, T> rows, string key, T? row, string sql, params ReadOnlySpan<object?> values)
    {
        known.OnChange(player);
        Command(sql, values).ExecuteNonQuery();
        if (row == null)
            rows.Remove(key);
        else
            rows[key] = row;
    }

    internal void Begin()
    {
        Execute("BEGIN IMMEDIATE");

        // Another program may have written since the last transaction.
        long now = Value<long>("PRAGMA data_version");
        if (now != version)
            known.OnUnknownChange();
        version = now;
    }

    internal void Commit()
    {
        Execute("COMMIT");
        known.OnCommit();
    }

    internal void Rollback()
    {
        known.OnRollback();
        if (IsInTransaction)
            Execute("ROLLBACK");
    }

    /// <summary>Returns the first row's value; the default if there is no row, or if the value is null.</summary>
    public T? Value<T>(string sql, params ReadOnlySpan<object?> values)
    {
        using SqliteDataReader reader = Command(sql, values).ExecuteReader();
        return reader.Read() && !reader.IsDBNull(0) ? reader.GetFieldValue<T>(0) : default;
    }

    public List<T> Rows<T>(string sql, Func<SqliteDataReader, T> read, params ReadOnlySpan<object?> values)
    {
        using SqliteDataReader reader = Command(sql, values).ExecuteReader();
        var rows = new List<T>();
        while (reader.Read())
            rows.Add(read(reader));
        return rows;
    }

    /// <summary>Runs an action after the changes are safe on the disk, such as a message to a game. The action must not block.</summary>
    public void AfterCommit(Action action) => afterCommit.Add(action);

    /// <summary>Runs a step of the transaction. If it throws, only its own changes are undone.</summary>
    internal T Undoable<T>(Func<T> step)
    {
        int actionsBefore = afterCommit.Count;
        Execute("SAVEPOINT step");
        try
        {
            T result = step();
            Execute("RELEASE step");
            return result;
        }
        catch
        {
            known.OnRollback();
            afterCommit.RemoveRange(actionsBefore, afterCommit.Count - actionsBefore);
            // Some errors, such as a full disk, end the whole transaction and not only this step.
            if (IsInTransaction)
            {
                Execute("ROLLBACK TO step");
                Execute("RELEASE step");
            }
            throw;
        }
    }

    internal bool IsInTransaction => sqlite3_get_autocommit(connection.Handle!) == 0;

    internal Action[] TakeAfterCommit()
    {
        Action[] actions = [.. afterCommit];
        afterCommit.Clear();
        return actions;
    }

    // Each SQL text is prepared once, because parsing it takes longer than running it.
    private SqliteCommand Command(string sql, ReadOnlySpan<object?> values)
    {
        if (!commands.TryGetValue(sql, out SqliteCommand? command))
        {
            command = connection.CreateCommand();
            command.CommandText = sql;
            commands.Add(sql, command);
        }

        while (command.Parameters.Count < values.Length)
            command.Parameters.Add(new SqliteParameter { ParameterName = $"?{command.Parameters.Count + 1}" });
        for (int i = 0; i < values.Length; i++)
            command.Parameters[i].Value = values[i] ?? DBNull.Value;
        return command;
    }
}
