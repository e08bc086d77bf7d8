namespace Kestrane.Ombrix;

public sealed class MapItemInfo(string id, string name, string assestName, bool isLock, int level, bool isTheme)
    : IslandInfo(id, name, assestName, isLock, level)
{
    /// <summary>Stands for a group of islands, under its name.</summary>
    public bool IsTheme { get; } = isTheme;
}
