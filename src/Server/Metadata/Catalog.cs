using System.Text.Json.Serialization;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>Everything that can be won, given or bought.</summary>
internal sealed class Catalog
{
    public const string GIFT_CLASS = "Gift";
    public const string CHARACTER_CLASS = "CharacterItem";

    /// <summary>Currencies on a pillar.</summary>
    public const string TREASURE_CLASS = "PackBundle";

    private static readonly string[] COLLECTABLE_TAGS = ["Collectable", "Pillar"];

    private readonly Dictionary<string, CatalogItem> byId;
    private readonly CardBook cards;

    public Catalog(Content content, TitleData titleData, CardBook cards)
    {
        this.cards = cards;
        CatalogFile file = content.Get<CatalogFile>("catalog");
        string dayClass = titleData.Read<string>("daily_rewards_item_class");
        Items =
        [
            .. file.Collectables.Select(item => Made(item, COLLECTABLE_TAGS)),
            .. file.Calendar.Select(day => Made(day, dayClass)),
            .. file.Characters.SelectMany(Made),
            .. file.Items.Select(item => Made(item, item.Tags)),
        ];
        byId = Items.ToDictionary(item => item.ItemId);
    }

    /// <summary>All items except cards, because each season has its own.</summary>
    public IReadOnlyList<CatalogItem> Items { get; }

    public CatalogItem this[string id] => Find(id) ?? throw new KeyNotFoundException($"There is no item {id}");

    public bool Has(string id) => Find(id) != null;

    /// <summary>The present of a day on one of the calendar's tracks, if there is one.</summary>
    public CatalogItem? Day(string bucket, int day) => byId.GetValueOrDefault(DayId(bucket, day));

    /// <summary>A present of the calendar together with what is given in its place.</summary>
    public IPrizeBundleSet WithBackup(CatalogItem day) => new BundleSet
    {
        prize_bundle = new() { bundle_id = day.ItemId },
        backup_prize_bundle = new() { bundle_id = Json.Read<DayData>(day.CustomData!).Backup is var backup && Has(backup) ? backup : day.ItemId },
    };

    private CatalogItem? Find(string id) => byId.GetValueOrDefault(id) ?? cards.Describe(id);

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
        string data = Json.Write(new DayData([new(day.Track, day.Bucket, day.Number)], day.Backup));
        return new CatalogItem(DayId(day.Bucket, day.Number), dayClass, $"Day {day.Number}", data, [], new CatalogBundle(day.Contains, day.Grants));
    }

    private sealed record DayData(List<DayData.Challenge> Challenges, [property: JsonPropertyName("backup_prize_bundle_id")] string Backup)
    {
        internal sealed record Challenge(
            [property: JsonPropertyName("typeId")] string Track, [property: JsonPropertyName("bucket")] string Bucket,
            [property: JsonPropertyName("value")] int Number);
    }
}
