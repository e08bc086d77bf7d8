namespace Kestrane.Tolvik;

/// <summary>Something that the player gets with a level, by the names of the backend.</summary>
public sealed class MapUnlockItem
{
    public string id = "";
    public int unlock_level;

    /// <summary>What the map shows on the island of that level while it can't be reached.</summary>
    public List<Dictionary<string, object?>> images = [];
}
