namespace Kestrane.Ombrix;

public sealed class MapItemInfo(string id, string name, string assestName, bool isLock, int level, bool isTheme)
    : IslandInfo(id, name, assestName, isLock, level)
{
    /// <summary>Whether the entry is the name of a group of islands.</summary>
    public bool IsTheme { get; } = isTheme;
}
