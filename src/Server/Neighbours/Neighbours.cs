namespace Kestrane.Server;

/// <summary>Knows all made-up islanders.</summary>
internal sealed class Neighbours(Content content, IslandStores islands, TitleData titleData, TimeProvider clock)
{
    /// <summary>In minutes.</summary>
    private const int SHORTEST_ABSENCE = 180, VARIETY = 1500;

    /// <summary>Levels are capped at the last island that can be built on.</summary>
    private readonly Dictionary<string, Neighbour> all = content.Get<List<Neighbour>>("neighbours")
        .ToDictionary(neighbour => neighbour.Id, neighbour => neighbour with { Level = Math.Min(neighbour.Level, islands.MaxLevel - 1) });

    private readonly string[] characters = [.. content.Get<CatalogFile>("catalog").Characters.Select(character => character.Id)];

    private readonly int daysPerShield = content.Get<RaidsFile>("raids").DaysPerShield;

    private readonly IslandSettings settings = titleData.Read<IslandSettings>("island");

    public IReadOnlyCollection<Neighbour> All => all.Values;

    public Neighbour? Find(string id) => all.GetValueOrDefault(id);

    /// <summary>The neighbours whom a player of this level can meet. Where nobody lives so close, these are the nearest ones.</summary>
    public IEnumerable<Neighbour> Near(int level, int levelsAway)
    {
        int nearest = all.Values.Select(Distance).DefaultIfEmpty().Min();
        return all.Values.Where(neighbour => Distance(neighbour) <= Math.Max(levelsAway, nearest));

        int Distance(Neighbour neighbour) => Math.Abs(neighbour.Level - level);
    }

    /// <summary>The neighbour's own character, or one chosen by name when the catalog doesn't have it.</summary>
    public string CharacterOf(Neighbour neighbour) => characters.Contains(neighbour.Animal)
        ? neighbour.Animal
        : characters[neighbour.Name.Sum(letter => letter) % characters.Length];

    /// <summary>Each neighbour visits at intervals of their own.</summary>
    public DateTimeOffset LastVisitOf(Neighbour neighbour)
    {
        int letters = (neighbour.Id + neighbour.Name).Sum(letter => letter);
        TimeSpan between = TimeSpan.FromMinutes(SHORTEST_ABSENCE + letters * 37 % VARIETY);
        return clock.GetUtcNow() - TimeSpan.FromTicks((clock.GetUtcNow() + TimeSpan.FromMinutes(letters)).UtcTicks % between.Ticks);
    }

    /// <summary>A star for each building on all islands so far, as players get them.</summary>
    public int StarsOf(Neighbour neighbour) =>
        Enumerable.Range(1, neighbour.Level - 1).Sum(level => islands[level].Items.Count) + neighbour.Buildings;

    /// <summary>The neighbour's home as this player has left it.</summary>
    public NeighbourHome HomeOf(Neighbour neighbour, PlayerSession visitor) =>
        new(neighbour, CharacterOf(neighbour), visitor, islands[neighbour.Level], settings, daysPerShield, clock.GetUtcNow());
}
