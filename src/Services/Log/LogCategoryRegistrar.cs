namespace Vantry;

/// <summary>Registers the names of categories. Each category has a bit in a mask.</summary>
public sealed class LogCategoryRegistrar
{
    private const int MAX_CATEGORIES = 31;

    private readonly OrderedDictionary<long, string> idToNameMap = [];

    public Dictionary<string, long> NameToIdMap { get; } = [];

    /// <summary>The categories that are written. Entries with any other bit aren't.</summary>
    public long Mask { get; set; } = long.MaxValue;

    public long Register(string name)
    {
        if (idToNameMap.Count == MAX_CATEGORIES)
            throw new InvalidOperationException($"There is no room for \"{name}\": {MAX_CATEGORIES} categories are the most.");

        long id = 1L << idToNameMap.Count;
        idToNameMap.Add(id, name);
        return NameToIdMap[name] = id;
    }

    public string Get(long id) => idToNameMap[id];
    public IReadOnlyCollection<long> GetAll() => idToNameMap.Keys;
    public bool IsEnabled(long mask) => (mask & ~Mask) == 0;
}
