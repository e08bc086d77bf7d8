namespace Kestrane.Server;

/// <summary>Everything that can be won, given or bought.</summary>
public sealed class Catalog
{
    public const string GIFT_CLASS = "Gift";
    public const string CHARACTER_CLASS = "CharacterItem";

    private static readonly string[] COLLECTABLE_TAGS = ["Collectable", "Pillar"];

    private readonly Dictionary<string, CatalogItem> byId;

    public Catalog(Content content, TitleData titleData)
    {
        CatalogFile file = content.Get<CatalogFile>("catalog");
        string dayClass = titleData.Read<string>("daily_rewards_item_class");
        Items =
        [
            .. file.Collectables.Select(item => Made(item, COLLECTABLE_TAGS)),
            .. file.Calendar.Select(day => Made(day, dayClass)),
            .. file.Characters.SelectMany(Made),
            .. file.Items.Select(item => Made(item, [])),
        ];
        byId = Items.ToDictionary(item => item.ItemId);
    }

    public IReadOnlyList<CatalogItem> Items { get; }

    public CatalogItem this[string id] => byId[id];

    public bool Has(string id) => byId.ContainsKey(id);

    /// <summary>The present of a day on one of the calendar's tracks, if there is one.</summary>
    public CatalogItem? Day(string bucket, int day) => byId.GetValueOrDefault(DayId(bucket, day));

    private static string DayId(string bucket, int day) => $"daily_{bucket}_{day}";

    private static CatalogItem Made(CatalogFile.Item item, IReadOnlyList<string> tags) =>
        new(item.Id, item.Class, item.Name, item.Data is { } data ? Json.Write(data) : null, tags, new CatalogBundle(item.Contains, item.Grants));

    /// <summary>The character, and what grants it.</summary>
    private static IEnumerable<CatalogItem> Made(CatalogFile.Character character) =>
    [
        new(character.Id, CHARACTER_CLASS, character.Name, Json.Write(new { name = character.Name }), [], new CatalogBundle([], new Dictionary<string, uint>())),
        new($"{character.Id}_bundle", "Character", character.Name, null, [], new CatalogBundle([character.Id], character.Grants)),
    ];

    private static CatalogItem Made(CatalogFile.Day day, string dayClass)
    {
        string data = Json.Write(new { Challenges = new[] { new { typeId = day.Track, bucket = day.Bucket, value = day.Number } } });
        return new CatalogItem(DayId(day.Bucket, day.Number), dayClass, $"Day {day.Number}", data, [], new CatalogBundle(day.Contains, day.Grants));
    }
}
