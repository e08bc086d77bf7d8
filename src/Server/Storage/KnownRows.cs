namespace Kestrane.Server;

/// <summary>
/// Documents and amounts of players who have called lately, as the database holds them. A turn needs dozens of them, and reading them anew takes
/// longer than the turn. Rows are read for a whole feature at once.
/// </summary>
internal sealed class KnownRows
{
    private const int MOST_PLAYERS = 2000;

    private readonly Dictionary<string, Dictionary<(Type Row, string Group), object>> byPlayer = [];

    /// <summary>The players whose rows the running transaction has changed.</summary>
    private readonly HashSet<string> changed = [];
    private bool isAnyChanged;

    /// <summary>Returns the rows by key, in the database's order.</summary>
    /// <param name="group">The feature of documents, or the kind of amounts.</param>
    public SortedDictionary<string, T> Find<T>(string player, string group, Func<IEnumerable<KeyValuePair<string, T>>> read)
    {
        if (byPlayer.TryGetValue(player, out Dictionary<(Type, string), object>? own) && own.TryGetValue((typeof(T), group), out object? known))
            return (SortedDictionary<string, T>)known;

        var rows = new SortedDictionary<string, T>(StringComparer.Ordinal);
        foreach ((string key, T row) in read())
            rows.Add(key, row);

        if (own == null && byPlayer.Count >= MOST_PLAYERS)
            byPlayer.Clear();
        if (!byPlayer.TryGetValue(player, out own))
            byPlayer.Add(player, own = []);
        own.Add((typeof(T), group), rows);
        return rows;
    }

    public void OnChange(string player) => changed.Add(player);

    /// <summary>Someone has changed rows without telling whose.</summary>
    public void OnUnknownChange()
    {
        byPlayer.Clear();
        isAnyChanged = true;
    }

    public void OnCommit()
    {
        changed.Clear();
        isAnyChanged = false;
    }

    /// <summary>Changes were undone, maybe only some of them.</summary>
    public void OnRollback()
    {
        if (isAnyChanged)
            byPlayer.Clear();
        foreach (string player in changed)
            byPlayer.Remove(player);
    }
}
