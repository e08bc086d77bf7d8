namespace Kestrane.Tolvik;

/// <summary>A feature or prize that the player gets with a level. The members have the names of the server's fields.</summary>
public sealed class MapUnlockItem
{
    public string id = "";
    public int unlock_level;

    /// <summary>The pictures that the map shows on the island of that level while it is locked.</summary>
    public List<Dictionary<string, object?>> images = [];
}
