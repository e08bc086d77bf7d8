namespace Kestrane.Server;

/// <summary>Finds players within the transaction of a call.</summary>
public sealed class Players
{
    private readonly Store store;

    internal Players(Store store) => this.store = store;

    /// <summary>Returns the player; null if there is none, or if their rows are damaged.</summary>
    public PlayerSession? Find(string id) =>
        store.DamagedPlayers.Contains(id) || store.Value<string>("SELECT id FROM players WHERE id = ?1", id) == null
            ? null : new PlayerSession(store, id);

    public string? FindId(string name) => store.Value<string>("SELECT id FROM players WHERE name = ?1", name);

    /// <summary>Returns the ids of the players who were online last.</summary>
    public List<string> SeenLately(int count) =>
        [.. store.Rows("SELECT id FROM players ORDER BY last_seen DESC LIMIT ?1", row => row.GetString(0), count).Except(store.DamagedPlayers)];

    /// <summary>Creates a player.</summary>
    public PlayerSession Create(string id, string name, DateTimeOffset now)
    {
        store.Execute("INSERT INTO players (id, name, created, last_seen) VALUES (?1, ?2, ?3, ?3)", id, name, now.ToUnixTimeSeconds());
        return new PlayerSession(store, id);
    }
}
