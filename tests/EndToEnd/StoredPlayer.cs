using Microsoft.Data.Sqlite;

namespace Kestrane.EndToEnd;

/// <summary>The test's player in the server's database: the only one with a device, because neighbours have none.</summary>
internal sealed class StoredPlayer(string folder)
{
    private const string IS_IT = "player IN (SELECT player FROM identities)";

    public long Read(string kind, string code) =>
        (long)Execute($"SELECT COALESCE(SUM(amount), 0) FROM amounts WHERE kind = $0 AND code = $1 AND {IS_IT}", kind, code)!;

    /// <summary>Works only while the server is stopped.</summary>
    public void Write(string kind, string code, long amount) =>
        Execute($"UPDATE amounts SET amount = $2, checksum = NULL WHERE kind = $0 AND code = $1 AND {IS_IT}", kind, code, amount);

    /// <summary>Counts the raids that were begun, ended ones included.</summary>
    public long CountRaids() =>
        (long)Execute($"SELECT COUNT(*) FROM documents WHERE feature = 'raid' AND json_extract(json, '$.Opened') IS NOT NULL AND {IS_IT}")!;

    /// <summary>Puts these outcomes on the next pillars. Works only while the server is stopped.</summary>
    public void Expect(params string[] outcomes) => Execute(
        $"UPDATE documents SET json = json_set(json, '$.Ahead', json($0)), checksum = NULL WHERE feature = 'outcomes' AND key = 'usual' AND {IS_IT}",
        $"[{string.Join(',', outcomes.Select(outcome => $"\"{outcome}\""))}]");

    private object? Execute(string sql, params object[] values)
    {
        using var database = new SqliteConnection($"Data Source={Path.Combine(folder, "furrowmint.db")};Pooling=False");
        database.Open();
        using SqliteCommand command = database.CreateCommand();
        command.CommandText = sql;
        for (int i = 0; i < values.Length; i++)
            command.Parameters.AddWithValue($"${i}", values[i]);
        return command.ExecuteScalar();
    }
}
