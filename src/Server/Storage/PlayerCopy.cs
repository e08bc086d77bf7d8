namespace Kestrane.Server;

/// <summary>All stored data of a player, as a copy of the database has them.</summary>
internal sealed class PlayerCopy
{
    /// <summary>The tables to restore. The stored answers are among them, so that a repeated call that the copy doesn't contain runs again.</summary>
    private static readonly string[] tables = [.. Schema.TablesOfPlayers, "replies"];

    private readonly string player, avatar;
    private readonly List<(string Sql, object?[] Values)> rows = [];

    public PlayerCopy(Store store, string player, DateTimeOffset time)
    {
        (this.player, Time, avatar) = (player, time, new PlayerSession(store, player).Avatar);
        foreach (string table in tables)
        {
            rows.AddRange(store.Rows($"SELECT * FROM {table} WHERE player = ?1", row =>
            {
                object?[] values = new object?[row.FieldCount];
                row.GetValues(values!);
                return ($"INSERT INTO {table} VALUES ({string.Join(", ", values.Select((_, place) => $"?{place + 1}"))})", values);
            }, player));
        }
    }

    public DateTimeOffset Time { get; }

    public static void Clear(Store store, string player)
    {
        foreach (string table in tables)
            store.Execute($"DELETE FROM {table} WHERE player = ?1", player);
    }

    public void PutInto(Store store)
    {
        Clear(store, player);
        foreach ((string sql, object?[] values) in rows)
            store.Execute(sql, values);
        new PlayerSession(store, player).Avatar = avatar;
    }
}
