using System.Text.Json.Nodes;

namespace Kestrane.Server;

/// <summary>Finds the neighbours, who are invented players.</summary>
internal sealed class Neighbours(Content content, IslandStores islands, TitleData titleData, OwnedCharacters faces, TimeProvider clock)
{
    /// <summary>The least time between two visits of a neighbour, and how much it varies. Both in minutes.</summary>
    private const int SHORTEST_ABSENCE = 180, VARIETY = 1500;

    /// <summary>All neighbours by id. Their level is at most that of the last island with buildings.</summary>
    private readonly Dictionary<string, Neighbour> all = Read(content)
        .ToDictionary(neighbour => neighbour.Id, neighbour => neighbour with { Level = Math.Min(neighbour.Level, islands.MaxLevel - 1) });

    private readonly string[] characters = [.. content.Get<CatalogFile>("catalog").Characters.Select(character => character.Id)];

    private readonly int daysPerShield = content.Get<RaidsFile>("raids").DaysPerShield;

    private readonly IslandSettings settings = titleData.Read<IslandSettings>("island");

    public IReadOnlyCollection<Neighbour> All => all.Values;

    public Neighbour? Find(string id) => all.GetValueOrDefault(id);

    /// <summary>
    /// Returns the neighbours whom a player of this level can meet. If there are none near the level, the nearest ones are returned.
    /// </summary>
    public IEnumerable<Neighbour> Near(int level, int levelsAway)
    {
        int nearest = all.Values.Select(Distance).DefaultIfEmpty().Min();
        return all.Values.Where(neighbour => Distance(neighbour) <= Math.Max(levelsAway, nearest));

        int Distance(Neighbour neighbour) => Math.Abs(neighbour.Level - level);
    }

    /// <summary>Returns the neighbour's own character. If the catalog doesn't have it, one is chosen by the neighbour's name.</summary>
    public string CharacterOf(Neighbour neighbour) => characters.Contains(neighbour.Animal)
        ? neighbour.Animal
        : characters[neighbour.Name.Sum(letter => letter) % characters.Length];

    /// <summary>Returns the neighbour's last visit. Each neighbour has a different interval between visits.</summary>
    public DateTimeOffset LastVisitOf(Neighbour neighbour)
    {
        int letters = (neighbour.Id + neighbour.Name).Sum(letter => letter);
        TimeSpan between = TimeSpan.FromMinutes(SHORTEST_ABSENCE + letters * 37 % VARIETY);
        return clock.GetUtcNow() - TimeSpan.FromTicks((clock.GetUtcNow() + TimeSpan.FromMinutes(letters)).UtcTicks % between.Ticks);
    }

    /// <summary>Returns the neighbour's stars: one for each building on all islands so far, as players get them.</summary>
    public int StarsOf(Neighbour neighbour) =>
        Enumerable.Range(1, neighbour.Level - 1).Sum(level => islands[level].Items.Count) + neighbour.Buildings;

    /// <summary>Returns the neighbour's home with the damage that this player has done.</summary>
    public NeighbourHome HomeOf(Neighbour neighbour, PlayerSession visitor) =>
        new(neighbour, CharacterOf(neighbour), visitor, faces, islands[neighbour.Level], settings, daysPerShield, clock.GetUtcNow());

    /// <exception cref="InvalidDataException">There would be nobody to raid.</exception>
    private static List<Neighbour> Read(Content content)
    {
        HashSet<string> ids = [];
        List<Neighbour> sound = content.ReadSound<Neighbour>(
            "neighbours.json", content.Get<JsonArray>("neighbours"),
            neighbour => neighbour.Level < 1 ? "It lives on no island" : neighbour.Buildings < 1 ? "It has no building"
                : !ids.Add(neighbour.Id) ? $"There is another neighbour \"{neighbour.Id}\"" : null);
        return sound.Count > 0 ? sound : throw new InvalidDataException("There are no neighbours");
    }
}
