namespace Kestrane.Ombrix;

/// <summary>An entry in the list of all islands, with the island's name and template.</summary>
public class IslandInfo
{
    public IslandInfo(string id, string name, string assestName, bool isLock, int level)
    {
        Id = id;
        Name = name;
        AssetsName = assestName;
        IsLock = isLock;
        Level = level;
    }

    public string Id { get; }
    public string Name { get; }
    public string AssetsName { get; }
    public bool IsLock { get; private set; }
    public int Level { get; }

    public void ChangeLockState(bool isLock) => IsLock = isLock;
}
