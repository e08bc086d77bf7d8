namespace Kestrane.Server;

/// <summary>Knows all made-up islanders.</summary>
internal sealed class Neighbours(Content content, IslandStores islands, TitleData titleData, TimeProvider clock)
{
    private readonly Dictionary<string, Neighbour> all = content.Get<List<Neighbour>>("neighbours").ToDictionary(neighbour => neighbour.Id);

    private readonly string[] characters = [.. content.Get<CatalogFile>("catalog").Characters.Select(character => character.Id)];

    private readonly int daysPerShield = content.Get<RaidsFile>("raids").DaysPerShield;

    private readonly IslandSettings settings = titleData.Read<IslandSettings>("island");

    public IReadOnlyCollection<Neighbour> All => all.Values;

    public Neighbour? Find(string id) => all.GetValueOrDefault(id);

    /// <summary>Those whom a player of that level meets.</summary>
    public IEnumerable<Neighbour> Near(int level, int levelsAway) => all.Values.Where(neighbour => Math.Abs(neighbour.Level - level) <= levelsAway);

    /// <summary>One of the animals that can be seen on islands: their own, or one that stays the same.</summary>
    public string CharacterOf(Neighbour neighbour) => characters.Contains(neighbour.Avatar)
        ? neighbour.Avatar
        : characters[neighbour.Name.Sum(letter => letter) % characters.Length];

    /// <summary>The neighbour's home as this player has left it.</summary>
    public NeighbourHome HomeOf(Neighbour neighbour, PlayerSession visitor) =>
        new(neighbour, CharacterOf(neighbour), visitor, islands[neighbour.Level], settings, daysPerShield, clock.GetUtcNow());
}
